/*
 * Brings a goal to the handler that can show where it is reached, and keeps the state of the help
 * card. process first checks whether help is possible, then ends the former help, and only then
 * hands the goal on; a handler that the goal names goes before one chosen by type. The card's
 * state is shared in TaskHelpHudPanelData and is changed before the panel is told, so that the
 * panel finds the new values.
 */
#include "quests/help/task_help_controller.h"

#include "core/startup/resource_names.h"
#include "guidance/tutorial/tutor_manager.h"
#include "quests/help/handlers/goal_type_handlers.h"
#include "quests/help/handlers/task_help_custom_handler.h"
#include "quests/help/handlers/task_help_event_handler.h"
#include "quests/help/help_words.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "ui/hud/task_help_hud_panel_data.h"
#include "ui/panels/hud_panel.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

void moveCard(TaskHelpHudPanelAlign align) {
    TaskHelpHudPanelData::instance().align = align;
    UIContext::instance().taskHelpHudPanel->rearrangeGuiPanel();
}

void markHelp(bool isRunning) {
    TaskHelpHudPanelData::instance().isHelpRunning = isRunning;
    UIContext::instance().taskHelpHudPanel->updateGuiPanelsOnAction();
}

// Visits, the hunt, and what needs no estate.
bool isDoneOnVisits(const TaskGoal& goal) {
    constexpr std::string_view actions[] = {
        "visit",         "visit_friend",   "send_neighbourhood_request",  "complete_hidden_task",
        "open_tab",      "open_window",    "complete_common_hidden_task", "daily_task_complete",
        "invite_friend", "wall_user_post", "get_time_session_reward"};
    // The list of actions counts for goals of event type only; the same word in another goal's
    // action changes nothing.
    return goal.hasUserType() || goal.className == ResourceNames::HIDDEN_UNIQUE_DECORS ||
           (goal.hasEventType() && std::ranges::count(actions, goal.action) > 0);
}

TaskBase* firstTaskWithHudHelp() {
    for (const auto& [id, task] : TaskManager::instance().activeTasks())
        if (task->isActiveTask() && !task->isTaskCompleted() && task->canBeShown() &&
            task->hasSpecialGoalHudHelp())
            return task;
    return nullptr;
}

}  // namespace

TaskHelpController::TaskHelpController()
    : eventHandler_(std::make_unique<TaskHelpEventHandler>()),
      customHandler_(std::make_unique<TaskHelpCustomHandler>()) {}

// Defined here because the header only declares the two handlers, and unique_ptr needs the
// complete types to delete them.
TaskHelpController::~TaskHelpController() = default;

bool TaskHelpController::canProcess(const TaskGoal& goal) {
    if (!TutorManager::instance().isCompletedBaseTutor()) return false;
    if (goal.hasUserType()) return isAboutNeighbours(goal) || goal.customTaskHelpHandlerName;
    // Three actions get no help. Any other passes, even one that the event handler doesn't know,
    // since handleEvent then has the goal's tip to say.
    if (goal.hasEventType())
        return goal.action != "accept_request" && goal.action != "move_to_slot" &&
               goal.action != "catch_buttefly";
    return goal.hasLocationType() || goal.hasUnlockType() || goal.hasBarnType() || goal.hasFieldType() ||
           goal.hasTaskType();
}

void TaskHelpController::process(const TaskGoal& goal) {
    if (!canProcess(goal)) return;
    // Stands before the lines that stop things: if the player is turned away on another's estate,
    // the help that is running keeps its arrow.
    if (!isDoneOnVisits(goal) && explainIfVisiting()) return;
    arrow.end();
    customHandler_->stopAllBut(goal.customTaskHelpHandlerName.value_or(""));
    if (goal.customTaskHelpHandlerName) return customHandler_->handle(goal);
    const TaskBase* task = TaskManager::instance().getTaskById(goal.parentTaskId);
    if (goal.onlyTextHelp && task) MessageBoxUtil::showMessage(task->getGoalObjectHint(goal.index));

    if (goal.hasEventType()) return handleEvent(goal);
    if (goal.hasTaskType()) return handleTask(goal);
    if (goal.hasFieldType()) return handleField(goal);
    if (goal.hasUserType()) return handleUser(goal);
    if (goal.hasBarnType()) return handleBarn(goal);
    if (goal.hasUnlockType()) return handleUnlock(goal);
    if (goal.hasLocationType()) return handleLocation(goal);
}

void TaskHelpController::handleEvent(const TaskGoal& goal) {
    // For a goal with only text the tip is held back, because process has already shown the hint
    // of its task if it knows that task.
    if (!eventHandler_->handle(goal) && !goal.onlyTextHelp) say(goal.tip);
}

// ---- Waiting for the bar ----

void TaskHelpController::doOnShowHudCompleted(std::function<void()> action) {
    // Only the first action in an empty list registers. Three actions queued before the bar comes
    // in share one listener, which runs them in the order they were added.
    if (showHudCompletedActionsList_.empty())
        UIContext::instance().home->onShowHudCompleted.addOnce(this, [this] { onShowHudCompleted(); });
    showHudCompletedActionsList_.push_back(std::move(action));
}

void TaskHelpController::onShowHudCompleted() {
    // The list is emptied before the first action runs. An action that queues another finds it
    // empty, registers anew for the next time, and doesn't disturb this loop.
    for (const std::function<void()>& action : std::exchange(showHudCompletedActionsList_, {}))
        if (action) action();
}

// ---- The card on the screen ----

TaskHelpHudPanelData* TaskHelpController::getTaskHelpHudPanelData() {
    using enum TaskHelpHudPanelState;
    TaskHelpHudPanelData& data = TaskHelpHudPanelData::instance();
    // Set before the search, so that without a fitting task the card is empty and not left as it
    // was.
    data.state = STATE_EMPTY;
    if (TaskBase* task = firstTaskWithHudHelp()) {
        const bool isReady = task->isReadyTask();
        data.setTask(task);
        // A ready task shows its last goal: of four goals, the one with index 3.
        data.setGoal(isReady ? task->goalsCount() - 1 : task->currentGoalWithSpecialHelp());
        // Being ready goes before a running help. Otherwise the card is collapsed while a help
        // runs and toggled while none does.
        data.state = isReady ? STATE_COMPLETED : data.isHelpRunning ? STATE_COLLAPSED : STATE_TOGGLED;
    }
    return &data;
}

void TaskHelpController::onBottomPanelOpened() {
    moveCard(TaskHelpHudPanelAlign::ALIGN_TOP_CENTER);
}

void TaskHelpController::onBottomPanelClosed() {
    moveCard(TaskHelpHudPanelAlign::ALIGN_BOTTOM_CENTER);
}

void TaskHelpController::updateTaskHelpHudPanelAlign(TaskHelpHudPanelAlign newAlign) {
    TaskHelpHudPanelData::instance().align = newAlign;
    UIContext::instance().taskHelpHudPanel->updateGuiPanelsOnAction();
}

void TaskHelpController::onHelpRunned() {
    markHelp(true);
}

void TaskHelpController::onHelpCompleted() {
    markHelp(false);
}

bool TaskHelpController::isHelpRunned() {
    return TaskHelpHudPanelData::instance().isHelpRunning;
}

}  // namespace wrenholt
