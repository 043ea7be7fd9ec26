// What the bubbles that hang over an object have in common: a row of up to three pictures that makes them
// wider, a count of those that are left out, and how they come and go. A tap on a bubble is one on its first
// picture.
#pragma once

#include "ui/panels/panel_base.h"
#include "ui/tooltips/object_base_tooltip.h"

namespace wrenholt {

class ObjectBaseStaticTooltip : public ObjectBaseTooltip {
public:
    static constexpr int COUNT_VISIBLE = 3;
    static constexpr float ICON_WIDTH = 80;

    // What it takes above its object, at a zoom of 1; nothing while the bubble isn't up.
    float heightOnScreen() const { return isUp_ && isDisplayed() ? rootView()->height() : 0; }

protected:
    ObjectBaseStaticTooltip(ObjectBase& object, const std::string& tooltipName)
        : ObjectBaseTooltip(object, tooltipName, Layer::statics) {}

    template <class Icon>
    struct Row : Panel<Icon> {
        Row()
            : Panel<Icon>({.tableSize = {1, COUNT_VISIBLE},
                           .itemsCellSize = {ICON_WIDTH, 0},
                           .panelCorrection = {0, 3},
                           .centerByX = true,
                           .name = "IconsTooltipPanel"}) {}

        // Most bubbles never have more than one.
        void makeIcons(int count) {
            while (this->cellCount() < std::min(count, COUNT_VISIBLE))
                this->addItemToPanel(std::make_unique<Icon>());
        }
    };

    // For initTooltipResources(). The backs are those parts of the layout that grow with the row.
    template <class Icon>
    void initBubble(Row<Icon>& row, std::initializer_list<std::string_view> backs) {
        findParts(backs);
        iconsPanelAnchor_->addChild(row.view());
        rootView()->onMouseClick.add(this, [&row] {
            if (!row.objectsIcons().empty() && row.icon(0).visible()) row.icon(0).sendMouseClick();
        });
    }
    template <class Icon>
    void setupIconsPanel(Row<Icon>& row, const std::vector<typename Icon::Data>& items) {
        const int count = static_cast<int>(items.size());
        row.makeIcons(count);
        for (int cell = 0; cell < std::ssize(row.objectsIcons()); cell++) {
            Icon& icon = row.icon(cell);
            icon.setVisible(cell < count);
            cell < count ? icon.setup(items[cell]) : icon.desetup();
        }
        row.alignIcons();
        fitTo(count);
    }
    const Ref<IJXObject>& iconsPanelAnchor() const { return iconsPanelAnchor_; }

    bool isTooltipShouldBeDisplayed() const;
    // On the object's top, and on what is so high there already.
    void alignAbove(float height);

    void startViewAnimation();
    void hideViewAnimation();
    void stopForceAnim();

private:
    void findParts(std::initializer_list<std::string_view> backs);
    void fitTo(int count);
    void fadeUnderBar(float height);

    Ref<IJXObject> root_;  // the bubble, which grows out of its tip
    bool isUp_ = false;    // or on its way there
    std::vector<Ref<IJXObject>> backs_;
    Ref<IJXObject> iconsPanelAnchor_, moreItemsCountPanelView_;
    Ref<TesselTextFieldJXObject> moreItemsCountTextView_;
};

}  // namespace wrenholt
