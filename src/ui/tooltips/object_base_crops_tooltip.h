// What a tap on an empty bed opens: above it the seeds that the player may sow there, three to a page, and
// below it the dots that turn the pages. Prices and stocks stay up to date while it is open.
#pragma once

#include "objects/model/item_meta.h"
#include "ui/panels/scrollable_panel.h"
#include "ui/tooltips/object_base_crops_tooltip_icon.h"
#include "ui/tooltips/object_base_tooltip.h"

namespace wrenholt {

class ObjectBaseCropsTooltip : public ObjectBaseTooltip, public IParentPanel {
public:
    static constexpr int CROPS_ROWS = 1, CROPS_PER_PAGE = 3, MAX_CROP_PAGES = 15;
    static constexpr float CROP_ICON_WIDTH = 190, CROP_ICON_HEIGHT = 125;
    static constexpr float CROP_PAGINATOR_ICON_WIDTH = 50, CROP_PAGINATOR_ICON_HEIGHT = 50;

    using OnCropSelected = std::function<void(ObjectBase&, const ObjectBaseCropsTooltipItemInfo&)>;

    explicit ObjectBaseCropsTooltip(ObjectBase& bed)
        : ObjectBaseTooltip(bed, "QZObjectBaseCropsTooltip", Layer::actions) {}

    // The next one opens at the page with this seed: who is sent to a bed to sow it needn't look for it.
    static void openNextAt(const ItemMeta& seed) { soughtSeedId_ = seed.id; }

    void init(OnCropSelected onCropSelected) { onCropSelected_ = std::move(onCropSelected); }

    bool isActive() const override { return static_cast<bool>(rootView()); }
    Ref<IJXObject> resourceView() const override { return rootView(); }

protected:
    virtual std::vector<ObjectBaseCropsTooltipItemInfo> choices() const;
    // With the barn's stock of the goods.
    ObjectBaseCropsTooltipItemInfo describe(const ItemMeta& item, const ItemMeta* goods) const;
    void updateCropsList();

private:
    void initTooltipResources() override;
    void onRefresh(bool isFirstShow) override;
    void onResize(const Vec3& topAnchorPos) override;
    void turnToSoughtSeed();

    static inline int soughtSeedId_ = 0;

    OnCropSelected onCropSelected_;
    Ref<IJXObject> cropsPanel_, paginatorAnchor_;
    ScrollablePanel<ObjectBaseCropsTooltipIcon> cropsListPanel_{
        *this,
        {.tableSize = {CROPS_ROWS, CROPS_PER_PAGE},
         .itemsCellSize = {CROP_ICON_WIDTH, CROP_ICON_HEIGHT},
         .centerByX = true}};
};

}  // namespace wrenholt
