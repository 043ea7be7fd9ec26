// What the commands of doubles do. Each does nothing unless the game stands as it needs.

#include "core/commands/game_actions.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/shop/transaction_manager.h"
#include "minigames/doubles/doubles_game_manager.h"
#include "minigames/doubles/windows/doubles_path_view.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/analytics/analytics.h"
#include "platform/users/user_manager.h"
#include "social/unions/union_manager.h"
#include "tessel/base/clock.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using Doubles = DoublesGameManager;
using Status = DoublesGameStatus;

// The traits decide how a command is treated while it waits: kept differs from atOnce only in that
// it also sets clearOnStop to false.
void addDoublesCommands(GameActions& commands) {
    // A move doesn't wait until the gains of the last one have landed.
    const CommandTraits atOnce{.canBeFrozen = false}, kept{.clearOnStop = false, .canBeFrozen = false};
    commands.add(Command::DOUBLES_START_GAME, &Doubles::processLocalStartGame,
                 {.needServerSyncRequest = true});
    commands.add(Command::DOUBLES_PLAY_TICK, &Doubles::processLocalPlayTick, kept);
    commands.add(Command::DOUBLES_DAY_TICK, &Doubles::processLocalDayTick,
                 {.needServerSyncRequest = true, .clearOnStop = false});
    // The handler reads only the two object IDs. It writes quantity and, after a mix,
    // need_reshuffle into the same variables itself, in payPair and lookForMove.
    commands.add(Command::DOUBLES_DELETE_CELLS, &Doubles::processLocalDeleteCells,
                 kept.with({Variable::id("firstObjectID"), Variable::id("secondObjectID"),
                            Variable::unheard("x1"), Variable::unheard("y1"), Variable::unheard("x2"),
                            Variable::unheard("y2"), Variable::unheard("path"), Variable::unheard("quantity"),
                            Variable::unheard("need_reshuffle")}));
    commands.add(Command::DOUBLES_SHOW_TIPS, &Doubles::processLocalShowTip, atOnce);
    commands.add(Command::DOUBLES_START_PAUSE, &Doubles::processLocalStartPause,
                 atOnce.with({Variable::flag("is_free_pause")}));
    commands.add(Command::DOUBLES_END_PAUSE, &Doubles::processLocalEndPause, atOnce);
    commands.add(Command::DOUBLES_BUY_TIME, &Doubles::processLocalBuyTime, atOnce);
    commands.add(Command::DOUBLES_BUY_TIME_BY_VIDEO, &Doubles::processLocalBuyTimeByVideo, atOnce);
    commands.add(Command::DOUBLES_TAKE_REWARDS, &Doubles::processLocalTakeRewards);
}

// On the server nobody listens.
static bool isSeen() {
    // Asked first, so that instance() isn't touched where there is no window manager.
    if (!WindowsManager::exists()) return false;
    return std::ranges::any_of(
        std::array{Windows::DoublesWindow, Windows::DoublesStartGameWindow,
                   Windows::DoublesCompleteLevelWindow, Windows::DoublesTutorialWindow},
        [](Windows::Name name) { return WindowsManager::instance().hasOpenedWindow(name); });
}

static void say(std::string_view key) {
    if (isSeen()) WindowProvider::showVuzuvuDialogWindow(localized(key));
}

// Calls the callback that came with the action, if there is one. A skipped pause command returns
// before this, so its callback doesn't run.
static void runHandler(const GameAction& action) {
    const auto handler =
        action.clientParams.get<std::function<void()>>(Doubles::END_LOCAL_PROCESS_HANDLER, nullptr);
    if (handler) handler();
}

// ---- Levels and days ----

// The board comes with the answer.
void DoublesGameManager::processLocalStartGame(GameAction& action) {
    // With a maxLevel() of 20, a level_ of 19 may still start and 20 may not. The life is only
    // checked here, not taken.
    if (gameStatus_ != Status::LevelsMenu || level_ >= maxLevel() || player().miniGameDoublesLives < 1)
        return action.skip();
    gameStatus_ = Status::WaitForLevelLoad;
}

