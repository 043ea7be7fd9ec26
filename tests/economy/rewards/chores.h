// A command that client and server both know in these tests. Its variable "drops" says what it gives and
// costs.
#pragma once

#include "core/commands/game_actions.h"
#include "economy/rewards/reward_manager.h"

namespace wrenholt {

constexpr std::string_view CHORE = "chore";

inline void addChores() {
    GameActions::instance().add(CHORE, {.takes = {Variable::list("drops")}}, [](GameAction& action) {
        const auto root = tessel::Json::object({{"do", tessel::Json::parse(action.urlVars["drops"])}});
        RewardManager::instance().processActionRewards(root, "do", action);
    });
}

}  // namespace wrenholt
