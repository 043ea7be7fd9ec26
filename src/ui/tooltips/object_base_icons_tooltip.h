// The bubble over an object with up to three pictures: what it has ready, or what it asks for. The object
// says what these are, by getTooltipIconsDescriptor(). A frozen bubble stays by itself; any other only as
// long as a tool points at the object. A tap on a picture goes to the object that the picture names.
#pragma once

#include "ui/tooltips/object_base_static_tooltip.h"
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

class ObjectBaseIconsTooltip final : public ObjectBaseStaticTooltip {
public:
    explicit ObjectBaseIconsTooltip(ObjectBase& object)
        : ObjectBaseStaticTooltip(object, "QZObjectBaseIconsTooltip") {}

    bool onTryHide() const override;
    void alignView() override { alignAbove(0); }

private:
    void initTooltipResources() override;
    void onRefresh(bool isFirstShow) override;
    void applyType(ObjectBaseIconsTooltipType type);

    Ref<IJXObject> askMovie_, rewardMovie_, notificationMovie_;
    Row<TooltipItemIcon> iconsPanel_;
};

}  // namespace wrenholt
