// What the player does in the bubbles game: when each command is sent, and what it does.

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/reward_manager.h"
#include "minigames/bubbles/bubbles_game_manager.h"
#include "minigames/bubbles/bubbles_mini_field_manager.h"
#include "platform/analytics/analytics.h"
#include "platform/users/game_user.h"
#include "social/unions/union_manager.h"
#include "ui/controls/cursor_manager.h"
#include "ui/controls/predefined_action_cursors.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

// Ties each command to the handler that carries it out. Methods such as useReshuffle() check the
// state and send; the handlers check it again, because it may have changed while the command
// waited in the queue, and skip the action if it no longer fits.
void addBubblesCommands(GameActions& commands) {
    using Game = BubblesGameManager;
    // Shared by the start and the three boosts; the universal ball adds its cell to it.
    const CommandTraits asks{.needServerSyncRequest = true, .canBeFrozen = false};
    commands.add(Command::BUBBLES_START_GAME, &Game::processLocalStartGame, asks);
    // One move follows the other, while the last one's points still fly.
    commands.add(Command::BUBBLES_DELETE_CELLS, &Game::processLocalDeleteCells,
                 {.takes = {Variable::id("firstObjectID"), Variable::id("factoryID"), Variable::id("slotId"),
                            Variable::list("xCells"), Variable::list("yCells"), Variable::text("quantity"),
                            Variable::text("comboID")},
                  .clearOnStop = false,
                  .canBeFrozen = false});
    commands.add(Command::BUBBLES_USE_RESHUFFLE, &Game::processLocalUseReshuffle, asks);
    commands.add(Command::BUBBLES_USE_UNIVERSAL_BALL, &Game::processLocalUseUniversalBall,
                 asks.with({Variable::id("x"), Variable::id("y")}));
    commands.add(Command::BUBBLES_USE_STEP_BACK, &Game::processLocalUseStepBack, asks);
    commands.add(Command::BUBBLES_TAKE_REWARDS, &Game::processLocalTakeRewards);
    commands.add(Command::BUBBLES_DAY_TICK, &Game::processLocalDayTick,
                 {.needServerSyncRequest = true, .clearOnStop = false});
}

// The server has no queue: its deadlines wait for the client's commands.
void BubblesGameManager::send(std::string_view command, URLVariables variables) {
    if (WindowsManager::exists())
        GameActionProcessor::actionsQueue().enqueueActionWithObject(command, this, std::move(variables));
}

bool BubblesGameManager::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    // send() enqueues with this manager as the object, so the count covers its own commands of
    // that name, and 0 means that none is waiting.
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

void BubblesGameManager::payFor(std::string_view drop, GameAction& action) {
    // The handlers come here after their checks, so a skipped action has collected nothing.
    RewardManager::instance().collectAllRequirements(gameMeta()->objectStates[0]["drop"], drop, action);
}

// ---- Starting ----

void BubblesGameManager::startGame() {
    if (!isPlayState() && !isDailyRefreshState()) send(Command::BUBBLES_START_GAME);
}

// The server's answer brings the bubbles, and with them the game begins.
void BubblesGameManager::processLocalStartGame(GameAction& action) {
    if (!isStartState() || player().miniGameBubblesLives < 1) return action.skip();
    payFor("start_game", action);
    pointsOnStartGame_ = player().miniGameBubblesPoints;
    stepDeleteCells_ = 0;
    // The last of SIZE * SIZE ids counted from 0: a side of 10 would give 99.
    maxID_ = BubblesMiniFieldManager::SIZE * BubblesMiniFieldManager::SIZE - 1;
    // Nothing of the last game may stay, or a step back could bring its board into this one.
    canUseStepBack_ = false;
    earlier_.reset();
    takenBack_ = {};
    gameStatus_ = BubblesGameStatus::WaitForFieldLoad;
    Analytics::trackEvent(fmt::format("start_{}", ++numberStart_), "bubbles_game");
}

// ---- Boosts ----

void BubblesGameManager::useReshuffle() {
    if (!isPlayState()) return;
    // Without a boost nothing is sent, and the window to buy one opens instead.
    if (player().miniGameBubblesReshuffle < 1)
        return showBoostBuyWindow(ResourceNames::MINI_GAME_BUBBLE_RESHUFFLE);
    send(Command::BUBBLES_USE_RESHUFFLE);
}

void BubblesGameManager::processLocalUseReshuffle(GameAction& action) {
    if (!isPlayState() || !spriteFieldManager_ || player().miniGameBubblesReshuffle < 1) return action.skip();
    payFor("get_reshuffles", action);
    // Before the bubbles are mixed, or a step back would return to the new order.
    rememberBoard();
    spriteFieldManager_->reshuffle();
    spriteFieldManager_->startMoveAnimation();
    if (WindowsManager::exists()) GameContext::sound->playSound(Sounds::linesBallMove);
}

void BubblesGameManager::takeUniversalBall(bool isTaken) {
    // Only taking the ball up has conditions. Laying it down works in any state, so the cursor can
    // still be cleared after the game has ended.
    if (isTaken && !isPlayState()) return;
    if (isTaken && player().miniGameBubblesUniversalBall < 1)
        return showBoostBuyWindow(ResourceNames::MINI_GAME_BUBBLE_UNIVERSAL_BALL);
    if (isUniversalBall_ == isTaken) return;
    isUniversalBall_ = isTaken;
    CursorManager::instance().setActionCursor(isTaken ? PredefinedActionCursors::BP_UNIVERSAL_BALL : "");
    WindowsManager::instance().refreshOpened();
}

