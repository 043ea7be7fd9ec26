// What the commands of a combinations game do, here and on the server.

#include "core/commands/game_actions.h"
#include "core/startup/shortcuts.h"
#include "core/time/random_manager.h"
#include "economy/rewards/reward_manager.h"
#include "economy/rewards/windows/reward_window.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/shop/transaction_manager.h"
#include "minigames/combinations/combinations_buffs.h"
#include "platform/analytics/analytics.h"
#include "platform/users/game_user.h"

namespace wrenholt {

using tessel::Json;

namespace {

using Effect = void (CombinationsGame::*)(GameAction&);

// Both games share one set of commands, and game_type tells them apart. A missing game_type reads
// as 0, which is neither game, so it ends in null like an unknown number does, and forGame() skips
// the action.
CombinationsGame* gameOf(const GameAction& action) {
    CombinationsGameManager& manager = CombinationsGameManager::instance();
    switch (action.urlVars.get("game_type", 0)) {
        case static_cast<int>(MiniGameType::NORMAL):
            return &manager.game(MiniGameType::NORMAL);
        case static_cast<int>(MiniGameType::SPECIAL):
            return &manager.game(MiniGameType::SPECIAL);
        default:
            return nullptr;
    }
}

// Turns a method of the game into an effect of a command: it looks up the game first, and without
// one the action is skipped before the method runs. It also declares game_type, so the lists below
// needn't name it.
CommandEffect forGame(std::function<void(CombinationsGame&, GameAction&)> effect) {
    const auto play = [effect = std::move(effect)](GameAction& action) {
        CombinationsGame* game = gameOf(action);
        game ? effect(*game, action) : action.skip();
    };
    return {play, {Variable::id("game_type")}};
}

void addEvent(GameAction& action, std::string eventName) {
    action.events.push_back({std::move(eventName), "combinations_game"});
}

// The points of a move come in one sum.
RewardItem* joinPoints(GameAction& action) {
    const auto isPoints = [](const RewardItem& reward) {
        return reward.meta->itemName == ResourceNames::MINI_GAME_COMBINATION_POINTS;
    };
    // Later points are added to the first such reward and then erased: rewards of 2, 4 and 8
    // points leave a single one of 14. The pointer that comes back leads into action.rewards, so
    // it holds only until that vector changes again.
    const auto all = std::ranges::find_if(action.rewards, isPoints);
    if (all == action.rewards.end()) return nullptr;
    // The range begins behind the first points reward, which therefore stays in its place while
    // the others move up. remove_if asks once for each element, so adding inside the predicate
    // counts nothing twice.
    action.rewards.erase(std::remove_if(all + 1, action.rewards.end(),
                                        [&](const RewardItem& reward) {
                                            if (!isPoints(reward)) return false;
                                            all->requiredQuantity += reward.requiredQuantity;
                                            return true;
                                        }),
                         action.rewards.end());
    return &*all;
}

}  // namespace

void addCombinationsCommands(GameActions& commands) {
    const CommandTraits synced{.needServerSyncRequest = true, .canBeFrozen = false};
    commands.add(Command::COMBINATIONS_START_GAME, synced, forGame(&CombinationsGame::processLocalStartGame));
    // Only the direction comes from the player. The effect writes the others: is_changed and
    // is_can_finish whenever the move isn't skipped, the rest in spawn() when a new piece is due.
    commands.add(Command::COMBINATIONS_MOVE_GAME_OBJECTS,
                 {.takes = {Variable::text("direction"), Variable::unheard("is_changed"),
                            Variable::unheard("is_can_finish"), Variable::unheard("spawn_point_x"),
                            Variable::unheard("spawn_point_y"), Variable::unheard("mini_object_id"),
                            Variable::unheard("count_free_zone")},
                  .clearOnStop = false,
                  .canBeFrozen = false},
                 forGame(&CombinationsGame::processLocalMoveGameObjects));
    commands.add(Command::COMBINATIONS_BUY_STEPS,
                 synced.with({Variable::count("quantity"), Variable::flag("buy_for_video")}),
                 forGame(&CombinationsGame::processLocalBuySteps));
    commands.add(Command::COMBINATIONS_TAKE_REWARDS, synced,
                 forGame(&CombinationsGame::processLocalTakeRewards));
    commands.add(Command::COMBINATIONS_DAY_TICK, {.needServerSyncRequest = true, .clearOnStop = false},
                 forGame(&CombinationsGame::processLocalDayTick));
    const CommandTraits aims =
        synced.with({Variable::id("object_x"), Variable::id("object_y"), Variable::id("object#_x"),
                     Variable::id("object#_y"), Variable::unheard("is_move_rewind")});
    // The lambda may keep a reference to the buff, because the array is a constant of the
    // namespace and outlives the commands.
    for (const CombinationsBuff& buff : COMBINATIONS_BUFFS)
        commands.add(buff.command, aims, forGame([&buff](CombinationsGame& game, GameAction& action) {
                         game.processLocalUseBuff(buff, action);
                     }));
}

// ---- Its beginning ----

// The server deals the board, and its answer brings it.
void CombinationsGame::processLocalStartGame(GameAction& action) {
    // startGame() has looked at the status already, but the action runs later from the queue, so
    // everything is checked again here.
    if (status != Status::StartGame || !isEnoughLevelToPlay() || player().miniGameCombinationsLives < 1)
        return action.skip();
    RewardManager::instance().collectAllRequirements(
        CombinationsGameManager::gameMeta().objectStates[0]["drop"], "start_game", action);
    // Neither a move, nor a purchase of steps, nor a second start accepts this status, so they are
    // skipped until loadState() puts the server's status in its place.
    status = Status::WaitForFieldLoad;
    // Nothing of the last game may reach into this one: an entry left in takenBack_ would make the
    // first merge of that item pay nothing.
    previousObjects_ = {};
    takenBack_.clear();
    isBuyExtraSteps_ = false;
    // finishGame() subtracts this from the points at the end: 120 now and 150 then are reported as
    // 30.
    pointsOnStartGame_ = player().miniGameCombinationPoints;
    // Counted up before the event, so the first game is "start_1". Both games share the number,
    // and while it is 0 the manager may show the tutorial.
    const int number = ++CombinationsGameManager::instance().numberStart;
    Analytics::trackEvent(fmt::format("start_{}", number), "combinations_game");
    showStart();
}

// ---- A move ----

void CombinationsGame::processLocalMoveGameObjects(GameAction& action) {
    // Stricter than isPlayed(): while a piece is being chosen for a buff, the status is UseBuff
    // and a move is skipped.
    if (status != Status::Playing) return action.skip();
    field->endAnimations();
    // Has to be taken before moveObjects() changes the board. It is kept only if the move changes
    // something, so a vain swipe doesn't replace the board that can be brought back.
    Json before = field->saveState();
    const CombinationsMiniFieldManager::Move move = field->moveObjects(action.urlVars["direction"]);
    payMerges(move.merges, action);
    if (move.isChanged) {
        remember(std::move(before), Undoes::move);
        // payMerges() knows a merge again by the item it was made from, so only that half is kept.
        for (const auto& [from, to] : move.merges)
            lastMerged_.push_back(from);
        currentUsingBuff_ = nullptr;
        // The step goes first, and the last one brings no piece: with 2 left, this move leaves 1
        // and spawns, and the next leaves 0 and ends the game below.
        if (--steps > 0) spawn(action);
    }
    action.urlVars.set("is_changed", move.isChanged);
    action.urlVars.set("is_can_finish", move.isChanged && steps < 1);
    playSound(move);
    // A stuck board is looked for only after a move that changed nothing. If a new piece fills the
    // last cell and blocks everything, the game ends at the next swipe, not at once.
    if (steps < 1 || (!move.isChanged && isStuck()))
        finishGame();
    else
        field->startMoveAnimation(whileAlive(this, [this] { offerSteps(); }));
}

void CombinationsGame::payMerges(const Merges& merges, GameAction& action) {
    for (const auto& [from, to] : merges) {
        // Each entry stands for one merge and is used up by it. With one entry and two such
        // merges, the first pays nothing and brings no event, and the second is paid as usual.
        if (const auto paid = std::ranges::find(takenBack_, from); paid != takenBack_.end()) {
            takenBack_.erase(paid);
            continue;
        }
        RewardManager::instance().collectAllRequirements(from->objectStates[0]["drop"], "level_up", action);
        if (to->itemName == "combinations_crocus_object") addEvent(action, "combination_do_crocus");
        if (to->itemName == "combinations_flower_crown_object")
            addEvent(action, "combination_do_flower_crown");
    }
    // Joined after the loop, when the drops of all merges are in the list. Without any points
    // there is nothing to fly.
    if (RewardItem* points = joinPoints(action)) letPointsFly(*points);
}

// One free cell is enough to go on, so a possible move is searched for only on a full board.
bool CombinationsGame::isStuck() const {
    return field->getFieldMatrix().emptyCells().empty() && !field->tryToFindPossibleMove();
}

void CombinationsGame::spawn(GameAction& action) {
    const std::vector<Point> free = field->getFieldMatrix().emptyCells();
    // With 3 free cells the index is 0 to 2. There must be at least one, or the range would run
    // from 0 to -1; the caller spawns only after a move that changed the board.
    const Point cell = free[RandomManager::instance().getRandom(0, static_cast<int>(free.size()) - 1)];
    if (const ItemMeta* first = spawnObject()) field->createNewCombinationObject(*first, cell);
    action.urlVars.set("spawn_point_x", cell.x);
    action.urlVars.set("spawn_point_y", cell.y);
    action.urlVars.set("mini_object_id", field->maxID);
    // The free cells were listed before the new piece was placed, so its own cell still counts: 3
    // are told, though 2 remain.
    action.urlVars.set("count_free_zone", free.size());
}

// ---- More steps ----

void CombinationsGame::processLocalBuySteps(GameAction& action) {
    const int quantity = action.urlVars.get("quantity", 0);
    const bool buyForVideo = action.urlVars.get("buy_for_video", false);
    // UseBuff is accepted here too, though buySteps() sends only while Playing, so a purchase from
    // the queue still counts if a buff is waiting for its piece by then.
    if (!isPlayed() || quantity < 1 || !stepsMeta()) return action.skip();
    if (buyForVideo) {
        // A video offer is for exactly EXTRA_STEPS steps; another quantity, or settings without
        // the item to pay with, skips the action.
        if (quantity != EXTRA_STEPS || !buyStepsForVideoItem()) return action.skip();
        action.rewards.push_back({.meta = buyStepsForVideoItem(),
                                  .requiredQuantity = static_cast<double>(-buyStepsForVideoCost())});
    } else {
        // The price is for one step, and a cost is a reward below zero: 5 steps at 2 each give
        // -10. A price under 1 skips the action, so a missing price never gives steps for nothing.
        const int64_t price = GameShopUtils::getPremiumCurrencyCost(*stepsMeta());
        if (price < 1) return action.skip();
        action.rewards.push_back({.meta = itemNamed(ResourceNames::PREMIUM_CURRENCY),
                                  .requiredQuantity = static_cast<double>(-price * quantity),
                                  .transactionType = TransactionManager::BUY_COMBINATION_STEPS});
    }
    RewardManager::instance().checkCosts(action);
    steps += quantity;
}

// ---- Its end ----

void CombinationsGame::finishGame() {
    // Reached from the last move and from giveUp(). The board stays, because rewardsData() reads
    // the reward from its pieces until it is taken.
    status = Status::TakeReward;
    Analytics::trackEvent("finish", "combinations_game", 1, "coins_gained",
                          std::to_string(player().miniGameCombinationPoints - pointsOnStartGame_));
    showEnd();
}

std::vector<RewardData> CombinationsGame::rewardsData() const {
    // Summed by item name, so two pieces that give 3 and 5 of the same item make one line of 8.
    // Without a board the list is empty.
    ItemCounts counts;
    for (const Piece* piece : field ? field->pieces() : std::vector<Piece*>())
        for (const auto& [name, count] : itemCounts(RewardManager::instance().getDropsBonusesRewards(
                 piece->meta().objectStates[0]["drop"], "reward")))
            counts[name] += count;
    return rewardLines(counts);
}

// A player who has to travel may end the game before its time.
void CombinationsGame::processLocalTakeRewards(GameAction& action) {
    // The board is asked for, not the status, so a game in play can be cashed in too. A second
    // take finds no board and is skipped.
    if (!field) return action.skip();
    // Only a game that has used up its steps counts as complete; one that got stuck or was given
    // up with steps left doesn't.
    if (steps < 1) addEvent(action, "complete_combination_game");
    for (const RewardData& reward : rewardsData())
        action.rewards.push_back({.meta = reward.itemMeta,
                                  .requiredQuantity = static_cast<double>(reward.quantity),
                                  .transactionType = TransactionManager::MINI_GAME_TRANS});
    action.applyDropIconType(DropParams::icon2dStandart, DropParams::icon3dTypeUndefined);
    status = Status::StartGame;
    isGivenUp_ = false;
    previousObjects_ = {};
    // Comes last, since rewardsData() needs the pieces. The move leaves the field null, which
    // marks that there is neither a game nor a reward.
    clearAway(std::move(field));
}

// ---- A new day ----

void CombinationsGame::processLocalDayTick(GameAction& action) {
    // Checked again when the command runs: a game may have begun while the tick was in the queue,
    // or a new deadline may have been set.
    if (status != Status::StartGame || dayTick.isUndefined() || !dayTick.isEllapsed()) return action.skip();
    // Keeps startGame() from sending anything until loadState() brings the server's status.
    status = Status::DailyUpdate;
    showNewDay();
}

}  // namespace wrenholt
