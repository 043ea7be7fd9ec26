/*
 * Keeps the state of the player's doubles game and moves it between the levels menu, a running
 * level and what follows. loadState takes the state first and then the board, because the level
 * gives the board its size and the status decides whether it is frozen. What the player asks for
 * and the two deadlines change no status here: they check it and queue a command. Methods such as
 * beginLevel, beginDay and setLevel then set status, level, deadline and board together. Without
 * windows, send queues nothing.
 */
#include "minigames/doubles/doubles_game_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "core/time/timer_helper.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "minigames/board/mini_game_texts.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/users/user_manager.h"
#include "social/ratings/rate_manager.h"
#include "tessel/base/clock.h"
#include "tessel/data/format.h"
#include "tessel/platform/input.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;
using Status = DoublesGameStatus;

DoublesGameManager::DoublesGameManager() {
    // A midroll advert would eat up the level's time, so a level that runs in its open window is
    // paused. useFreePause checks the status again and marks the command as a free pause.
    GameContext::eventManager->onMidrollStarted.add(this, [this] {
        if (isGameFieldActive()) useFreePause();
    });
}

DoublesGameManager::~DoublesGameManager() {
    // Members are destroyed only after this body, so without the reset the board would outlive the
    // scene that is destroyed next.
    spriteFieldManager_.reset();
    scene_->destroy();
}

// ---- What the server tells ----

// A level whose board can't be read is given up, so that the player can start another. It costs him nothing.
void DoublesGameManager::loadState(const GameAction& action) {
    // The status and level must be read before the board: readField sizes it by level_ and freezes
    // it by the status.
    const XmlElement data = action.xml.findElement("doubles_game_data");
    if (data.hasAttribute("value")) read(data.get<Json>("value"));
    if (const XmlElement field = action.xml.findElement("doubles_game_field"); field.hasAttribute("value"))
        readField(field.get<Json>("value"));
    else if (data && !isPlayState() && !isPauseState())
        destroyField();
    // Outside a level a missing board is normal. In play or pause it leaves nothing to go on with,
    // so the status falls back to the menu and the deadline is dropped.
    if (spriteFieldManager_ || !(isPlayState() || isPauseState())) return;
    gameStatus_ = Status::LevelsMenu;
    playTick_.reset();
}

void DoublesGameManager::read(const Json& data) {
    // Without "gs" the status stays as it is, and so does the level without "lvl".
    if (data.has("gs")) gameStatus_ = static_cast<Status>(data["gs"].asInt());
    level_ = data["lvl"].orElse(level_).asInt();
    day_.await(data["udta"].asLong());
    // The deadline comes without the extra 3000 ms, which are added here; serverSeconds takes them
    // off again when the state is saved.
    playTick_.createTickFromServerTime(data["tta"].asLong(), TIMER_EXTRA_TIME_VALUE);
    advertPause_ = data["adp"].asLong();
    // Depends on the status read above: the start of a pause is taken over only while the level
    // stands in one.
    if (isPauseState() && data.has("sps"))
        pauseStart_ = TimeManager::instance().toClientTime(data["sps"].asLong());
    // The counters belong to the player, not to this object. Without "res" they keep their values.
    if (const Json counters = data["res"]; counters.exists()) {
        player().miniGameDoublesLives = counters["lvs"].asLong();
        player().miniGameDoublesTips = counters["hia"].asLong();
        player().miniGameDoublesPauses = counters["pss"].asLong();
    }
    if (data["nownd"].asBool())
        TimerHelper::setTimeout(whileAlive(this, [this] { openCurrentStateWindow(); }), 1.5f);
}

void DoublesGameManager::readField(const Json& pieces) {
    // A pair found on the old pieces says nothing about the new ones. It must go here too, as
    // makeField may keep the board and then doesn't call destroyField.
    tip_.reset();
    makeField();
    // A board that can't be read, or has no pieces, is destroyed. The null pointer is how
    // loadState learns that the level can't go on. A good board is frozen in a pause and released
    // otherwise.
    if (spriteFieldManager_->loadState(pieces) && !spriteFieldManager_->worldObjects().empty())
        spriteFieldManager_->setFreezeField(isPauseState());
    else
        destroyField();
}

