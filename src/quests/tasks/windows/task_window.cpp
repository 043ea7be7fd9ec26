/*
 * Shows one task, found by its id, and completes it after the window has left the scene.
 * initBeforeShow() takes the parameters and onRefreshWindow() fills in the texts and lists,
 * closing the window if the task can't be found. The main button only sets completeQuest_, stores
 * where the reward icons stand and closes; onWindowRemoveFromScene() then does the completing. The
 * speech bubble depends on isOnScene_, so a change before the window is visible waits for
 * onWindowAddToScene().
 */
#include "quests/tasks/windows/task_window.h"

#include "core/data/log.h"
#include "core/localization/localization_manager.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "guidance/dialogs/characters_helper.h"
#include "guidance/dialogs/dialog_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/analytics/analytics_manager.h"
#include "quests/tasks/task_manager.h"
#include "ui/windows/ui_align_helper.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

// Looked up at each use and not kept, so the result may be null at any call, even between two
// steps of the same visit.
TaskBase* TaskWindow::task() const {
    return TaskManager::instance().getTaskById(taskId_);
}

void TaskWindow::initWindowResources() {
    taskTooltip_.attach(getChild("TaskTooltip"), SpeechBubble::From::right);
    taskGoalsList_.attachPanel(getChild("GoalsListAnchor"));
    taskRewardsList_.attachPanel(getChild("RewardsListAnchor"));
    taskRewardsList_.attachArrows(getChild("LeftArrow"), getChild("RightArrow"));

    getTextField("RewardTitle")->setText(localized("UIRewadWord"));
    getTextField("AdditionalRewardTitleText")->setText(localized("uiBonusUpper"));
    getChild("AdditionalRewardGreyBackgroundImage")->setActive(false);
    if (GameContext::text->isJapaneseLanguage())
        UIAlignHelper::changeFontSize(getTextField("TaskDescriptionText"), 34);
    imageVideoIcon_.show(SeasonsManager::instance().giveCorrectVideoIconPath(), getChild("VideoIcon"),
                         VIDEO_ICON_IMAGE_SIZE);

    setupButton("CloseButton", &TaskWindow::closeWindowHandler, {}, {.sound = Sounds::none});
    setupButton("OkButton", &TaskWindow::onOkClick);
    setupButton("RepeatDialogButton", &TaskWindow::repeatDialog, localized("repeatDialogButtonText"));
    setupButton("VideoButton", &TaskWindow::watchVideo, RewardedVideoManager::instance().buttonText());
}

void TaskWindow::initBeforeShow() {
    // The tutorial enables it when its time has come.
    ButtonComplete()->setEnable(TutorManager::instance().isCompletedBaseTutor());
    onCompleteClick_ = parameters().get<TaskBase::OnCompleteClick>("OnCompleteClick");

    // The former id tells a new task from the same one opened again. For the same one, the page of
    // rewards and the state of the bubble stay as they were.
    const int former = std::exchange(taskId_, parameters().get("task_id", NO_TASK));
    TaskBase* shown = task();
    if (!shown) return Log::w(fmt::format("TaskWindow: there is no task {}", taskId_));
    shown->setIsNewTask(false);
    showCharacter(*shown);
    if (former == taskId_) return;
    // Starts from the present state, so a task that is ready on opening doesn't make the refresh
    // speak a second time.
    taskCanComplete_ = shown->canCompleteTask();
    taskRewardsList_.resetPage();
    speakAnew();
}

// A whole figure stands lower than a customer, who ends at the belt.
void TaskWindow::showCharacter(const TaskBase& task) {
    const bool isCustomer = task.character() && !task.character()->customerGroup().empty();
    const Ref<IJXObject> anchor = getChild("TaskCharacterAnchor");
    characterImageItem_.show(task.taskDescriptionCharacterIcon(), anchor,
                             isCustomer ? CHARACTER_IMAGE_SIZE_SMALL : CHARACTER_IMAGE_SIZE);
    anchor->setY(isCustomer ? 0 : -0.2f * anchor->height());
}

