// The settings of a union as a form: its name and description, the emblem put together of three pickers, who
// may join, and its language. One page founds a union with it, another changes one; they say what differs.
#pragma once

#include "social/unions/windows/membership/union_picker_icons.h"
#include "social/unions/windows/union_priority_language_icon.h"
#include "ui/panels/scrollable_panel.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

class URLVariables;

class UnionFormWindowPart : public WindowPart {
protected:
    UnionFormWindowPart(UIWindow& parent, const Ref<IJXObject>& movie, std::string_view nameElement,
                        std::string_view descriptionElement)
        : WindowPart(parent, movie), nameElement_(nameElement), descriptionElement_(descriptionElement) {}

    void initResources() override;
    void onRefresh() override;

    virtual bool mayEdit() const { return true; }
    // What stands there if the player leaves it empty.
    virtual std::string nameIfEmpty() const = 0;
    virtual std::string descriptionIfEmpty() const = 0;

    // As the commands take it.
    virtual URLVariables settings() const;
    // Says what is wrong with them, too.
    bool checkSettings() const;

    std::string name, description;  // as they are stored
    UnionType unionType = UnionType::OPEN_UNION_TYPE;
    int minimumLevel = 0;
    UnionEmblem emblem() const;
    void setEmblem(const UnionEmblem& emblem);
    int language() const { return languages_.currentScrollIndex(); }
    void setLanguage(int index) { languages_.scrollAtDataIndex(index); }

private:
    template <class Icon>
    void initPicker(ScrollablePanel<Icon>& picker, const std::string& element);
    void changeUnionTypeHandler();
    void decreaseMinimumUserLevelHandler() { changeMinimumLevel(-1); }
    void increaseMinimumUserLevelHandler() { changeMinimumLevel(1); }
    void changeMinimumLevel(int change);
    void editUnionNameButtonClickHandler();
    void editUnionDescriptionButtonClickHandler();
    void saveText(std::string& text, const std::string& typed, const std::string& ifEmpty);
    void showPickers();

    std::string_view nameElement_, descriptionElement_;
    // A picker is a list with a single cell, and what it has scrolled to is picked.
    ScrollablePanel<UnionEmblemBorderIcon> borders_{*this, {.tableSize = {1, 1}}};
    ScrollablePanel<UnionEmblemBackgroundIcon> backgrounds_{*this, {.tableSize = {1, 1}}};
    ScrollablePanel<UnionEmblemImageIcon> images_{*this, {.tableSize = {1, 1}}};
    ScrollablePanel<UnionPriorityLanguageIcon> languages_{*this,
                                                          {.tableSize = {1, 1}, .itemsCellSize = {91, 93}}};
    std::vector<Ref<IJXObject>> pickerArrows_;
    UnionEmblemPictures emblemPictures_{
        {.border = {276, 296}, .mask = {195, 216}, .background = {195, 216}, .image = {245, 237}}};
};

}  // namespace wrenholt
