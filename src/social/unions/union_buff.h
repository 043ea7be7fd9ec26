// What the members of a union improve together, and the daily points that they do it with. A feature asks for
// the effect by name, and gets one that changes nothing where there is none:
//
//     limit += UnionManager::instance().unionBuff("animals_limit_union_buff").currentLevelEffect();
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "economy/rewards/reward_item.h"
#include "tessel/data/json.h"

namespace wrenholt {

class UnionBuffBase {
public:
    static constexpr std::string_view POINTS_DATA_ATTR = "p";

    void loadBuffConfig(const std::string& buffName, const tessel::Json& buffConfig);
    void loadBuffData(const tessel::Json& data);

    std::string name;
    std::string description, descriptionText;  // its name, and what it does
    std::string improvementIconUrl, improvementBonusIconUrl;
    bool isMultiplyBuff = false;  // shown as a factor
    std::vector<float> effects;   // of each level, from 0
    std::vector<int> pointsToLevel;
    std::vector<int> unionMembersRequirements;
    int currentPoints = 0;

    // ---- Levels, from 0; players see one more ----
    int currentLevel() const;
    bool isMaxLevel() const;
    int pointsForCurrentLevel() const;
    int pointsForNextLevel() const;
    int unionMembersForNextLevel() const;
    bool hasEnoughUnionMembers() const;

    int currentLevelEffect() const;
    float currentLevelAsFloatEffect() const;  // of those that are factors
    float nextLevelEffect() const;

    // ---- The player's next point ----
    int spentPoints() const;
    bool hasPoints() const;
    std::vector<RewardItem> pointRewards() const;
    int goldCost() const;
    int coinsCost() const;
    bool withoutCoinsCost() const;
};

// One of the points that every member has each day. The later ones cost more.
struct UnionPoint {
    explicit UnionPoint(const tessel::Json& pointConfig);

    // They fly from these places; a missing one has the usual.
    void giveReward(const std::vector<DropParams>& dropParams) const;

    int goldCost = 0;
    int coinsCost = 0;  // 0 if coins don't buy it
    int unionScore = 0;
    std::vector<RewardItem> rewards;
};

}  // namespace wrenholt
