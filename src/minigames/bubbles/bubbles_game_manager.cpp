/*
 * Takes the state of the bubbles game from an answer, writes it back under the same keys and opens
 * the window that fits it. loadState() reads the status and the counters before the board, because
 * the status decides what a missing board means. Lives and boosts are kept on the player, the rest
 * here. The bubbles themselves are in a BubblesMiniFieldManager, which is made when the first
 * board comes and dropped when none is needed. Settings are looked up through config() whenever a
 * rule asks for them.
 */
#include "minigames/bubbles/bubbles_game_manager.h"

#include "core/commands/game_action.h"
#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "core/time/timer_helper.h"
#include "display/objects/tessel_ui_jx_object.h"
#include "display/world/world.h"
#include "economy/rewards/reward_manager.h"
#include "minigames/board/mini_game_texts.h"
#include "minigames/bubbles/bubbles_mini_field_manager.h"
#include "objects/factories/factory_base.h"
#include "objects/model/item_meta.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/users/user_manager.h"
#include "social/ratings/rate_manager.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

// Both stand here and not in the header, which merely declares BubblesMiniFieldManager: a
// unique_ptr needs the whole type to delete it. Members go in reverse order, so the board goes
// before the scene it is shown on.
BubblesGameManager::BubblesGameManager() = default;
BubblesGameManager::~BubblesGameManager() = default;

// ---- What the server tells ----

void BubblesGameManager::loadState(const GameAction& action) {
    if (!enabled()) return;
    // Both are asked before readData() overwrites the status. They tell a board that was waited
    // for, and a game that ran until now, from a state that is merely loaded again.
    const bool isBeingDealt = gameStatus_ == BubblesGameStatus::WaitForFieldLoad;
    const bool isRunning = isPlayState();
    if (const XmlElement data = action.xml.findElement("bubbles_game_data"); data.hasAttribute("value"))
        readData(data.get<Json>("value"));
    // A board that comes is read whatever the status. Without one the old board goes, except while
    // a game runs or its reward waits.
    if (const XmlElement field = action.xml.findElement("bubbles_game_field"); field.hasAttribute("value"))
        readField(field);
    else if (!isPlayState() && !isWaitTakeRewards())
        spriteFieldManager_.reset();
    // A running game needs a board with at least one group on it. After this line Playing means
    // that there is a board, and the next line leans on that when it uses the pointer unchecked.
    if (isPlayState() && (!spriteFieldManager_ || spriteFieldManager_->canFinish())) leaveDamagedGame();
    if (isBeingDealt && isPlayState()) spriteFieldManager_->animationToStartGame();
    // The game that ran is back at its start, through the answer or through leaveDamagedGame(), so
    // a player who has the window open is asked about a new one.
    if (isRunning && isStartState() && isWindowOpened()) checkStartGame();
}

// An answer may be partial: the status changes only if its key is there, and the values read with
// orElse() keep what they were.
void BubblesGameManager::readData(const Json& data) {
    if (data.has(INFO_GAME_STATUS_ATTR))
        gameStatus_ = static_cast<BubblesGameStatus>(data[INFO_GAME_STATUS_ATTR].asInt());
    day_.await(data[INFO_UPDATE_DAY_TIME_ATTR].asLong());
    maxID_ = data[INFO_MAX_ID].orElse(maxID_).asInt();
    stepDeleteCells_ = data[INFO_STEPS_DELETE_CELLS].orElse(stepDeleteCells_).asInt();
    countBubbles_ = data[INFO_COUNT_BUBBLES].orElse(countBubbles_).asInt();
    canUseStepBack_ = data[INFO_CAN_USE_STEP_BACK].orElse(canUseStepBack_).asBool();
    pointsOnStartGame_ = data[INFO_START_POINTS].orElse(pointsOnStartGame_).asLong();
    if (const Json worth = data[INFO_TAKEN_BACK]; worth.exists()) takenBack_ = Worth::read(worth);
    // These come as one block. If it is there, all five are replaced, four of them on the player.
    if (const Json resources = data[INFO_RESOURCES_ATTR]; resources.exists()) {
        player().miniGameBubblesLives = resources[INFO_LIVES_ATTR].asLong();
        numberStart_ = resources[INFO_NUMBER_START_ATTR].asInt();
        player().miniGameBubblesReshuffle = resources[INFO_RESHUFFLES_ATTR].asLong();
        player().miniGameBubblesUniversalBall = resources[INFO_UNIVERSAL_BALLS_ATTR].asLong();
        player().miniGameBubblesStepBack = resources[INFO_STEPS_BACK_ATTR].asLong();
    }
    // The window is chosen when the timer fires, not now, so it fits the status of that moment.
    if (data[INFO_NEED_OPEN_WINDOW].asBool() && WindowsManager::exists())
        TimerHelper::setTimeout(whileAlive(this, [this] { openCurrentStateWindow(); }),
                                TIME_BEFORE_AUTO_OPEN_WINDOW);
}

