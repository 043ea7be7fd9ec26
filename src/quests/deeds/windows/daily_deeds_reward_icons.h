// The rewards of deeds: small on a card, where a tap takes them, and larger for the bonus.
#pragma once

#include "quests/tasks/windows/task_reward_item_icon.h"

namespace wrenholt {

// What a card tells each of its reward icons. The card builds these anew at a refresh, so
// canBeTaken is the deed's state at that time and doesn't follow later changes.
struct DailyDeedRewardData : GameItemIconBaseDataEntity {
    DailyDeedRewardData(const ItemMeta& itemMeta, int64_t count, bool canBeTaken,
                        std::function<void()> onClickCallback)
        : GameItemIconBaseDataEntity(itemMeta),
          count(count),
          canBeTaken(canBeTaken),
          onClickCallback(std::move(onClickCallback)) {}

    int64_t count;
    bool canBeTaken;
    // May be empty; the icon tests it before calling.
    std::function<void()> onClickCallback;
};

class DailyDeedsItemRewardIcon : public GameItemIcon<DailyDeedRewardData> {
public:
    DailyDeedsItemRewardIcon()
        : GameItemIcon("windows/QZDailyDeedsItemRewardIcon.json", "DailyDeedsItemRewardIcon") {}

    // Reads the data without a test, so the icon must have been given some first.
    std::optional<int> itemID() const override { return data().itemMeta->id; }

private:
    static constexpr Size ITEM_ICON_SIZE{61, 61};

    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseClick() override;
};

// Differs from its base in layout and in the 80 by 80 size it passes; the rest is inherited.
struct DailyDeedsRewardIcon : TaskRewardItemIcon {
    DailyDeedsRewardIcon()
        : TaskRewardItemIcon("windows/QZDailyDeedsRewardIcon.json", "DailyDeedsRewardIcon", {80, 80}) {}
};

}  // namespace wrenholt