// The one of another level has another size.
void DoublesGameManager::makeField() {
    const Json settings = levelConfig(level_)["settings"];
    const int width = settings["field_width"].asInt(), height = settings["field_height"].asInt();
    // Both sides must match: a board of 10 by 8 isn't reused for one of 8 by 10, though both have
    // 80 cells.
    if (spriteFieldManager_ && spriteFieldManager_->cellsInRow() == width &&
        spriteFieldManager_->cellsInColumn() == height)
        return;
    destroyField();
    spriteFieldManager_ = std::make_unique<DoublesMiniFieldManager>(*this, width, height);
}

void DoublesGameManager::destroyField() {
    // useTip looks for a pair only while tip_ is empty, so one left here would be offered on the
    // next board.
    tip_.reset();
    spriteFieldManager_.reset();
}

// To the second, as the client is told the deadline: one that has begun is the player's.
bool DoublesGameManager::canPlay() const {
    // With a deadline at 10000 ms the player may go on up to 10999 and no longer at 11000. A level
    // in play without a deadline has no limit.
    constexpr int64_t second = 1000;
    return isPlayState() &&
           (playTick_.isUndefined() || tessel::Clock::instance().utc() < playTick_.milliseconds() + second);
}

// A free pause comes only with an advert, and adverts keep their distance.
bool DoublesGameManager::mayPauseForAdvert() const {
    // The delay must be over, not just reached: after a pause at 1000 with a delay of 60, 1060 is
    // too early and 1061 is enough.
    return TimeManager::instance().gameTime() >
           advertPause_ + RewardedVideoManager::instance().viewDelaySeconds();
}

// ---- What the server remembers. A second that has begun is the player's ----

static int64_t serverSeconds(const EntityTick& deadline) {
    // Adding 999 rounds up. A tick at 1003001 ms is 1000001 without the extra and gives 1001,
    // while 1003000 gives exactly 1000, so whole seconds don't grow when they are saved.
    return (deadline.milliseconds() - DoublesGameManager::TIMER_EXTRA_TIME_VALUE + 999) / 1000;
}

void DoublesGameManager::saveState(XmlElement& element) const {
    // Before a status is known there is nothing to save, and the element stays untouched. Further
    // down, deadlines that aren't set are left out rather than written as a number.
    if (!gameStatus_) return;
    Json data = Json::object({{"gs", static_cast<int>(*gameStatus_)}, {"lvl", level_}});
    if (!day_.isUndefined()) data.set("udta", day_.serverTime());
    if (!playTick_.isUndefined()) data.set("tta", serverSeconds(playTick_));
    if (isPauseState()) data.set("sps", pauseStart_ / 1000);
    if (advertPause_ > 0) data.set("adp", advertPause_);
    data.set("res", Json::object({{"lvs", player().miniGameDoublesLives},
                                  {"hia", player().miniGameDoublesTips},
                                  {"pss", player().miniGameDoublesPauses}}));
    element.setAttribute("value", data);
}

void DoublesGameManager::saveField(XmlElement& element) const {
    // The element may still hold an earlier board, so the attribute is removed when there are no
    // pieces. Otherwise a finished board would come back with the next load.
    if (spriteFieldManager_ && !spriteFieldManager_->worldObjects().empty())
        element.setAttribute("value", spriteFieldManager_->saveState());
    else
        element.removeAttribute("value");
}

// ---- Its settings ----

Json DoublesGameManager::config() {
    // Settings are read through this wrapper, also by the short getters in the header. Reading the
    // dynamic config directly would miss the values of the player's test group.
    return ABTestManager::instance().abtestDoublesWrap(GameContext::dynamicConfig->DoublesGameSettings());
}

