/*
 * Draws one entry of the task list, which is a single task, a campaign or a speedrun, and opens
 * what belongs to it on a tap. The faceOf() overloads reduce the three kinds to one TaskCardFace,
 * from which onRefresh() fills the marks and the progress; the time is read from the entry itself.
 * A task completed from its window comes back to the card through a callback, so that the card can
 * shrink away first. The callbacks that run later hold handles or ids, as the card and the tasks
 * may be gone by then.
 */
#include "quests/tasks/windows/tasks_list_item_icon.h"

#include "core/data/log.h"
#include "core/data/number_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/timer_helper.h"
#include "guidance/tutorial/tutor_manager.h"
#include "minigames/speedrun/speedrun_task.h"
#include "quests/campaigns/task_event_manager.h"
#include "tessel/data/format.h"
#include "ui/effects/turning_rays.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// What the three kinds of entries show alike.
struct TaskCardFace {
    std::string picture = {}, title = {};
    TaskBase* task = nullptr;  // the one to do now
    std::optional<std::pair<int, int>> counter = {};
    // Unset hides the goal's box; an empty address keeps the box but gives it no picture.
    std::optional<std::string> goalPicture = {};
    std::optional<int> importantBadgeFrame = {};
};

namespace {

constexpr auto cardTimeFormat = DateFormattedTimeType::MISS_MIN_AND_SEC_IF_MORE_DAY;

TaskCardFace faceOf(TaskBase& task) {
    const TaskMeta& meta = task.taskData();
    TaskCardFace face{task.taskItemIcon(), task.taskTitle(), &task};
    // Of its goals, as some of them have no count that would mean anything to him.
    if (meta.showCounter) face.counter = {task.completnessTask(), task.goalsCount()};
    face.goalPicture = task.currentGoalIcon();
    if (meta.important) face.importantBadgeFrame = meta.importantBadgeFrame;
    return face;
}

TaskCardFace faceOf(const TaskEventBase& event) {
    TaskCardFace face{event.eventIcon(), event.eventTitle(), event.getCurrentActiveTask()};
    // A campaign that isn't running has no counter and no goal, only its picture, its title and
    // perhaps a task.
    if (!event.isActive()) return face;
    face.counter = {event.getCurrentActiveTaskNumber(), event.eventTasksCount()};
    face.goalPicture = face.task ? face.task->currentGoalIcon() : "";
    return face;
}

// Blank for one that has gone since the list was made.
TaskCardFace faceOf(const TasksListItemData& entry) {
    // Tested in a fixed order, the task first. onMouseClick() must find the same kind for an entry
    // as is drawn here.
    if (entry.task) return faceOf(*entry.task);
    if (entry.taskEvent) return faceOf(*entry.taskEvent);
    if (!entry.speedrun) return {};
    return {entry.speedrun->getWindowIcon(), entry.speedrun->titleText(),
            entry.speedrun->getFirstNotCompletedTask()};
}

int64_t secondsOn(const TaskEventBase& event) {
    // Never below zero, so a campaign whose time has run out shows 0 and not a negative time.
    return std::max<int64_t>(event.timer().evalSecondsToFinish(), 0);
}

}  // namespace

void TasksListItemIcon::initResourcesIcon() {
    setImageHolder(getChild("CharacterIconAnchor"));
    setMouseOverObject(loadedView());
    setupButton("NormalGreenButton", &TasksListItemIcon::onMouseClick, localized("btnReady"));
    getTextField("CountersSeparatorLabel")->setText("/");
    getTextField("TimerCompletedLabel")->setText(localized("completed"));
    getTextField("BeginsInText")->setText(localized("eventBeginsIn"));
    timer_.attach(getChild("TimerContainer"), "TimerCounterLabel");
}

