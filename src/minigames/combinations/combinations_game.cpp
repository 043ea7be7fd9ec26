/*
 * Keeps the state of one combinations game and turns what the player does into commands.
 * loadState() takes over the status, steps and pieces that the server tells, and saveState() and
 * saveField() write them under the same keys. The player's calls change little themselves: each
 * checks the status and puts a command in the queue, whose effect checks it again when it runs.
 * Giving up is the exception, for it ends the game here and sends nothing. Settings are looked up
 * anew at each call, by the type of the game and the level that both games share.
 */
#include "minigames/combinations/combinations_game.h"

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/objects/tessel_game_object_provider.h"
#include "minigames/combinations/combinations_buffs.h"
#include "minigames/combinations/combinations_game_manager.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/users/game_user.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

static CombinationsGameManager& manager() {
    return CombinationsGameManager::instance();
}

// Ids that no item has are left out, so the list can be shorter than what was told. Repeated ids
// stay, since each one stands for a merge of its own.
static std::vector<const ItemMeta*> itemsIn(const Json& ids) {
    std::vector<const ItemMeta*> items;
    for (const Json& id : ids)
        if (const ItemMeta* item = itemWithId(id.asInt())) items.push_back(item);
    return items;
}

static Json idsOf(const std::vector<const ItemMeta*>& items) {
    Json ids = Json::array();
    for (const ItemMeta* item : items)
        ids.add(item->id);
    return ids;
}

CombinationsGame::CombinationsGame(MiniGameType type)
    : type(type),
      // The queue takes one at a time, so a game that is played leaves it to the other one.
      dayTick(
          [this] {
              // A deadline that passes during a game sends nothing; loadState() sets the timer
              // again.
              if (status == Status::StartGame) send(Command::COMBINATIONS_DAY_TICK);
          },
          fmt::format("CombinationsGameManager_dayTick_{}",
                      type == MiniGameType::NORMAL ? "Normal" : "Special")) {}

// ---- What the server tells ----

void CombinationsGame::makeField() {
    // The size comes from the settings of the manager's level, so that level has to be loaded
    // before a board is made.
    const Json settings = levelConfig()["settings"];
    field = std::make_unique<CombinationsMiniFieldManager>(*this, settings["field_width"].asInt(),
                                                           settings["field_height"].asInt());
}

void CombinationsGame::loadState(const Json& data, const Json& pieces) {
    // Dropped before the status is overwritten, because a choice under way belongs to the old
    // status and perhaps to pieces that are about to be replaced.
    stopUsingBuff();
    status = static_cast<Status>(data["gs"].asInt());
    steps = data["sta"].asInt();
    previousObjects_ = data["prev"];
    isMoveRewind_ = data["pmv"].asBool();
    lastMerged_ = itemsIn(data["pmg"]);
    takenBack_ = itemsIn(data["tb"]);
    // The server doesn't know of a game given up and goes on telling that it is played. While it
    // does, the status is turned back to TakeReward; once it tells anything else, the mark is
    // dropped. This has to follow the reading of the status, which isPlayed() looks at.
    isGivenUp_ = isGivenUp_ && isPlayed();
    if (isGivenUp_) status = Status::TakeReward;
    dayTick.await(data["udta"].asLong());
    // Every other status, also one that only waits for an answer, becomes a game that hasn't
    // begun, without a board.
    if (!isPlayed() && status != Status::TakeReward) {
        status = Status::StartGame;
        return field.reset();
    }
    // If no pieces are told and a board is there, it stays as it is. If there is no board either,
    // an empty one is made and the game starts anew, as it does when the pieces can't be loaded.
    if (pieces.exists() || !field) {
        if (!field) makeField();
        if (!field->loadState(pieces) || pieces.empty()) return startAnew();
    }
    // The number must not lie below an id in use: 7 told with a highest id of 9 on the board gives
    // 9.
    field->maxID = std::max(data["mxid"].asInt(), field->worldObjects().rbegin()->first);
}

// The life that the lost game has cost comes back.
void CombinationsGame::startAnew() {
    Log::w("A combinations game can't go on, and starts anew");
    status = Status::StartGame;
    field.reset();
    player().miniGameCombinationsLives++;
    // Both games exist side by side, so a new start is offered only if this one is current and its
    // window is open.
    if (&manager().current() == this && WindowsManager::exists() &&
        WindowsManager::instance().hasOpenedWindow(Windows::CombinationsWindow))
        manager().checkStartGame();
}

