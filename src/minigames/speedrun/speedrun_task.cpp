/*
 * Takes one speedrun through its states, which the timer, the commands and the server's record all
 * change through `state_`. When the time is up, onTick() ends the run at once, announces it and
 * then queues the command, whose handler does the same ending again. Closing, by contrast, changes
 * nothing until its command runs. Progress and completion aren't stored here but read from the
 * tasks through TaskManager. The steps keep only the mark that their reward was received.
 */
#include "minigames/speedrun/speedrun_task.h"

#include <ranges>

#include "core/commands/game_action_processor.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "objects/model/item_meta.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

// The order of the members matters: `name` is read from `config`, and the timer's id is made from
// `name`. The reward of task 12 is looked up under "task12".
SpeedrunTask::SpeedrunTask(Json entry) : config(std::move(entry)), name(config["name"].asText()) {
    for (const int id : taskIds())
        rewards_.push_back(
            std::make_unique<SpeedrunReward>(name, id, config["rewards"][fmt::format("task{}", id)]));
    GameContext::eventManager->onTasksUpdated.add(this, &SpeedrunTask::tellProgress);
}

// The state before the deadline, so that one that has passed ends it. Whoever was away then hears of it now.
void SpeedrunTask::loadData(const Json& record) {
    // Kept from before the record, so that the end is announced only if this record brings it, not
    // with each later one that says the same.
    const bool wasCompleted = isCompletedState();
    // Marks are only added here. Taking them away is left to reset().
    for (const Json& id : record[INFO_REWARDS_ATTR])
        if (SpeedrunReward* step = getRewardForTask(id.asInt())) step->received = true;
    state_ = record[INFO_STATE_ATTR].orElse(state_).asInt();
    if (record.has(INFO_FINISH_TIME_ATTR))
        timer_.createTickFromServerTime(record[INFO_FINISH_TIME_ATTR].asLong());
    if (isCompletedState() && !wasCompleted) announceEnd();
}

Json SpeedrunTask::saveData() const {
    Json record = Json::object();
    record.set(INFO_STATE_ATTR, state_);
    if (isUndefinedState()) return record;  // until start() it has the marks of another round
    if (!timer_.isUndefined())
        record.set(INFO_FINISH_TIME_ATTR,
                   TimeManager::instance().currentServerTimeInSeconds(timer_.milliseconds()));
    for (const auto& step : rewards_)
        if (step->received) record.child(INFO_REWARDS_ATTR).add(step->taskID);
    return record;
}

// Brings back the one state that canStart() accepts. The told count goes too, or the next run
// would be measured against the tasks of this one.
void SpeedrunTask::reset() {
    state_ = STATE_UNDEFINED;
    toldCount_.reset();
    timer_.reset();
    for (const auto& step : rewards_)
        step->received = false;
}

// ---- Its entry ----

std::vector<int> SpeedrunTask::taskIds() const {
    std::vector<int> ids;
    for (const Json& id : config["task_ids"])
        ids.push_back(id.asInt());
    return ids;
}

SpeedrunReward* SpeedrunTask::getRewardForTask(int taskId) const {
    const auto step = std::ranges::find(rewards_, taskId, &SpeedrunReward::taskID);
    return step == rewards_.end() ? nullptr : step->get();
}

bool SpeedrunTask::isVisibleOnLocation(int locationId) const {
    return std::ranges::any_of(config["show_in_locations"],
                               [&](const Json& id) { return id.asInt() == locationId; });
}

std::string SpeedrunTask::titleText() const {
    return localized(config["title_key"].asText());
}

std::string SpeedrunTask::headerText() const {
    return localized(config["desc_header_key"].asText());
}

std::string SpeedrunTask::descriptionText() const {
    return localized(config["desc_key"].asText());
}

std::string SpeedrunTask::picture(std::string_view key) const {
    return ResourcePaths::getItemBundleSpecificUrl(config[key].orElse("").asText());
}

// ---- Where it stands ----

bool SpeedrunTask::canClose() const {
    return isCompletedState() && std::ranges::none_of(rewards_, &SpeedrunReward::canReceiveReward);
}

// Goes in the order of "task_ids". A task that TaskManager doesn't give is passed over, so it
// doesn't hold up canComplete().
TaskBase* SpeedrunTask::getFirstNotCompletedTask() const {
    for (const auto& step : rewards_)
        if (TaskBase* task = TaskManager::instance().getTaskById(step->taskID);
            task && !task->isTaskCompleted())
            return task;
    return nullptr;
}

int64_t SpeedrunTask::secondsLeft() const {
    return isActiveState() ? std::max<int64_t>(timer_.evalSecondsToFinish(), 0) : 0;
}

// Tasks that have failed count no more, so then it is the last step that was reached.
float SpeedrunTask::currentProgressClean() const {
    // From the last step back to the first whose task hasn't failed. With percents of 30, 60 and
    // 100, if the last two have failed and the first is done, this gives 30. A missing task ends
    // the search too, with 0.
    for (const auto& step : rewards_ | std::views::reverse)
        if (const TaskBase* task = TaskManager::instance().getTaskById(step->taskID);
            !task || !task->isFailedTask())
            return step->currentTaskProgressClean();
    return 0;
}

