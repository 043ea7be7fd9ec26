/*
 * Picks what the shop can announce for a level and draws each pick as an icon with a tooltip.
 * ofLevel() takes the shop's objects of that level, drops those that isAnnounced() finds tied to
 * further conditions, and sorts the rest by kind.
 */
#include "economy/rewards/windows/level_up_access_icon.h"

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "display/world/world_objects_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "tessel/data/numbers.h"

namespace wrenholt {
namespace {

// "well:2" asks for two wells on the estate.
bool hasRequiredObjects(const ItemMeta& item) {
    const std::string required = item.requiredForSell();
    const size_t colon = required.find(':');
    // Without a colon there is no such demand, and the item passes.
    if (colon == required.npos) return true;
    const ItemMeta* object = GameContext::dynamicConfig->getItemMetaByName(required.substr(0, colon));
    // An object that the config doesn't know counts as none owned, so a demand for one or more of
    // it fails. A number that can't be read asks for 0.
    const int count =
        object ? WorldObjectsManager::instance().getWorldObjectsCountByTypeId(tessel::numberText(object->id))
               : 0;
    return count >= tessel::readNumber<int>(required.substr(colon + 1)).value_or(0);
}

// An item with a display condition or with a start or end of sale is left out, since reaching the
// level alone may not bring it to the shop.
bool isAnnounced(const ItemMeta& item) {
    return item.isForLevelUpWindow() && item.showIf().empty() && item.shoppableTimeStart().empty() &&
           item.shoppableTimeEnd().empty() && hasRequiredObjects(item);
}

}  // namespace

std::vector<LevelUpAccessIconData> LevelUpAccessIconData::ofLevel(int level) {
    auto levels = GameShopUtils::getObjectsSplitOnLevel();
    std::vector<LevelUpAccessIconData> items;
    for (const auto& [id, count] : levels[level])
        if (const ItemMeta* item = GameContext::dynamicConfig->getItemMetaById(id);
            item && isAnnounced(*item))
            items.emplace_back(*item);
    // Sorts from high to low; being stable, it leaves items of the same kind in the order in which
    // they were collected.
    std::ranges::stable_sort(items, std::greater(), &LevelUpAccessIconData::sortOrder);
    return items;
}

// The first kind that fits decides, so a building gets 500 even if it is decor as well.
int LevelUpAccessIconData::sortOrder() const {
    if (itemMeta->isBuilding) return 500;
    if (itemMeta->isPlantProduct()) return 400;
    if (itemMeta->isFruitTree()) return 300;
    if (itemMeta->isAnimal()) return 200;
    return itemMeta->isDecor() ? 100 : 0;
}

void LevelUpAccessIcon::onRefresh() {
    loadImage(data().iconBundleUrl(), {100, 100});
    setItemTooltip(imageHolder(), *data().itemMeta, {Align::LowerLeft});
}

}  // namespace wrenholt
