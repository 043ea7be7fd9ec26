/*
 * Shows the tasks of a campaign, or of a task group, as steps on a map, with the time left, offers
 * to add time and a speedrun linked to the current task. initBeforeShow has to fill taskEvent_ and
 * the sorted taskIds_ first, since steps and arrows find their tasks by index: steps[i] shows
 * taskAt(i), whose number is i + 1. onRefreshWindow then redraws from the present states of the
 * tasks. A subclass brings its own map through prepareMap and map(), and while map() is null the
 * rest of the window still works.
 */
#include "quests/campaigns/windows/task_event_map_window.h"

#include "core/localization/language_helper.h"
#include "core/startup/seasons_manager.h"
#include "core/startup/shortcuts.h"
#include "minigames/speedrun/speedrun_manager.h"
#include "objects/model/item_meta.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "quests/campaigns/task_event_manager.h"
#include "quests/help/task_helper.h"
#include "quests/tasks/task_base.h"
#include "tessel/data/format.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

// ---- Once ----

void TaskEventMapWindow::initWindowResources() {
    frame_.attach(loadedView());
    eventTimer_.attach(getChild("TimerPanel"), "TimerCounterLabel");
    getTextField("SpeedrunTitle")->setText(localized("speedrunTaskEventWndTitle"));
    getTextField("SpeedrunDesc")->setText(localized("speedrunTaskEventWndDesc"));

    setupButton("CloseButton", &TaskEventMapWindow::closeWindowHandler, {}, {.sound = Sounds::none});
    setupButton("GoToShopButton", &TaskEventMapWindow::onGoToShopButtonClick,
                localized("CinemaWindowRewardsTitle"), {.useJumpScaleJumpAnimation = true});
    setupButton("PlayButton", &TaskEventMapWindow::onPlayButtonClick, localized("btnGoWork"));
    setupButton("BuyButton", &TaskEventMapWindow::onBuyTimeButtonClick, localized("btnAddTime"));
    setupButton("VideoButton", &TaskEventMapWindow::onVideoButtonClickHandler);
    setupButton("SpeedUpForVideoButton", &TaskEventMapWindow::onSpeedUpForVideoButtonClickHandler);
    setupButton("SpeedrunContainer", &TaskEventMapWindow::onSpeedrunClick);
    ButtonHelper::setupButtonImage(getChild("VideoButton"),
                                   SeasonsManager::instance().giveCorrectVideoIconPath(),
                                   VIDEO_ICON_IMAGE_SIZE);
    // Virtual, so that a window whose map is loaded later can leave this step empty.
    initViews();
}

void TaskEventMapWindow::initViews() {
    // The views count from 1 and the vectors from 0, so Step1 and Step1Path land at index 0. The
    // reward step is added after the loop to take the index behind them, LAST_STEP_INDEX.
    for (int number = 1; number <= LAST_STEP_INDEX; number++) {
        addStep<TaskEventMapStepIcon>(ownMap_, getChild(fmt::format("Step{0}", number)));
        ownMap_.arrows.push_back({TaskEventMapArrowIcon(getChild(fmt::format("Step{0}Path", number)))});
    }
    ownMap_.rewardStep = &addStep<TaskEventMapRewardStepIcon>(ownMap_, getChild("RewardPanel"));
}

// A layout has the decorations of those seasons that it likes, and shows them only in their time.
void TaskEventMapWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    // frame_ has no view until initWindowResources attaches it.
    if (isInitialized()) frame_.align();
}

// ---- Each time ----

void TaskEventMapWindow::initBeforeShow() {
    const TaskManager& tasks = TaskManager::instance();
    taskEvent_ = parameters().get<TaskEventBase*>("taskEvent");
    taskGroupName_ = parameters().get("taskGroup");
    // A group name wins over the campaign: its tasks are shown even if taskEvent is given too,
    // while the title and the timer still come from the campaign.
    taskIds_ = taskEvent_ && taskGroupName_.empty() ? tasks.getEventTaskIdsByName(taskEvent_->eventName())
                                                    : tasks.getTaskIdsByGroupName(taskGroupName_);
    // Ascending ids are the order of the steps. taskAt(0), whose data decide on the shop button,
    // is thus the task with the lowest id.
    std::ranges::sort(taskIds_);
    getTextField("HeaderTitleLabel")
        ->setText(taskEvent_ ? taskEvent_->eventTitle() : localized(taskGroupName_));
    getChild("GoToShopButton")->setActive(!getGoToShopSpecialItem().empty());
    prepareMap();
}

// The last campaign may have been another one.
void TaskEventMapWindow::prepareMap() {
    // showStep numbers active steps only, so a number from an earlier showing would otherwise stay
    // on a step that is now locked, and a click there could bring up that task's own help instead
    // of the common message.
    for (const auto& step : ownMap_.steps)
        step->setStepNumber(0);
    showRewardArrow();
}

