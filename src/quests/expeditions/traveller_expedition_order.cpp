/*
 * Carries a slot from one order to the next. loadState() fills it and sets the ticker for its
 * golden or declined deadline; when that fires, onTick() has the expedition send the matching
 * command. The processLocal methods check state and deadline again before they empty the slot,
 * which then waits for the next load.
 */
#include "quests/expeditions/traveller_expedition_order.h"

#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "platform/users/game_user.h"
#include "quests/expeditions/expedition_manager.h"
#include "quests/expeditions/traveller_manager.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {

using tessel::Json;

TravellerExpeditionOrder::TravellerExpeditionOrder(const std::string& name)
    : ticker_([this] { onTick(); }, "TravellerExpeditionOrder_" + name) {}

void TravellerExpeditionOrder::loadState(const Json& entry) {
    // Zero and missing times become -1, since isGolden() and isDeclined() would take 0 for a
    // deadline.
    const auto timeAt = [&](const char* key) { return entry[key].asLong() < 1 ? -1 : entry[key].asLong(); };
    reset();
    taskId = entry[INFO_ORDER_TASK_ID_ATTR].orElse(-1).asInt();
    // The mark survives a reload of the same task, so a deadline already acted on isn't sent
    // again. If task 7 has ticked, loading 7 stays silent, while loading 8 clears the mark.
    if (taskId != lastTickedTaskId_) lastTickedTaskId_ = -1;
    setState(static_cast<State>(entry[INFO_ORDER_SLOT_STATE_ATTR].asInt()));
    taskSubtype = entry[INFO_ORDER_TASK_SUBTYPE_ATTR].asText();
    preparationPoints = entry[INFO_ORDER_PREPARATION_POINTS_ATTR].asLong();
    goldenTaskTime = timeAt(INFO_ORDER_GOLDEN_TASK_TIME_ATTR);
    declineTaskTime = timeAt(INFO_ORDER_DECLINE_TASK_TIME_ATTR);
    // There is one ticker, so with both times set the golden one is awaited.
    if (isGolden() || isDeclined()) ticker_.await(isGolden() ? goldenTaskTime : declineTaskTime);
}

Json TravellerExpeditionOrder::toJSON() const {
    Json entry = Json::object({{INFO_ORDER_TASK_ID_ATTR, taskId},
                               {INFO_ORDER_SLOT_STATE_ATTR, static_cast<int>(state_)},
                               {INFO_ORDER_TASK_SUBTYPE_ATTR, taskSubtype},
                               {INFO_ORDER_PREPARATION_POINTS_ATTR, preparationPoints}});
    // A time left out here is read back as -1.
    if (isGolden()) entry.set(INFO_ORDER_GOLDEN_TASK_TIME_ATTR, goldenTaskTime);
    if (isDeclined()) entry.set(INFO_ORDER_DECLINE_TASK_TIME_ATTR, declineTaskTime);
    return entry;
}

void TravellerExpeditionOrder::reset() {
    ticker_.reset();
    declineTaskTime = preparationPoints = goldenTaskTime = -1;
}

TaskBase* TravellerExpeditionOrder::task() const {
    return TaskManager::instance().getTaskById(taskId);
}

// A task's deadline acts once. A visitor can give no command, and is told the slot again when he is back.
void TravellerExpeditionOrder::onTick() {
    TravellerExpeditionBase* expedition = ExpeditionManager::instance().getExpeditionByTaskId(taskId);
    // These checks stand before the mark is set, so a tick turned away here doesn't use up the
    // task's only one.
    if (!expedition || !expedition->isPreparing() || !isActive() || !player().isSceneOwner()) return;
    if (std::exchange(lastTickedTaskId_, taskId) == taskId) return;
    if (isDeclined()) expedition->refreshDeclinedExpeditionTask(taskId);
    if (isGolden()) expedition->goldenTaskTick(taskId);
}

// The task id and the points stay until the next load; only the state and both deadlines change.
void TravellerExpeditionOrder::waitForNextOrder() {
    setState(State::WAIT_FOR_INFO);
    declineTaskTime = goldenTaskTime = -1;
}

void TravellerExpeditionOrder::processLocalGoldTaskTick(GameAction& action) {
    // Exactly 0 seconds left is accepted; 1 second left is skipped.
    if (!isActive() || !isGolden() || timeToGoldenTick() > 0) return action.skip();
    waitForNextOrder();
}

void TravellerExpeditionOrder::processLocalRefreshDeclinedExpeditionTask(GameAction& action) {
    if (!isActive() || !isDeclined() || timeToDecline() > 0) return action.skip();
    waitForNextOrder();
}

void TravellerExpeditionOrder::processLocalSpeedUpDeclineExpeditionTask(GameAction& action) {
    // Payment is tried last, so an order that isn't active or declined costs nothing.
    if (!isActive() || !isDeclined() || !TravellerManager::payForSpeedUp(action, timeToDecline()))
        return action.skip();
    // Must be read before waitForNextOrder(), which wipes the deadline it is reckoned from.
    action.urlVars.set("time_to_decline", timeToDecline());
    waitForNextOrder();
}

}  // namespace wrenholt
