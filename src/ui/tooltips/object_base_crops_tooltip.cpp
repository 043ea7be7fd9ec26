/*
 * Lists the seeds that can be sown in one bed, in pages. Each refresh builds the list anew through
 * choices(), gives each seed a callback that leads to onCropSelected_, and hands all to the
 * scrolling panel. The first refresh also turns to the page of the seed named by openNextAt(), a
 * request that is shared by all tooltips of this class.
 */
#include "ui/tooltips/object_base_crops_tooltip.h"

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "economy/shop/game_shop_manager.h"
#include "economy/storage/storage_manager.h"
#include "objects/model/object_base.h"
#include "platform/users/user_manager.h"

namespace wrenholt {

void ObjectBaseCropsTooltip::initTooltipResources() {
    cropsPanel_ = getChild("CropsPanel");
    paginatorAnchor_ = getChild("PaginatorAnchor");
    paginatorAnchor_->setY(-2 * paginatorAnchor_->height());
    cropsListPanel_.attachPanel(getChild("CropsListAnchor"));
    cropsListPanel_.attachPaginator(paginatorAnchor_,
                                    {.maxPaginatorCount = MAX_CROP_PAGES,
                                     .resourcePath = "windows/QZObjectBaseCropsTooltipPaginatorIcon.json",
                                     .resourceClass = "ObjectBaseCropsTooltipPaginatorIcon",
                                     .iconSize = {CROP_PAGINATOR_ICON_WIDTH, CROP_PAGINATOR_ICON_HEIGHT}});
}

void ObjectBaseCropsTooltip::onRefresh(bool isFirstShow) {
    updateCropsList();
    if (!isFirstShow) return;
    // Comes after updateCropsList(), since the search runs over the panel's data.
    turnToSoughtSeed();
    executeWhenAddToScene.raise();
}

void ObjectBaseCropsTooltip::turnToSoughtSeed() {
    // Taken and cleared at once, so one request serves one tooltip, whether the seed is found or
    // not.
    const int sought = std::exchange(soughtSeedId_, 0);
    const auto& seeds = cropsListPanel_.itemsData();
    // Index 7 gives 7 - 7 % 3 = 6, the first seed of its page.
    for (int index = 0; index < std::ssize(seeds); index++)
        if (seeds[index].itemData.cropId == sought)
            cropsListPanel_.scrollAtDataIndex(index - index % CROPS_PER_PAGE);
}

void ObjectBaseCropsTooltip::onResize(const Vec3& topAnchorPos) {
    // Two seeds reserve a width of 380; from a full page of three on it stays at 570.
    const int seeds = std::min<int>(cropsListPanel_.itemsData().size(), cropsListPanel_.itemsPerPage());
    keepInSight(topAnchorPos, {static_cast<float>(seeds * CROP_ICON_WIDTH), cropsPanel_->height()});
    cropsPanel_->setY(cropsPanel_->height() / 2 + topAnchorPos.y);
    for (int cell = 0; cell < cropsListPanel_.itemsPerPage(); cell++)
        cropsListPanel_.icon(cell).rotateToGardenBed();
}

void ObjectBaseCropsTooltip::updateCropsList() {
    std::vector<ObjectBaseCropsTooltipIconInfo> crops;
    // The item is captured by value, since the list from choices() ends with the loop.
    for (const ObjectBaseCropsTooltipItemInfo& item : choices())
        crops.push_back({item, [this, item] { tell(onCropSelected_, std::ref(object()), item); }});
    cropsListPanel_.show(std::move(crops));
    paginatorAnchor_->setActive(cropsListPanel_.scrollCount() > 1);
}

std::vector<ObjectBaseCropsTooltipItemInfo> ObjectBaseCropsTooltip::choices() const {
    std::vector<ObjectBaseCropsTooltipItemInfo> seeds;
    for (const IShopItem* offer : GameShopManager::instance().getShopCropItems()) {
        const ItemMeta& seed = offer->meta();
        const bool growsHere = object().meta().waterPassable ? seed.isWaterSeed() : seed.isSeed();
        // An offer at the player's own level passes.
        if (!growsHere || offer->level() > UserManager::instance().player()->level) continue;
        // The stock shown is that of the product, not of the seed.
        seeds.push_back(describe(seed, GameContext::dynamicConfig->getItemMetaByName(seed.shopProduct)));
    }
    return seeds;
}

ObjectBaseCropsTooltipItemInfo ObjectBaseCropsTooltip::describe(const ItemMeta& item,
                                                                const ItemMeta* goods) const {
    // Without goods the stock is 0. The price is negated, so a cost of 12 is passed on as -12.
    return {{.quantity = goods ? StorageManager::instance().getItemQuantity(goods->id) : 0,
             .iconCursorName = item.pickCursor(),
             .iconWidth = ObjectBaseCropsTooltipItemInfo::ACTION_ICON_WIDTH,
             .iconHeight = ObjectBaseCropsTooltipItemInfo::ACTION_ICON_HEIGHT},
            item.id,
            -GameShopUtils::getCoinsCost(item),
            getObjectBaseWorldPosition()};
}

}  // namespace wrenholt