void BubblesGameManager::readField(const XmlElement& element) {
    loadBoard(element.get<Json>("value"));
    // The remembered board belongs to the one just replaced. If it stayed, a step back could bring
    // bubbles of another game; it is set again only if this answer carries its own.
    earlier_.reset();
    if (const Json earlier = element.get<Json>(INFO_EARLIER_BOARD); earlier.has("bubbles"))
        earlier_ = {earlier["bubbles"], earlier[INFO_STEPS_DELETE_CELLS].asInt(),
                    Worth::read(earlier["worth"])};
}

void BubblesGameManager::loadBoard(const Json& bubbles) {
    // An existing manager is loaded anew and not replaced, so pointers to it stay good.
    if (!spriteFieldManager_) spriteFieldManager_ = std::make_unique<BubblesMiniFieldManager>(*this);
    spriteFieldManager_->loadState(bubbles);
    spriteFieldManager_->showWaitingRow();
}

// Nobody could go on with a board that can't be read. The game ends as if it had never begun.
void BubblesGameManager::leaveDamagedGame() {
    Log::w("The bubbles of the running game are lost, and its life comes back");
    // With the status changed as well, loadState() skips the opening animation, which would need
    // the board dropped here.
    gameStatus_ = BubblesGameStatus::StartGame;
    spriteFieldManager_.reset();
    earlier_.reset();
    player().miniGameBubblesLives++;
}

void BubblesGameManager::saveData(XmlElement& element) const {
    // Before the first status there is nothing worth keeping, and the element stays untouched.
    if (!gameStatus_) return;
    const GameUser& user = player();
    Json data = Json::object(
        {{INFO_GAME_STATUS_ATTR, static_cast<int>(*gameStatus_)},
         {INFO_MAX_ID, maxID_},
         {INFO_STEPS_DELETE_CELLS, stepDeleteCells_},
         {INFO_COUNT_BUBBLES, countBubbles_},
         {INFO_CAN_USE_STEP_BACK, canUseStepBack_},
         {INFO_START_POINTS, pointsOnStartGame_},
         {INFO_TAKEN_BACK, takenBack_.write()},
         {INFO_RESOURCES_ATTR, Json::object({{INFO_LIVES_ATTR, user.miniGameBubblesLives},
                                             {INFO_NUMBER_START_ATTR, numberStart_},
                                             {INFO_RESHUFFLES_ATTR, user.miniGameBubblesReshuffle},
                                             {INFO_UNIVERSAL_BALLS_ATTR, user.miniGameBubblesUniversalBall},
                                             {INFO_STEPS_BACK_ATTR, user.miniGameBubblesStepBack}})}});
    // An undefined day is left out and not written as a number that could be read back as a real
    // time.
    if (!day_.isUndefined()) data.set(INFO_UPDATE_DAY_TIME_ATTR, day_.serverTime());
    element.setAttribute("value", data);
}

void BubblesGameManager::saveField(XmlElement& element) const {
    // The element may still hold an older board. Both attributes go first, so that without a board
    // none is left for loadState() to find.
    element.removeAttribute("value");
    element.removeAttribute(INFO_EARLIER_BOARD);
    if (!spriteFieldManager_) return;
    element.setAttribute("value", spriteFieldManager_->saveState());
    if (earlier_)
        element.setAttribute(INFO_EARLIER_BOARD,
                             Json::object({{"bubbles", earlier_->bubbles},
                                           {INFO_STEPS_DELETE_CELLS, earlier_->stepDeleteCells},
                                           {"worth", earlier_->worth.write()}}));
}

// ---- Its settings ----

Json BubblesGameManager::config() {
    // Nothing is cached here: each call wraps the settings again, and enabled(), maxLives() and
    // level() all come through it. Take a copy where several values must fit together.
    return ABTestManager::instance().abtestBubblesWrap(GameContext::dynamicConfig->BubblesGameSettings());
}

const ItemMeta* BubblesGameManager::gameMeta() {
    return itemNamed("bubbles_game");
}

bool BubblesGameManager::isEnoughLevelToPlay() {
    // The order matters: player() is used only after UserManager has said that there is one.
    return enabled() && UserManager::instance().player() && player().level >= requiredLevelToPlay();
}

bool BubblesGameManager::isVideoEnable() {
    return RewardedVideoManager::instance().canViewAd() &&
           RewardedVideoManager::instance().adIsAvailableAndConfigAllows(config(), "video_enable");
}

// ---- Where it stands ----

int BubblesGameManager::bubblesLeftToStars(int bubblesLeft) {
    // The first entry is looked up under "reward1", the second under "reward2", and both ends of a
    // range count. If the ranges were 0 to 5 and 6 to 15, then 6 bubbles would fail the first and
    // give 2 stars. Where ranges overlap, the earlier entry wins.
    for (int stars = 1; const Json& reward : level()["rewards"]) {
        const Json range = reward[fmt::format("reward{}", stars)][0]["range"];
        if (range["min"].asInt() <= bubblesLeft && bubblesLeft <= range["max"].asInt()) return stars;
        stars++;
    }
    return -1;
}

