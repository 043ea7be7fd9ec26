/*
 * Shows the season's tasks in groups on one page. A daily group fills fixed icons found in its
 * view and counts down to the next change, while other groups use a scrolling panel. A task icon
 * resets all its elements on refresh and then, for an active task, shows either the button to
 * complete it or its progress. Completing or changing a task is passed to SeasonPassManager with
 * the task's number.
 */
#include "economy/season_pass/windows/season_pass_tasks.h"

#include "core/resources/resource_paths.h"
#include "core/startup/resource_names.h"
#include "core/startup/seasons_manager.h"
#include "core/startup/shortcuts.h"
#include "economy/season_pass/season_pass_manager.h"
#include "economy/season_pass/windows/season_pass_window.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "quests/help/task_helper.h"
#include "quests/tasks/task_base.h"
#include "tessel/data/numbers.h"
#include "ui/effects/turning_rays.h"

namespace wrenholt {
namespace {

// Names the video placement both for viewing and for asking whether a view would count, so the two
// must stay the same.
constexpr const char* CHANGE_FOR_VIDEO = "change_sp_task";

const ItemMeta& seasonPoints() {
    return ItemMeta::orNone(itemNamed(ResourceNames::SEASON_PASS_POINTS));
}

// Of the goal that is next: how many there are, and how many it takes.
std::pair<int, int> countsOf(const TaskBase& task) {
    const int index = task.getFirstNotCompletedGoal();
    // A goal for which isTaskGoal holds is counted as a single one, whatever its goalRequired
    // says.
    return {task.goalCurrent(index), task.isTaskGoal(index) ? 1 : task.goalRequired(index)};
}

// An empty result means there is nothing to explain: no task, or one that isn't active. Otherwise
// the text comes with the count of the next goal, such as "3/10".
SeasonPassWindow::Explanation explanationOf(const TaskBase* task) {
    if (!task || !task->isActiveTask()) return {};
    std::string text = task->taskData().descriptionText;
    const TaskGoal* goal = task->goal(task->getFirstNotCompletedGoal());
    // For collecting from a factory the product is named too, if the class name or tag leads to a
    // known item.
    if (goal && goal->action == "factory_collect" && !goal->className.empty())
        if (const ItemMeta* product = TaskHelper::getMetaByNameOrTag(goal->className))
            text += "\n" + product->description;
    const auto [current, required] = countsOf(*task);
    return {{text, fmt::format("{}/{}", current, required)}};
}

}  // namespace

// ---- A task ----

void SeasonPassTaskIcon::initResourcesIcon() {
    setImageHolder(getChild("IconAnchor"));
    // The picture may arrive after the refresh, so the grey filter is applied when it has loaded.
    imageItem().onLoad.add(this, &SeasonPassTaskIcon::greyIfCompleted);
    getTextField("CompleteText")->setText(localized("completeTaskText"));
    progressBar_.emplace(getChild("ProgressBar")).init(0, 100);
    setItemTooltip(getChild("RewardAnchor"), seasonPoints());
    // The task is read when the explanation is asked for, since the icon can be given another one.
    SeasonPassWindow::explain(getChild("BackgroundActive"), this,
                              [this] { return explanationOf(data().task()); });

    setupButton("TakeRewardButton", &SeasonPassTaskIcon::complete, localized("btnComplete"));
    const Ref<IJXObject> video = getChild("VideoButton");
    ButtonHelper::setupButton(video, this, [] { RewardedVideoManager::instance().viewAd(CHANGE_FOR_VIDEO); });
    ButtonHelper::setupButtonImage(video, SeasonsManager::instance().giveCorrectVideoIconPath(),
                                   BUTTON_ICON_SIZE);

    const Ref<IJXObject> change = setupButton("ChangeTaskButton", &SeasonPassTaskIcon::change);
    const std::vector<RewardItem> costs = SeasonPassManager::changeTaskRequirements().rewards;
    // Without a cost the change button gets no price, icon or hint. Setup that doesn't depend on
    // the cost belongs above this line.
    if (costs.empty()) return;
    // The cost is stored as a negative quantity, so -5 is shown as 5.
    const std::string price = tessel::numberText(-costs[0].requiredQuantity);
    ButtonHelper::setupButtonLabel(change, price);
    ButtonHelper::setupButtonImage(change, ResourcePaths::getUrlById(costs[0].meta->id), BUTTON_ICON_SIZE);
    setTooltip(change, localized("seasonPassChangeTaskHint"));
}

void SeasonPassTaskIcon::onRefresh() {
    const TaskBase* task = data().task();
    // Ends rays left from an earlier task before the elements are set anew.
    onRemoveFromScene();
    // All off first; showRunning and showProgress switch back on only what the task needs.
    for (const char* name : {"ProgressBar", "VideoButton", "ChangeTaskButton", "Active", "TakeRewardButton",
                             "GoldenRewardItemBackgroundEffect"})
        getChild(name)->setActive(false);
    getChild("BackgroundActive")->setActive(task != nullptr);
    getChild("BackgroundEmpty")->setActive(!task);
    getChild("Complete")->setActive(task && task->isTaskCompleted());
    getTextField("NameText")->setText(task ? task->taskTitle() : "");
    // Must come before loadImage, whose load handler may apply the filter again for a completed
    // task.
    imageHolder()->removeColorFilter();
    loadImage(task ? task->goalIconPath(0) : "", ICON_SIZE);
    if (task && task->isActiveTask()) showRunning(*task);
}

void SeasonPassTaskIcon::onRemoveFromScene() {
    JXTween::killAllOf(getChild("GoldenRewardItemBackgroundEffect"));
}

void SeasonPassTaskIcon::greyIfCompleted() {
    // Checked at load time, because the icon may be empty or hold another task by then.
    if (data().task() && data().task()->isTaskCompleted())
        imageHolder()->applyColorFilter(COMPLETE_ICON_COLOR);
}

void SeasonPassTaskIcon::showRunning(const TaskBase& task) {
    const ResourceRequirements rewards = task.rewardTaskItems();
    // The task may give other rewards as well; only its season points are shown, and the count is
    // left empty if there are none.
    const RewardItem* points = rewards.getResourceByMeta(seasonPoints());
    getChild("Active")->setActive(true);
    getTextField("RewardCountText")->setText(points ? tessel::numberText(points->requiredQuantity) : "");
    rewardImage_.show(ResourcePaths::getUrlById(seasonPoints().id), getChild("RewardAnchor"),
                      REWARD_ICON_SIZE);
    // Progress and the button to complete exclude each other, so a task that can be completed
    // never reaches the offers to change it.
    if (!task.canCompleteTask()) return showProgress(task);
    getChild("TakeRewardButton")->setActive(true);
    getChild("GoldenRewardItemBackgroundEffect")->setActive(true);
    turnRays(getChild("GoldenRewardItemBackgroundEffect"));
}

// What has begun fills at least a tenth.
void SeasonPassTaskIcon::showProgress(const TaskBase& task) {
    const auto [current, required] = countsOf(task);
    const Ref<IJXObject> bar = getChild("ProgressBar");
    bar->setActive(true);
    // The bar's value is at least 10 even at 0, so the filler is hidden until something has been
    // counted.
    bar->getChild("Filler")->setActive(current > 0);
    // 3 of 4 gives 75, while 1 of 40 gives 2 and is raised to 10. The 64-bit factor keeps large
    // counts from overflowing, and a required count of 0 skips the division.
    progressBar_->init(std::max<int64_t>(10, required > 0 ? current * int64_t{100} / required : 0), 100);
    progressBar_->setText(std::to_string(current));
    getTextField("RequiredText")->setText(fmt::format("/{}", required));

    // Only daily tasks can be exchanged, so weekly ones stop here with both buttons off.
    if (!data().isDaily) return;
    const bool canPay = SeasonPassManager::enoughChangeTaskItemsToChangeTask();
    getChild("ChangeTaskButton")->setActive(canPay);
    // The video is the way out for a player who can't pay, and is offered only if viewing it would
    // count.
    getChild("VideoButton")
        ->setActive(!canPay && SeasonPassManager::isVideoEnable() &&
                    RewardedVideoManager::instance().wouldCount(CHANGE_FOR_VIDEO));
}

void SeasonPassTaskIcon::complete() {
    const TaskBase* task = data().task();
    if (!task) return;
    SeasonPassManager& pass = SeasonPassManager::instance();
    // The manager's start position and size are set before the completing call, as in the reward
    // cards.
    pass.seasonPointsStartPosition = getChild("RewardAnchor")->getWorldPosition();
    pass.seasonPointsStartSize = REWARD_ICON_SIZE;
    (data().isDaily ? pass.completeDailyTask : pass.completeWeeklyTask)(data().taskNumber, *task);
}

void SeasonPassTaskIcon::change() {
    // The handler is set for every icon, so the daily rule is kept here as well as in the button's
    // visibility.
    if (data().isDaily) SeasonPassManager::changeDailyTask(data().taskNumber);
}

// ---- A group of them ----

void SeasonPassTaskGroupIcon::initResourcesIcon() {
    getTextField("UpdateText")->setText(localized("seasonPassTasksUpdateText"));
    getTextField("MoreText")->setText(localized("seasonPassMoreTasksText"));
    // The view decides how many daily icons there are: one for each anchor found.
    for (const Ref<IJXObject>& anchor : getChild("Daily")->findAllChildsByName("TaskIconAnchor")) {
        // Held by pointer because an icon registers its own address with handlers, which must stay
        // valid when the vector grows.
        SeasonPassTaskIcon& icon = *dailyIcons_.emplace_back(std::make_unique<SeasonPassTaskIcon>());
        icon.attachIcon(anchor);
        icon.loadIcon();
        icon.setVisible(true);
    }
    tasksPanel_.attachPanel(getChild("TasksAnchor"));
}

void SeasonPassTaskGroupIcon::onRefresh() {
    const bool isDaily = data().isDaily();
    for (const char* name : {"Daily", "ClockIcon", "Timer"})
        getChild(name)->setActive(isDaily);
    // The parent is switched, so whatever surrounds the panel disappears with it.
    getChild("TasksAnchor")->parent()->setActive(!isDaily);
    // A group that is neither daily nor weekly is titled as one of future tasks.
    getTextField("TitleText")
        ->setText(localized(isDaily             ? "seasonPassDailyTasksText"
                            : data().isWeekly() ? "seasonPassWeeklyTasksText"
                                                : "seasonPassFutureTasksText"));
    // A reused card may turn from daily to weekly, and its old countdown would otherwise run on.
    timer_.stop();
    isDaily ? showDailyTasks() : tasksPanel_.show(data().tasks);
}

void SeasonPassTaskGroupIcon::showDailyTasks() {
    // Places beyond the tasks get a default model, which replaces what they showed before: with 2
    // tasks and 3 icons, the third is reset.
    for (size_t place = 0; place < dailyIcons_.size(); place++)
        dailyIcons_[place]->setup(place < data().tasks.size() ? data().tasks[place] : SeasonTaskModel());
    // The first tick comes within start, so the text is right at once. Starting again at each
    // refresh also follows a changed deadline.
    timer_.start(SeasonPassManager::instance().seasonCurrentModel()->tickDailyTaskEntity,
                 [text = getTextField("TimerText")](int64_t seconds) {
                     text->setText(seconds > 0 ? Date::getFormattedTimeTickString(seconds) : "00:00");
                 });
}

void SeasonPassTaskGroupIcon::onRemoveFromScene() {
    // The timer holds this watch by its address, so it has to be released when the group leaves
    // the scene.
    timer_.stop();
}

// ---- The page ----

void SeasonPassTasksWindowPart::initResources() {
    taskGroupPanel_.attachPanel(getChild("TaskGroupPanelAnchor"));
    // As on the rewards page, the parent must be a SeasonPassWindow, for the cast doesn't check
    // it.
    taskGroupPanel_.onScroll.add(static_cast<SeasonPassWindow*>(&parent()), &SeasonPassWindow::hideTooltip);
}

void SeasonPassTasksWindowPart::onRefresh() {
    // The groups are asked for at each refresh, so completed and exchanged tasks show up without
    // further bookkeeping here.
    taskGroupPanel_.show(SeasonPassManager::instance().seasonCurrentModel()->listSeasonsTaskModel());
}

}  // namespace wrenholt
