// What the player does in the bubbles game: when each command is sent, and what it does.

#include <cmath>

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "core/time/timer_helper.h"
#include "display/world/world.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/transaction_manager.h"
#include "minigames/bubbles/bubbles_game_manager.h"
#include "minigames/bubbles/bubbles_mini_field_manager.h"
#include "minigames/bubbles/i_bubbles_window.h"
#include "objects/factories/factory_base.h"
#include "platform/analytics/analytics.h"
#include "platform/users/game_user.h"
#include "social/unions/union_manager.h"
#include "ui/controls/cursor_manager.h"
#include "ui/controls/predefined_action_cursors.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

void addBubblesCommands(GameActions& commands) {
    using Game = BubblesGameManager;
    constexpr CommandTraits asks{.needServerSyncRequest = true, .canBeFrozen = false};
    commands.add(Command::BUBBLES_START_GAME, &Game::processLocalStartGame, asks);
    // One move follows the other, while the last one's points still fly.
    commands.add(Command::BUBBLES_DELETE_CELLS, &Game::processLocalDeleteCells,
                 {.clearOnStop = false, .canBeFrozen = false});
    commands.add(Command::BUBBLES_USE_RESHUFFLE, &Game::processLocalUseReshuffle, asks);
    commands.add(Command::BUBBLES_USE_UNIVERSAL_BALL, &Game::processLocalUseUniversalBall, asks);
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
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

void BubblesGameManager::payFor(std::string_view drop, GameAction& action) {
    RewardManager::instance().processActionRewards(nullptr, gameMeta()->objectStates[0]["drop"], drop,
                                                   action);
}

static void tellTasks(GameAction& action, const char* eventName) {
    action.events.push_back({eventName, BubblesGameManager::gameMeta()->itemName, 0, 1});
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
    maxID_ = BubblesMiniFieldManager::SIZE * BubblesMiniFieldManager::SIZE - 1;
    canUseStepBack_ = false;
    earlier_.reset();
    gameStatus_ = BubblesGameStatus::WaitForFieldLoad;
    Analytics::trackEvent(fmt::format("start_{}", ++numberStart_), "bubbles_game");
}

// ---- A move ----

int64_t pointsOfBubbles(size_t count) {
    const auto n = static_cast<double>(count);
    return std::llrint(((n * 0.06 + 1.55) + n * 0.79 * n) * 1.5);  // halves go to the even neighbour
}

// While another command of the game waits for its turn, the board may yet change under the pointer.
void BubblesGameManager::onObjectSelected(MiniObjectBase& piece) {
    auto* bubble = dynamic_cast<MiniGameBubblesObjectBase*>(&piece);
    if (!bubble || !isPlayState() || !bubble->isInWorld() || bubble->isMoving()) return;
    if (GameActionProcessor::actionsQueue().objectInQueue(this)) return;
    if (isUniversalBall_) return useUniversalBall(*bubble);
    if (bubble->miniObjectState.universalBall)
        return UIContext::instance().showNotification(localized("BubblesTextOnUnivBallClick"));
    if (spriteFieldManager_->searchObjects(*bubble).empty()) {
        GameContext::sound->playSound(Sounds::linesBallMoveFail);
        return UIContext::instance().showNotification(localized("BubblesCantDeleteCell"));
    }
    const FactorySlotItem* craft = craftItem();
    const bool isSpedUp = craft && craft->factory() && craft->finishStatusTime() >= 1;
    const auto slots = isSpedUp ? craft->factory()->items() : FactoryBase::Slots();
    const auto slot = std::ranges::find(slots, craft, &std::shared_ptr<FactorySlotItem>::get);
    send(Command::BUBBLES_DELETE_CELLS,
         {{"firstObjectID", bubble->objectDBID()},
          {"xCells", ""},
          {"yCells", ""},
          {"quantity", 0},
          {"factoryID", isSpedUp ? std::to_string(craft->factory()->objectDBID()) : ""},
          {"slotId", isSpedUp ? static_cast<int>(slot - slots.begin()) : -1},
          {"comboID", -1}});
}

namespace {

std::vector<Point> cellsOf(const std::vector<MiniGameBubblesObjectBase*>& group) {
    std::vector<Point> cells;
    for (const MiniGameBubblesObjectBase* bubble : group)
        cells.push_back({bubble->x(), bubble->y()});
    return cells;
}

std::string listOf(const std::vector<Point>& cells, int Point::*coordinate) {
    std::string list;
    for (const Point& cell : cells)
        list += (list.empty() ? "" : ",") + std::to_string(cell.*coordinate);
    return list;
}

// False if the command was told another outcome.
bool tellOrCompare(GameAction& action, const URLVariables& outcome) {
    const bool isTold = !action.urlVars["xCells"].empty();
    for (const auto& [name, value] : outcome) {
        if (isTold && action.urlVars[name] != value) return false;
        action.urlVars.set(name, value);
    }
    return true;
}

RewardItem bonusOf(const ItemMeta& item) {
    const int quantity = item.itemName == ResourceNames::GAME_COINS   ? 10
                         : item.itemName == ResourceNames::EXPERIENCE ? 5
                                                                      : 1;
    return {.meta = &item,
            .requiredQuantity = static_cast<double>(quantity),
            .transactionType = TransactionManager::BUBBLES_GAME_TRANS};
}

const IBubblesWindow* gameWindow() {
    if (!WindowsManager::exists()) return nullptr;
    return dynamic_cast<IBubblesWindow*>(
        WindowsManager::instance().getOpenedWindowInstance(Windows::BubblesWindow));
}

}  // namespace

// What bursts and what it is worth follows from the board alone. The client's command tells it, so the server
// finds out at once if their boards are no longer the same.
void BubblesGameManager::processLocalDeleteCells(GameAction& action) {
    if (!isPlayState() || !spriteFieldManager_) return action.skip();
    BubblesMiniFieldManager& field = *spriteFieldManager_;
    const MiniGameBubblesObjectBase* tapped = field.bubble(action.urlVars.get("firstObjectID", -1));
    if (!tapped || tapped->y() >= BubblesMiniFieldManager::SIZE || tapped->miniObjectState.universalBall)
        return action.skip();
    const Bubbles group = field.searchObjects(*tapped);
    if (group.empty()) return action.skip();
    const std::vector<Point> cells = cellsOf(group);
    const std::vector<BubblesFigure> all = figures();
    const int comboID = BubblesFigure::combinationIndex(all, BubblesFigure::matrixOf(cells));
    const BubblesFigure* figure = comboID < 0 ? nullptr : &all[comboID];
    const int64_t points = pointsOfBubbles(group.size()) * (figure ? figure->bonus : 1);
    if (!tellOrCompare(action, {{"xCells", listOf(cells, &Point::x)},
                                {"yCells", listOf(cells, &Point::y)},
                                {"quantity", points},
                                {"comboID", comboID}}))
        return action.skip();

    rememberBoard();
    canUseStepBack_ = true;
    const ItemMeta& colour = tapped->colour();
    speedUpCraft(*tapped, points, action);
    burst(group, figure, action);
    winPoints(points, figure, action);
    closeUp();
    field.changeFlickeringBalls(colour);
    if (field.canFinish())
        finishGame(points, action);
    else if (field.haveTwoEmptyRows())
        createNewBubblesRow();
    field.startMoveAnimation();
}

void BubblesGameManager::burst(const Bubbles& group, const BubblesFigure* figure, GameAction& action) {
    for (MiniGameBubblesObjectBase* bubble : group) {
        if (const ItemMeta* bonus = bubble->miniObjectState.bonusItem) {
            action.rewards.push_back(bonusOf(*bonus));
            tellTasks(action, "delete_cell_with_bonus");
            bubble->isComboPart = figure != nullptr;
        }
        spriteFieldManager_->removeObject(*bubble);
    }
    if (WindowsManager::exists()) showBurst(group.size(), figure);
}

// Their number rises where they were won, unless a figure's name does: at its end it would hide the counter.
void BubblesGameManager::winPoints(int64_t points, const BubblesFigure* figure, GameAction& action) {
    RewardItem won{.meta = itemNamed(ResourceNames::MINI_GAME_BUBBLE_POINTS),
                   .requiredQuantity = static_cast<double>(points)};
    if (const IBubblesWindow* window = gameWindow())
        won.dropParams = DropParams{.endPoint = window->dropCoinsEndPosition(),
                                    .notificationAtStart = !figure,
                                    .needDropNotification = !figure};
    action.rewards.push_back(won);
}

void BubblesGameManager::showBurst(size_t count, const BubblesFigure* figure) {
    constexpr size_t many = 6;
    GameContext::sound->playSound(figure || count >= many ? Sounds::bubblesBurstMany : Sounds::bubblesBurst);
    if (!figure) return;
    UIContext::instance().showNotification(localized(figure->name), 0xFF0000);
    Analytics::trackEvent("complete_combo", "bubbles_game", 1, figure->name);
}

// The seconds fly from the bubble to the product's time. A product that is gone or ready takes none, and the
// move counts all the same.
void BubblesGameManager::speedUpCraft(const MiniGameBubblesObjectBase& tapped, int64_t seconds,
                                      GameAction& action) {
    if (action.urlVars["factoryID"].empty()) return;
    const int factoryID = action.urlVars.get("factoryID", -1);
    auto* factory = dynamic_cast<FactoryBase*>(GameContext::world->objects.getById(factoryID));
    if (!factory) return;
    factory->catchUp(action);
    const size_t place = static_cast<size_t>(action.urlVars.get("slotId", -1));
    if (place >= factory->items().size() || !factory->items()[place]->isCrafting()) return;
    const std::shared_ptr<FactorySlotItem> slot = factory->items()[place];
    Analytics::trackEvent("craft_speedup", "bubbles_game", static_cast<float>(seconds),
                          slot->itemMeta->itemName);
    slot->shorten(seconds);
    const IBubblesWindow* window = gameWindow();
    const ItemMeta* time = itemNamed(ResourceNames::MINI_GAME_BUBBLE_TIME);
    if (!window || !time || !tapped.ui()) return;
    action.rewards.push_back(
        {.meta = time,
         .dropParams = DropParams{.startPoint = tapped.ui()->view->localToGlobal(Vec3(0)),
                                  .endPoint = window->dropCraftTimeEndPosition(),
                                  .visualizeNegative = true,
                                  .notificationString = fmt::format("-{}", seconds)}});
}

void BubblesGameManager::rememberBoard() {
    earlier_ = {spriteFieldManager_->saveState(), stepDeleteCells_};
}

void BubblesGameManager::closeUp() {
    if (level()["settings"]["has_gravity"].asBool())
        spriteFieldManager_->applyGravity(level()["gravity_regions"]);
    spriteFieldManager_->columnsShift();
}

// It can be seen coming, more clearly with each move, until it comes in.
void BubblesGameManager::createNewBubblesRow() {
    BubblesMiniFieldManager& field = *spriteFieldManager_;
    if (field.waitingRow().empty()) {
        field.createWaitingRow(maxID_ + 1);
        maxID_ += BubblesMiniFieldManager::SIZE;
    }
    if (++stepDeleteCells_ < STEPS_TO_NEW_ROW) return;
    stepDeleteCells_ = 0;
    field.letWaitingRowIn();
    closeUp();
}

// The points of the last move are still on their way to the player.
void BubblesGameManager::finishGame(int64_t points, GameAction& action) {
    canUseStepBack_ = false;
    earlier_.reset();
    countBubbles_ = spriteFieldManager_->countBubblesOnField();
    gameStatus_ = BubblesGameStatus::TakeReward;
    const int64_t gained = player().miniGameBubblesPoints - pointsOnStartGame_ + points;
    tellTasks(action, "complete_bubbles_game");
    tellTasks(action, "play_mini_game");
    if (bubblesLeftToStars(countBubbles_) >= 2) tellTasks(action, "get_two_stars");
    if (gained >= 1000) tellTasks(action, "over_1000_points");
    Analytics::trackEvent("finish", "bubbles_game", 1, "coins_ge", std::to_string(gained));
    Analytics::trackEvent("finish", "bubbles_game", 1, "bubbles_le", std::to_string(countBubbles_));
    if (!WindowsManager::exists()) return;
    spriteFieldManager_->animationFinishGame();
    const auto showEnd = [this] {
        // He may have left and come back meanwhile.
        const bool isShown = WindowsManager::instance().hasOpenedWindow(Windows::BubblesFinishWindow);
        if (isWaitTakeRewards() && !isShown) showFinishWindow();
    };
    TimerHelper::setTimeout(whileAlive(this, showEnd), TIME_BEFORE_FINISH_WINDOW);
}

// ---- Boosts ----

void BubblesGameManager::useReshuffle() {
    if (!isPlayState()) return;
    if (player().miniGameBubblesReshuffle < 1)
        return showBoostBuyWindow(ResourceNames::MINI_GAME_BUBBLE_RESHUFFLE);
    send(Command::BUBBLES_USE_RESHUFFLE);
}

void BubblesGameManager::processLocalUseReshuffle(GameAction& action) {
    if (!isPlayState() || !spriteFieldManager_ || player().miniGameBubblesReshuffle < 1) return action.skip();
    payFor("get_reshuffles", action);
    rememberBoard();
    spriteFieldManager_->reshuffle();
    spriteFieldManager_->startMoveAnimation();
    if (WindowsManager::exists()) GameContext::sound->playSound(Sounds::linesBallMove);
}

void BubblesGameManager::takeUniversalBall(bool isTaken) {
    if (isTaken && !isPlayState()) return;
    if (isTaken && player().miniGameBubblesUniversalBall < 1)
        return showBoostBuyWindow(ResourceNames::MINI_GAME_BUBBLE_UNIVERSAL_BALL);
    if (isUniversalBall_ == isTaken) return;
    isUniversalBall_ = isTaken;
    CursorManager::instance().setActionCursor(isTaken ? PredefinedActionCursors::BP_UNIVERSAL_BALL : "");
    WindowsManager::instance().refreshOpened();
}

void BubblesGameManager::useUniversalBall(const MiniGameBubblesObjectBase& bubble) {
    if (bubble.miniObjectState.bonusItem || bubble.miniObjectState.universalBall)
        return UIContext::instance().showNotification(localized("BubblesTextOnBonusCellClick"));
    takeUniversalBall(false);
    send(Command::BUBBLES_USE_UNIVERSAL_BALL, {{"x", bubble.x()}, {"y", bubble.y()}});
}

void BubblesGameManager::processLocalUseUniversalBall(GameAction& action) {
    if (!isPlayState() || !spriteFieldManager_ || player().miniGameBubblesUniversalBall < 1)
        return action.skip();
    MiniGameBubblesObjectBase* bubble =
        spriteFieldManager_->bubbleAt({action.urlVars.get("x", -1), action.urlVars.get("y", -1)});
    if (!bubble || bubble->miniObjectState.bonusItem || bubble->miniObjectState.universalBall)
        return action.skip();
    payFor("get_universal_ball", action);
    rememberBoard();
    bubble->miniObjectState.universalBall = true;
    bubble->miniObjectState.flickeringBall = nullptr;
    if (!bubble->ui()) return;
    bubble->loadImage();
    bubble->showTip();
    GameContext::sound->playSound(Sounds::linesBallMerge);
}

void BubblesGameManager::useStepBack() {
    if (!isPlayState()) return;
    if (player().miniGameBubblesStepBack < 1)
        return showBoostBuyWindow(ResourceNames::MINI_GAME_BUBBLE_STEP_BACK);
    if (canUseStepBack_) send(Command::BUBBLES_USE_STEP_BACK);
}

void BubblesGameManager::processLocalUseStepBack(GameAction& action) {
    if (!isPlayState() || !canUseStepBack_ || !earlier_ || player().miniGameBubblesStepBack < 1)
        return action.skip();
    payFor("get_step_back", action);
    canUseStepBack_ = false;
    stepDeleteCells_ = earlier_->stepDeleteCells;
    spriteFieldManager_->goBackTo(earlier_->bubbles);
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
    if (const int stars = bubblesLeftToStars(countBubbles_); stars > 0)
        RewardManager::instance().processActionRewards(nullptr, level()["rewards"][stars - 1],
                                                       fmt::format("reward{}", stars), action);
    if (const RewardItem bonus = UnionManager::instance().miniGamesBonus(); bonus.meta)
        action.rewards.push_back(bonus);
    action.applyDropIconType(DropParams::icon2dType2, DropParams::icon3dTypeUndefined);
    spriteFieldManager_.reset();
    gameStatus_ = BubblesGameStatus::StartGame;
    tryMakeDailyRefresh();
}

// ---- The day ----

void BubblesGameManager::onDayTick() {
    if (isStartState() && !updateDayTimeTick_.isUndefined()) send(Command::BUBBLES_DAY_TICK);
}

// The day may have ended in the midst of the game.
void BubblesGameManager::tryMakeDailyRefresh() {
    if (updateDayTimeTick_.isEllapsed()) onDayTick();
}

void BubblesGameManager::processLocalDayTick(GameAction& action) {
    if (!isStartState() || updateDayTimeTick_.isUndefined()) return action.skip();
    updateDayTimeTick_.reset();
    gameStatus_ = BubblesGameStatus::DailyUpdate;
    if (gameWindow()) WindowProvider::showVuzuvuDialogWindow(localized("dayTimeIsUpText"));
}

}  // namespace wrenholt
