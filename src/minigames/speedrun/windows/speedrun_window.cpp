/*
 * Fills the speedrun window and keeps its two panels in step. initBeforeShow takes the speedrun
 * from the parameters and chooses the step to begin with; onRefreshWindow then writes the texts,
 * starts the countdown and draws steps and bar from the speedrun's present state.
 * selectedDataIndex_ joins the panels: a click on a step changes it, and showSteps draws both
 * again from it.
 */
#include "minigames/speedrun/windows/speedrun_window.h"

#include "core/startup/shortcuts.h"
#include "economy/rewards/windows/reward_window.h"
#include "minigames/speedrun/speedrun_task.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// The one that the player works on, as far as he has looked at the steps; else the last.
int stepToSelect(const SpeedrunTask::Steps& steps) {
    const auto isOpen = [&](int index) {
        return !steps[index]->received && !steps[index]->canReceiveReward();
    };
    const auto isInProgress = [&](int index) { return isOpen(index) && steps[index]->isViewedByPlayer(); };
    const int last = static_cast<int>(steps.size()) - 1;
    // Looks for a step in progress whose predecessor isn't. If step 0 is received and step 1 is
    // open and viewed, the first round returns 1. If step 0 is received and the others are open
    // but not viewed, no pair fits and the last one is returned.
    for (int index = 0; index < last; index++) {
        if (!isInProgress(index) && isInProgress(index + 1)) return index + 1;
        // Step 0 has no predecessor to be compared with, so it is asked about by itself, and being
        // open is enough for it.
        if (index == 0 && isOpen(index)) return index;
    }
    return last;
}

}  // namespace

void SpeedrunWindow::initWindowResources() {
    setupButton("ButtonCloseView", &SpeedrunWindow::tryClose);
    setupButton("ButtonOkView", &SpeedrunWindow::tryClose, localized("btnGood"));
    setupButton("ButtonRatesView", &SpeedrunWindow::openRates)->setActive(false);
    itemsRewardsPanel_.attachPanel(getChild("ItemsPanelAnchorView"));
    itemsRewardsPanel_.attachArrows(getChild("ArrowLeftView"), getChild("ArrowRightView"));
    itemsRewardsPanel_.attachArrowsBackgrounds(getChild("ArrowLeftBgView"), getChild("ArrowRightBgView"));
    // alignIcons multiplies by this width; while it is still 0, the icons would stand together at
    // the left end.
    progressPanel_.barWidth = getChild("ProgressBackView")->width();
    progressPanel_.attachPanel(getChild("ProgressPanelAnchorView"));
    progressBar_.emplace(getChild("ProgressBackView")).init(0, SpeedrunTask::maxProgress);
}

void SpeedrunWindow::initBeforeShow() {
    speedrun_ = parameters().get<SpeedrunTask*>("speedrun");
    // Without a speedrun the window stays unfilled but can still be closed, since the other
    // methods test the handle too.
    if (!speedrun_) return;
    windowImage_.show(speedrun_->getWindowIcon(), getChild("ImageAnchorView"), {150, 150});
    // Chosen here and not in onRefreshWindow, where it would undo the player's own choice at the
    // next refresh.
    selectedDataIndex_ = stepToSelect(speedrun_->steps());
    progressPanel_.makeRoomFor(speedrun_->steps().size());
}

void SpeedrunWindow::onRefreshWindow() {
    if (!speedrun_) return;
    getTextField("TextTitleView")->setText(speedrun_->titleText());
    getTextField("HeaderTextView")->setText(speedrun_->headerText());
    getTextField("DescriptionTextView")->setText(speedrun_->descriptionText());
    timer_.start(*speedrun_, getTextField("TextTimerView"));
    showSteps();
    showProgress();
}

// The arrow points at the first step that he hasn't looked at, but never at the last.
void SpeedrunWindow::showSteps() {
    const SpeedrunTask::Steps& steps = speedrun_->steps();
    // The search leaves out the last step, so it ends on that one when the earlier ones are
    // viewed, and the second test in hasAccent then drops the arrow. Of four steps with 0 and 1
    // viewed, step 2 gets it; with 0 to 2 viewed, none does.
    const auto unseen =
        std::ranges::find_if_not(steps.begin(), steps.end() - 1, &SpeedrunReward::isViewedByPlayer);
    std::vector<SpeedrunRewardData> entries;
    for (int index = 0; index < std::ssize(steps); index++)
        entries.push_back({.step = steps[index].get(),
                           .onClickCallback = [this, index] { onSmallIconClick(index); },
                           .hasAccent = steps.begin() + index == unseen && index + 1 < std::ssize(steps)});
    progressPanel_.show(std::move(entries));

    const SpeedrunReward& selected = *steps[selectedDataIndex_];
    // The entries are new ones after each show, so the selection is found again by the step they
    // point to.
    progressPanel_.findDataAndSelect(
        [&](const SpeedrunRewardData& entry) { return entry.step.get() == &selected; });
    itemsRewardsPanel_.show(rewardLines(itemCounts(selected.rewards())));
}

void SpeedrunWindow::showProgress() {
    constexpr int leastShown = 5;
    // A speedrun that has hardly begun still shows a bit of bar: a progress of 2 is drawn as 5,
    // one of 60 as 60.
    progressBar_->updateProgress(std::max(speedrun_->currentProgress(), leastShown),
                                 SpeedrunTask::maxProgress);
    const auto total = getTextField("TotalCountLabel");
    total->setText(speedrun_->currentProgressOnGui());
    total->setActive(speedrun_->isActiveState());
    ButtonHelper::setupButtonLabel(getChild("ButtonOkView"),
                                   localized(speedrun_->canClose() ? "btnComplete" : "btnGood"));
}

void SpeedrunWindow::onSmallIconClick(int index) {
    selectedDataIndex_ = index;
    // Texts, countdown and bar don't depend on the selection and are left as they are.
    if (speedrun_) showSteps();
}

void SpeedrunWindow::tryClose() {
    if (speedrun_ && speedrun_->isCompletedState()) {
        // A completed speedrun holds its window open until canClose() agrees, and the player gets
        // a message instead. One that isn't completed is left running, and just its window closes.
        if (!speedrun_->canClose())
            return WindowProvider::showVuzuvuDialogWindow(localized("speedrunCompletedCloseWindowText"));
        speedrun_->closeSpeedRun();
    }
    closeWindow();
}

void SpeedrunWindow::openRates() {
    WindowProvider::showWindow(Windows::RateWindow);
}

}  // namespace wrenholt
