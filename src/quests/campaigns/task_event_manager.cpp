/*
 * Builds the campaigns from their config entries, hands each the state the server told, and
 * answers questions about them by name. loadState makes sure that the campaigns exist before it
 * passes the states on, and raises one signal after the last. taskEvents_ owns the campaigns; the
 * pointers given out, and those in chronicles_, hold only until the entries change and all are
 * built anew. The window functions choose by the status what a click on a campaign opens.
 */
#include "quests/campaigns/task_event_manager.h"

#include "core/commands/game_action.h"
#include "core/config/dynamic_config.h"
#include "core/data/number_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "economy/shop/transaction_manager.h"
#include "objects/model/item_meta.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "quests/tasks/task_base.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

using tessel::Json;

namespace {

void openMap(TaskEventBase& event, TaskEventManager::AccentOnReward accent) {
    ParametersCollection parameters{{"taskEvent", &event}};
    // The parameter is set only when the arrow is wanted, and left out otherwise.
    if (accent == TaskEventManager::AccentOnReward::yes) parameters.set("showRewardArrow", true);
    const bool isCustom = !event.customTaskEventMap().empty();
    WindowProvider::showWindow(isCustom ? Windows::CustomTaskEventMapWindow : Windows::TaskEventMapWindow,
                               std::move(parameters));
}

}  // namespace

void TaskEventManager::loadTaskEvents() {
    // With the same entries the campaigns stay, and with them their states, their timers and the
    // pointers to them.
    if (builtFrom_ == eventInfo()) return;
    builtFrom_ = eventInfo();
    // chronicles_ goes first, as it points to campaigns that the next line destroys.
    chronicles_.clear();
    taskEvents_.clear();
    // If two entries have the same name, the later replaces the earlier. New campaigns have an
    // undefined status until loadEventsData reaches them.
    for (const Json& entry : builtFrom_)
        taskEvents_[entry["name"].asText()] = std::make_unique<TaskEventBase>(entry);
}

void TaskEventManager::loadState(const GameAction& action) {
    loadTaskEvents();
    // The name of the element ends with the version of the config, so states for other entries
    // aren't taken. Without such an element the old states stay.
    if (const XmlElement element = action.xml.findElement("task_event_data" + eventConfigVersion()))
        loadEventsData(element);
}

void TaskEventManager::loadEventsData(const XmlElement& element) {
    if (!element.hasAttribute("value")) return;
    for (const auto& [name, data] : element.get<Json>("value").members()) {
        TaskEventBase* event = getEventByName(name);
        // A state whose campaign isn't in the config is passed over. A campaign that isn't named
        // in the answer keeps its state.
        if (!event) continue;
        event->loadData(data);
        if (event->isWillowChronicles()) chronicles_.set(name, event);
    }
    // Raised once after all are loaded, so listeners don't see some campaigns new and others old.
    GameContext::eventManager->taskEventBaseUpdated.raise();
}

void TaskEventManager::saveState(XmlElement& element) const {
    Json states = Json::object();
    for (const auto& [name, event] : taskEvents_)
        states.set(name, event->saveData());
    element.setAttribute("value", states);
}

// ---- The settings ----

Json TaskEventManager::settings() {
    // Before the config is there the settings are empty, and readers fall back to their defaults.
    return GameContext::dynamicConfig ? GameContext::dynamicConfig->EventSettings() : Json();
}

std::optional<RewardItem> TaskEventManager::additionTimeCost(int costIndex) {
    const Json option = additionTimeParams()[costIndex];
    const ItemMeta* item = option.exists() ? itemNamed(option["item"].asText()) : nullptr;
    if (!item) return {};
    // The minus makes it a price: a count of 5 becomes -5, which takes 5 when it is added to a
    // command's rewards.
    return RewardItem{.meta = item,
                      .requiredQuantity = -option["count"].asDouble(),
                      .transactionType = TransactionManager::ADD_TASK_EVENT_TIME};
}

