// A task of the hunt in a list: the shadow of what is looked for, how many were found, and the reward, which
// is a button while it waits.
#pragma once

#include "minigames/hidden_decor/hidden_decor_task.h"
#include "ui/icons/reward_icon_base.h"
#include "ui/panels/scrollable_panel.h"

namespace wrenholt {

struct HiddenRewardIcon : RewardIconBase {
    HiddenRewardIcon()
        : RewardIconBase("windows/HiddenRewardIcon.json", "HiddenRewardIcon", {.stretchTextField = false}) {}

    static std::vector<RewardData> rewardsOf(const HiddenDecorTask& task);
};

class HiddenItemIcon : public GameItemIcon<HiddenDecorTask> {
public:
    static constexpr Size ITEM_ICON_SIZE{130, 130};
    static constexpr std::string_view COMPLETED_DEED_COUNTER_COLOR = "#84a500ff";
    static constexpr std::string_view ACTIVE_DEED_COUNTER_COLOR = "#f31c06ff";
    static constexpr float AVAILABLE_REWARDS_OPACITY = 1, UNAVAILABLE_REWARDS_OPACITY = 0.75f;

    HiddenItemIcon() : GameItemIcon("windows/HiddenItemIcon.json", "HiddenItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void shade();
    void showHelp();
    void takeReward();

    ScrollablePanel<HiddenRewardIcon> rewards_{
        *this, {.tableSize = {1, 2}, .itemsCellSize = {115, 55}, .centerByX = true}};
};

}  // namespace wrenholt