std::string SpeedrunTask::currentProgressOnGui() const {
    return fmt::format("{0}%", currentProgress());
}

// ---- Its course ----

// From the command's whole second on, which is the same for the server.
void SpeedrunTask::start() {
    if (!canStart()) return;
    // Before the new state and deadline are set, as it clears both.
    reset();
    state_ = STATE_ACTIVE;
    // The deadline is in seconds but duration() in milliseconds: a "duration" of 2 hours is
    // 7,200,000, which adds 7,200.
    timer_.createTickFromServerTime(TimeManager::instance().gameTime() + duration() / 1000);
}

void SpeedrunTask::tryComplete() {
    if (canComplete()) state_ = STATE_COMPLETED;
}

// It ends here and not only with the command, which can't be given everywhere, and never comes from a player
// who is away.
void SpeedrunTask::onTick() {
    // tryComplete() leaves the timer running, so it can still go off after a run that was
    // completed early.
    if (!isActiveState()) return;
    // The state must be completed before the end is announced, since tellEnd() says nothing
    // otherwise.
    runOut();
    announceEnd();
    GameActionProcessor::actionsQueue().enqueueActionWithObject(Command::SPEEDRUN_TICK, this,
                                                                {{"speedrun", name}});
}

void SpeedrunTask::runOut() {
    state_ = STATE_COMPLETED;
    // Hands over the deadline, not the moment of the call, so the repeated call from the command
    // passes the same time. A negative value becomes 0.
    TaskManager::instance().removeTasksFromActive(taskIds(), std::max<int64_t>(timer_.milliseconds(), 0));
}

// Its window shows it, if that is open. Of each run it is told once.
void SpeedrunTask::announceEnd() const {
    if (!WindowsManager::exists() || WindowsManager::instance().hasOpenedWindow(Windows::SpeedrunWindow))
        return;
    constexpr int64_t month = 30 * 86400;
    // In seconds, like `month`. As part of the name below it tells one run of this speedrun from
    // the next.
    const int64_t end = TimeManager::instance().currentServerTimeInSeconds(timer_.milliseconds());
    // May be called later, when the speedrun could be gone; the handle is then empty and nothing
    // is opened.
    const auto tell = [speedrun = tessel::Handle<const SpeedrunTask>(this)] {
        return speedrun && speedrun->tellEnd();
    };
    WindowsManager::instance().showUnasked({.kind = UnaskedWindow::Kind::gains,
                                            .name = fmt::format("the end of {} at {}", name, end),
                                            .open = tell,
                                            .silentUntil = end + month});
}

// Nobody needs to be told that he has done all of it in time.
bool SpeedrunTask::tellEnd() const {
    const TaskBase* last = TaskManager::instance().getTaskById(taskIds().back());
    const ItemMeta* runner = last ? last->character() : nullptr;
    // Asked when the dialog is about to open, not when it was requested, as the speedrun may have
    // been closed or started anew by then. False means that nothing was shown.
    if (!isCompletedState() || !runner || !last->isFailedTask()) return false;
    WindowProvider::showCharacterDialogWindow(
        runner->id, localized(canClose() ? "speedrunIsOver" : "speedrunIsOverWithPrize"));
    return true;
}

// The last step counts all that the others do.
void SpeedrunTask::tellProgress() {
    const TaskBase* last = TaskManager::instance().getTaskById(taskIds().back());
    if (!isActiveState() || !last) return toldCount_.reset();
    const int count = last->goalCurrent(0);
    // The first count of a run is only remembered: if it is 2, nothing is shown, and a later 3
    // brings the notification. A count that falls is remembered silently.
    const int told = std::exchange(toldCount_, count).value_or(count);
    if (count > told && UIContext::exists())
        UIContext::instance().showNotification(fmt::format(
            "{} {}/{}", localized(config["title_key"].asText(), ':'), count, last->goalRequired(0)));
}

void SpeedrunTask::processLocalTick(GameAction& action) {
    // Completed is the usual case here, as onTick() has already set it. A closed speedrun must not
    // become completed again.
    if (!isActiveState() && !isCompletedState()) return action.skip();
    runOut();
}

void SpeedrunTask::closeSpeedRun() {
    GameActionProcessor::actionsQueue().enqueueActionWithObject(Command::SPEEDRUN_CLOSE, this,
                                                                {{"speedrun", name}});
}

void SpeedrunTask::processLocalClose(GameAction& action) {
    if (!isCompletedState()) return action.skip();
    state_ = STATE_CLOSED;
}

void SpeedrunTask::openWindow() {
    WindowProvider::showWindow(Windows::SpeedrunWindow, {{"speedrun", this}});
}

// True only while no command of this name is queued for this speedrun.
bool SpeedrunTask::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

}  // namespace wrenholt