ResourceRequirements BubblesGameManager::currentLevelRewards() const {
    const int stars = bubblesLeftToStars(countBubbles_);
    // Stars count from 1 and the list from 0, so 2 stars take entry 1 with its key "reward2". The
    // -1 for no fitting range must stop here, or it would become the index -2.
    if (stars < 1) return {};
    return RewardManager::instance().collectAllRequirements(level()["rewards"][stars - 1],
                                                            fmt::format("reward{}", stars));
}

// A reload makes the factories anew, and what they make with them.
FactorySlotItem* BubblesGameManager::craftItem() const {
    // While the handle holds its item, or no product was chosen, this is the whole answer.
    // Otherwise the item is looked for by the factory's id and the product.
    if (craftItem_ || !craftProduct_) return craftItem_.get();
    const auto* factory = dynamic_cast<FactoryBase*>(GameContext::world->objects.getById(craftFactoryID_));
    if (!factory) return nullptr;
    // The first slot still making that product is taken, so with two alike it may be the other
    // one. The find is not stored, and the next call searches again.
    for (const std::shared_ptr<FactorySlotItem>& slot : factory->items())
        if (slot->isCrafting() && slot->itemMeta == craftProduct_) return slot.get();
    return nullptr;
}

void BubblesGameManager::setCraftItem(FactorySlotItem* craft) {
    craftItem_ = craft;
    // Product and factory are noted beside the handle, because craftItem() needs them once the
    // handle is empty. Null clears all three.
    craftProduct_ = craft ? craft->itemMeta : nullptr;
    craftFactoryID_ = craft && craft->factory() ? craft->factory()->objectDBID() : -1;
    // Raised last, so that a listener who asks craftItem() gets the new one. It is raised even if
    // the same item is set again.
    onBubblesCraftItemChanged.raise();
}

// ---- Windows ----

void BubblesGameManager::openCurrentStateWindow(const ParametersCollection&) {
    if (!enabled() || !gameStatus_) return;
    // The level comes before the waiting reward: below it, the player gets the explanation
    // whatever the status.
    if (!isEnoughLevelToPlay()) return explainRequiredLevel(requiredLevelToPlay());
    if (isWaitTakeRewards()) return showFinishWindow();
    WindowProvider::showWindow(Windows::BubblesWindow);
}

void BubblesGameManager::checkStartGame() const {
    if (!isStartState()) return;
    // With a life left the player is asked to start; without one the same question becomes an
    // offer of the shop item for lives.
    if (player().miniGameBubblesLives > 0) return WindowProvider::showWindow(Windows::BubblesStartWindow);
    WindowProvider::showWindow(Windows::BubblesStartAndBoostBuyWindow,
                               {{"itemMeta", static_cast<const ItemMeta*>(itemNamed(livesShopItemName()))},
                                {"videoRewardAvailable", false}});
}

void BubblesGameManager::showHelpAndCombWindow() {
    WindowProvider::showWindow(Windows::BubblesHelpAndCombWindow);
}

void BubblesGameManager::showCraftWindow() {
    WindowProvider::showWindow(Windows::BubblesCraftWindow);
}

void BubblesGameManager::showBoostBuyWindow(std::string_view itemName) {
    WindowProvider::showWindow(Windows::BubblesStartAndBoostBuyWindow,
                               {{"itemMeta", static_cast<const ItemMeta*>(itemNamed(itemName))}});
}

void BubblesGameManager::showFinishWindow() {
    GameContext::sound->playSound(Sounds::levelUpSound, {.muteMusic = 0.3f});
    WindowProvider::showWindow(Windows::BubblesFinishWindow);
}

void BubblesGameManager::showTopWindow() {
    RateManager::openRateWindow(RateManager::instance().findRate("mini_game_bubble_points"));
}

bool BubblesGameManager::isWindowOpened() {
    return WindowsManager::exists() && WindowsManager::instance().hasOpenedWindow(Windows::BubblesWindow);
}

// ---- Its board ----

Ref<IJXObject> BubblesGameManager::scene() {
    // The root is made at the first call that finds a WindowsManager, and kept from then on. Until
    // then callers get an empty reference.
    if (!scene_ && WindowsManager::exists())
        scene_ = IJXObject::make<TesselUIJXObject>("BubblesGameManager_sceneRoot");
    return scene_;
}

bool BubblesGameManager::isGameFieldActive() const {
    return isPlayState() && isWindowOpened();
}

// ---- For the server ----

void BubblesGameManager::beginDay(int64_t end) {
    // A running game and a waiting reward outlast the change of day; only a missing status or
    // DailyUpdate becomes a fresh start.
    if (!gameStatus_ || isDailyRefreshState()) gameStatus_ = BubblesGameStatus::StartGame;
    // Compared before await() takes the new end. Lives are filled up but not cut: with a maximum
    // of 5, a player with 2 gets 5 and one with 7 keeps 7.
    if (day_.serverTime() < end)
        player().miniGameBubblesLives = std::max(player().miniGameBubblesLives, maxLives());
    day_.await(end);
}

void BubblesGameManager::deal(const Json& bubbles) {
    // The board comes first, so that the status says Playing only when there is one.
    loadBoard(bubbles);
    gameStatus_ = BubblesGameStatus::Playing;
}

}  // namespace wrenholt
