#include "core/startup/game.h"

#include "core/commands/game_action_processor.h"
#include "core/data/log.h"
#include "core/time/game_ticker.h"
#include "core/time/timer_helper.h"
#include "platform/users/user_manager.h"

namespace wrenholt {

void Game::startGame() {
    GameActionProcessor::actionsQueue().enable = true;
    UserManager::instance().loadUserServerData();
}

void Game::reloadGame(const std::string& message, Reload) {
    Log::i("Restarting the game: " + message, LogTag::SYSTEM);
    GameActionProcessor& commands = GameActionProcessor::instance();
    commands.actionsQueue().enable = false;
    commands.forceStopGameAction();
    GameTicker::instance().clearAndStopTicks();
    commands.abortLastLoader();
    // TODO(core/startup): the rest; with a message, it starts again when the player has read it
    TimerHelper::setTimeout(whileAlive(this, [this] { startGame(); }), 1);
}

}  // namespace wrenholt