void DoublesGameManager::processLocalPlayTick(GameAction& action) {
    if (!isPlayState()) return action.skip();
    destroyField();
    playTick_.reset();
    gameStatus_ = Status::LevelsMenu;
    showInterstitial("doubles_fail_game");
    RewardManager::instance().collectAllRequirements(gameDropConfig(), "fail_game", action);
    // The day tick is refused outside the levels menu, so the status has to be back there before
    // the daily refresh is tried.
    tryMakeDailyRefresh();
    say("playTimeIsUpText");
    // Remembers a loss that happened while none of the doubles windows was open to tell of it.
    hasLostUnseen_ = !isSeen();
}

void DoublesGameManager::processLocalDayTick(GameAction& action) {
    // A day that runs out during a level is skipped and its timer left as it is, so the level can
    // be finished first.
    if (gameStatus_ != Status::LevelsMenu || day_.isUndefined() || !day_.isEllapsed()) return action.skip();
    day_.reset();
    gameStatus_ = Status::DailyUpdate;
    say("dayTimeIsUpText");
}

void DoublesGameManager::processLocalTakeRewards(GameAction& action) {
    if (!isWaitTakeRewards()) return action.skip();
    destroyField();
    gameStatus_ = Status::LevelsMenu;
    // Paid before level_ goes up, since the rewards belong to the level just completed: at level_
    // 3 the config of 3 pays, and then level_ becomes 4.
    RewardManager::instance().processActionRewards(levelConfig(level_), "rewards", action);
    level_++;
    // The union's bonus comes on top of the level's rewards; one without meta counts as none.
    if (const RewardItem bonus = UnionManager::instance().miniGamesBonus(); bonus.meta)
        action.rewards.push_back(bonus);
    action.applyDropIconType(DropParams::icon2dType2, DropParams::icon3dTypeUndefined);
    tryMakeDailyRefresh();
}

// ---- A pair ----

// The line is found anew, as its length is what the pair pays by.
void DoublesGameManager::processLocalDeleteCells(GameAction& action) {
    // Each lookup runs only if the one before it succeeded. A state without play, an unknown ID
    // and a pair without a line thus all end in an empty path and the same skip, before anything
    // has changed.
    MiniObjectBase* first = canPlay() ? pieceOf(action, "firstObjectID") : nullptr;
    MiniObjectBase* second = first ? pieceOf(action, "secondObjectID") : nullptr;
    const DoublesPath path = second ? spriteFieldManager_->checkPath(*first, *second) : DoublesPath{};
    if (path.empty()) return action.skip();

    if (GameContext::sound) GameContext::sound->playSound(Sounds::doublesPairRemove);
    showDoublesPath(*spriteFieldManager_, *first, path, 0.4f);
    // Fetched while the first piece is still on the board, because the pair is paid only after
    // both pieces are removed.
    const ItemMeta& item = first->meta();
    spriteFieldManager_->endAnimations();
    spriteFieldManager_->removeObject(*first);
    spriteFieldManager_->removeObject(*second);
    // The stored tip may point at a piece that has just gone. lookForMove fills it again once the
    // rest has settled.
    tip_.reset();
    payPair(item, static_cast<int>(path.size()), action);
    // The last pair ends the level here, so it brings no extra time and no search for a further
    // move.
    if (spriteFieldManager_->worldObjects().empty()) return completeLevel(action);
    playTick_.appendToCurrentTick(TIMER_EXTRA_TIME_VALUE);
    // Gravity comes before lookForMove, because shifted pieces can open lines or block them, and a
    // pair found earlier might no longer be joinable.
    if (levelConfig(level_)["settings"]["has_gravity"].asBool())
        spriteFieldManager_->applyGravity(levelConfig(level_)["gravity_regions"]);
    lookForMove(action);
    // Started last, when gravity and a possible mix have both set the final positions.
    spriteFieldManager_->startMoveAnimation();
}

MiniObjectBase* DoublesGameManager::pieceOf(const GameAction& action, std::string_view name) const {
    // A command without the ID asks for -1. With no field the result is null, which the caller
    // takes as a reason to skip.
    return spriteFieldManager_ ? spriteFieldManager_->getObject(action.urlVars.get(name, -1)) : nullptr;
}

void DoublesGameManager::payPair(const ItemMeta& item, int cells, GameAction& action) const {
    const RewardManager& rewards = RewardManager::instance();
    const tessel::Json drop = item.objectStates[0]["drop"];
    // Set before the rewards are processed, since they are reckoned from this action and depend on
    // the length of the line.
    action.urlVars.set("quantity", cells);
    rewards.processActionRewards(
        drop, action.name(), action,
        {.producedItem = &item,
         .dropParams = DropParams{.endPoint = expRateDropPosition, .needDropNotification = false}});
    if (item.isPremiumCell()) rewards.collectAllRequirements(drop, "doubles_premium_delete_cell", action);
}

