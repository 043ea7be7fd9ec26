// Whose unions a list shows: those of all languages, or of one. A button has the flag of that one, and opens
// a strip with the others:
//
//     languages_.attach(getChild("FindUnionByLanguageButton"), getChild("FindUnionByLanguageContainer"));
//     languages_.onChosen.add(this, &FindUnionWindowPart::refresh);
//     languages_.refresh();                       // in onRefresh()
//     if (languages_.language() == UnionTop::WORLD) ...
//
// In the layout: {"use": "union languages"}.
#pragma once

#include "social/unions/union_tops.h"
#include "social/unions/windows/union_priority_language_icon.h"
#include "ui/panels/infinite_scrollable_panel.h"

namespace wrenholt {

class UnionLanguageFlag : public UnionPriorityLanguageIcon {
private:
    void initResourcesIcon() override;
    void onMouseOver() override { loadedView()->setScale(Vec3(1.1f)); }
    void onMouseOut() override { loadedView()->setScale(Vec3(1)); }
    void onMouseClick() override { setSelected(true); }
};

class UnionLanguageChooser : public tessel::Trackable {
public:
    explicit UnionLanguageChooser(IParentPanel& page);
    void attach(const Ref<IJXObject>& button, const Ref<IJXObject>& strip);

    const std::string& language() const { return language_; }
    void refresh();
    void close() { strip_->setActive(false); }

    tessel::Event<> onOpen;
    tessel::Event<> onChosen;

private:
    void toggle();
    void choose(int index);

    InfiniteScrollablePanel<UnionLanguageFlag> list_;
    Ref<IJXObject> button_, strip_;
    ImageItem flag_;
    std::string language_ = UnionTop::WORLD;
};

}  // namespace wrenholt