void BubblesGameManager::useUniversalBall(const MiniGameBubblesObjectBase& bubble) {
    // The ball stays in hand after a refusal, so the player can tap another bubble.
    if (bubble.miniObjectState.bonusItem || bubble.miniObjectState.universalBall)
        return UIContext::instance().showNotification(localized("BubblesTextOnBonusCellClick"));
    // Laid down before the command goes out, so that one ball in hand gives one command. The cell
    // is sent, not the bubble, and the handler looks up what stands there by then.
    takeUniversalBall(false);
    send(Command::BUBBLES_USE_UNIVERSAL_BALL, {{"x", bubble.x()}, {"y", bubble.y()}});
}

void BubblesGameManager::processLocalUseUniversalBall(GameAction& action) {
    if (!isPlayState() || !spriteFieldManager_ || player().miniGameBubblesUniversalBall < 1)
        return action.skip();
    // A coordinate that is missing reads as -1, outside the board.
    MiniGameBubblesObjectBase* bubble =
        spriteFieldManager_->bubbleAt({action.urlVars.get("x", -1), action.urlVars.get("y", -1)});
    if (!bubble || bubble->miniObjectState.bonusItem || bubble->miniObjectState.universalBall)
        return action.skip();
    payFor("get_universal_ball", action);
    // Saved while the bubble is still an ordinary one, so that a step back undoes the change.
    rememberBoard();
    bubble->miniObjectState.universalBall = true;
    bubble->miniObjectState.flickeringBall = nullptr;
    // On the server the data alone changes.
    if (bubble->ui()) {
        bubble->loadImage();
        bubble->showTip();
        GameContext::sound->playSound(Sounds::linesBallMerge);
    }
    // One more of them may leave no bubble that could be tapped.
    if (spriteFieldManager_->canFinish()) finishGame(0, action);
}

void BubblesGameManager::useStepBack() {
    if (!isPlayState()) return;
    if (player().miniGameBubblesStepBack < 1)
        return showBoostBuyWindow(ResourceNames::MINI_GAME_BUBBLE_STEP_BACK);
    // With a boost but nothing to take back, the tap does nothing and the boost is kept.
    if (canUseStepBack_) send(Command::BUBBLES_USE_STEP_BACK);
}

void BubblesGameManager::processLocalUseStepBack(GameAction& action) {
    if (!isPlayState() || !canUseStepBack_ || !earlier_ || player().miniGameBubblesStepBack < 1)
        return action.skip();
    payFor("get_step_back", action);
    // A single board is kept, so a second step back in a row is skipped.
    canUseStepBack_ = false;
    // Adds up over the game: taking back a move worth 30 points and later one worth 20 makes 50.
    takenBack_.points += earlier_->worth.points;
    takenBack_.seconds += earlier_->worth.seconds;
    stepDeleteCells_ = earlier_->stepDeleteCells;
    spriteFieldManager_->goBackTo(earlier_->bubbles);
    // Dropped only now, as the lines above read from it.
    earlier_.reset();
    spriteFieldManager_->startMoveAnimation();
    if (WindowsManager::exists()) GameContext::sound->playSound(Sounds::linesBallMove);
}

// ---- The reward ----

void BubblesGameManager::takeRewards(ParametersCollection clientParams) {
    if (isWaitTakeRewards())
        GameActionProcessor::actionsQueue().enqueueAction(Command::BUBBLES_TAKE_REWARDS, {},
                                                          std::move(clientParams));
}

void BubblesGameManager::processLocalTakeRewards(GameAction& action) {
    if (!isWaitTakeRewards()) return action.skip();
    // The list counts from 0 and the names from 1: with 3 stars it is rewards[2] and "reward3".
    // With 0 stars the index would be -1, so the level gives nothing.
    if (const int stars = bubblesLeftToStars(countBubbles_); stars > 0)
        RewardManager::instance().collectAllRequirements(level()["rewards"][stars - 1],
                                                         fmt::format("reward{}", stars), action);
    // Comes on top, whatever the number of stars.
    if (const RewardItem bonus = UnionManager::instance().miniGamesBonus(); bonus.meta)
        action.rewards.push_back(bonus);
    action.applyDropIconType(DropParams::icon2dType2, DropParams::icon3dTypeUndefined);
    spriteFieldManager_.reset();
    // Set before the refresh, since onDayTick() sends nothing outside the start state.
    gameStatus_ = BubblesGameStatus::StartGame;
    tryMakeDailyRefresh();
}

// ---- The day ----

void BubblesGameManager::onDayTick() {
    // A tick in the midst of a game is dropped here; processLocalTakeRewards() makes up for it at
    // the end.
    if (isStartState() && !day_.isUndefined()) send(Command::BUBBLES_DAY_TICK);
}

// The day may have ended in the midst of the game.
void BubblesGameManager::tryMakeDailyRefresh() {
    if (day_.isEllapsed()) onDayTick();
}

void BubblesGameManager::processLocalDayTick(GameAction& action) {
    if (!isStartState() || day_.isUndefined() || !day_.isEllapsed()) return action.skip();
    day_.reset();
    // With the start state left, another tick still in the queue is skipped.
    gameStatus_ = BubblesGameStatus::DailyUpdate;
    if (isWindowOpened()) WindowProvider::showVuzuvuDialogWindow(localized("dayTimeIsUpText"));
}

}  // namespace wrenholt
