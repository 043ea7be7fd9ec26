// The commands of the traveller's season. Each finds its expedition or its order, which does the rest.

#include "core/commands/game_actions.h"
#include "quests/expeditions/expedition_manager.h"
#include "quests/expeditions/traveller_manager.h"

namespace wrenholt {
namespace {

// Needs nothing from the action, but takes it so that it has the same signature as the other
// finders and fits playedBy().
TravellerExpeditionBase* theCurrentOne(const GameAction&) {
    return ExpeditionManager::instance().currentExpedition();
}

// Finds the expedition that has an order with this task. A missing task_id is read as 0; if no
// order matches, the result is null.
TravellerExpeditionBase* holderOfTask(const GameAction& action) {
    return ExpeditionManager::instance().getExpeditionByTaskId(action.urlVars.get("task_id", 0));
}

// Gives the order itself, for the commands whose handler belongs to the order and not to the
// expedition.
TravellerExpeditionOrder* slotOfTask(const GameAction& action) {
    return ExpeditionManager::instance().getOrderByTaskId(action.urlVars.get("task_id", 0));
}

// Joins a finder and a handler of what it finds into one function for the command table. Target is
// deduced from both, so a finder of orders can't be paired with a handler of expeditions.
template <class Target>
auto playedBy(Target* (*find)(const GameAction&), void (Target::*processLocal)(GameAction&)) {
    // The target is looked up when the command is played, not when it is registered, because
    // expeditions are made anew with a season or login. If it is gone by then, the action is
    // skipped.
    return [=](GameAction& action) {
        Target* target = find(action);
        target ? (target->*processLocal)(action) : action.skip();
    };
}

}  // namespace

void addExpeditionCommands(GameActions& commands) {
    using Expedition = TravellerExpeditionBase;
    using Order = TravellerExpeditionOrder;
    // Deadlines and closing windows give most of them, and wouldn't give them again.
    const CommandTraits asks = {.needServerSyncRequest = true, .clearOnStop = false};
    const CommandTraits asksSoon = {
        .needServerSyncRequest = true, .clearOnStop = false, .timeoutProgress = 500};

    // No handler is given, so this entry names nothing to be played locally.
    commands.add(Command::TRAVELLER_UPDATE, asks);
    commands.add(Command::TRAVELLER_START, &TravellerManager::processLocalTravellerStart,
                 asks.with({Variable::unheard("season_id")}));
    commands.add(Command::TRAVELLER_FINISH, &TravellerManager::processLocalTravellerFinish, asks);

    // Goes to the manager and not through theCurrentOne(), since the expedition being chosen is
    // named by its id and needn't be the current one yet.
    commands.add(Command::EXPEDITION_SELECTED, &ExpeditionManager::processLocalExpeditionSelected,
                 asksSoon.with({Variable::text("expedition_id")}));
    commands.add(Command::EXPEDITION_START, asks,
                 playedBy(theCurrentOne, &Expedition::processLocalExpeditionStart));
    commands.add(Command::EXPEDITION_FINISH, asksSoon,
                 playedBy(theCurrentOne, &Expedition::processLocalExpeditionFinish));
    // Doesn't build on the shared traits above, so whatever it doesn't name here keeps the default
    // of CommandTraits.
    commands.add(Command::SPEED_UP_EXPEDITION, {.takes = {Variable::text("source")}},
                 playedBy(theCurrentOne, &Expedition::processLocalSpeedUpExpedition));
    // The handler writes time_to_finish into the action itself, from the time left when the
    // command is played.
    commands.add(Command::SPEED_UP_FULL_EXPEDITION,
                 asksSoon.with({Variable::text("source"), Variable::unheard("time_to_finish")}),
                 playedBy(theCurrentOne, &Expedition::processLocalSpeedUpFullExpedition));

    // Completing and declining go to the expedition that holds the order, while the three commands
    // after them go straight to the order. Both ways start from the same task_id.
    commands.add(Command::COMPLETE_EXPEDITION_ORDER, asksSoon.with({Variable::id("task_id")}),
                 playedBy(holderOfTask, &Expedition::processLocalCompleteExpeditionOrder));
    commands.add(Command::DECLINE_EXPEDITION_TASK, asksSoon.with({Variable::id("task_id")}),
                 playedBy(holderOfTask, &Expedition::processLocalDeclineTask));
    commands.add(Command::REFRESH_DECLINED_EXPEDITION_TASK, asksSoon.with({Variable::id("task_id")}),
                 playedBy(slotOfTask, &Order::processLocalRefreshDeclinedExpeditionTask));
    commands.add(Command::SPEED_UP_DECLINE_EXPEDITION_TASK,
                 asksSoon.with({Variable::id("task_id"), Variable::text("source"),
                                Variable::unheard("time_to_decline")}),
                 playedBy(slotOfTask, &Order::processLocalSpeedUpDeclineExpeditionTask));
    commands.add(Command::EXPEDITION_GOLDEN_TASK_TICK, asksSoon.with({Variable::id("task_id")}),
                 playedBy(slotOfTask, &Order::processLocalGoldTaskTick));
}

}  // namespace wrenholt