void TaskEventMapWindow::showRewardArrow() {
    needRewardArrow_ = parameters().contains("showRewardArrow");
    // If the window is still moving in or the map is not there, needRewardArrow_ stays set and the
    // arrow waits for a later call, from onWindowAddToScene or from the arrival of a custom
    // layout.
    if (!needRewardArrow_ || !isAtRest_ || !map()) return;
    needRewardArrow_ = false;
    rewardArrow_.showOnToDisplayElement(map()->rewardStep->view(), AlignPointArrow::Left,
                                        {.untilTap = true, .parent = loadedView()});
}

void TaskEventMapWindow::onWindowAddToScene() {
    isAtRest_ = true;
    if (needRewardArrow_) showRewardArrow();
}

void TaskEventMapWindow::onWindowRemoveFromScene() {
    // With isAtRest_ down, the next opening only notes its wish for an arrow until the window is
    // in place again.
    isAtRest_ = needRewardArrow_ = false;
    rewardArrow_.hide();
    eventTimer_.stop();
    speedrunTimer_.stop();
}

void TaskEventMapWindow::onRefreshWindow() {
    showEventTimer();
    if (const TaskBase* task = illustratedTask())
        illustrationImageItem_.show(task->illustrationPath(), getChild("IllustrationAnchor"),
                                    BACK_ILLUSTRATION_SIZE);
    updateSpeedrunButton(getCurrentActiveTask());
    // Null while a custom layout is still loading; its arrival asks for another refresh.
    if (Map* shown = map()) refreshMap(*shown);
}

// ---- The tasks ----

TaskBase* TaskEventMapWindow::taskAt(int index) const {
    // Step number 0 becomes index -1 and ends here as null, just like an index past the last task.
    return index >= 0 && index < std::ssize(taskIds_) ? TaskManager::instance().getTaskById(taskIds_[index])
                                                      : nullptr;
}

TaskBase* TaskEventMapWindow::getCurrentActiveTask() const {
    // If several tasks are active, the one with the lowest id counts.
    for (int index = 0; index < std::ssize(taskIds_); index++)
        if (TaskBase* task = taskAt(index); task && task->isActiveTask()) return task;
    return nullptr;
}

TaskState TaskEventMapWindow::stateOf(const TaskBase& task) {
    // An active task that cannot be shown yet falls through and, unless it is completed, looks
    // locked.
    if (task.isActiveTask() && task.canBeShown()) return TaskState::Active;
    return task.isTaskCompleted() ? TaskState::Completed : TaskState::Locked;
}

std::string TaskEventMapWindow::getGoToShopSpecialItem() const {
    return taskAt(0) ? taskAt(0)->taskData().goToShopSpecialItem : "";
}

// ---- The map ----

void TaskEventMapWindow::refreshMap(Map& map) const {
    map.rewardStep->updateRewardsData(TaskManager::instance().getTaskGroupRewardsData(taskIds_));
    for (int index = 0; index < std::ssize(map.steps); index++) {
        TaskEventMapStepIcon& step = *map.steps[index];
        const TaskBase* task = taskAt(index);
        step.setState(task ? stateOf(*task) : TaskState::Locked);
        // A map may have more steps than there are tasks; a surplus step stays locked and loses
        // the tooltip of an earlier campaign.
        if (!task) {
            step.setTooltip("");
            continue;
        }
        if (const ItemMeta* item = itemOnStep(*task)) step.loadStepRewardIcon(*item);
        showStep(step, index + 1, *task);
    }
    // Arrow i leads from step i to step i + 1 and takes the state of the task it starts from. With
    // 3 tasks, arrow 1 follows the second task, while arrow 2 has no task at its far end and stays
    // locked.
    for (int index = 0; index < std::ssize(map.arrows); index++)
        for (const TaskEventMapArrowIcon& arrow : map.arrows[index])
            arrow.setState(taskAt(index) && taskAt(index + 1) ? stateOf(*taskAt(index)) : TaskState::Locked);
}

const ItemMeta* TaskEventMapWindow::itemOnStep(const TaskBase& task) {
    const std::string& name = task.taskData().itemOnMap;
    // A completed step has nothing left to win, so its item goes from the map and from the
    // tooltip.
    return name.empty() || stateOf(task) == TaskState::Completed ? nullptr : itemNamed(name);
}

std::string TaskEventMapWindow::stepTooltip(const TaskBase& task) {
    const TaskState state = stateOf(task);
    if (state == TaskState::Locked) return localized("task_step_not_opened_yet");
    return task.taskTitle() + "\n" + localized(state == TaskState::Active ? "clickForOpen" : "completed");
}

