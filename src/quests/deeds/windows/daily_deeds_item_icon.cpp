/*
 * Draws the card of one deed and handles its buttons. A refresh first marks the deed as seen, then
 * fills the picture, the reward area, the counters and the texts from the deed's present state.
 * The reward area shows either the invite button, the post button or the rewards. Taking the
 * rewards goes through a DeedClaim, built from the deed's id and the visuals of the rewards list,
 * so the list has to be filled before a claim is made.
 */
#include "quests/deeds/windows/daily_deeds_item_icon.h"

#include "core/commands/done_at_home.h"
#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/data/number_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "guidance/notifications/notify_manager.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "quests/help/task_help_controller.h"
#include "ui/panels/hud_panel.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// The same rule by which DailyDeedsTask counts completed deeds; if the two differed, the card
// would contradict the window's count.
bool isDeedUnlocked(const TaskBase& deed) {
    return deed.canCompleteTask() || deed.isTaskCompleted();
}

// Looks at the first goal alone. The isEventGoal() test stands before the goal is dereferenced.
bool deedWaitsFor(const TaskBase& deed, std::string_view action) {
    return !isDeedUnlocked(deed) && deed.isEventGoal(0) && deed.goal(0)->action == action;
}

}  // namespace

// Wires what stays the same for any deed. RewardsPanel is left out, since whether it can be
// clicked depends on the deed, and showRewards() sets that at a refresh.
void DailyDeedsItemIcon::initResourcesIcon() {
    const SocialApiWrapper* network = GameContext::apiManager->social();
    setImageHolder(getChild("IconAnchor"));
    getTextField("CounterSeparatorLabel")->setText("/");
    getTextField("TakeLabel")->setText(localized("btnTake"));
    setupButton("FindButton", &DailyDeedsItemIcon::onFindClick);
    setupButton("InviteButton", &DailyDeedsItemIcon::onInviteClick, localized("btnInvite"));
    setupButton("PostButton", &DailyDeedsItemIcon::onPostClick, network ? network->shareTextLowerCase() : "");
    rewardsList_.attachPanel(getChild("RewardsAnchor"));
    rewardsList_.attachArrows(getChild("LeftArrow"), getChild("RightArrow"));
}

void DailyDeedsItemIcon::onRefresh() {
    if (!deedTask()) return Log::w("No data passed to DailyDeedsItemIcon.");
    TaskBase& deed = *deedTask();
    markAsSeen(deed);
    getChild("FindButton")
        ->setActive(!isDeedUnlocked(deed) && GameContext::dynamicConfig->helpOptionInTaskEnabled());
    loadImage(ResourcePaths::getDailyItemUrl(deed.taskData().iconName), ITEM_ICON_SIZE);
    showRewardArea(deed);
    showCounters(deed);
    getTextField("TitleLabel")->setText(deed.taskTitle());
    getTextField("DescriptionLabel")
        ->setWrapAndFitText(deed.isTaskCompleted() ? deed.finishText() : deed.descriptionTaskText());
}

// The HUD icon is refreshed last, after both marks are set. The tracking call gets the index among
// the parent's goals and passes over a deed that is still in progress.
void DailyDeedsItemIcon::markAsSeen(TaskBase& deed) const {
    deed.setIsNewTask(false);
    data().dailyDeedsParentTask.setCompletedDeedAsTracked(data().deedIndex);
    UIContext::instance().currentTopHUD->refreshDailyIcon();
}

// A deed that is done with friends has its button there until it is.
void DailyDeedsItemIcon::showRewardArea(const TaskBase& deed) {
    // At most one of these is true, since the first goal has a single action. Both turn false once
    // the deed can be completed, which brings the rewards panel back for the taking.
    const bool invites = deedWaitsFor(deed, "invite_friend"), posts = deedWaitsFor(deed, "wall_user_post");
    getChild("InviteButton")->setActive(invites);
    getChild("PostButton")->setActive(posts);
    getChild("RewardsPanel")->setActive(!invites && !posts);
    if (!invites && !posts) showRewards(deed);
}

