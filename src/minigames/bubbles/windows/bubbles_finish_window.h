// The end of a game: its stars and what they bring. Both buttons take that. Whoever leaves in another way, as
// with the device's back key, finds it again when he comes back.
#pragma once

#include "minigames/bubbles/windows/bubbles_reward_icon.h"
#include "ui/panels/scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class BubblesFinishWindow : public UIWindow {
public:
    BubblesFinishWindow()
        : UIWindow({.resourcePath = "windows/BubblesFinishWindow.json", .needPlaySoundClose = false}) {}

    void alignWindowPosition() override;
    void closeWindow(const Ref<IJXObject>& caller = nullptr) override;

private:
    void initWindowResources() override;
    void onRefreshWindow() override;
    void showStars(int stars);
    void takeRewards();

    ScrollablePanel<BubblesRewardIcon> rewards_{
        *this, {.tableSize = {1, 3}, .itemsCellSize = {163, 121}, .centerByX = true}};
};

}  // namespace wrenholt
