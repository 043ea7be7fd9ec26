// The card of one deed: what it asks for, how far it is, and what it gives. A deed whose card was shown
// counts as seen.
#pragma once

#include "quests/deeds/daily_deeds_task.h"
#include "quests/deeds/windows/daily_deeds_reward_icons.h"
#include "quests/deeds/windows/deed_claim.h"
#include "ui/panels/scrollable_panel.h"

namespace wrenholt {

class DailyDeedsItemIcon : public GameItemIcon<DailyDeedItemData> {
public:
    DailyDeedsItemIcon() : GameItemIcon("windows/QZDailyDeedsItemIcon.json", "DailyDeedsItemIcon") {}

private:
    static constexpr std::string_view COMPLETED_DEED_COUNTER_COLOR = "#84a500ff";
    static constexpr std::string_view ACTIVE_DEED_COUNTER_COLOR = "#f31c06ff";
    static constexpr float AVAILABLE_REWARDS_OPACITY = 1, UNAVAILABLE_REWARDS_OPACITY = 0.75f;
    static constexpr Size ITEM_ICON_SIZE{242, 210};
    static constexpr Vec2 REWARD_ITEM_SIZE{118, 61};

    void initResourcesIcon() override;
    void onRefresh() override;
    void markAsSeen(TaskBase& deed) const;
    void showRewardArea(const TaskBase& deed);
    void showRewards(const TaskBase& deed);
    void showCounters(const TaskBase& deed) const;

    TaskBase* deedTask() const { return data().deedTask.get(); }
    DeedClaim claimOf(const TaskBase& deed) const;
    void onRewardsClick();
    void onFindClick();
    void onInviteClick();
    void onPostClick();

    ScrollablePanel<DailyDeedsItemRewardIcon> rewardsList_{
        *this, {.tableSize = {1, 2}, .itemsCellSize = REWARD_ITEM_SIZE, .centerByX = true}};
};

}  // namespace wrenholt