void DailyDeedsItemIcon::showRewards(const TaskBase& deed) {
    // Three states: in progress has the locked background and 0.75 opacity; ready has the unlocked
    // background, full opacity and a click; completed has neither background, full opacity and no
    // click.
    const bool canTake = deed.canCompleteTask();
    getChild("LockedRewardsBackground")->setActive(!isDeedUnlocked(deed));
    getChild("UnlockedRewardsBackground")->setActive(canTake);
    // The click is removed as well as set, because the same card is refreshed after its deed is
    // completed and would otherwise keep the old handler.
    if (canTake)
        setupButton("RewardsPanel", &DailyDeedsItemIcon::onRewardsClick);
    else
        ButtonHelper::cleanUpButton(getChild("RewardsPanel"));

    // Looks the deed up at the time of the tap, not now, so it can find that the task has gone and
    // do nothing.
    const auto take = whileAlive(this, [this] {
        if (deedTask()) claimOf(*deedTask()).take();
    });
    std::vector<DailyDeedRewardData> rewards;
    for (const RewardData& reward : TaskRewardItemIcon::rewardsOf(deed))
        rewards.emplace_back(*reward.itemMeta, reward.quantity, canTake, take);
    rewardsList_.setOwner(deed.taskId());
    rewardsList_.show(std::move(rewards));
    getChild("RewardsAnchor")
        ->setAlpha(isDeedUnlocked(deed) ? AVAILABLE_REWARDS_OPACITY : UNAVAILABLE_REWARDS_OPACITY);
}

// Progress is that of the first goal. A completed deed shows the done icon in place of the
// numbers, so the completed colour is seen while the reward still waits.
void DailyDeedsItemIcon::showCounters(const TaskBase& deed) const {
    getChild("DoneIconImage")->setActive(deed.isTaskCompleted());
    getChild("CountersPanel")->setActive(!deed.isTaskCompleted());
    const auto current = getTextField("CurrentCountLabel");
    current->setText(NumberHelper::formatToShortForm(deed.goalCurrent(0)));
    current->setColor(isDeedUnlocked(deed) ? COMPLETED_DEED_COUNTER_COLOR : ACTIVE_DEED_COUNTER_COLOR);
    getTextField("RequiredCountLabel")->setText(NumberHelper::formatToShortForm(deed.goalRequired(0)));
}

// ---- Its buttons ----

DeedClaim DailyDeedsItemIcon::claimOf(const TaskBase& deed) const {
    return {deed.taskId(), rewardsList_.completeVisualParams()};
}

// The state is tested again here, as the deed may have changed since the panel was made clickable.
// With no video to offer, the rewards are taken at once; otherwise the dialog gets them along with
// a name for the daily or weekly kind.
void DailyDeedsItemIcon::onRewardsClick() {
    const TaskBase* deed = deedTask();
    if (!deed || !deed->canCompleteTask() || isOnlyDoneAtHome(Command::TASK_COMPLETE)) return;
    if (!DeedClaim::canOfferVideo()) return claimOf(*deed).take();
    claimOf(*deed).offerVideo(deed->rewardTaskItems().getPositiveRewardsArray(),
                              deed->taskData().dailyRefresh ? "daily_deeds" : "weekly_deeds");
}

void DailyDeedsItemIcon::onFindClick() {
    if (!deedTask() || !deedTask()->hasGoal(0)) return;
    // A copy, taken before all windows are closed, since this card belongs to one of them and its
    // data may not outlast that.
    const TaskGoal goal = *deedTask()->goal(0);
    WindowsManager::instance().closeAll();
    TaskHelpController::instance().process(goal);
}

// Asks for the network anew; without one the click does nothing.
void DailyDeedsItemIcon::onInviteClick() {
    if (SocialApiWrapper* network = GameContext::apiManager->social())
        network->showInviteGameInterface({}, std::string(ApiManager::INVITE_FROM_OTHER));
}

void DailyDeedsItemIcon::onPostClick() {
    if (deedTask()) NotifyManager::instance().sendGameRequest(deedTask()->goalClass(0));
}

}  // namespace wrenholt
