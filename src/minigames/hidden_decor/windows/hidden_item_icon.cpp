/*
 * Draws one task as a cell of the list: its picture, count, rewards and the button that suits its
 * state. onRefresh() sets every part from data(), as the cell may have shown another state before.
 * The picture is darkened separately, in shade(), once it has loaded. A tap on the rewards goes to
 * the manager, which decides whether they are due.
 */
#include "minigames/hidden_decor/windows/hidden_item_icon.h"

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/windows/reward_window.h"
#include "minigames/hidden_decor/hidden_decor_game_manager.h"
#include "social/neighbours/neighbors_manager.h"
#include "social/neighbours/windows/neighbours_window.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

std::vector<RewardData> HiddenRewardIcon::rewardsOf(const HiddenDecorTask& task) {
    return rewardLines(itemCounts(task.taskReward));
}

void HiddenItemIcon::initResourcesIcon() {
    setImageHolder(getChild("IconAnchor"));
    // The filter is put on the loaded view, so it waits for the image rather than being set in
    // onRefresh().
    imageItem().onLoad.add(this, &HiddenItemIcon::shade);
    setupButton("FindButton", &HiddenItemIcon::showHelp);
    getTextField("CounterSeparatorLabel")->setText("/");
    getTextField("TakeLabel")->setText(localized("btnTake"));
    rewards_.attachPanel(getChild("RewardsAnchor"));
    rewards_.attachArrows(getChild("LeftArrow"), getChild("RightArrow"));
}

void HiddenItemIcon::onRefresh() {
    const HiddenDecorTask& task = data();
    // Waiting and completed tasks share the text, the counter's colour and the opacity. They
    // differ in the done image, the counters and the reward button below.
    const bool isFull = task.canComplete() || task.isCompleted();
    loadImage(task.decor ? ResourcePaths::getUrlById(task.decor->id) : "", ITEM_ICON_SIZE);
    getTextField("DescriptionLabel")->setText(isFull ? task.finishText() : task.description());
    getChild("FindButton")->setActive(!isFull);
    getChild("DoneIconImage")->setActive(task.isCompleted());

    getChild("CountersPanel")->setActive(!task.isCompleted());
    const auto found = getTextField("CurrentCountLabel");
    found->setText(std::to_string(task.currentCountProgress));
    found->setColor(isFull ? COMPLETED_DEED_COUNTER_COLOR : ACTIVE_DEED_COUNTER_COLOR);
    getTextField("RequiredCountLabel")->setText(std::to_string(task.maxCountProgress));

    // Locked while active, unlocked while waiting; a completed task shows neither background.
    getChild("LockedRewardsBackground")->setActive(task.isActive());
    getChild("UnlockedRewardsBackground")->setActive(task.canComplete());
    getChild("RewardsAnchor")->setAlpha(isFull ? AVAILABLE_REWARDS_OPACITY : UNAVAILABLE_REWARDS_OPACITY);
    // orNone() covers a task without a decoration, where decor is null.
    rewards_.setOwner(ItemMeta::orNone(task.decor).id);
    rewards_.show(HiddenRewardIcon::rewardsOf(task));
    // The else branch is needed because an earlier refresh may have made the panel a button, and
    // it would stay one after the reward is taken.
    if (task.canComplete())
        setupButton("RewardsPanel", &HiddenItemIcon::takeReward);
    else
        ButtonHelper::cleanUpButton(getChild("RewardsPanel"));
}

// The player sees a dark shape until the task is full. The filter must also be removed explicitly,
// since the view may still carry it from an active task.
void HiddenItemIcon::shade() {
    const bool isSought = data().isActive();
    isSought ? imageItem().view()->applyBlackFilter() : imageItem().view()->deleteBlackFilter();
}

// Whoever has no neighbours yet is led to where he finds some.
void HiddenItemIcon::showHelp() {
    if (!GameContext::dynamicConfig->helpOptionInTaskEnabled()) return;
    // The neighbours are counted when this runs, not when the dialog is opened.
    const auto lead = [] {
        if (NeighborsManager::instance().gameNeighbours().empty())
            WindowProvider::showWindow(Windows::NeighboursWindow,
                                       {{"tab", NeighboursWindowTabs::TAB_SEARCH}});
    };
    WindowProvider::showVuzuvuDialogWindow(localized("hiddenTaskHelp"), lead);
}

void HiddenItemIcon::takeReward() {
    // The manager tests the state and the count again, so a tap on a cell that is out of date
    // sends nothing.
    HiddenDecorGameManager::instance().completeHiddenTask(data());
}

}  // namespace wrenholt