Json CombinationsGame::saveState() const {
    // A buff that waits for its piece isn't saved, so UseBuff is written as Playing. Otherwise a
    // loaded game would wait for a choice that nobody is making.
    const Status told = isPlayed() ? Status::Playing : status;
    Json data = Json::object({{"gs", static_cast<int>(told)}, {"sta", steps}});
    if (field) data.set("mxid", field->maxID);
    // What is unset is left out, and loadState() reads a missing key as false or empty.
    if (previousObjects_.exists()) data.set("prev", previousObjects_);
    if (isMoveRewind_) data.set("pmv", true);
    if (!lastMerged_.empty()) data.set("pmg", idsOf(lastMerged_));
    if (!takenBack_.empty()) data.set("tb", idsOf(takenBack_));
    if (!dayTick.isUndefined()) data.set("udta", dayTick.serverTime());
    return data;
}

Json CombinationsGame::saveField() const {
    return field ? field->saveState() : Json::object();
}

// ---- Settings ----

Json CombinationsGame::config() const {
    return ABTestManager::instance().abtestBubblesWrap(GameContext::dynamicConfig->CombinationsGameSettings(
        fmt::format("combinations_game_type{}_settings", static_cast<int>(type))));
}

Json CombinationsGame::levelConfig() const {
    return config()["levels"][manager().level];
}

bool CombinationsGame::isEnoughLevelToPlay() const {
    return player().level >= requiredLevel();
}

bool CombinationsGame::isVideoEnable() const {
    return RewardedVideoManager::instance().adIsAvailableAndConfigAllows(config(), "video_enable");
}

const ItemMeta* CombinationsGame::spawnObject() const {
    return itemNamed(levelConfig()["spawn_object"][0].asText());
}

// Each game has an item of its own, such as "combination_game_steps2" for the special one. Without
// it processLocalBuySteps() skips the purchase.
const ItemMeta* CombinationsGame::stepsMeta() const {
    return itemNamed(fmt::format("combination_game_steps{}", static_cast<int>(type)));
}

const ItemMeta* CombinationsGame::buyStepsForVideoItem() const {
    return itemNamed(config()["buy_steps_for_video_item"].asText());
}

// ---- For its board ----

Ref<IJXObject> CombinationsGame::scene() {
    // Made at the first request and then kept. While there is no WindowsManager it stays null.
    if (!scene_ && WindowsManager::exists())
        scene_ = GameContext::gameObjectProvider->createUIEmpty("CombinationsGameManager_sceneRoot");
    return scene_;
}

bool CombinationsGame::isGameFieldActive() const {
    // Only the current game in an open window may take swipes, or one swipe could move both
    // boards.
    return isPlayed() && &manager().current() == this &&
           WindowsManager::instance().hasOpenedWindow(Windows::CombinationsWindow);
}

// A tap that slips a little is no swipe.
void CombinationsGame::onSwipe(const Vec2& way) {
    // The longer way decides: (-30, 12) goes left, and (15, -18) does nothing because both are
    // under 20. When both are equal, as in (25, 25), it goes up or down.
    constexpr float leastWay = 20;
    if (!isGameFieldActive() || std::max(std::abs(way.x), std::abs(way.y)) < leastWay) return;
    if (std::abs(way.x) > std::abs(way.y))
        moveGameObjects(way.x > 0 ? "right" : "left");
    else
        moveGameObjects(way.y > 0 ? "up" : "down");
}

// ---- What the player does ----

// The server has no queue: its deadlines wait for the client's commands.
void CombinationsGame::send(std::string_view command, URLVariables variables,
                            const ParametersCollection& clientParams) {
    if (!WindowsManager::exists()) return;
    // Set here for each command, since gameOf() finds the game by it. The manager is the object of
    // the command for both games, which is how objectActionStatus() finds it in the queue.
    variables.set("game_type", static_cast<int>(type));
    GameActionProcessor::actionsQueue().enqueueActionWithObject(command, &manager(), std::move(variables),
                                                                clientParams);
}

void CombinationsGame::startGame() {
    if (status == Status::StartGame) send(Command::COMBINATIONS_START_GAME);
}

void CombinationsGame::moveGameObjects(std::string_view direction) {
    if (status == Status::Playing) send(Command::COMBINATIONS_MOVE_GAME_OBJECTS, {{"direction", direction}});
}

void CombinationsGame::takeRewards(const ParametersCollection& flights) {
    if (status == Status::TakeReward) send(Command::COMBINATIONS_TAKE_REWARDS, {}, flights);
}

void CombinationsGame::giveUp() {
    // Also allowed when the reward is already waiting, which then just shows the end again.
    if (!isPlayed() && status != Status::TakeReward) return;
    stopUsingBuff();
    // Without this mark the next loadState() would put the game back in play, as the server still
    // counts it as played.
    isGivenUp_ = true;
    finishGame();
}

void CombinationsGame::buySteps(int quantity, bool buyForVideo) {
    if (status == Status::Playing)
        send(Command::COMBINATIONS_BUY_STEPS, {{"quantity", quantity}, {"buy_for_video", buyForVideo}});
}

}  // namespace wrenholt
