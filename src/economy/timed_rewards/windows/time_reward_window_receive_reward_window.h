// What is in the chest "checkpointName", and a video that doubles it. The player gets it when the window
// goes, whichever way.
#pragma once

#include "economy/timed_rewards/windows/lure.h"
#include "economy/timed_rewards/windows/timed_reward_icons.h"
#include "ui/panels/resizable_scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class TimeRewardWindowReceiveRewardWindow final : public UIWindow {
public:
    TimeRewardWindowReceiveRewardWindow()
        : UIWindow({.resourcePath = "windows/TimeRewardWindowReceiveRewardWindow.json",
                    .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override;

    void onTakeButtonClick();
    void onVideoAdButtonClick();

    std::string checkpointName_;
    ResizableScrollablePanel<TimeRewardWindowReceiveRewardIcon> rewards_{
        *this, {.tableSize = {1, 3}, .itemsCellSize = {150, 150}, .centerByX = true}};
    Lure lure_;
};

}  // namespace wrenholt
