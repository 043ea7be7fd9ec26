#include "quests/tasks/windows/tasks_list_item_icon.h"

#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/timer_helper.h"
#include "display/tweens/animation_factory.h"
#include "display/tweens/effect_animations.h"
#include "guidance/tutorial/tutor_manager.h"

namespace wrenholt {

void TasksListItemIcon::initResourcesIcon() {
    setImageHolder(getChild("CharacterIconAnchor"));
    setMouseOverObject(loadedView());
    setupButton("NormalGreenButton", &TasksListItemIcon::onMouseClick, localized("btnReady"));
    getTextField("CountersSeparatorLabel")->setText("/");
    getTextField("TimerCompletedLabel")->setText(localized("completed"));
    timer_.attach(getChild("TimerContainer"), "TimerCounterLabel");
}

TasksListItemIcon::Face TasksListItemIcon::face() const {
    // TODO(quests/tasks/windows): the faces of campaigns and speedruns
    TaskBase* task = data().task.get();
    if (!task) return {};
    const TaskMeta& meta = task->taskData();
    Face face{task->taskItemIcon(), task->taskTitle(), task};
    if (meta.showCounter) face.counter = {task->completnessTask(), task->goalsCount()};
    face.goalPicture = task->currentGoalIcon();
    if (meta.important) face.importantBadgeFrame = meta.importantBadgeFrame;
    return face;
}

void TasksListItemIcon::onRefresh() {
    const Face shown = face();
    const bool isReady = shown.task && shown.task->canCompleteTask();
    loadImage(shown.picture, ITEM_ICON_SIZE);
    setTooltip(loadedView(), shown.title, {Align::LowerRight, 1});
    showMarks(shown, isReady);
    showProgress(shown, isReady);
    showTime(isReady);
    turnRays(isReady);
}

void TasksListItemIcon::showMarks(const Face& face, bool isReady) {
    TaskBase* task = face.task;
    const bool isNew = (task && task->isNewTask()) || !TutorManager::instance().isCompletedBaseTutor();
    getChild("NotificationContainer")->setActive(isNew || isReady);
    getChild("NewQuestNotifyIcon")->setActive(isNew);
    getChild("CompletedQuestNotifyIcon")->setActive(isReady);
    getChild("DialogIcon")->setActive(task && task->taskData().startDialog > 0);
    getChild("ImportantIcon")->setActive(face.importantBadgeFrame != NOT_IMPORTANT);
    getChild("RedImage")->setActive(face.importantBadgeFrame != BLUE_IMPORTANT_BADGE_FRAME_NUMBER);
    getChild("BlueImage")->setActive(face.importantBadgeFrame == BLUE_IMPORTANT_BADGE_FRAME_NUMBER);

    if (!isNew || !task || !task->isNewAndShouldBeAnimated()) return;
    task->setIsNewAndShouldBeAnimated(false);
    JXTween::killAllOf(loadedView());
    JXTween::to(loadedView(), 1).scale(0, 1, EaseType::easeInOutBack);
}

void TasksListItemIcon::showProgress(const Face& face, bool isReady) {
    for (const char* name : {"GoalDoneIcon", "NormalGreenButton", "RewardBackgroundImage"})
        getChild(name)->setActive(isReady);
    const bool showsGoal = face.goalPicture && !isReady;
    getChild("GoalContainer")->setActive(showsGoal);
    goalImageItem_.show(showsGoal ? *face.goalPicture : "", getChild("GoalIconAnchor"), GOAL_ICON_SIZE);

    getChild("GoalCounterContainer")->setActive(face.counter.has_value());
    if (!face.counter) return;
    const auto [current, required] = *face.counter;
    getTextField("RequiredCountLabel")->setText(std::to_string(required));
    const auto label = getTextField("CurrentCountLabel");
    label->setText(std::to_string(current));
    label->setColor(current < required ? ACTIVE_GOAL_COUNTER_COLOR : COMPLETED_GOAL_COUNTER_COLOR);
}

void TasksListItemIcon::showTime(bool isReady) {
    for (const char* name : {"QuestBackground", "TotalCountLabel", "TimeIsUpContainer"})
        getChild(name)->setActive(false);
    timer_.stop();
}

void TasksListItemIcon::turnRays(bool turn) {
    if (turn == (sunAnimation_ != nullptr)) return;
    if (!turn) return std::exchange(sunAnimation_, nullptr)->stop();
    sunAnimation_ = GameContext::animationFactory->getAnimation(
        AnimationFactory::SUN_ROTATE_ANIMATION, {{"direction", RotateDirection::POSITIVE}, {"speed", 5.0}});
    sunAnimation_->start(getChild("RewardBackgroundImage"));
}

void TasksListItemIcon::onRemoveFromScene() {
    turnRays(false);
    timer_.stop();
}

// ---- A tap ----

void TasksListItemIcon::onMouseClick() {
    if (TaskBase* task = data().task.get()) openTask(*task);
}

void TasksListItemIcon::openTask(TaskBase& task) {
    if (!task.hasNotTaskGroup()) return task.openMapWindow();
    task.openTaskWindow([card = tessel::Handle<TasksListItemIcon>(this)](
                            TaskBase& completed, const TaskBase::DropParamsByItem& dropParams) {
        card ? card->executeCompleteQuest(completed, dropParams) : completed.completeQuest(dropParams);
    });
}

// The task is completed even if the book is closed meanwhile.
void TasksListItemIcon::executeCompleteQuest(TaskBase& task, const TaskBase::DropParamsByItem& dropParams) {
    const auto complete = [id = task.taskId(), dropParams] {
        TaskBase* waiting = TaskManager::instance().getTaskById(id);
        if (waiting && waiting->canCompleteTask()) waiting->completeQuest(dropParams);
    };
    if (data().task.get() != &task) return complete();
    JXTween::killAllOf(loadedView());
    JXTween::to(loadedView(), 1.1f).scale(1, 0, EaseType::easeInOutBack).onComplete([card = loadedView()] {
        card->setScale(1, 1, 1);
    });
    TimerHelper::setTimeout(complete, 1);
}

}  // namespace wrenholt
