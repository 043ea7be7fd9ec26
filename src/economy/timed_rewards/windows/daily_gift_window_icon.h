// A day of the calendar. One that is still to come shows its gift while it is pressed; a tap on today's takes
// it.
#pragma once

#include "economy/timed_rewards/every_daily_gift_manager.h"
#include "economy/timed_rewards/windows/lure.h"
#include "economy/timed_rewards/windows/timed_reward_icons.h"
#include "ui/controls/countdown_text.h"
#include "ui/panels/scrollable_panel.h"

namespace wrenholt {

class DailyGiftWindowIcon final : public GameItemIcon<EveryDailyGiftItemData> {
public:
    DailyGiftWindowIcon() : GameItemIcon("windows/QZDailyGiftWindowIcon.json", "DailyGiftWindowIcon") {}

private:
    using enum DailyGiftIconStatus;

    void initResourcesIcon() override;
    void onRefresh() override { showStatus(data().giftIconStatus); }
    void onRemoveFromScene() override;
    void onMouseDown() override { showRewards(status_ == LOCK || status_ == WAIT_REWARD); }
    void onMouseOut() override { showRewards(false); }
    void onMouseUp() override;

    void showStatus(DailyGiftIconStatus status);
    void showLock();
    void showRewards(bool shown);
    bool isFinalReward() const;
    void tryTakeReward();

    DailyGiftIconStatus status_ = LOCK;  // as it is shown
    ScrollablePanel<DailyRewardItemIcon> rewardDescriptionPanel_{
        *this, {.tableSize = {1, 3}, .itemsCellSize = {90, 133}, .centerByX = true}};
    CountdownText timer_;
    Lure lure_;
};

}  // namespace wrenholt
