#include "core/startup/game_manager.h"

#include "core/time/random_manager.h"
#include "core/time/time_manager.h"
#include "platform/users/user_manager.h"

namespace wrenholt {

void GameManager::loadState(GameAction& action) {
    TimeManager::instance().loadState(action);
    // TODO(platform/analytics): ABTestManager
    RandomManager::instance().loadState(action);
    // TODO(core/startup): the managers before and after the player's
    UserManager::instance().loadState(action);
}

}  // namespace wrenholt