void TasksListItemIcon::onRefresh() {
    const TaskCardFace shown = faceOf(data());
    const auto speedrun = data().speedrun;
    // A finished speedrun that can't be closed yet counts as ready, even with no task left to
    // complete.
    const bool hasPrizes = speedrun && speedrun->isCompletedState() && !speedrun->canClose();
    const bool isReady = hasPrizes || (shown.task && shown.task->canCompleteTask());
    // A blank face has no title either, so an entry that has gone isn't reported as a missing
    // picture.
    if (shown.picture.empty() && !shown.title.empty()) Log::w("TasksListItemIcon: no item image found.");
    loadImage(shown.picture, ITEM_ICON_SIZE);
    getTextField("TitleText")->setText(shown.title);
    showMarks(shown, isReady);
    showProgress(shown, isReady);
    showTime(isReady);
    const Ref<IJXObject> rays = getChild("RewardBackgroundImage");
    isReady ? turnRays(rays) : JXTween::killAllOf(rays);
}

void TasksListItemIcon::showMarks(const TaskCardFace& face, bool isReady) {
    TaskBase* task = face.task;
    // Until the base tutorial is completed, every card is marked as new, even one without a task.
    const bool isNew = (task && task->isNewTask()) || !TutorManager::instance().isCompletedBaseTutor();
    getChild("NotificationContainer")->setActive(isNew || isReady);
    getChild("NewQuestNotifyIcon")->setActive(isNew);
    getChild("CompletedQuestNotifyIcon")->setActive(isReady);
    getChild("DialogIcon")->setActive(task && task->taskData().startDialog > 0);
    getChild("ImportantIcon")->setActive(face.importantBadgeFrame.has_value());
    // An unset frame differs from the blue one too, so exactly one of the two images is active in
    // every case.
    getChild("RedImage")->setActive(face.importantBadgeFrame != BLUE_IMPORTANT_BADGE_FRAME_NUMBER);
    getChild("BlueImage")->setActive(face.importantBadgeFrame == BLUE_IMPORTANT_BADGE_FRAME_NUMBER);

    if (!isNew || !task || !task->isNewAndShouldBeAnimated()) return;
    // Cleared before the animation starts, so the next refresh doesn't play it again. Tweens still
    // running on the view are killed first, or they would fight over its scale.
    task->setIsNewAndShouldBeAnimated(false);
    JXTween::killAllOf(loadedView());
    JXTween::to(loadedView(), 1).scale(0, 1, EaseType::easeInOutBack);
}

void TasksListItemIcon::showProgress(const TaskCardFace& face, bool isReady) {
    for (const char* name : {"GoalDoneIcon", "NormalGreenButton", "RewardBackgroundImage"})
        getChild(name)->setActive(isReady);
    const bool showsGoal = face.goalPicture && !isReady;
    getChild("GoalContainer")->setActive(showsGoal);
    // Called even when no goal is shown, with an empty address, so that a reused card doesn't keep
    // the picture of its former entry.
    goalImageItem_.show(showsGoal ? *face.goalPicture : "", getChild("GoalIconAnchor"), GOAL_ICON_SIZE);

    getChild("GoalCounterContainer")->setActive(face.counter.has_value());
    if (!face.counter) return;
    const auto [current, required] = *face.counter;
    getTextField("RequiredCountLabel")->setText(NumberHelper::formatToShortForm(required));
    const auto label = getTextField("CurrentCountLabel");
    label->setText(NumberHelper::formatToShortForm(current));
    // At 2 of 3 the count has the colour of an active goal; at 3 of 3 that of a completed one.
    label->setColor(current < required ? ACTIVE_GOAL_COUNTER_COLOR : COMPLETED_GOAL_COUNTER_COLOR);
}

