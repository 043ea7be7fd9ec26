// How well the traders' factions think of the player. Only the points are kept; levels and bonuses follow
// from them and from "levels" in "shipment_factions_loyalty_config":
//
//     {"need_loyalty_points": 100, "mastery": {"coins": {"count": 5}, "exp": {"count": 10}}}
//
// A "mastery" counts from the level after its own, and a later one takes the place of an earlier one.
// A faction goes by the name of its item, its points by that item's "pointsName".
#pragma once

#include <map>
#include <string>

#include "core/startup/singleton.h"
#include "tessel/data/json.h"

namespace wrenholt {

class GameAction;

class ShipmentLoyaltyManager : public Singleton<ShipmentLoyaltyManager> {
public:
    // Reads its part of "shipment_manager_data" before the tasks are read, as they may ask for a level.
    void loadState(const GameAction& action);
    // Points that aren't named stay.
    void loadPoints(const tessel::Json& points);
    tessel::Json toJSON() const;

    // ---- The ladder. What lies beyond it is -1 ----
    static tessel::Json loyaltyLevelsConfig();
    static int maxLoyaltyLevel() { return static_cast<int>(loyaltyLevelsConfig().size()); }  // how many
    static int getMaxLoyaltyLevel() { return maxLoyaltyLevel() - 1; }                        // the highest
    static int getLoyaltyLevel(int pointsCount);
    static int getLoyaltyCurrentLevelStartPoints(int loyaltyLevel);
    static int getLoyaltyNextLevelPoints(int loyaltyLevel) {
        return getLoyaltyCurrentLevelStartPoints(loyaltyLevel + 1);
    }

    // ---- A faction ----
    int getLoyaltyPoints(std::string_view factionName) const;  // -1 for an unknown one
    int levelOf(std::string_view factionName) const { return getLoyaltyLevel(getLoyaltyPoints(factionName)); }
    int anyFactionMaxLoyaltyLevel() const;
    // Below 0 it takes them.
    void giveLoyaltyPoints(const std::string& pointsName, int quantity) {
        loyaltyData_[pointsName] += quantity;
    }
    // Without losing a level.
    bool canSpare(std::string_view factionName, int points) const;
    // Most levels are left only with the traders' house, some only with another pier.
    bool canGiveLoyaltyReward(std::string_view factionName) const;
    static bool isTradersHouseBuilt();

    // Fractions of the pay, and percentage points.
    float getAdditionalCoins(std::string_view factionName) const { return bonus(factionName, "coins") / 100; }
    float getAdditionalExp(std::string_view factionName) const { return bonus(factionName, "exp") / 100; }
    float getAdditionalDeclinePenalty(std::string_view factionName) const {
        return bonus(factionName, "decline_penalty");
    }

private:
    float bonus(std::string_view factionName, std::string_view mastery) const;

    std::map<std::string, int> loyaltyData_;
};

}  // namespace wrenholt
