/*
 * Fills the gift calendar and the main gift beside it from EveryDailyGiftManager. A refresh
 * reloads the days, turns to today's page and picks the texts and the lure by whether the main
 * gift can be taken. Pressing the main gift previews what it holds, and letting go takes it if the
 * manager allows that.
 */
#include "economy/timed_rewards/windows/every_daily_gift_window.h"

#include "core/startup/shortcuts.h"

namespace wrenholt {

void EveryDailyGiftWindow::initWindowResources() {
    getTextField("TitleText")->setText(localized("uiDailyGifts"));
    setupButton("CloseButton", &EveryDailyGiftWindow::closeWindowHandler);
    giftsList_.attachPanel(getChild("GiftsListAnchor"));
    mainRewardDescriptionPanel_.attachPanel(getChild("MainRewardDescriptionPanelAnchor"));

    const Ref<IJXObject> mainGift = getChild("MainRewardImage");
    mainGift->onMouseDown.add(this, &EveryDailyGiftWindow::onMainRewardMouseDown);
    mainGift->onMouseUp.add(this, &EveryDailyGiftWindow::onMainRewardMouseUp);
    mainGift->onMouseOut.add(this, [this] { showMainRewards(false); });
    // The rays start hidden; the lure shows them once the gift can be taken.
    getChild("MainRewardEffect")->setActive(false);
}

void EveryDailyGiftWindow::onRefreshWindow() {
    const EveryDailyGiftManager& gifts = EveryDailyGiftManager::instance();
    mainRewardDescriptionPanel_.show(linesOfGains(gifts.mainRewardItem()));
    giftsList_.reloadPanelData(gifts.getGiftItemData());
    // Days count from 1 and indexes from 0. A day past the end stays on the last one: day 30 of 28
    // gives index 27.
    const int today = std::min(gifts.calendar().giftDay, gifts.giftDaysCount()) - 1;
    // Goes to the first gift of today's page. With 20 to a page, index 22 gives 22 - 2 = 20. The
    // data has to be reloaded before this, as the index refers to the new list.
    giftsList_.scrollAtDataIndex(today - today % giftsList_.itemsPerPage());
    giftsList_.refreshPageContent();

    const bool canTakeMain = gifts.canTakeMainReward();
    getTextField("DescriptionText1")->setText(localized(canTakeMain ? "uiDailyAllOpen" : "uiDailyDesc"));
    getTextField("DescriptionText2")
        ->setText(localized(canTakeMain ? "uiDailyTakeMainReward" : "uiDailyMainRewardDesc"));
    getChild("MainRewardTaken")->setActive(gifts.calendar().wasMainGiftTaken);
    if (!canTakeMain) return lure_.stop();
    lure_.start(getChild("MainRewardImage"), getChild("MainRewardEffect"));
}

void EveryDailyGiftWindow::onMainRewardMouseDown() {
    showMainRewards(!EveryDailyGiftManager::instance().isMainRewardStatus());
}

void EveryDailyGiftWindow::onMainRewardMouseUp() {
    showMainRewards(false);
    if (!EveryDailyGiftManager::instance().canTakeMainReward()) return;
    // The callback captures nothing of the window, so it still works if the window has gone by
    // then.
    takeOrOfferVideo(EveryDailyGiftManager::isVideoEnable(),
                     itemCounts(EveryDailyGiftManager::mainRewardItem()), "daily_gift_final",
                     [] { EveryDailyGiftManager::instance().tryToTakeDailyMainGift(); });
}

}  // namespace wrenholt
