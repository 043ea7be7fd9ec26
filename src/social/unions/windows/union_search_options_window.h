// Which unions to look for. It is opened by UnionManager::openUnionSearchOptionsWindow(), and hands the name
// back with which it has begun to search. What the player chose stays for the next time, unless that begins
// anew.
#pragma once

#include "social/unions/union.h"
#include "social/unions/windows/union_priority_language_icon.h"
#include "ui/controls/plus_minus_hold_control.h"
#include "ui/controls/text_input.h"
#include "ui/panels/scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class UnionSearchOptionsWindow : public UIWindow {
public:
    UnionSearchOptionsWindow()
        : UIWindow({.resourcePath = "windows/QZUnionSearchOptionsWindow.json",
                    .needPlaySoundClose = false,
                    .needCloseWindowOnShadowClick = true}) {}

private:
    static constexpr int MOST_MEMBERS = 50;

    struct Number {
        int value = 0;
        std::string_view stepperName = {};
        std::optional<PlusMinusHoldControl> stepper = {};
    };

    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;

    void setupNumber(Number& number, std::string_view stepperName, std::function<int()> least,
                     std::function<int()> most);
    void resetSearchOptions();
    void changeUnionTypeHandler();
    void searchButtonClickHandler();

    std::optional<TextInput> name_;
    UnionType unionType_ = UnionType::OPEN_UNION_TYPE;
    Number membersLevel_, minCount_, maxCount_;
    ScrollablePanel<UnionPriorityLanguageIcon> languages_{*this,
                                                          {.tableSize = {1, 1}, .itemsCellSize = {64, 62}}};
    std::function<void(const std::string&)> searchCompletedHandler_;
};

}  // namespace wrenholt
