/*
 * Picks and orders what the shop's window lists. The sub-departments are gathered from the entries
 * of a department that can be seen now, then put in the manager's order. A shelf takes the entries
 * of one sub-department and sorts them by a tuple made of each entry's costs, limits and flags.
 */
#include "economy/shop/windows/shop_shelves.h"

#include <algorithm>

#include "economy/shop/sort_by_key.h"

namespace wrenholt {

namespace {

// An item's level is among its costs, and reading those a second time would double the work.
int levelOf(const IShopItem& entry, const ResourceRequirements& requirements) {
    if (entry.paymentItem()) return entry.level();
    double level = 0;
    // Costs are negative quantities, so subtracting them makes the level positive: a LEVEL cost of
    // -12 gives 12. Without such a cost the level is 0.
    for (const RewardItem& cost : requirements.rewards)
        if (cost.meta->itemName == ResourceNames::LEVEL) level -= cost.requiredQuantity;
    return static_cast<int>(level);
}

// The lower comes first.
auto placeOnShelf(const IShopItem& entry) {
    const BuyInfo info = entry.getBuyInfo();
    const RewardItem* price = info.itemRequirements.getFirstMoneyCost();
    const bool costsCoins = price && price->meta->itemName == ResourceNames::GAME_COINS;
    // Compared from left to right, and false sorts before true. Of two entries of level 5, the one
    // whose limit is reached comes later, whatever its sort order is. Coins only decide between
    // entries that are equal in all else.
    return std::tuple(levelOf(entry, info.itemRequirements), entry.limitReached(), info.resError.has_value(),
                      price != nullptr, !entry.isFreeAfford(), !entry.meta().isLootbox(), entry.sortOrder(),
                      !costsCoins);
}

}  // namespace

std::vector<std::string> subDepartmentsOf(std::string_view department) {
    std::vector<std::string> names;
    const auto isNew = [&](std::string_view name) { return std::ranges::find(names, name) == names.end(); };
    for (const IShopItem* entry : GameShopManager::instance().allEntriesOf(department))
        if (std::string name = entry->shopSubDepartment(); isNew(name) && entry->hasMeta() &&
                                                           entry->canViewInShopNow() &&
                                                           GameShopUtils::getShowIfResult(entry->meta()))
            names.push_back(std::move(name));
    if (department == GameShopDepartments::NEW_ITEMS && !names.empty() &&
        isNew(GameShopSubDepartments::COMMON))
        names.emplace_back(GameShopSubDepartments::COMMON);
    // Stable, so names with an equal order stay as their first entries came.
    std::ranges::stable_sort(names, {}, GameShopManager::getSubDepartmentSortOrder);
    return names;
}

GameShopManager::Listing shelfOf(std::string_view department, std::string_view subDepartment) {
    GameShopManager::Listing entries = GameShopManager::instance().unsortedEntries(department, subDepartment);
    sortByKey(entries, placeOnShelf);
    return entries;
}

}  // namespace wrenholt