void TasksListItemIcon::showTime(bool isReady) {
    const auto event = data().taskEvent;
    const auto speedrun = data().speedrun;
    const Ref<IJXObject> timeIsUp = getChild("TimeIsUpContainer");
    // Hidden at every refresh, because only the speedrun's timer below turns it on. A card that
    // now shows a task or a campaign would otherwise keep it.
    timeIsUp->setActive(false);
    getChild("QuestBackground")->setActive(static_cast<bool>(speedrun));
    getChild("BeginsInText")->setActive(event && !event->isActive() && !event->isWaitToStart());
    const auto progress = getTextField("TotalCountLabel");
    progress->setActive(speedrun && speedrun->isActiveState() && !isReady);

    // The handle is tested again at each tick, as the campaign may go while the card stays; the
    // time is then 0. A campaign that is ready skips this and has its timer stopped below.
    if (event && !isReady)
        return timer_.start([event] { return event ? secondsOn(*event) : 0; }, cardTimeFormat);
    if (!speedrun) return timer_.stop();
    progress->setText(speedrun->currentProgressOnGui());
    timer_.start(
        [speedrun, timeIsUp] {
            // The timer's function also switches the notice that time is up: with 1 second left it
            // is hidden, with 0 it appears. A speedrun that has gone counts as 0 as well.
            const int64_t seconds = speedrun ? speedrun->secondsLeft() : 0;
            timeIsUp->setActive(seconds < 1);
            return seconds;
        },
        cardTimeFormat);
}

void TasksListItemIcon::onRemoveFromScene() {
    // What the refresh starts has to end with the card's stay on the scene, or the rays and the
    // timer would run on unseen.
    JXTween::killAllOf(getChild("RewardBackgroundImage"));
    timer_.stop();
}

// ---- A tap ----

void TasksListItemIcon::onMouseClick() {
    // A copy, so that the entry stays the same while the calls below open windows, even if the
    // card is given other data.
    const TasksListItemData entry = data();
    if (entry.task) return openTask(*entry.task);
    if (entry.speedrun) return entry.speedrun->openWindow();
    if (!entry.taskEvent) return;
    // A running campaign opens its own window, and one waiting to start opens its announcement.
    // The remaining case only gets a message with the time left.
    if (entry.taskEvent->isActive()) return TaskEventManager::openEventWindow(*entry.taskEvent);
    if (entry.taskEvent->isWaitToStart()) return TaskEventManager::openPromoTaskEventWindow(*entry.taskEvent);
    WindowProvider::showVuzuvuDialogWindow(
        tessel::formatText(localized("eventWillStartSoon"), entry.taskEvent->eventTitle(),
                           Date::getFormattedTimeTickString(secondsOn(*entry.taskEvent), cardTimeFormat)));
}

void TasksListItemIcon::openTask(TaskBase& task) {
    if (!task.hasNotTaskGroup()) return task.openMapWindow();
    // The answer comes when the task's window has closed, and the card may be gone by then.
    // Without the card the task is completed directly, with no animation.
    task.openTaskWindow([card = tessel::Handle<TasksListItemIcon>(this)](
                            TaskBase& completed, const TaskBase::DropParamsByItem& dropParams) {
        card ? card->executeCompleteQuest(completed, dropParams) : completed.completeQuest(dropParams);
    });
}

// The task is completed even if the book is closed meanwhile.
void TasksListItemIcon::executeCompleteQuest(TaskBase& task, const TaskBase::DropParamsByItem& dropParams) {
    // Keeps the id and not the reference, since it may run after a delay in which the tasks are
    // replaced. Checking again that the task can be completed prevents completing it twice.
    const auto complete = [id = task.taskId(), dropParams] {
        TaskBase* waiting = TaskManager::instance().getTaskById(id);
        if (waiting && waiting->canCompleteTask()) waiting->completeQuest(dropParams);
    };
    // The card may show another entry by now. That one must not shrink away, so the task is
    // completed at once.
    if (data().task.get() != &task) return complete();
    JXTween::killAllOf(loadedView());
    // The scale is put back at the end, because the view may be used again and would stay
    // invisible at 0.
    JXTween::to(loadedView(), 1.1f).scale(1, 0, EaseType::easeInOutBack).onComplete([card = loadedView()] {
        card->setScale(1, 1, 1);
    });
    // Bound to a timer and not to the end of the tween, so a tween that is killed on the way
    // doesn't lose the completion.
    TimerHelper::setTimeout(complete, 1);
}

}  // namespace wrenholt
