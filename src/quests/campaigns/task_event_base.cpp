/*
 * Keeps the state of one campaign between the server's answers and turns changes of it into
 * windows and commands. loadData takes over an answer and starts the timer. When that runs out, or
 * the last task is done, an active campaign finishes here without asking the server, while other
 * states send a tick. tellNews then queues the promotion window, and closing that sends the start
 * or the finish. The status decides at each step what may happen, so it has to be set before
 * windows are asked for.
 */
#include "quests/campaigns/task_event_base.h"

#include "core/commands/game_action_processor.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "core/time/frame_sheduler.h"
#include "core/time/game_ready_manager.h"
#include "core/time/time_manager.h"
#include "guidance/dialogs/characters_helper.h"
#include "guidance/dialogs/dialog_manager.h"
#include "guidance/notifications/notify_manager.h"
#include "quests/campaigns/task_event_manager.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_ids.h"
#include "tessel/base/clock.h"
#include "tessel/data/format.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

TaskEventSpecialBuilding TaskEventSpecialBuilding::fromJson(const Json& data) {
    return {itemNamed(data["itemName"].asText()), data["x"].asInt(), data["y"].asInt(), data["z"].asInt(),
            data["rotation"].asInt()};
}

TaskEventBase::TaskEventBase(Json eventInfo) : eventInfo_(std::move(eventInfo)) {
    // The order of the entries matters, as the start command numbers the buildings by it: the
    // first is placed by x0 and y0, the second by x1 and y1.
    for (const Json& building : eventInfo_["special_buldings"])
        specialBuildings_.push_back(TaskEventSpecialBuilding::fromJson(building));
}

// ---- The server's state ----

void TaskEventBase::loadData(const Json& data) {
    const TimeManager& time = TimeManager::instance();
    timeStart_ = time.toClientTime(data["ets"].asLong());
    timeFinish_ = time.toClientTime(data["etf"].asLong());
    eventStatus_ = data["iecs"].asInt();
    restartStatus_ = data["icsa"].asInt();
    completedTasks_ = data["tcl"];
    isJustStarted = false;
    // An answer without "tet" leaves the timer as it was.
    if (data.has("tet")) eventTimer_.createTickFromServerTime(data["tet"].asLong());
    // The news and the window come last, as both read the status and times set above.
    if (isWaitToStart()) tellNews();
    if (data["iejs"].asBool()) TaskEventManager::openEventWindow(*this);
}

// One that waits for its finish is written as active, with a deadline that has passed. Whoever reads that
// ends it at once, and shows the player the result.
Json TaskEventBase::saveData() const {
    Json data = Json::object({{"iecs", isWaitForFinish() ? STATE_ACTIVE : eventStatus_}});
    const auto setTime = [&](std::string_view key, int64_t time) {
        // A time below 0 means that there is none, so its key is left out.
        if (time >= 0) data.set(key, TimeManager::instance().currentServerTimeInSeconds(time));
    };
    setTime("ets", timeStart_);
    setTime("etf", timeFinish_);
    // These are the states that end by the timer, so its deadline is kept with them.
    if (isActive() || isOnPromo() || isBlocked() || isWaitToStart()) setTime("tet", tickTime());
    // The start of the campaign serves as the deadline that has passed.
    if (isWaitForFinish()) setTime("tet", timeStart_);
    if (restartStatus_ != 0) data.set("icsa", restartStatus_);
    if (!completedTasks_.empty()) data.set("tcl", completedTasks_);
    if (isJustStarted) data.set("iejs", true);
    return data;
}

// A blocked campaign, or one waiting for its finish, has no icon, nor has one whose status is
// undefined.
bool TaskEventBase::needShowIcon() const {
    return (isWaitToStart() || isActive() || isOnPromo()) && isTaskForCurrentLocation();
}

// Goes by the clock and not by the status. Both ends count as inside, and a campaign without a
// start time is never in its time.
bool TaskEventBase::isInEventTime() const {
    const int64_t now = tessel::Clock::instance().utc();
    return timeStart_ >= 0 && timeStart_ <= now && now <= timeFinish_;
}

// ---- Its entry ----

const ItemMeta* TaskEventBase::rewardItem() const {
    return eventInfo_.has("reward_item") ? itemNamed(setting("reward_item")) : nullptr;
}

std::vector<int> TaskEventBase::eventTasks() const {
    return readTaskIds(setting("task_ids"));
}

