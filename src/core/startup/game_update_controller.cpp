/*
 * Counts down to the time when the servers go away, unloads the game then and asks until it can be
 * loaded again. The tick of updateTimer_ starts retryTimer_, whose ticks go on until the player's
 * state arrives or the update is called off. Towards the end of the count a check on each frame
 * brings up the progress display; splashScreenActive_ tells whether that check is registered.
 */
#include "core/startup/game_update_controller.h"

#include "core/localization/localization_manager.h"
#include "core/startup/game.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/game_loading_state.h"
#include "guidance/tutorial/tutor_manager.h"
#include "ui/windows/scene_game_progress_manager.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

// Seconds between two questions to servers that are away. They grow.
constexpr float firstRetry = 30;
constexpr float longestRetry = 600;

}  // namespace

GameUpdateController::GameUpdateController() {
    updateTimer_.onTick.add(this, &GameUpdateController::onTick);
    retryTimer_.onTick.add(this, &GameUpdateController::askAgain);
    GameContext::eventManager->onGetUserDataLoadUpdate.add(this, [this] { retryTimer_.reset(); });
}

void GameUpdateController::onEnableUpdateMessage(int timeSeconds) {
    if (TutorManager::instance().tutorIsActive()) return;
    // A repeated message finds the flag set, so it restarts the count without adding the handler
    // twice.
    if (!std::exchange(splashScreenActive_, true))
        GameContext::framesListener->add(this, &GameUpdateController::splashScreenChecker);
    start(timeSeconds);
}

void GameUpdateController::onEnableUpdateMessageFromDoc(int64_t timeSeconds) {
    // Registers no check for the progress display, unlike the other message.
    if (!TutorManager::instance().tutorIsActive()) start(static_cast<double>(timeSeconds));
}

void GameUpdateController::start(double seconds) {
    updateTimer_.init(static_cast<float>(seconds), 1);
    updateTimer_.start();
    UIContext::instance().currentTopHUD->setupUpdatingTimer();
}

void GameUpdateController::splashScreenChecker() {
    // Once the check has passed it takes itself off the frame event, so the progress is brought up
    // once and not on each frame.
    if (updateSecTime() > TIME_FOR_SPLASH) return;
    splashScreenActive_ = false;
    GameContext::framesListener->remove(this, &GameUpdateController::splashScreenChecker);
    SceneGameProgressManager::instance().showProgress(*this);
}

void GameUpdateController::onTick() {
    SceneGameProgressManager::instance().hideProgress(*this);  // the splash takes over
    // Without automatic loading the game stays down until askAgain() calls loadGame().
    Game::instance().reloadGame({}, Game::Reload::always, Game::AutoLoading::no);
    showThatItWaits();
    startRetryTimer(firstRetry);
}

void GameUpdateController::showThatItWaits() {
    GameContext::eventManager->onGameLoadingState.raise({GameContext::text->getUpdatingMessageString(), 100});
}

void GameUpdateController::startRetryTimer(float delay) {
    retryDelay_ = delay;
    retryTimer_.init(delay, 1);
    retryTimer_.start();
}

// The timer runs already when the game asks, so that it knows what a failure means.
void GameUpdateController::askAgain() {
    // Doubles the wait up to the limit: 30, 60, 120, 240, 480, then 600 seconds each time.
    startRetryTimer(std::min(2 * retryDelay_, longestRetry));
    // loadGame() starts over from the splash, so a loading that is still under way is left to
    // finish.
    const bool isAway = !Game::instance().isRunning() && !Game::instance().isLoading();
    if (isAway) Game::instance().loadGame();
}

void GameUpdateController::onDisableUpdateMessage() {
    if (TutorManager::instance().tutorIsActive()) return;
    // The message may come before or after the count has ended, so both timers are stopped.
    updateTimer_.reset();
    retryTimer_.reset();
    if (std::exchange(splashScreenActive_, false))
        GameContext::framesListener->remove(this, &GameUpdateController::splashScreenChecker);
    UIContext::instance().currentTopHUD->disableUpdatingTimer();
    SceneGameProgressManager::instance().hideProgress(*this);
    Game::instance().reloadGame();
}

}  // namespace wrenholt