int64_t TaskEventManager::maxWaitTimeToShowPromoOnFinish() {
    return NumberHelper::stageLengthToTime(
        settings()["max_wait_time_to_show_promo_on_finish"].orElse("0").asText());
}

bool TaskEventManager::isVideoEnable() {
    return RewardedVideoManager::instance().adIsAvailableAndConfigAllows(settings(), "video_enable");
}

// ---- Questions ----

TaskEventBase* TaskEventManager::getEventByName(std::string_view eventName) const {
    const auto* event = taskEvents_.find(eventName);
    return event ? event->get() : nullptr;
}

// Asks one question of a named campaign, given as a member function. For an unknown name the
// answer is no.
bool TaskEventManager::is(std::string_view eventName, bool (TaskEventBase::*test)() const) const {
    const TaskEventBase* event = getEventByName(eventName);
    return event && (event->*test)();
}

int64_t TaskEventManager::secondsToFinish(std::string_view eventName) const {
    // This check must also rule out unknown names, as the next line uses the campaign without
    // asking for null.
    if (!isInEventTime(eventName)) return 0;
    // A deadline that has just passed would give a negative number, so it is cut off at 0.
    return std::max<int64_t>(getEventByName(eventName)->timer().evalSecondsToFinish(), 0);
}

bool TaskEventManager::checkOnActiveEvents(const Json& eventNames) const {
    return std::ranges::any_of(eventNames, [&](const Json& name) { return isActiveEvent(name.asText()); });
}

// The list is made anew on each call, so a campaign that finishes later stays in a list already
// taken.
std::vector<TaskEventBase*> TaskEventManager::activeEvents() const {
    std::vector<TaskEventBase*> active;
    for (const auto& [name, event] : taskEvents_)
        if (event->isActive()) active.push_back(event.get());
    return active;
}

TaskEventBase* TaskEventManager::firstEventWithReward(std::string_view itemName) const {
    for (TaskEventBase* event : activeEvents())
        if (const ItemMeta* reward = event->rewardItem(); reward && reward->itemName == itemName)
            return event;
    return nullptr;
}

bool TaskEventManager::isRestartedNumberExceeded() const {
    return std::ranges::any_of(activeEvents(), &TaskEventBase::isEventRestarted);
}

int64_t TaskEventManager::getTaskEventsCountRequiredAttention() const {
    return std::ranges::count_if(taskEvents_, [](const auto& named) {
        // A campaign counts once at most, by its current task, and only while its icon is shown.
        const TaskBase* task = named.second->needShowIcon() ? named.second->getCurrentActiveTask() : nullptr;
        return task && task->isRequiredAttention();
    });
}

bool TaskEventManager::waitsForTask(int taskId) const {
    return !taskEvents_.empty() && settings()["rounds"]["after_task"].asInt() == taskId;
}

void TaskEventManager::processTasksEvents() const {
    for (const auto& [name, event] : taskEvents_)
        event->tryCompleteEvent();
}

// ---- Windows ----

void TaskEventManager::openEventWindow(TaskEventBase& event, AccentOnReward accent) {
    // The offer is shown for both states before the start, as there is no map to play on yet.
    if (event.isWaitToStart() || event.isOnPromo()) return openPromoTaskEventWindow(event);
    // A click starts the dialog first if the player hasn't had it, and the map stays closed. The
    // next click finds no new dialog and opens the map. In other states nothing opens.
    if (event.isActive() && !(event.startDialogByClick() && event.tryStartDialog())) openMap(event, accent);
}

void TaskEventManager::openPromoTaskEventWindow(TaskEventBase& event) {
    WindowProvider::showWindow(Windows::PromoTaskEventWindow, {{"taskEvent", &event}});
}

void TaskEventManager::openEventWindowAfterDialog(const TaskBase& task) const {
    TaskEventBase* event = getEventByName(task.taskData().activeOnEvent);
    // The map is opened directly, as openEventWindow could start a dialog again.
    if (event && event->isActive()) openMap(*event, AccentOnReward::no);
}

}  // namespace wrenholt