bool TaskEventBase::isTaskForCurrentLocation() const {
    const std::string here = std::to_string(LocationManager::instance().currentLocation().id);
    const auto isHere = [&](const Json& location) { return location.asText() == here; };
    // Without a "locations" key the campaign belongs to each location; with an empty list it
    // belongs to none. Ids are compared as text, so the list may hold numbers or strings.
    return !eventInfo_.has("locations") || std::ranges::any_of(eventInfo_["locations"], isHere);
}

std::string TaskEventBase::eventTitle() const {
    const std::string key = setting("title_event_key");
    return key.empty() ? "" : localized(key);
}

std::string TaskEventBase::eventDescHeader() const {
    return localized(eventInfo_["desc_header_event_key"].orElse("taskEventDescHeaderCommon").asText());
}

std::string TaskEventBase::eventDesc() const {
    return localized(setting("desc_event_key"));
}

std::string TaskEventBase::eventFinalText() const {
    // The text follows from the tasks and not from the status, as a campaign waits for its finish
    // in the same status whether it is won or lost.
    return localized(setting(isCompleteEvent() ? "final_successful_event_key" : "final_failed_event_key"));
}

std::string TaskEventBase::eventIcon() const {
    // A picture of its own goes before the character's. With neither, or with a character that
    // isn't a known item, the result is empty.
    if (eventInfo_.has("icon_name")) return ResourcePaths::getFileStaticUrl(setting("icon_name"));
    const ItemMeta* character = eventInfo_.has("character") ? itemNamed(setting("character")) : nullptr;
    return character ? CharactersHelper::instance().getCharacterIconURL(*character, IconType::TaskWindow)
                     : "";
}

std::string TaskEventBase::illustrationPath() const {
    const std::string path = setting("illustration_path");
    return path.empty() ? defaultIllustrationPath() : ResourcePaths::getTaskIllustrationUrl(path);
}

std::string TaskEventBase::defaultIllustrationPath() {
    return ResourcePaths::getTaskIllustrationUrl("events/base.png");
}

std::string TaskEventBase::taskDescriptionCharacterIcon() const {
    const TaskBase* task = getFirstTask();
    return task ? task->taskDescriptionCharacterIcon() : "";
}

// ---- Its tasks ----

TaskManager::Ids TaskEventBase::taskIds() const {
    return TaskManager::instance().getEventTaskIdsByName(eventName());
}

bool TaskEventBase::isCompleteEvent() const {
    const TaskManager::Ids ids = taskIds();
    const auto isDone = [](int id) { return TaskManager::instance().isTaskCompletedSuccessfully(id); };
    // A campaign without tasks must not count as won: all_of is true for an empty list, and
    // tryCompleteEvent would finish it at once.
    return !ids.empty() && std::ranges::all_of(ids, isDone);
}

TaskBase* TaskEventBase::getFirstTask() const {
    const TaskManager::Ids ids = taskIds();
    return ids.empty() ? nullptr : TaskManager::instance().getTaskById(ids.front());
}

TaskBase* TaskEventBase::getCurrentActiveTask() const {
    const TaskManager& tasks = TaskManager::instance();
    // If several tasks are active, the first in the order of taskIds is taken.
    for (const int id : taskIds())
        if (tasks.isTaskActive(id)) return tasks.getTaskById(id);
    return nullptr;
}

int TaskEventBase::getCurrentActiveTaskNumber() const {
    const TaskManager& tasks = TaskManager::instance();
    const TaskManager::Ids ids = taskIds();
    const auto hasBegun = [&](int id) { return tasks.isTaskActive(id) || tasks.isTaskCompleted(id); };
    // Counts the tasks from the front that have begun, up to the first that hasn't. With five
    // tasks, two done and the third active, the search stops at index 3, which is the number of
    // the active one. If none has begun it stops at 0, and max makes that 1.
    return std::max(static_cast<int>(std::ranges::find_if_not(ids, hasBegun) - ids.begin()), 1);
}

std::vector<TaskEventRewardInfo> TaskEventBase::rewardsData() const {
    TaskManager::Ids ids = taskIds();
    // The ids are sorted in this copy, so the rewards are asked for in the order of the ids.
    std::ranges::sort(ids);
    return TaskManager::instance().getTaskGroupRewardsData(ids);
}

// ---- Its course ----

void TaskEventBase::send(std::string_view command) const {
    GameActionProcessor::actionsQueue().enqueueAction(command, {{"event_name", eventName()}});
}