// Mixed pieces always have a move, unless one of them has no like. Such a board is as good as cleared.
void DoublesGameManager::lookForMove(GameAction& action) {
    // The pair found here is kept, so a later request for a tip needs no search of its own. If
    // there is none, the pieces are mixed once and searched again; a second failure completes the
    // level.
    tip_ = spriteFieldManager_->findPair();
    if (tip_) return;
    action.urlVars.set("need_reshuffle", "true");
    spriteFieldManager_->reshuffle();
    tip_ = spriteFieldManager_->findPair();
    if (!tip_) return completeLevel(action);
    say("noPairsAbailable");
}

// Reached with an empty board or with one that has no move even after mixing. Stopping the play
// timer keeps a finished level from running out of time. Rewards and the next level wait for
// processLocalTakeRewards.
void DoublesGameManager::completeLevel(GameAction& action) {
    Analytics::trackDoublesLevel(level_, "complete");
    gameStatus_ = Status::LevelComplete;
    playTick_.reset();
    for (const char* event : {"complete_mini_game_level", "play_mini_game"})
        action.events.push_back({event, "doubles_game", 0, 1});
    showCompleteLevelWindow();
}

// ---- Help ----

void DoublesGameManager::processLocalShowTip(GameAction& action) {
    // Searches only if no tip is stored. The state is tested first, so the field isn't touched
    // outside play.
    if (isPlayState() && !tip_) tip_ = spriteFieldManager_->findPair();
    if (!isPlayState() || !tip_ || !GameShopUtils::isEnoughMiniGameDoubleTips(1, ShowMessage::yes))
        return action.skip();
    RewardManager::instance().collectAllRequirements(gameDropConfig(), "get_tip", action);
    // The tip is already paid for at this point; a field without a view only goes without the
    // drawing.
    if (!spriteFieldManager_->view()) return;
    tip_->left->showTip();
    tip_->right->showTip();
    tipView_ = showDoublesPath(*spriteFieldManager_, *tip_->left, tip_->path, 1.4f);
}

void DoublesGameManager::processLocalStartPause(GameAction& action) {
    // The flag's presence makes the pause free, whatever its value. A free pause depends on
    // mayPauseForAdvert(), the other one on a pause in stock, and only the latter collects the
    // "get_pause" requirements.
    const bool isFree = action.urlVars.hasItem("is_free_pause");
    if (!canPlay() || (isFree ? !mayPauseForAdvert() : player().miniGameDoublesPauses < 1))
        return action.skip();
    if (isFree)
        advertPause_ = TimeManager::instance().gameTime();
    else
        RewardManager::instance().collectAllRequirements(gameDropConfig(), "get_pause", action);
    gameStatus_ = Status::InPause;
    // Has to come from the same clock that processLocalEndPause reads, as the difference between
    // the two is given back.
    pauseStart_ = tessel::Clock::instance().utc();
    spriteFieldManager_->setFreezeField(true);
    runHandler(action);
}

void DoublesGameManager::processLocalEndPause(GameAction& action) {
    if (!isPauseState()) return action.skip();
    gameStatus_ = Status::Playing;
    // A pause from 1000 to 1030 adds 30 to the play timer, so the time spent in it isn't lost to
    // the player.
    playTick_.appendToCurrentTick(tessel::Clock::instance().utc() - pauseStart_);
    if (spriteFieldManager_) spriteFieldManager_->setFreezeField(false);
    runHandler(action);
}

void DoublesGameManager::processLocalBuyTime(GameAction& action) {
    if (!canPlay()) return action.skip();
    RewardManager::instance().processActionRewards(gameMeta(), gameDropConfig(), "buy_time", action);
    addGameTime(BUY_TIME_SECONDS_COUNT);
}

void DoublesGameManager::processLocalBuyTimeByVideo(GameAction& action) {
    // The && stops at the first false, so countView() isn't asked when there is no game to extend.
    // If it refuses, no time is added and the command is skipped.
    canPlay() && RewardedVideoManager::instance().countView() ? addGameTime(BUY_TIME_SECONDS_COUNT)
                                                              : action.skip();
}

}  // namespace wrenholt
