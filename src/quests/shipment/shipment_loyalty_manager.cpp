/*
 * Keeps the factions' points in one map and works out levels and bonuses from them at each call. A
 * question goes from the faction's name to its item, from there to its points and up the ladder to
 * a level. The shipment commands ask here before they add or take points.
 */
#include "quests/shipment/shipment_loyalty_manager.h"

#include "core/commands/game_action.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "quests/shipment/shipment_manager.h"

namespace wrenholt {

using tessel::Json;

void ShipmentLoyaltyManager::loadState(const GameAction& action) {
    const Json value = action.xml.findElement("shipment_manager_data").get<Json>("value");
    loadPoints(value[ShipmentManager::INFO_LOYALTY_DATA_ATTR]);
}

void ShipmentLoyaltyManager::loadPoints(const Json& points) {
    for (const auto& [name, count] : points.members())
        loyaltyData_[name] = count.asInt();
}

Json ShipmentLoyaltyManager::toJSON() const {
    Json points = Json::object();
    for (const auto& [name, count] : loyaltyData_)
        points.set(name, count);
    return points;
}

// ---- The ladder ----

Json ShipmentLoyaltyManager::loyaltyLevelsConfig() {
    return GameContext::dynamicConfig->FactionLoyaltySettings()["levels"];
}

// Climbs until a level asks for more than there is, so the levels must stand in rising order. With
// 0, 100 and 300, 150 points give level 1, and -1 point gives -1.
int ShipmentLoyaltyManager::getLoyaltyLevel(int pointsCount) {
    int reached = -1;
    for (const Json& level : loyaltyLevelsConfig()) {
        if (pointsCount < level["need_loyalty_points"].asInt()) break;
        reached++;
    }
    return reached;
}

int ShipmentLoyaltyManager::getLoyaltyCurrentLevelStartPoints(int loyaltyLevel) {
    return loyaltyLevelsConfig()[loyaltyLevel]["need_loyalty_points"].orElse(-1).asInt();
}

// ---- A faction ----

int ShipmentLoyaltyManager::getLoyaltyPoints(std::string_view factionName) const {
    const ItemMeta* faction = itemNamed(factionName);
    if (!faction) return -1;
    const auto points = loyaltyData_.find(faction->pointsName());
    // A known faction without an entry has 0 points, not -1.
    return points == loyaltyData_.end() ? 0 : points->second;
}

int ShipmentLoyaltyManager::anyFactionMaxLoyaltyLevel() const {
    int highest = 0;
    for (const Json& id : GameContext::dynamicConfig->allFactions)
        highest = std::max(highest, levelOf(ItemMeta::orNone(itemWithId(id.asInt())).itemName));
    return highest;
}

bool ShipmentLoyaltyManager::canSpare(std::string_view factionName, int points) const {
    // With 130 points on a level that starts at 100, 30 can go but not 31.
    return getLoyaltyPoints(factionName) - points >= getLoyaltyCurrentLevelStartPoints(levelOf(factionName));
}

bool ShipmentLoyaltyManager::canGiveLoyaltyReward(std::string_view factionName) const {
    const int level = levelOf(factionName);
    if (level == 0) return true;
    // Level 2 is left only with pier 1 and level 4 only with pier 2.
    const bool needsPier = level == 2 || level == 4;
    return isTradersHouseBuilt() && (!needsPier || ShipmentManager::pier(level / 2));
}

bool ShipmentLoyaltyManager::isTradersHouseBuilt() {
    return GameContext::world->objects.getFirstByTypeID(
        ShipmentManager::config()["traders_house_id"].asInt());
}

float ShipmentLoyaltyManager::bonus(std::string_view factionName, std::string_view mastery) const {
    // At level 3 it looks at entries 2, 1 and 0 and takes the first that has this mastery; they
    // aren't added up.
    for (int level = levelOf(factionName) - 1; level >= 0; level--)
        if (const Json entry = loyaltyLevelsConfig()[level]["mastery"][mastery]; entry.exists())
            return entry["count"].asFloat();
    return 0;
}

}  // namespace wrenholt
