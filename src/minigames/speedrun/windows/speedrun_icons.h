// The steps of a speedrun along its bar, and the rewards of the one that is selected.
#pragma once

#include <functional>

#include "minigames/speedrun/speedrun_reward.h"
#include "ui/controls/point_arrow.h"
#include "ui/icons/reward_icon_base.h"
#include "ui/panels/scrollable_panel.h"

namespace wrenholt {

struct SpeedrunRewardData {
    tessel::Handle<SpeedrunReward> step;
    std::function<void()> onClickCallback;
    bool hasAccent = false;  // an arrow points at it
};

class SpeedrunRewardSmallIcon : public GameItemIcon<SpeedrunRewardData> {
public:
    SpeedrunRewardSmallIcon()
        : GameItemIcon("windows/SpeedrunSmallRewardIcon.json", "SpeedrunSmallRewardIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onAddToScene() override { refresh(); }
    void onRemoveFromScene() override;
    void onSelect() override;
    void onUnSelect() override;

    void showPointArrow();
    void turnSun();
    void onIconClick();
    void onTakeClick();

    PointArrow pointArrow_{"PointArrow", {33, 53}};
};

// Each icon stands at its percent of the bar, whose left end is the panel's origin. There is one page only.
class SpeedrunProgressPanel : public ScrollablePanel<SpeedrunRewardSmallIcon> {
public:
    explicit SpeedrunProgressPanel(IParentPanel& window)
        : ScrollablePanel(window, {.tableSize = {1, 9}, .itemsCellSize = {76, 128}}) {}

    float barWidth = 0;

    void makeRoomFor(size_t steps);
    void alignIcons() override;
};

class SpeedrunRewardBigIcon : public RewardIconBase {
public:
    SpeedrunRewardBigIcon();

private:
    void onRefresh() override;
    std::string getRequiredQuantityText(const std::string& number) const override { return "x" + number; }
};

}  // namespace wrenholt
