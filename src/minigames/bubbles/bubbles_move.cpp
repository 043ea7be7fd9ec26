// A tap on the board: what bursts, what it is worth, and what comes of it.

#include <cmath>

#include "core/commands/game_action_processor.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "core/time/timer_helper.h"
#include "display/world/world.h"
#include "economy/shop/transaction_manager.h"
#include "minigames/bubbles/bubbles_game_manager.h"
#include "minigames/bubbles/bubbles_mini_field_manager.h"
#include "minigames/bubbles/i_bubbles_window.h"
#include "objects/factories/factory_base.h"
#include "platform/analytics/analytics.h"
#include "platform/users/game_user.h"
#include "tessel/data/format.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

static void tellTasks(GameAction& action, const char* eventName) {
    action.events.push_back({eventName, BubblesGameManager::gameMeta()->itemName, 0, 1});
}

// The worth grows with the square of the count, so one big group beats several small ones: 3
// bubbles give (1.73 + 7.11) * 1.5 = 13.26, so 13, while 6 give (1.91 + 28.44) * 1.5 = 45.525, so
// 46. A figure's bonus is multiplied in later, on the rounded number.
int64_t pointsOfBubbles(size_t count) {
    const auto n = static_cast<double>(count);
    return std::llrint(((n * 0.06 + 1.55) + n * 0.79 * n) * 1.5);  // halves go to the even neighbour
}

// The row that waits is seen in the topmost one.
void BubblesGameManager::onEmptyCellSelected(const Point& cell) {
    if (!isPlayState() || cell.y != 0 || spriteFieldManager_->waitingRow().empty()) return;
    // The number shown is that of the counted moves still to come. createNewBubblesRow counts only
    // moves that leave two empty rows, so other moves don't lower it.
    UIContext::instance().showNotification(
        tessel::formatText(localized("BubblesRowIsWaiting"), STEPS_TO_NEW_ROW - stepDeleteCells_));
}