void TaskEventMapWindow::showStep(TaskEventMapStepIcon& step, int number, const TaskBase& task) const {
    // Locked steps keep number 0 here, which leads onTaskStepClick to the common message. The last
    // step ignores the tooltip, as its setTooltip does nothing.
    if (stateOf(task) == TaskState::Active) step.setStepNumber(number);
    std::string tooltip = stepTooltip(task);
    if (const ItemMeta* item = itemOnStep(task))
        tooltip += fmt::format("\n{}\n{}\n{}", localized("taskEventMapWindowStepReward"), item->description,
                               item->descriptionText);
    step.setTooltip(tooltip);
}

void TaskEventMapWindow::onTaskStepClick(TaskState state, int stepNumber) {
    // Numbers start at 1, so step 3 asks for index 2. The state is the one from the last refresh,
    // and a completed step does nothing when clicked.
    TaskBase* task = taskAt(stepNumber - 1);
    if (state == TaskState::Active && task) task->openTaskWindow();
    if (state != TaskState::Locked) return;
    const std::string help = task ? task->taskData().helpTooltipOnMap : "";
    MessageBoxUtil::showMessage(localized(help.empty() ? "task_step_not_opened_yet" : help));
}

void TaskEventMapWindow::onPlayButtonClick() {
    if (TaskBase* task = getCurrentActiveTask()) task->openTaskWindow();
}

void TaskEventMapWindow::onGoToShopButtonClick() {
    TaskHelper::handleObject(getGoToShopSpecialItem(), {});
}

// ---- Time ----

// When it runs out the campaign ends, which closes the window.
void TaskEventMapWindow::showEventTimer() {
    // Holds its own copy of taskEvent_, so a running timer keeps to the campaign it was started
    // for. Without a campaign, or after its end, it gives 0.
    const auto secondsLeft = [event = taskEvent_]() -> int64_t {
        return event && !event->isTimerElapsed() ? event->timer().evalSecondsToFinish() : 0;
    };
    eventTimer_.start(secondsLeft, DateFormattedTimeType::MISS_MIN_AND_SEC_IF_MORE_DAY);
    getChild("BuyButton")->setActive(TaskEventManager::additionTimeCost(BOUGHT_TIME).has_value());

    const std::optional<RewardItem> forVideo = TaskEventManager::additionTimeCost(VIDEO_TIME);
    // At most one of the two video buttons is shown. While time is left, the option exists and
    // videos are enabled, an owned quantity of 0 offers the video, and anything above 0 offers to
    // use what is owned.
    const bool offersVideo = secondsLeft() > 0 && forVideo && TaskEventManager::isVideoEnable();
    const bool hasWatched = offersVideo && forVideo->currentQuantity() > 0;
    getChild("SpeedUpForVideoButton")->setActive(hasWatched);
    getChild("VideoButton")->setActive(offersVideo && !hasWatched);
}

void TaskEventMapWindow::onBuyTimeButtonClick() {
    const std::optional<RewardItem> cost = TaskEventManager::additionTimeCost(BOUGHT_TIME);
    if (!cost) return;
    const std::string price =
        LanguageHelper::getObjectsPluralFormWithQuantity(*cost->meta, -wholePieces(cost->requiredQuantity));
    // The answer may come after the window is gone, and then the callback must not touch it.
    MessageBoxUtil::askAreYouSure(tessel::formatText(localized("msgAreYouSureAddTime"), price),
                                  whileAlive(this, [this] { addTime(BOUGHT_TIME); }));
}

void TaskEventMapWindow::onVideoButtonClickHandler() {
    // Adds no time by itself; a refresh swaps this button for SpeedUpForVideoButton once the owned
    // quantity is above 0.
    RewardedVideoManager::instance().viewAd("time_essence");
}

void TaskEventMapWindow::addTime(int costIndex) {
    // Asked again here because the campaign may have ended while the question was open.
    if (taskEvent_ && taskEvent_->isActive()) taskEvent_->addTimeToEvent(costIndex);
}

// ---- The speedrun of the current task ----

void TaskEventMapWindow::updateSpeedrunButton(const TaskBase* task) {
    SpeedrunTask* linked =
        task ? SpeedrunManager::instance().getByName(task->taskData().speedrunNameLink) : nullptr;
    // A linked speedrun in any other state counts as none: the container is hidden, the timer
    // stops and a click does nothing.
    speedrun_ = linked && (linked->isActiveState() || linked->isCompletedState()) ? linked : nullptr;
    getChild("SpeedrunContainer")->setActive(speedrun_.get() != nullptr);
    if (!speedrun_) return speedrunTimer_.stop();
    speedrunTimer_.start(*linked, getTextField("SpeedrunTimerText"));
    speedrunImage_.show(linked->getMainRewardIcon(), getChild("SpeedrunRewardAnchor"), {85, 85});
}

void TaskEventMapWindow::onSpeedrunClick() {
    if (speedrun_) speedrun_->openWindow();
}

}  // namespace wrenholt
