/*
 * Works out a buff's level from its points, and what the player's next point costs and brings.
 * loadBuffConfig fills three lists with one entry for each level, loadBuffData sets the points,
 * and the getters look up the lists with currentLevel(). The second half uses the number of points
 * the player has spent as an index into the shared points config. UnionPoint is one entry of that
 * config and hands out its rewards.
 */
#include "social/unions/union_buff.h"

#include "core/commands/game_actions.h"
#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "economy/drops/drop_manager.h"
#include "economy/rewards/reward_manager.h"
#include "platform/users/game_user.h"
#include "social/unions/union_manager.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

// ---- Levels ----

void UnionBuffBase::loadBuffConfig(const std::string& buffName, const Json& buffConfig) {
    name = buffName;
    // The server has no texts.
    if (WindowsManager::exists()) {
        description = localized(buffConfig["improve_name_key"].asText());
        descriptionText = localized(buffConfig["improve_name_desk_key"].asText());
    }
    improvementIconUrl = ResourcePaths::getItemBundleSpecificUrl(buffConfig["improvement_icon"].asText());
    improvementBonusIconUrl =
        ResourcePaths::getItemBundleSpecificUrl(buffConfig["improvement_bonus_icon"].asText());
    isMultiplyBuff = buffConfig["multiply_buff"].asBool();
    const Json points = buffConfig["union_point_on_level"];
    // The points list sets the number of levels and the other two are read at the same index, so
    // an index valid for one list is valid for all three. Entries are appended, so a config is
    // meant to be loaded once into an object.
    for (size_t level = 0; level < points.size(); level++) {
        pointsToLevel.push_back(points[level].asInt());
        effects.push_back(buffConfig["skill_level"][level].asFloat());
        unionMembersRequirements.push_back(buffConfig["union_members_lock"][level].asInt());
    }
}

void UnionBuffBase::loadBuffData(const Json& data) {
    currentPoints = data[POINTS_DATA_ATTR].asInt();
}

// The last threshold reached wins, which expects them in rising order: with 0, 100, 300 and 150
// points the level is 1. An empty list also gives 0, so callers have to check for that before they
// use it as an index.
int UnionBuffBase::currentLevel() const {
    int level = 0;
    for (int next = 0; next < std::ssize(pointsToLevel); next++)
        if (pointsToLevel[next] <= currentPoints) level = next;
    return level;
}

bool UnionBuffBase::isMaxLevel() const {
    // Levels count from 0, so of three levels 2 is the highest. An empty list counts as the
    // maximum too, which keeps the getters for the next level from reading past the end.
    return currentLevel() + 1 >= std::ssize(pointsToLevel);
}

int UnionBuffBase::pointsForCurrentLevel() const {
    return pointsToLevel.empty() ? 0 : pointsToLevel[currentLevel()];
}

// At the highest level this equals pointsForCurrentLevel(), so a caller that divides by the
// difference has to expect zero.
int UnionBuffBase::pointsForNextLevel() const {
    return isMaxLevel() ? pointsForCurrentLevel() : pointsToLevel[currentLevel() + 1];
}

int UnionBuffBase::unionMembersForNextLevel() const {
    // With 0 at the highest level, hasEnoughUnionMembers() asks there only for a union.
    return isMaxLevel() ? 0 : unionMembersRequirements[currentLevel() + 1];
}

bool UnionBuffBase::hasEnoughUnionMembers() const {
    // The player can have a union whose model is not there, so both are checked.
    const UnionPointer own = UnionManager::instance().playerUnion();
    return player().hasUnion() && own && own->membersCount >= unionMembersForNextLevel();
}

int UnionBuffBase::currentLevelEffect() const {
    // The fraction is cut off: 1.5 becomes 1.
    return effects.empty() ? 0 : static_cast<int>(effects[currentLevel()]);
}

// Without levels this gives 1, which changes nothing in a product, while currentLevelEffect()
// gives 0.
float UnionBuffBase::currentLevelAsFloatEffect() const {
    return effects.empty() ? 1 : effects[currentLevel()];
}

float UnionBuffBase::nextLevelEffect() const {
    if (effects.empty()) return 0;
    // At the highest level the present effect is given again.
    return effects[currentLevel() + (isMaxLevel() ? 0 : 1)];
}

// ---- The player's next point ----

int UnionBuffBase::spentPoints() const {
    // The number already spent is also the index of the next point: after 2, the next is entry 2,
    // the third. Once all are spent it would lie past the end, hence the hasPoints() checks before
    // it is used.
    return player().unionSpendImprovePoint;
}

bool UnionBuffBase::hasPoints() const {
    return UnionManager::hasUnionBuffPoints();
}

std::vector<RewardItem> UnionBuffBase::pointRewards() const {
    return hasPoints() ? UnionManager::pointsConfig()[spentPoints()].rewards : std::vector<RewardItem>();
}

int UnionBuffBase::goldCost() const {
    const std::vector<UnionPoint> points = UnionManager::pointsConfig();
    // Needed before back(), which must not be called on an empty list.
    if (points.empty()) return 0;
    return hasPoints() ? points[spentPoints()].goldCost : points.back().goldCost;
}

// Once all are spent, that of the last one that coins buy.
int UnionBuffBase::coinsCost() const {
    const std::vector<UnionPoint> points = UnionManager::pointsConfig();
    if (hasPoints()) return points[spentPoints()].coinsCost;
    // With coin prices of 50, 80 and 0, this gives 80. If coins buy none of them, the result is 0.
    const auto last = std::find_if(points.rbegin(), points.rend(),
                                   [](const UnionPoint& point) { return point.coinsCost != 0; });
    return last == points.rend() ? 0 : last->coinsCost;
}

// True if the next point can't be had for coins. Once all points are spent it is false, whatever
// coinsCost() returns.
bool UnionBuffBase::withoutCoinsCost() const {
    return hasPoints() && coinsCost() == 0;
}

UnionPoint::UnionPoint(const Json& pointConfig)
    : goldCost(pointConfig["gold"].asInt()),
      coinsCost(pointConfig["coins"].asInt()),
      unionScore(pointConfig["union_score"].asInt()),
      rewards(RewardManager::instance().getDropsBonusesRewards(pointConfig["object_states"][0]["drop"],
                                                               "point_reward")) {}

// The rewards are copied into the action, and the drop parameters are written to that copy, so the
// config entry stays as it was. Parameters are matched by index and set before the reward is
// applied. With three rewards and one entry in dropParams, the other two keep their own.
void UnionPoint::giveReward(const std::vector<DropParams>& dropParams) const {
    const std::shared_ptr<GameAction> carrier = GameActions::instance().getAction(Command::UNION_BUFF_INVEST);
    carrier->rewards = rewards;
    for (size_t index = 0; index < rewards.size(); index++) {
        RewardItem& reward = carrier->rewards[index];
        if (index < dropParams.size()) reward.dropParams = dropParams[index];
        reward.applyReward(*carrier);
    }
    // The rewards have been applied by now; only the showing of the drops depends on there being
    // windows.
    if (WindowsManager::exists()) DropManager::instance().loadState(*carrier);
}

}  // namespace wrenholt
