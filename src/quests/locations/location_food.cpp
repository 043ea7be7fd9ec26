// The food that the player packs for a trip. It stays in the barn until he sets out.

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/storage/storage_manager.h"
#include "objects/model/item_meta.h"
#include "quests/locations/location_manager.h"

namespace wrenholt {
namespace {

int caloriesOf(int itemID) {
    return ItemMeta::orNone(itemWithId(itemID)).calories();
}

}  // namespace

std::vector<int> LocationManager::allFoodData() {
    std::vector<int> ids;
    for (const auto& [id, item] : GameContext::dynamicConfig->allItemsById)
        if (item->isFood()) ids.push_back(id);
    // Foods with equal calories keep the order in which allItemsById gave them.
    std::ranges::stable_sort(ids, {}, caloriesOf);
    return ids;
}

void LocationManager::changeFoodQuantity(int itemID, int difference, const Location& location) {
    if (difference > 0 && isEnoughFoodToTrip(location)) return;
    // Taking from an item that is not packed makes an entry below zero, which goes at once; only
    // positive quantities stay.
    if ((foodTable_[itemID] += difference) <= 0) foodTable_.remove(itemID);
}

int LocationManager::itemQuantityInFoodSet(int itemID) const {
    const int* quantity = foodTable_.find(itemID);
    return quantity ? *quantity : 0;
}

int LocationManager::currentLoad() {
    int calories = 0;
    // Walks over a copy, since entries are removed from the table on the way.
    for (const auto& [id, chosen] : FoodTable(foodTable_)) {
        // Of 5 chosen with 3 left in the barn, at 20 calories each, 60 count; the entry itself
        // stays at 5.
        const auto usable = std::min<int64_t>(chosen, StorageManager::instance().getItemQuantity(id));
        if (usable <= 0) foodTable_.remove(id);
        calories += static_cast<int>(usable) * caloriesOf(id);
    }
    return calories;
}

void LocationManager::autoChooseFood(const Location& location) {
    foodTable_.clear();
    int missing = location.needCalories();
    // Packs piece by piece until the need is met: for 50 calories, three pieces of 20 leave
    // missing at -10. If the barn runs out first, the table holds too little, which
    // isEnoughFoodToTrip() tells.
    for (const int id : allFoodData())
        for (int64_t stock = StorageManager::instance().getItemQuantity(id); stock > 0 && missing > 0;
             stock--) {
            foodTable_[id]++;
            missing -= caloriesOf(id);
        }
}

}  // namespace wrenholt
