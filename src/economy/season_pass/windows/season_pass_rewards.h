// The page with the season's track: a card for each step, with its golden reward above the bar of points and
// its free one below. The cards' pieces of the bar join into one.
#pragma once

#include "economy/season_pass/windows/season_looks.h"
#include "ui/icons/game_item_icon_base.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

class SeasonPassPairRewardItemIcon : public GameItemIcon<SeasonPassPairRewardItemData> {
public:
    SeasonPassPairRewardItemIcon()
        : GameItemIcon("windows/SeasonPassPairRewardItemIcon.json", "SeasonPassPairRewardItemIcon") {}

    // How much of a step's piece these points fill, from 0 to 1. Its own points lie in the middle.
    static float filledShare(const SeasonPassPairRewardItemData& step, int64_t points);

private:
    static constexpr Size REWARD_IMAGE_SIZE{85, 85};
    static constexpr float DEFAULT_PROGRESS_BAR_WIDTH = 20;

    // The elements of one of the two rewards.
    struct Side {
        IsGolden track;
        std::string prefix;
        const char *block, *button, *takenMark;
        ImageItem picture = {};
    };

    void initResourcesIcon() override;
    void onRefresh() override;
    void onRemoveFromScene() override;

    void showReward(Side& side);
    void showBar();
    void take(const Side& side);
    void onLockClick();

    Side golden_{IsGolden::yes, "GoldenRewardItem", "GoldenRewardItemContainer", "TakeGoldenRewardButton",
                 "TakeGoldRewardCompleteIcon"};
    Side free_{IsGolden::no, "RewardItem", "RewardItemBackground", "TakeRewardButton",
               "TakeRewardCompleteIcon"};
    float maxProgressBarWidth_ = 0;
};

class SeasonPassRewardsWindowPart : public WindowPart {
public:
    using WindowPart::WindowPart;

private:
    void initResources() override;
    void onRefresh() override;

    InfiniteScrollablePanel<SeasonPassPairRewardItemIcon> rewardsList_{*this, seasonList({1, 4}, {406, 680})};
};

}  // namespace wrenholt