// While another command of the game waits for its turn, the board may yet change under the pointer.
void BubblesGameManager::onObjectSelected(MiniObjectBase& piece) {
    auto* bubble = dynamic_cast<MiniGameBubblesObjectBase*>(&piece);
    if (!bubble || !isPlayState() || !bubble->isInWorld() || bubble->isMoving()) return;
    if (GameActionProcessor::actionsQueue().objectInQueue(this)) return;
    // With isUniversalBall_ set the tap belongs to the ball, so it needs no group around the
    // bubble and goes no further here.
    if (isUniversalBall_) return useUniversalBall(*bubble);
    if (bubble->miniObjectState.universalBall)
        return UIContext::instance().showNotification(localized("BubblesTextOnUnivBallClick"));
    if (spriteFieldManager_->searchObjects(*bubble).empty()) {
        GameContext::sound->playSound(Sounds::linesBallMoveFail);
        return UIContext::instance().showNotification(localized("BubblesCantDeleteCell"));
    }
    const FactorySlotItem* craft = craftItem();
    // A product with less than a second left gets nothing. The move then goes out with an empty
    // factoryID and slotId -1, and speedUpCraft returns at once.
    const bool isSpedUp = craft && craft->factory() && craft->finishStatusTime() >= 1;
    const auto slots = isSpedUp ? craft->factory()->items() : FactoryBase::Slots();
    // The product is told by its place in the factory's list, found by comparing pointers. If it
    // is no longer there, the place equals the list's size, which speedUpCraft refuses as out of
    // range unless the list has grown.
    const auto slot = std::ranges::find(slots, craft, &std::shared_ptr<FactorySlotItem>::get);
    // xCells, yCells, quantity and comboID are placeholders here. processLocalDeleteCells works
    // them out from the board and writes them in, and the empty xCells is its sign that nothing
    // has been told yet.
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

// Both lists are made from the same cells in the same order, so entries at one index belong
// together: cells (2,5) and (3,5) give "2,3" for x and "5,5" for y. They are compared as text, so
// searchObjects has to find the bubbles in the same order on both sides.
std::string listOf(const std::vector<Point>& cells, int Point::*coordinate) {
    std::string list;
    for (const Point& cell : cells)
        list += (list.empty() ? "" : ",") + std::to_string(cell.*coordinate);
    return list;
}

// False if the command was told another outcome.
bool tellOrCompare(GameAction& action, const URLVariables& outcome) {
    // Read once before the loop, as the loop itself fills xCells: asked again after that, it would
    // take a fresh command for one already told. A told outcome never has an empty xCells, because
    // an empty group is refused earlier.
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

// What a worth still pays, where so much was paid before.
int64_t takeBeyond(int64_t& paidBefore, int64_t worth) {
    // With 46 paid before and a worth of 26, nothing is paid and 20 stay in paidBefore; a next
    // worth of 30 uses those up and pays 10.
    const int64_t known = std::min(paidBefore, worth);
    paidBefore -= known;
    return worth - known;
}

const IBubblesWindow* gameWindow() {
    // Null is an ordinary answer. Callers then leave out the flight across the screen, while the
    // points and seconds count all the same.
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
    // onObjectSelected has checked much of this already, but the command is carried out later, so
    // it is checked again against the board as it is now.
    if (!tapped || tapped->y() >= BubblesMiniFieldManager::SIZE || tapped->miniObjectState.universalBall)
        return action.skip();
    const Bubbles group = field.searchObjects(*tapped);
    if (group.empty()) return action.skip();
    const std::vector<Point> cells = cellsOf(group);
    const std::vector<BubblesFigure> all = figures();
    const int comboID = BubblesFigure::combinationIndex(all, BubblesFigure::matrixOf(cells));
    // combinationIndex gives a place in the list of figures, or a negative number for none. The
    // pointer leads into the local list, so it must not be kept after this method returns.
    const BubblesFigure* figure = comboID < 0 ? nullptr : &all[comboID];
    // Six bubbles are worth 46, or 92 in a figure with a bonus of 2.
    const int64_t worth = pointsOfBubbles(group.size()) * (figure ? figure->bonus : 1);
    if (!tellOrCompare(action, {{"xCells", listOf(cells, &Point::x)},
                                {"yCells", listOf(cells, &Point::y)},
                                {"quantity", worth},
                                {"comboID", comboID}}))
        return action.skip();

    // The order matters from here on. The bonuses are taken off the bubbles before the board is
    // saved, and the board is saved before the worth is noted in earlier_ and before bubbles are
    // removed. Otherwise the saved board would hold items already won, or lack the group.
    takeBonuses(group, figure, action);
    rememberBoard();
    canUseStepBack_ = true;
    // The colour is taken and the craft sped up before burst hands the group to removeObject, as
    // speedUpCraft still needs the tapped bubble's place on the screen.
    const ItemMeta& colour = tapped->colour();
    speedUpCraft(*tapped, worth, action);
    // The full worth is noted, though only the part beyond takenBack_ is paid below.
    earlier_->worth.points = worth;
    const int64_t points = takeBeyond(takenBack_.points, worth);
    burst(group, figure);
    winPoints(points, figure, action);
    closeUp();
    field.changeFlickeringBalls(colour);
    // Asked after the gaps are closed, and the end comes first: a board that can finish gets no
    // further row.
    if (field.canFinish())
        finishGame(points, action);
    else if (field.haveTwoEmptyRows())
        createNewBubblesRow();
    // Started last, so that it covers the falls, the shifted columns and a row that has just come
    // in.
    field.startMoveAnimation();
}

// They are his from now on, and don't come back with the bubbles.
void BubblesGameManager::takeBonuses(const Bubbles& group, const BubblesFigure* figure, GameAction& action) {
    for (MiniGameBubblesObjectBase* bubble : group)
        if (const ItemMeta* bonus = std::exchange(bubble->miniObjectState.bonusItem, nullptr)) {
            action.rewards.push_back(bonusOf(*bonus));
            tellTasks(action, "delete_cell_with_bonus");
            // Set before burst, since playRemoveAnimation reads it. Bubbles of a figure that carry
            // nothing keep the ordinary burst.
            bubble->isComboPart = figure != nullptr;
        }
}

void BubblesGameManager::burst(const Bubbles& group, const BubblesFigure* figure) {
    for (MiniGameBubblesObjectBase* bubble : group)
        spriteFieldManager_->removeObject(*bubble);
    // Only the size of the group is used after the removal, not the bubbles themselves.
    if (WindowsManager::exists()) showBurst(group.size(), figure);
}

// Their number rises where they were won, unless a figure's name does: at its end it would hide the counter.
void BubblesGameManager::winPoints(int64_t points, const BubblesFigure* figure, GameAction& action) {
    // Nothing is left to pay if takenBack_ covered the whole worth.
    if (points == 0) return;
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
    // A figure sounds big whatever its size; without one it takes at least 6 bubbles.
    GameContext::sound->playSound(figure || count >= many ? Sounds::bubblesBurstMany : Sounds::bubblesBurst);
    if (!figure) return;
    UIContext::instance().showNotification(localized(figure->name), 0xFF0000);
    Analytics::trackEvent("complete_combo", "bubbles_game", 1, figure->name);
}

// The seconds fly from the bubble to the product's time. A product that is gone or ready takes none, and the
// move counts all the same.
void BubblesGameManager::speedUpCraft(const MiniGameBubblesObjectBase& tapped, int64_t worth,
                                      GameAction& action) {
    if (action.urlVars["factoryID"].empty()) return;
    const int factoryID = action.urlVars.get("factoryID", -1);
    auto* factory = dynamic_cast<FactoryBase*>(GameContext::world->objects.getById(factoryID));
    if (!factory) return;
    // The slots are read only after catchUp, so that the place and isCrafting are judged by the
    // state it leaves behind.
    factory->catchUp();
    // A missing slotId is -1, which becomes the largest size_t, so the one comparison with the
    // list's size refuses it along with places past the end.
    const size_t place = static_cast<size_t>(action.urlVars.get("slotId", -1));
    if (place >= factory->items().size() || !factory->items()[place]->isCrafting()) return;
    const std::shared_ptr<FactorySlotItem> slot = factory->items()[place];
    // Noted only once it is sure that a product takes the seconds. The worth in points serves as
    // seconds one for one, so 46 points take up to 46 seconds off.
    earlier_->worth.seconds = worth;
    const int64_t seconds = takeBeyond(takenBack_.seconds, worth);
    if (seconds == 0) return;
    Analytics::trackEvent("craft_speedup", "bubbles_game", static_cast<float>(seconds),
                          slot->itemMeta->itemName);
    // The time is shortened before anything is drawn, so a missing window, item or picture costs
    // only the animation.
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

// The assignment replaces the whole snapshot, the worth of the move before included. So only the
// latest move is remembered, and this has to run before points and seconds are noted in earlier_.
void BubblesGameManager::rememberBoard() {
    earlier_ = {spriteFieldManager_->saveState(), stepDeleteCells_};
}

void BubblesGameManager::closeUp() {
    // Gravity goes first, so columns are shifted only after the bubbles have fallen. Levels
    // without gravity still shift theirs.
    if (level()["settings"]["has_gravity"].asBool())
        spriteFieldManager_->applyGravity(level()["gravity_regions"]);
    spriteFieldManager_->columnsShift();
}

// It can be seen coming, more clearly with each move, until it comes in.
void BubblesGameManager::createNewBubblesRow() {
    BubblesMiniFieldManager& field = *spriteFieldManager_;
    // The row is made on the first counted move and kept through the following ones. Its ids go on
    // from maxID_: with 100 there, they begin at 101, and maxID_ then moves past the whole row so
    // that the next one can't repeat them.
    if (field.waitingRow().empty()) {
        field.createWaitingRow(maxID_ + 1);
        maxID_ += BubblesMiniFieldManager::SIZE;
    }
    // The count rises only here, so it stands still on a move after which haveTwoEmptyRows is
    // false. The bubbles' visibility() also depends on it.
    if (++stepDeleteCells_ < STEPS_TO_NEW_ROW) return;
    stepDeleteCells_ = 0;
    // What comes in at the top has to fall and shift like the rest, so the board is closed up a
    // second time in this move.
    field.letWaitingRowIn();
    closeUp();
}

// The points of the last move are still on their way to the player.
void BubblesGameManager::finishGame(int64_t points, GameAction& action) {
    canUseStepBack_ = false;
    earlier_.reset();
    countBubbles_ = spriteFieldManager_->countBubblesOnField();
    gameStatus_ = BubblesGameStatus::TakeReward;
    // points is what this move still pays, not its full worth, as the player's total already holds
    // what was paid before. A start at 500, a total of 1400 and 120 points give 1020, enough for
    // the task of 1000.
    const int64_t gained = player().miniGameBubblesPoints - pointsOnStartGame_ + points;
    tellTasks(action, "complete_bubbles_game");
    tellTasks(action, "play_mini_game");
    if (bubblesLeftToStars(countBubbles_) >= 2) tellTasks(action, "get_two_stars");
    if (gained >= 1000) tellTasks(action, "over_1000_points");
    Analytics::trackEvent("finish", "bubbles_game", 1, "coins_ge", std::to_string(gained));
    Analytics::trackEvent("finish", "bubbles_game", 1, "bubbles_le", std::to_string(countBubbles_));
    // The status, tasks and numbers are settled by now; what follows is only for the eye.
    if (!WindowsManager::exists()) return;
    spriteFieldManager_->animationFinishGame();
    const auto showEnd = [this] {
        // He may have left and come back meanwhile.
        const bool isShown = WindowsManager::instance().hasOpenedWindow(Windows::BubblesFinishWindow);
        if (isWaitTakeRewards() && !isShown) showFinishWindow();
    };
    TimerHelper::setTimeout(whileAlive(this, showEnd), TIME_BEFORE_FINISH_WINDOW);
}

}  // namespace wrenholt
