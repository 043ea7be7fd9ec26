/*
 * Answers what a faction's points, level and perks are by asking ShipmentLoyaltyManager on each
 * call, so nothing is kept here that could go stale.
 */
#include "quests/shipment/faction_item.h"

#include "core/startup/shortcuts.h"
#include "quests/shipment/shipment_loyalty_manager.h"

namespace wrenholt {

std::vector<FactionLevelAdvantageData> FactionLevelData::advantages() const {
    std::vector<FactionLevelAdvantageData> listed;
    // The lock belongs to the whole level, so all its perks share it.
    for (const auto& [name, entry] : config["mastery"].members())
        if (!entry["invisible"].asBool())
            listed.push_back({name, entry["type"].asInt(), entry["count"].asInt(), isLocked()});
    return listed;
}

FactionItem::FactionItem(int factionId)
    : GameItemIconBaseDataEntity(ItemMeta::orNone(itemWithId(factionId))) {}

const ItemMeta& FactionItem::pointsMeta() const {
    return ItemMeta::orNone(itemNamed(itemMeta->pointsName()));
}

int FactionItem::currentPoints() const {
    return ShipmentLoyaltyManager::instance().getLoyaltyPoints(name());
}

int FactionItem::currentLevel() const {
    return ShipmentLoyaltyManager::getLoyaltyLevel(currentPoints());
}

int FactionItem::needPointsToLevelUp() const {
    return ShipmentLoyaltyManager::getLoyaltyNextLevelPoints(currentLevel());
}

std::vector<FactionLevelData> FactionItem::levelsData() const {
    std::vector<FactionLevelData> levels;
    // The highest level itself is left out: a maximum of 5 lists 1 to 4. At current level 2 these
    // clamp to -1, 0, 1 and 1, which must match the values of FactionLevelStatus; every level
    // above the current one is thus locked.
    for (int level = 1; level < ShipmentLoyaltyManager::maxLoyaltyLevel(); level++)
        levels.push_back({level, ShipmentLoyaltyManager::loyaltyLevelsConfig()[level],
                          static_cast<FactionLevelStatus>(std::clamp(level - currentLevel(), -1, 1))});
    return levels;
}

}  // namespace wrenholt
