// One chest of the day: closed with the way that is left to it, ready to be opened, or empty. It changes the
// second it is reached. The last of the row is the main chest.
#pragma once

#include "economy/timed_rewards/windows/lure.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

struct RewardItem;

struct TimeRewardWindowIconData {
    std::string name;
    // Of a closed chest, with what it holds.
    std::function<void(const std::vector<RewardItem>&, IJXObject&)> mouseOverHandler;
    std::function<void()> mouseOutHandler;
};

class TimeRewardWindowIcon final : public GameItemIcon<TimeRewardWindowIconData> {
public:
    static constexpr float PROGRESS_LINE_MAX_WIDTH = 256;

    TimeRewardWindowIcon() : GameItemIcon("windows/QZTimeRewardWindowIcon.json", "TimeRewardWindowIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onRemoveFromScene() override;

    void showState();
    void showProgressBarAndTimer();
    void onActiveRewardClick();
    void RewardItemOnMouseOver(IJXObject& chest);

    Lure lure_;
};

}  // namespace wrenholt