const ItemMeta* DoublesGameManager::gameMeta() {
    return itemNamed("doubles_game");
}

Json DoublesGameManager::gameDropConfig() {
    return ItemMeta::orNone(gameMeta()).objectStates[0]["drop"];
}

int64_t DoublesGameManager::buyTimeCost() {
    return GameShopUtils::getPremiumCurrencyCost(ItemMeta::orNone(gameMeta()), "buy_time");
}

ResourceRequirements DoublesGameManager::rewardsForLevel(int index) {
    // The index counts from 0, so the first level's rewards are at 0. Random rewards are excluded
    // from the list.
    return RewardManager::instance().collectAllRequirements(levelConfig(index), "rewards",
                                                            {.includeRandom = false});
}

bool DoublesGameManager::isVideoEnable() {
    return RewardedVideoManager::instance().adIsAvailableAndConfigAllows(config(), "video_enable");
}

// ---- As a mini-game ----

void DoublesGameManager::openCurrentStateWindow(const ParametersCollection&) {
    // The order matters: a player whose level is too low sees nothing of the game, and rewards
    // that wait come before the board.
    if (player().level < requiredLevel()) return explainRequiredLevel(requiredLevel());
    if (isWaitTakeRewards()) return showCompleteLevelWindow();
    WindowProvider::showWindow(Windows::DoublesWindow);
    // The exchange clears the flag, so the message appears once. It stays set if one of the
    // returns above was taken, and is told when the game's window does open.
    if (std::exchange(hasLostUnseen_, false))
        WindowProvider::showVuzuvuDialogWindow(localized("playTimeIsUpText"));
}

void DoublesGameManager::showCompleteLevelWindow() const {
    if (!WindowsManager::exists()) return;
    GameContext::sound->playSound(Sounds::levelUpSound, {.muteMusic = 0.3f});
    WindowProvider::showWindow(Windows::DoublesCompleteLevelWindow);
}

Ref<IJXObject> DoublesGameManager::scene() {
    // Made at the first call that finds windows. Until then the result is null, and a later call
    // tries again.
    if (!scene_ && WindowsManager::exists())
        scene_ = IJXObject::make<TesselUIJXObject>("DoublesGameManager_sceneRoot");
    return scene_;
}

bool DoublesGameManager::isGameFieldActive() const {
    // The check for existence must stay before instance(), as windows needn't exist.
    return isPlayState() && WindowsManager::exists() &&
           WindowsManager::instance().hasOpenedWindow(Windows::DoublesWindow);
}

bool DoublesGameManager::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    // True means that the action is free: no command of this name waits in the queue for the game.
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

// The server has no queue: its deadlines wait for the client's commands.
void DoublesGameManager::send(std::string_view command, URLVariables variables,
                              ParametersCollection clientParams) {
    if (WindowsManager::exists())
        GameActionProcessor::actionsQueue().enqueueActionWithObject(command, this, std::move(variables),
                                                                    std::move(clientParams));
}

// ---- Levels ----

void DoublesGameManager::showStartGameWindow(int index) {
    // The last refusal is taken away first, so that repeated taps don't pile up notices.
    if (refusal_) refusal_->destroy();
    // These cases are passed over in silence: a level runs, all levels are completed, or the new
    // day is awaited.
    if (isPlayState() || level_ >= maxLevel() || gameStatus_ == Status::DailyUpdate) return;
    if (index == level_) return WindowProvider::showWindow(Windows::DoublesStartGameWindow);
    refusal_ = UIContext::instance().showNotificationAt(
        Vec3(tessel::Input::instance().pointer(), 0),
        tessel::formatText(localized("DoublesCantStartLevel"),
                           localized(level_ < index ? "CantStartLevelReason2" : "CantStartLevelReason1")));
}

