// The calendar of gifts, with the main gift beside it. A calendar of more days than cells shows the page that
// today is on.
#pragma once

#include "economy/timed_rewards/windows/daily_gift_window_icon.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class EveryDailyGiftWindow final : public UIWindow {
public:
    EveryDailyGiftWindow()
        : UIWindow({.resourcePath = "windows/QZEveryDailyGiftWindow.json",
                    .windowDisplayPriority = WindowsPriorities::RewardWindow,
                    .needForcedDisplay = true,
                    .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override { showMainRewards(false); }
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override { lure_.stop(); }

    void showMainRewards(bool shown) { getChild("MainRewardDescriptionPanel")->setActive(shown); }
    void onMainRewardMouseDown();
    void onMainRewardMouseUp();

    ScrollablePanel<DailyGiftWindowIcon> giftsList_{*this,
                                                    {.tableSize = {4, 5}, .itemsCellSize = {180, 115}}};
    ScrollablePanel<DailyRewardItemIcon> mainRewardDescriptionPanel_{
        *this, {.tableSize = {1, 3}, .itemsCellSize = {90, 133}, .centerByX = true}};
    Lure lure_;
};

}  // namespace wrenholt
