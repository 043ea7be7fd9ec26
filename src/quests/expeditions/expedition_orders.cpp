// How orders prepare an expedition.

#include "core/time/time_manager.h"
#include "quests/expeditions/expedition_manager.h"
#include "quests/expeditions/windows/traveller_prepare_window.h"
#include "quests/tasks/task_base.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

// Gives null without a screen. The cast passes a null window on as null and turns one of another
// type into null, so a single check by the caller covers all these cases.
static TravellerPrepareWindow* openedPrepareWindow() {
    if (!hasScreen()) return nullptr;
    return dynamic_cast<TravellerPrepareWindow*>(
        WindowsManager::instance().getOpenedWindowInstance(TravellerWindowNames::PREPARE_EXPEDITION));
}

// Both the count of completed orders and the command that hands one in ask this, so the two can't
// disagree. The task is tested first because a slot may hold an id without a task.
static bool canBeHandedIn(const TravellerExpeditionOrder& order) {
    const TaskBase* task = order.task();
    return order.isActive() && task && task->isActiveTask() && task->canCompleteTask();
}

std::vector<ExpeditionOrderWindowData> TravellerExpeditionBase::ordersWindowData() {
    std::vector<ExpeditionOrderWindowData> slots;
    for (const auto& order : orders_)
        slots.push_back({order.get(), this});
    return slots;
}

// Null if no slot holds the id. Empty slots carry -1, so the local commands below fall back to 0
// when "task_id" is missing; -1 would find an empty slot.
TravellerExpeditionOrder* TravellerExpeditionBase::getOrderByTaskId(int taskId) const {
    for (const auto& order : orders_)
        if (order->taskId == taskId) return order.get();
    return nullptr;
}

int TravellerExpeditionBase::completedOrdersCount() const {
    return static_cast<int>(
        std::ranges::count_if(orders_, [](const auto& order) { return canBeHandedIn(*order); }));
}

int64_t TravellerExpeditionBase::pointsOfActiveOrders() const {
    int64_t points = 0;
    for (const auto& order : orders_)
        if (order->isActive()) points += order->preparationPoints;
    return points;
}

// An id that no slot holds sends nothing. The order's own tick calls this when the wait after a
// decline is over.
void TravellerExpeditionBase::refreshDeclinedExpeditionTask(int taskId) {
    if (TravellerExpeditionOrder* order = getOrderByTaskId(taskId))
        order->send(Command::REFRESH_DECLINED_EXPEDITION_TASK, {{"task_id", taskId}});
}

void TravellerExpeditionBase::goldenTaskTick(int taskId) {
    if (TravellerExpeditionOrder* order = getOrderByTaskId(taskId))
        order->send(Command::EXPEDITION_GOLDEN_TASK_TICK, {{"task_id", taskId}});
}

void TravellerExpeditionBase::speedUpDeclineExpeditionTask(int taskId, std::string_view source) {
    send(Command::SPEED_UP_DECLINE_EXPEDITION_TASK, {{"task_id", taskId}, {"source", source}});
}

// The task comes first, as it ends the command if the player can't pay.
void TravellerExpeditionBase::processLocalCompleteExpeditionOrder(GameAction& action) {
    TravellerExpeditionOrder* order = getOrderByTaskId(action.urlVars.get("task_id", 0));
    if (!order || !canBeHandedIn(*order)) return action.skip();
    order->task()->processLocalTaskComplete(action);
    action.events.push_back({action.name(), action.urlVars["expedition_id"]});
    action.events.push_back({"expedition_task_complete", expeditionId_});
    if (const TravellerPrepareWindow* window = openedPrepareWindow())
        action.rewards.push_back(window->takePseudoTimeReward(order->preparationPoints));

    // This must come before pointsOfActiveOrders() is asked, or the order just handed in would
    // still be counted.
    order->setState(TravellerExpeditionOrderState::FINISHED);
    currentPreparationPoints_ += order->preparationPoints;
    // With 100 points needed and 40 gathered, other active orders worth 60 are below 100, so the
    // slot waits for a new order. If they were worth 110, it would stay FINISHED.
    if (currentPreparationPoints_ >= totalPreparationPoints())
        completePreparing();
    else if (pointsOfActiveOrders() < totalPreparationPoints())
        order->setState(TravellerExpeditionOrderState::WAIT_FOR_INFO);
}

// Its deadline is awaited once the answer tells it.
void TravellerExpeditionBase::processLocalDeclineTask(GameAction& action) {
    TravellerExpeditionOrder* order = getOrderByTaskId(action.urlVars.get("task_id", 0));
    if (!order || !order->isActive() || order->isGolden() || order->isDeclined() ||
        ExpeditionManager::instance().needManualTaskData())
        return action.skip();
    // At game time 50000 the deadline becomes 53600. The order stays ACTIVE, which the commands
    // that refresh it or shorten the wait require.
    order->declineTaskTime =
        TimeManager::instance().gameTime() + TravellerExpeditionOrder::DECLINE_WAIT_SECONDS;
}

}  // namespace wrenholt
