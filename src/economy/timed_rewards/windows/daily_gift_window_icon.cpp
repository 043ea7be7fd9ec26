/*
 * Draws one day of the gift calendar and takes its gift when it is tapped. A refresh and a
 * successful take both go through showStatus, which switches the containers, the lure and the
 * timer together. The mouse handlers go by the status kept there, so what a press does matches
 * what is on screen.
 */
#include "economy/timed_rewards/windows/daily_gift_window_icon.h"

#include "core/startup/shortcuts.h"

namespace wrenholt {

void DailyGiftWindowIcon::initResourcesIcon() {
    setMouseOverObject(getChild("Cell"));
    timer_.attach(getChild("TimerContainer"));
    rewardDescriptionPanel_.attachPanel(getChild("RewardDescriptionPanelAnchor"));
    getChild("EffectImage")->setActive(false);
    showRewards(false);
}

// The lure sits on the global tick timer until it is stopped, so it has to be let go when the icon
// leaves the scene.
void DailyGiftWindowIcon::onRemoveFromScene() {
    lure_.stop();
    timer_.stop();
    showRewards(false);
}

void DailyGiftWindowIcon::showStatus(DailyGiftIconStatus status) {
    status_ = status;
    getChild("LockStateContainer")->setActive(status == LOCK);
    getChild("RewardStateContainer")->setActive(status == WAIT_REWARD || status == CAN_TAKE_REWARD);
    getChild("AlreadyTakenStateContainer")->setActive(status == TAKEN);
    if (status == LOCK) showLock();
    status == CAN_TAKE_REWARD ? lure_.start(getChild("RewardIcon"), getChild("EffectImage")) : lure_.stop();
    // Only a day that is waited for counts down; with any other status the method ends here with
    // the timer stopped.
    if (status != WAIT_REWARD) return timer_.stop();
    // The manager is asked on each call, so the countdown follows its day tick and not a number
    // taken once.
    timer_.start([] { return EveryDailyGiftManager::instance().updateDayTimeTick().evalSecondsToFinish(); },
                 DateFormattedTimeType::WITHOUT_SEC_IF_MORE_MIN);
}

void DailyGiftWindowIcon::showLock() {
    const bool isGold = data().isGoldReward;
    getChild("LockStateIcon")->setActive(!isGold);
    getChild("LockStateGoldIconType1")->setActive(isGold && !isFinalReward());
    getChild("LockStateGoldIconType2")->setActive(isGold && isFinalReward());
    getTextField("GiftIndexText")->setText(std::to_string(data().giftDayNumber));
}

// With 20 icons only index 19 is the last, as 19 + 1 == 20. An icon without a panel is never
// final.
bool DailyGiftWindowIcon::isFinalReward() const {
    return panel() && std::cmp_equal(iconIndex() + 1, panel()->objectsIcons().size());
}

void DailyGiftWindowIcon::showRewards(bool shown) {
    if (shown) rewardDescriptionPanel_.show(linesOfGains(data().dailyRewardItems));
    getChild("RewardDescriptionPanel")->setActive(shown);
}

void DailyGiftWindowIcon::onMouseUp() {
    showRewards(false);
    if (status_ != CAN_TAKE_REWARD) return;
    takeOrOfferVideo(EveryDailyGiftManager::isVideoEnable(), itemCounts(data().dailyRewardItems),
                     "daily_gift", whileAlive(this, [this] { tryTakeReward(); }));
}

// The status is looked at again because this runs as a callback: once the gift is shown as taken,
// a late call does nothing. TAKEN is shown only if the manager accepted the take.
void DailyGiftWindowIcon::tryTakeReward() {
    if (status_ == CAN_TAKE_REWARD && EveryDailyGiftManager::instance().tryToTakeDailyGift())
        showStatus(TAKEN);
}

}  // namespace wrenholt
