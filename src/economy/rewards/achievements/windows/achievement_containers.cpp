/*
 * Fills the faces of an achievement's card and handles their buttons. A container works on one
 * child view of the card and asks the card for its achievement each time, so it follows whatever
 * data the card holds. The buttons for help, closing and collecting don't pick the next face: they
 * change the help flag or the task and let the card refresh, which chooses the face by the new
 * state.
 */
#include "economy/rewards/achievements/windows/achievement_containers.h"

#include "core/data/number_helper.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/achievements/achievement_manager.h"
#include "economy/rewards/achievements/windows/achievements_list_item_icon.h"
#include "quests/help/task_help_controller.h"
#include "quests/tasks/task_base.h"
#include "tessel/data/unicode.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

std::string achievementCountText(int count) {
    // 9999 is still written in full, 10000 is the first in the short form.
    return count < 10000 ? std::to_string(count) : NumberHelper::formatToShortForm(count);
}

}  // namespace

// ---- What all have ----

AchievementContainer::AchievementContainer(AchievementsListItemIcon& card, std::string_view viewName)
    : card_(card), view_(card.loadedView()->getChild(viewName)) {
    imageAnchor_ = getChild("AchievAnchorView");
}

AchievementIconData& AchievementContainer::achievement() const {
    // Needs a card that has its data, as the pointer isn't tested.
    return *card_.data();
}

void AchievementContainer::refresh() {
    getTextField("TextAchievNameView")->setText(achievement().name());
    // Must come before onRefresh: the locked faces put their grey filter on the view of this
    // picture.
    image_.show(achievement().getCurrentTask().achievementIconPath(), imageAnchor_, ICON_IMAGE_SIZE);
    onRefresh();
}

void AchievementContainer::askForHelp() {
    card_.setNeedHelpParam(true);
}

void AchievementContainer::endHelp() {
    card_.setNeedHelpParam(false);
}

void AchievementContainer::attachRewards(AchievementRewardPanel& rewards) const {
    rewards.attachPanel(getChild("RewardsListAnchor"));
    rewards.attachArrows(getChild("LeftArrow"), getChild("RightArrow"));
}

void AchievementContainer::showRewards(AchievementRewardPanel& rewards) const {
    rewards.show(TaskRewardItemIcon::rewardsOf(achievement().getCurrentTask()));
}

// ---- It runs ----

ActiveAchievementContainer::ActiveAchievementContainer(AchievementsListItemIcon& card)
    : AchievementContainer(card, "StateActiveView"),
      counter_(getChild("AchievGoalCounterInternalContainer"), 2) {
    attachRewards(rewards_);
    setupButton("GetRewardButtonView", &ActiveAchievementContainer::collect);
    // The picture does the same as the help button, so a tap on either turns the card over.
    for (const char* name : {"HelpButtonView", "AchievAnchorView"})
        setupButton(name, &ActiveAchievementContainer::askForHelp);
}

void ActiveAchievementContainer::onRefresh() {
    const int current = achievement().currentGoalCount(), required = achievement().requireGoalCount();
    const bool isReady = current == required;
    counter_.setText({achievementCountText(current), "/" + achievementCountText(required)});
    counter_.part(1)->setColor(isReady ? COLOR_READY : COLOR_NOT_READY);
    // The collect button and the other two views exclude each other: at 3 of 5 the help button and
    // the rewards' back are shown, at 5 of 5 the collect button.
    getChild("GetRewardButtonView")->setActive(isReady);
    getChild("RewardBackView")->setActive(!isReady);
    getChild("HelpButtonView")->setActive(!isReady);
    // Set before showRewards, because the reward icons read this flag from their panel when they
    // set their tooltips.
    rewards_.interactive = !isReady;
    showRewards(rewards_);
    setTooltip(imageAnchor_, achievement().goalDescription(), {Align::UpperRight});
}

void ActiveAchievementContainer::collect() {
    const AchievementManager& achievements = AchievementManager::instance();
    // Taken once, so that the rewards and the completion concern the same tier even though
    // completing it can make another one current.
    TaskBase& tier = achievement().getCurrentTask();
    // The start parameters are worked out as an argument, before the tier is completed and while
    // the panel still holds its icons.
    achievements.tryCompleteCurrentTask(tier,
                                        rewards_.getIconsStartParams(achievements.getTaskRewards(tier)));
    // Chooses the face anew, since the current tier or its state may have changed.
    card_.refresh();
}

InfoAchievementContainer::InfoAchievementContainer(AchievementsListItemIcon& card)
    : AchievementContainer(card, "StateInfoView") {
    attachRewards(rewards_);
    setupButton("SearchButtonView", &InfoAchievementContainer::search);
    // Both the close button and the picture turn the card back.
    for (const char* name : {"CloseButtonView", "AchievAnchorView"})
        setupButton(name, &InfoAchievementContainer::endHelp);
}

void InfoAchievementContainer::onRefresh() {
    getTextField("TextAchievInfoView")->setWrapAndFitText(achievement().goalDescription());
    showRewards(rewards_);
}

// A help that only speaks leaves the windows open, and one of its own closes them when it wants to.
void InfoAchievementContainer::search() {
    const TaskBase& tier = achievement().getCurrentTask();
    if (!tier.hasGoal(0)) return;
    // A copy, so the goal handed to the help below doesn't depend on the task. After closeAll only
    // this local is used, and neither the container nor its card is touched again.
    const TaskGoal goal = *tier.goal(0);
    if (!goal.onlyTextHelp && !goal.customTaskHelpHandlerName) WindowsManager::instance().closeAll();
    TaskHelpController::instance().process(goal);
}

// ---- It is locked ----

LockedAchievementContainer::LockedAchievementContainer(AchievementsListItemIcon& card)
    : AchievementContainer(card, "StateLockedView") {
    getTextField("TextLockedView")->setText(localized("uiNotAvailableUpperCase"));
    for (const char* name : {"HelpButtonView", "AchievAnchorView"})
        setupButton(name, &LockedAchievementContainer::askForHelp);
    // Passed as a function, so the tooltip can be set once here and still give the reason for the
    // tier that is current when the text is asked for.
    setTooltip(imageAnchor_, [this] { return achievement().getAchievementRequiredText(); });
}

LockedInfoAchievementContainer::LockedInfoAchievementContainer(AchievementsListItemIcon& card)
    : AchievementContainer(card, "StateLockedInfoView") {
    getTextField("TextLockedView")->setText(localized("uiNotAvailableUpperCase"));
    for (const char* name : {"CloseButtonView", "AchievAnchorView"})
        setupButton(name, &LockedInfoAchievementContainer::endHelp);
}

void LockedInfoAchievementContainer::onRefresh() {
    getTextField("TextAchievInfoView")->setWrapAndFitText(achievement().getAchievementRequiredText());
    // Applied at each refresh, since the base has just shown the picture anew.
    image_.view()->applyGreyFilter();
}

// ---- It is earned ----

CompleteAchievementContainer::CompleteAchievementContainer(AchievementsListItemIcon& card)
    : AchievementContainer(card, "StateCompleteView") {
    // This face has no onRefresh and no buttons of its own: the text is set once, and the base
    // does the rest.
    getTextField("TextCompleteView")->setText(tessel::upperCase(localized("completed")));
}

}  // namespace wrenholt