void TaskWindow::onRefreshWindow() {
    TaskBase* shown = task();
    if (!shown) return closeWindow();
    // Marked before the HUD's icon is refreshed, so that the icon is drawn from the updated goals.
    shown->setCompletedTaskGoalsAsTracked();
    UIContext::instance().currentTopHUD->refreshTasksIcon();

    const bool canComplete = shown->canCompleteTask();
    getTextField("TitleLabel")
        ->setText(
            fmt::format("{0} ({1}/{2})", shown->taskTitle(), shown->completnessTask(), shown->goalsCount()));
    getTextField("TaskDescriptionText")
        ->setWrapAndFitText(canComplete ? shown->finishText() : shown->descriptionTaskText());
    taskRewardsList_.show(TaskRewardItemIcon::rewardsOf(*shown));
    taskGoalsList_.show(ShownGoal::allOf(*shown));
    ButtonHelper::setupButtonLabel(ButtonComplete(), localized(canComplete ? "btnComplete" : "btnGood"));
    getChild("RepeatDialogButton")->setActive(shown->taskData().startDialog != 0);
    showBonus();
    // Speaks once, when the task becomes ready while the window shows it. The exchange runs only
    // for a ready task and leaves the flag set, so later refreshes stay quiet.
    if (canComplete && !std::exchange(taskCanComplete_, true)) speakAnew();
}

void TaskWindow::showBonus() {
    const TaskBase* shown = task();
    const ItemMeta* bonus = TaskManager::instance().additionalQuestRewardItemMeta();
    // The bonus needs a ready task other than the tutorial's, videos enabled, an offer not yet
    // withdrawn and an item to give. If one of these is lacking, the panel is hidden and its
    // picture isn't loaded.
    const bool isOffered = shown && shown->canCompleteTask() && taskId_ != TUTORIAL_TASK &&
                           shown->isVideoEnable() && needShowAdditionalRewardPanel_ && bonus;
    getChild("AdditionalRewardPanel")->setActive(isOffered);
    if (!isOffered) return;
    const Ref<IJXObject> anchor = getChild("AdditionalRewardAnchor");
    additionalRewardItem_.show(ABTestManager::instance().iconName(*bonus), anchor,
                               ADDITIONAL_REWARD_ITEM_SIZE);
    setItemTooltip(anchor, *bonus, {Align::LowerLeft, 0});
}

void TaskWindow::speakAnew() {
    // Hidden first so that popUp() starts over with the new text. Off the scene it stays hidden
    // until the window is added.
    taskTooltip_.hide();
    if (isOnScene_) taskTooltip_.popUp();
}

void TaskWindow::onWindowAddToScene() {
    isOnScene_ = true;
    taskTooltip_.popUp();
    if (const TaskBase* shown = task())
        AnalyticsManager::instance().trackUniqueTaskOpenWindow(shown->taskName());
}

void TaskWindow::onWindowRemoveFromScene() {
    isOnScene_ = false;
    taskTooltip_.hide();
    TaskBase* shown = task();
    // The exchange comes first so that the request is cleared on every removal. Otherwise a
    // request left over from a task that couldn't be completed would complete it at some later
    // closing.
    if (!std::exchange(completeQuest_, false) || !shown || !shown->canCompleteTask()) return;
    needShowAdditionalRewardPanel_ = true;
    GameContext::sound->playSound(Sounds::someTaskCompleted);
    // Either the callback or the line below completes the task, never both. A callback that is
    // given must therefore see to the completion itself.
    if (onCompleteClick_) return onCompleteClick_(*shown, rewardFlights_);
    shown->completeQuest(rewardFlights_);
}

// ---- Its buttons ----

void TaskWindow::onOkClick() {
    completeQuest_ = true;
    // Taken before closeWindow(), while the icons still stand in their places; the flights start
    // from there once the window has gone.
    rewardFlights_ = taskRewardsList_.completeVisualParams();
    closeWindow();
}

void TaskWindow::repeatDialog() {
    if (const TaskBase* shown = task(); shown && shown->taskData().startDialog != 0)
        DialogManager::instance().startDialog(shown->taskData().startDialog);
}

void TaskWindow::watchVideo() {
    // The ad may outlast the window, hence the guard. Both callbacks are the same function, so
    // whichever is called withdraws the offer, which returns only after a task is completed here.
    const auto withdraw = whileAlive(this, [this] {
        needShowAdditionalRewardPanel_ = false;
        showBonus();
    });
    RewardedVideoManager::instance().viewAd("additional_quest_reward", withdraw, withdraw);
}

}  // namespace wrenholt
