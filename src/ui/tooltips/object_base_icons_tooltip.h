// The bubble over an object with up to three pictures: what it has ready, or what it asks for. The object
// says what these are, by getTooltipIconsDescriptor(). A frozen bubble stays by itself; any other only as
// long as a tool points at the object. A tap on a picture goes to the object that the picture names.
#pragma once

#include "ui/panels/panel_base.h"
#include "ui/tooltips/object_base_tooltip.h"
#include "ui/tooltips/object_tooltips.h"

namespace wrenholt {

class TooltipItemIcon final : public GameItemIcon<TooltipItemInfo> {
public:
    TooltipItemIcon()
        : GameItemIcon("windows/QZObjectBaseTooltipItemIcon.json", "ObjectBaseTooltipItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseOver() override { imageHolder()->setScale(Vec3(1.05f)); }
    void onMouseOut() override { imageHolder()->setScale(Vec3(1)); }
    void onMouseClick() override;

    Ref<TesselTextFieldJXObject> textCount_;
};

class ObjectBaseIconsTooltip final : public ObjectBaseTooltip {
public:
    static constexpr int COUNT_VISIBLE = 3;
    static constexpr float ICON_WIDTH = 80;

    explicit ObjectBaseIconsTooltip(ObjectBase& object)
        : ObjectBaseTooltip(object, "QZObjectBaseIconsTooltip", Layer::statics) {}

    bool onTryHide() const override;
    void alignView() override;

private:
    void initTooltipResources() override;
    void onRefresh(bool isFirstShow) override;

    bool isTooltipShouldBeDisplayed() const;
    void applyType(ObjectBaseIconsTooltipType type);
    void setupIconsPanel(const std::vector<TooltipItemInfo>& items);
    void setupWidth(float width);

    void startViewAnimation();
    void hideViewAnimation();
    void stopForceAnim();

    Ref<IJXObject> root_;  // the bubble, which grows out of its tip
    bool isUp_ = false;    // or on its way there
    Ref<IJXObject> askMovie_, rewardMovie_, notificationMovie_;
    Ref<IJXObject> askMovieIconsBack_, rewardMovieIconsBack_, iconsPanelAnchor_;
    Ref<IJXObject> moreItemsCountPanelView_;
    Ref<TesselTextFieldJXObject> moreItemsCountTextView_;
    Panel<TooltipItemIcon> iconsPanel_{{.tableSize = {1, COUNT_VISIBLE},
                                        .itemsCellSize = {ICON_WIDTH, 0},
                                        .panelCorrection = {0, 3},
                                        .centerByX = true,
                                        .name = "IconsTooltipPanel"}};
};

}  // namespace wrenholt