void DoublesGameManager::startGame() {
    if (gameStatus_ != Status::LevelsMenu || level_ >= maxLevel()) return;
    if (player().miniGameDoublesLives < 1)
        return WindowProvider::showVuzuvuDialogWindow(localized("notEnoughLivesToPlay"));
    // Passed below for both outcomes of the advert, so the level starts whether or not it was
    // watched to the end.
    const auto start = [this] { send(Command::DOUBLES_START_GAME); };
    if (!RewardedVideoManager::instance().isAnyInterstitialAdvAvailableAndConfigAllows(isVideoEnable()))
        return start();
    RewardedVideoManager::instance().viewInterstitialAd("doubles_start_game",
                                                        RewardedVideoManager::WithReward::no, start, start);
}

void DoublesGameManager::takeRewards(ParametersCollection clientParams) {
    if (!isWaitTakeRewards()) return;
    // Nothing waits for this advert: it has no callbacks, and the command is queued right after
    // it.
    showInterstitial("doubles_finish_game");
    if (WindowsManager::exists())
        GameActionProcessor::actionsQueue().enqueueAction(Command::DOUBLES_TAKE_REWARDS, {},
                                                          std::move(clientParams));
}

void DoublesGameManager::showInterstitial(std::string_view trigger) {
    RewardedVideoManager& adverts = RewardedVideoManager::instance();
    if (WindowsManager::exists() && adverts.isAnyInterstitialAdvAvailableAndConfigAllows(isVideoEnable()))
        adverts.viewInterstitialAd(trigger, RewardedVideoManager::WithReward::no);
}

void DoublesGameManager::showTopWindow() const {
    RateManager::openRateWindow(RateManager::instance().findRate("mini_game_double_points"));
}

void DoublesGameManager::showTutorialWindow() {
    WindowProvider::showWindow(Windows::DoublesTutorialWindow);
}

// ---- Deadlines ----

void DoublesGameManager::onPlayTick() {
    // The level isn't ended here. The tick just queues a command, and one that fires outside play,
    // as in a pause, is ignored.
    if (isPlayState()) send(Command::DOUBLES_PLAY_TICK);
}

void DoublesGameManager::onDayTick() {
    if (gameStatus_ == Status::LevelsMenu) send(Command::DOUBLES_DAY_TICK);
}

// A day that ended during a level counts when that is over.
void DoublesGameManager::tryMakeDailyRefresh() {
    // onDayTick acts only in the levels menu, so call this after the status has gone back there.
    if (day_.isEllapsed()) onDayTick();
}

// ---- For the server ----

void DoublesGameManager::beginLevel(const Json& pieces) {
    // The status comes before the board, since readField would freeze the pieces if the last
    // status were a pause. level_ must already be that of the new level: a timer of 60 gives a
    // tick 63000 ms from now.
    gameStatus_ = Status::Playing;
    playTick_.createTickFromNow(timeForLevel(level_) * int64_t{1000} + TIMER_EXTRA_TIME_VALUE);
    // makeField would keep a board of the same size. Destroying it first gives each level a fresh
    // one.
    destroyField();
    readField(pieces);
}

void DoublesGameManager::beginDay(int64_t end) {
    // Also ends a level that still runs, with its board and deadline. The counters are then only
    // raised: with 5 lives in "new_day", 2 become 5 and 7 stay 7.
    setLevel(0);
    const Json atLeast = config()["new_day"];
    player().miniGameDoublesLives = std::max(player().miniGameDoublesLives, atLeast["lives"].asLong());
    player().miniGameDoublesTips = std::max(player().miniGameDoublesTips, atLeast["tips"].asLong());
    player().miniGameDoublesPauses = std::max(player().miniGameDoublesPauses, atLeast["pauses"].asLong());
    day_.await(end);
}

void DoublesGameManager::setLevel(int level) {
    destroyField();
    playTick_.reset();
    gameStatus_ = Status::LevelsMenu;
    // The upper bound is maxLevel() itself, one past the last index. With 10 levels, 10 means that
    // all are completed, and startGame refuses it.
    level_ = std::clamp(level, 0, maxLevel());
}

}  // namespace wrenholt
