// The bubble with the offers that the SpecialTooltipManager has for an object. It stands on top of the
// object's own bubble, and stays for as long as there are any. A tap opens an offer's window.
#pragma once

#include "economy/shop/ishop_item.h"
#include "ui/tooltips/object_base_static_tooltip.h"

namespace wrenholt {

class SpecialTooltipItemIcon final : public GameItemIcon<tessel::Handle<IShopItem>> {
public:
    SpecialTooltipItemIcon()
        : GameItemIcon("windows/QZObjectBaseSpecialTooltipItemIcon.json",
                       "ObjectBaseSpecialTooltipItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override { loadImage(data() ? data()->iconBundleUrl() : "", {75, 75}); }
    void onMouseOver() override { imageHolder()->setScale(Vec3(1.05f)); }
    void onMouseOut() override { imageHolder()->setScale(Vec3(1)); }
    void onMouseClick() override;
};

class ObjectBaseSpecialTooltip final : public ObjectBaseStaticTooltip {
public:
    using SpecialTooltipPanel = Row<SpecialTooltipItemIcon>;

    explicit ObjectBaseSpecialTooltip(ObjectBase& object)
        : ObjectBaseStaticTooltip(object, "QZObjectBaseSpecialTooltip") {}

    bool onTryHide() const override;
    void alignView() override;

private:
    void initTooltipResources() override { initBubble(specialPanel_, {"AskContainer"}); }
    void onRefresh(bool isFirstShow) override;

    SpecialTooltipPanel specialPanel_;
};

}  // namespace wrenholt
