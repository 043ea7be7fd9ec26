// Shows the "speedrun" that it is given: the time left, a bar with its steps, and what the selected step
// pays. Here the player takes what he has earned, and closes a speedrun that is over.
#pragma once

#include "minigames/speedrun/windows/speedrun_countdown.h"
#include "minigames/speedrun/windows/speedrun_icons.h"
#include "ui/controls/progress_bar_base.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class SpeedrunWindow : public UIWindow {
public:
    SpeedrunWindow()
        : UIWindow({.resourcePath = "windows/SpeedrunWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override { timer_.stop(); }

    void showSteps();
    void showProgress();
    void onSmallIconClick(int index);
    void tryClose();
    void openRates();

    tessel::Handle<SpeedrunTask> speedrun_;
    ImageItem windowImage_;
    SpeedrunCountdown timer_;
    std::optional<ProgressBarBase> progressBar_;
    SpeedrunProgressPanel progressPanel_{*this};
    InfiniteScrollablePanel<SpeedrunRewardBigIcon> itemsRewardsPanel_{*this,
                                                                      {.orientation = Orientation::Horizontal,
                                                                       .tableSize = {1, 4},
                                                                       .itemsCellSize = {172, 192},
                                                                       .scrollItemsCount = 1,
                                                                       .centerByOrientation = true}};
    int selectedDataIndex_ = 0;
};

}  // namespace wrenholt
