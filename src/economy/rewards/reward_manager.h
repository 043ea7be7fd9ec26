// Knows what actions give the player and what they cost him. The "drop" of an item's state tells it, a list
// of drops for each action:
//
//     "drop": {"create": [{"items": [{"coins": {"min_quantity": -20}, "level": {"min_quantity": -3}}]}],
//              "pick": [{"items": [{"wheat": {"min_quantity": 2, "max_quantity": 4}}]},
//                       {"roll": 100, "items": [{"clover": {"max_value": 5}}]}]}
//
// A command asks before it changes anything else. If the player lacks something, it ends there; if not, all
// is applied when it returns:
//
//     RewardManager::instance().processActionRewards(&meta(), drop, "pick", action, state());
//
// Without a command it is a preview, which changes nothing, throws nothing and draws no random number: it
// leaves out what comes by chance, and of a range it tells "min_quantity".
//
//     const auto offer = RewardManager::instance().collectAllRequirements(drop, "create", {.producedItem =
//     rose});
//
// The server draws the same numbers in the same order. Items that nobody defined are left out with a line in
// the log.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/startup/singleton.h"
#include "economy/rewards/drop_options.h"
#include "economy/rewards/resource_requirements.h"
#include "tessel/data/json.h"

namespace wrenholt {

class RewardManager : public Singleton<RewardManager> {
public:
    using Json = tessel::Json;

    // ---- Previews ----
    ResourceRequirements collectAllRequirements(const Json& root, std::string_view dropAction,
                                                const DropOptions& options = {}) const;
    // The same gains and costs, without a look at what the player has.
    std::vector<RewardItem> getDropsBonusesRewards(const Json& root, std::string_view dropAction,
                                                   const DropOptions& options = {}) const;

    // Rolls the drops as a command would, and grants nothing: for a reward that is shown before it is taken.
    std::vector<RewardItem> drawRewards(const Json& root, std::string_view dropAction,
                                        const DropOptions& options = {}) const;

    // ---- In commands. These throw a ResourceError or a ResourceMultipleError ----
    // Adds to the command's rewards, and answers with all of those. Costs of one item are one sum.
    ResourceRequirements collectAllRequirements(const Json& root, std::string_view dropAction,
                                                GameAction& action, const DropOptions& options = {}) const;
    // That as often as the command's "quantity" says, if it takes or sets one. With a produced item it adds a
    // task event of it.
    ResourceRequirements processActionRewards(const Json& root, std::string_view dropAction,
                                              GameAction& action, DropOptions options = {}) const;
    ResourceRequirements processActionRewards(const ItemMeta* producedItem, const Json& root,
                                              std::string_view dropAction, GameAction& action,
                                              int state = 0) const;
    // As the item's first state says.
    void processActionRewardsWithDefaultRoot(const ItemMeta& producedItem, std::string_view dropAction,
                                             GameAction& action) const;
    // For a command that adds or changes costs by hand, before it changes anything else.
    void checkCosts(const GameAction& action) const;

    // ---- Keys ----
    // The key of `root` that holds for the season, the store, and the so-manieth object:
    // "create_winter_season_AN__since_5" or, at last, "create".
    std::string getPreprocessedAction(const Json& root, std::string_view dropAction,
                                      int quantityInstanceCount = 1) const;

    // ---- What the player has (player_resources.cpp) ----
    int64_t getResourceGetter(const ItemMeta& meta) const;
    // Whether a cost of it must only be there, and is never taken: a level, a building, an unlock.
    bool isCondition(const ItemMeta& meta) const;
    // For RewardItem::applyReward.
    void applyResourceThrowGetter(const RewardItem& reward, GameAction& action) const;
};

}  // namespace wrenholt
