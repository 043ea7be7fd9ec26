/*
 * Lets the player trade an object for a reward before its timer runs out. A tap opens a dialog
 * whose buttons either send PICK or start a video. The pick handler, the remove handler and the
 * timer's tick all leave through removeSelf. The objectOpened_ flag and the video manager's record
 * of paid objects keep a pick from paying for an object that has already paid.
 */
#include "objects/decor/time_limited_video_object.h"

#include "core/commands/command.h"
#include "core/data/date.h"
#include "core/localization/language_helper.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/reward_manager.h"
#include "economy/rewards/windows/reward_window.h"
#include "objects/decor/decor_object_base.h"
#include "objects/decor/decor_tooltips.h"
#include "objects/model/object_commands.h"
#include "objects/selection/game_object_ui.h"
#include "platform/adverts/rewarded_video_manager.h"

namespace wrenholt {
namespace {

std::string inWords(const RewardData& reward) {
    return fmt::format("{} {}", reward.quantity,
                       LanguageHelper::getObjectsPluralForm(*reward.itemMeta, reward.quantity));
}

}  // namespace

// The last line ends in a line break too, and an empty list gives an empty string.
std::string TimeLimitedVideoObject::getRewardsString(const std::vector<RewardData>& rewards) {
    std::string text;
    for (const RewardData& reward : rewards)
        text += inWords(reward) + "\n";
    return text;
}

// Commands come from the owner's client alone, and a friend is told no deadlines.
void TimeLimitedVideoObject::loadObjectInfo(const XmlElement& element) {
    BuildingBase::loadObjectInfo(element);
    updateUI();
    // The timer also counts as elapsed when none is set, so an object without a deadline completes
    // here on loading as well.
    if (view && isOnOwnEstate() && canCompleteBuild()) completeBuild();
}

// ---- What the player asks for ----

void TimeLimitedVideoObject::executeSmartAction(const ParametersCollection&) {
    const RewardedVideoRewardsController& paid = RewardedVideoManager::instance().rewardsController;
    const std::string trigger = meta().triggerName();
    const std::vector<RewardData>* listed = paid.getRewardsByTrigger(trigger);
    // A trigger without rewards gives null, which becomes an empty list here. The button text
    // below then leaves out the amount and doesn't touch rewards[0].
    const std::vector<RewardData> rewards = listed ? *listed : std::vector<RewardData>();
    // The tick can remove the object while this dialog is still open, so both handlers are bound
    // to its lifetime.
    showRewardVideoDialogWindow(
        {.rewards = itemCounts(rewards),
         .helpText = localized("helpText_TimeLimitedVideoObject") + "\n" +
                     getRewardsString(paid.getAllPositiveRandomRewardsByTrigger(trigger)),
         .rewardVideoTitle = localized("RewardedVideoRewardTitle"),
         .rewardVideoDesc = localized("bonusWindowVideoText_VideoObject"),
         .acceptButton2Desc = localized("btnTakeReward") + (rewards.empty() ? "" : " " + inWords(rewards[0])),
         .accept2Handler = whileAlive(this, [this] { tryTakeReward(); }),
         .videoHandler = whileAlive(this, [this] { onVideoButtonClickHandler(); }),
         .forRewardedVideo = !isInterstitial(),
         .closeAfterVideo = true});
}

void TimeLimitedVideoObject::tryTakeReward() {
    sendCommand(Command::PICK, *this);
}

// Success only asks for the removal. What the video pays is left to the manager, which gets the
// trigger's name and the object's id.
void TimeLimitedVideoObject::onVideoButtonClickHandler() {
    RewardedVideoManager& videos = RewardedVideoManager::instance();
    const auto onSuccess = whileAlive(this, [this] { removeBuild(); });
    if (isInterstitial())
        videos.viewInterstitialAd(meta().triggerName(), RewardedVideoManager::WithReward::yes, onSuccess, {},
                                  {}, objectDBID());
    else
        videos.viewAd(meta().triggerName(), onSuccess, {}, objectDBID());
}

// ---- What commands do ----

void TimeLimitedVideoObject::processLocalPick(GameAction& action) {
    // Without the second test, a pick that comes after a watched video would pay the drop on top
    // of the video's reward.
    if (objectOpened_ || RewardedVideoManager::instance().isPaidByVideo(*this)) return action.skip();
    RewardManager::instance().processActionRewards(&meta(), defaultDropRootByState(), action.name(), action,
                                                   state());
    // Set before the removal, so that a remove command arriving after the pick is skipped.
    objectOpened_ = true;
    removeSelf(action);
}

void TimeLimitedVideoObject::processLocalRemoveBuild(GameAction& action) {
    objectOpened_ ? action.skip() : removeSelf(action);
}

// Running out of time pays nothing: the object just goes.
bool TimeLimitedVideoObject::doTick(GameAction& action) {
    removeSelf(action);
    return true;
}

// The tooltips and the video record are cleared first, while the object they belong to is still in
// place.
void TimeLimitedVideoObject::removeSelf(GameAction& action) {
    hideTooltips();
    RewardedVideoManager::instance().forgetVideoFor(*this);
    BuildingBase::removeSelf(action);
}

// ---- What it tells ----

void TimeLimitedVideoObject::updateUI() {
    // With no time left the icons are hidden and the base update is left out, so it can't bring
    // them back.
    if (!meta().dontHideTooltip() || timeToFinish() <= 0) return hideTooltips();
    showIconsWhile(true, *this);
    ObjectBase::updateUI();
}

void TimeLimitedVideoObject::hideTooltips() {
    GameObjectUI* ui = objectUI();
    if (!ui) return;
    ui->hideIconsTooltip();
    ui->hideSpecialTooltip();
}

std::optional<ObjectBaseTooltipIconsDescriptor> TimeLimitedVideoObject::getTooltipIconsDescriptor() {
    auto icons = BuildingBase::getTooltipIconsDescriptor();
    // Only the first icon's text is replaced by the time left. Without a timer the base's text
    // stays.
    if (icons && !timerForNextTick.isUndefined())
        icons->items.front().text = Date::getFormattedTimeTickString(timeToFinish());
    return icons;
}

}  // namespace wrenholt