void TaskEventBase::onEventTimerComplete() {
    // For an active campaign the deadline means its end, which needs no tick: the finish is sent
    // once the player closes the result.
    if (isActive()) return finishEvent();
    // The window sells a way past a block that is now over. The tick below is still sent.
    if (isBlocked()) WindowProvider::closeWindow("BuyEventWindow");
    if (isOnPromo() || isBlocked() || isWaitToStart()) send(Command::TASK_EVENT_TICK);
}

void TaskEventBase::tryCompleteEvent() {
    // finishEvent changes the status, so further calls do nothing until the campaign is active
    // again.
    if (isActive() && isCompleteEvent()) finishEvent();
}

void TaskEventBase::finishEvent() {
    // The status changes first, as tellNews picks the result by it. With the timer reset, the old
    // deadline can't end the campaign a second time.
    eventStatus_ = STATE_WAIT_FOR_FINISH;
    eventTimer_.reset();
    // Without windows only the state changes: nothing is shown, and taskEventBaseUpdated isn't
    // raised either.
    if (!WindowsManager::exists()) return;
    WindowProvider::closeWindow(Windows::TaskEventMapWindow);
    WindowProvider::closeWindow(Windows::CustomTaskEventMapWindow);
    tellNews();
    WindowsManager::instance().refreshOpened();
    GameContext::eventManager->taskEventBaseUpdated.raise();
}

// The times and the list of completed tasks stay as they are until the next loadData.
void TaskEventBase::resetEventData() {
    eventStatus_ = STATE_UNDEFINED;
    restartStatus_ = 0;
    eventTimer_.reset();
}

// Its invitation, or its result, which comes before all invitations.
void TaskEventBase::tellNews() {
    if (!WindowsManager::exists() || !(isWaitToStart() || isWaitForFinish())) return;
    // The windows may call this later, when loadTaskEvents has replaced the campaigns. The handle
    // is then empty, and false tells that nothing was shown.
    const auto show = [campaign = tessel::Handle<TaskEventBase>(this)] {
        return campaign && campaign->showPromo();
    };
    using enum UnaskedWindow::Kind;
    WindowsManager::instance().showUnasked(
        isWaitForFinish() ? UnaskedWindow{gains, "result of " + eventName(), show}
                          : UnaskedWindow{campaign, "invitation to " + eventName(), show});
}

// An answer that was on its way when the player closed it doesn't bring it back.
bool TaskEventBase::showPromo() {
    // Only the commands of this campaign count. Another one's start or finish in the queue doesn't
    // hold the window back.
    const auto answersIt = [&](const GameAction& action) {
        return (action.name() == Command::TASK_EVENT_START || action.name() == Command::TASK_EVENT_FINISH) &&
               action.urlVars["event_name"] == eventName();
    };
    // The status is asked again here, as it may have changed since tellNews queued the window.
    if (!isWaitToStart() && !isWaitForFinish()) return false;
    if (GameActionProcessor::actionsQueue().countCommandsInQueueByFilter(answersIt) > 0) return false;
    TaskEventManager::openPromoTaskEventWindow(*this);
    return true;
}

// Closing the window is the player's answer. In a status other than these two it sends nothing.
void TaskEventBase::onClosePromoWindow() const {
    if (isWaitToStart()) send(Command::TASK_EVENT_START);
    if (isWaitForFinish()) takeResult();
}

void TaskEventBase::takeResult() const {
    if (isCompleteEvent()) {
        GameRequestOptions post{.user = &player()};
        // The whole entry goes along as text, so the post can use whatever fields it needs.
        for (const auto& [key, value] : eventInfo_.members())
            post.param.set(key, value.asText());
        NotifyManager::instance().sendGameRequest(WallPostNames::EVENT_COMPLETE, post);
    }
    // A lost campaign is finished too, only without the post.
    send(Command::TASK_EVENT_FINISH);
}

bool TaskEventBase::tryStartDialog() const {
    return DialogManager::instance().tryStartNewDialog(startDialogId());
}

void TaskEventBase::addTimeToEvent(int costIndex) const {
    const std::optional<RewardItem> price = TaskEventManager::additionTimeCost(costIndex);
    if (!price) return;
    // A price has a negative quantity, so the message turns the sign: -20 is shown as 20. The
    // command's handler checks the price again when it runs.
    if (!price->isEnoughForApply())
        return UIContext::instance().showErrorMessage(
            nullptr, tessel::formatText(localized("not_enough_gold"), -wholePieces(price->requiredQuantity)));
    GameActionProcessor::actionsQueue().enqueueAction(
        Command::TASK_EVENT_ADD_TIME, {{"event_name", eventName()}, {"cost_index", costIndex}});
}

}  // namespace wrenholt
