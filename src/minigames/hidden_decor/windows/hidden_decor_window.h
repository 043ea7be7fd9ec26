// The day's tasks of the hunt, the week's common one below them, and the button that buys new ones.
#pragma once

#include "minigames/hidden_decor/windows/hidden_item_icon.h"
#include "ui/controls/countdown_text.h"
#include "ui/controls/progress_bar_base.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class HiddenDecorWindow : public UIWindow {
public:
    HiddenDecorWindow() : UIWindow({.resourcePath = "windows/HiddenDecorWindow.json"}) {}

private:
    void initWindowResources() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override { timer_.stop(); }
    void showCommonTask(const HiddenDecorTask& task);
    void takeCommonReward();
    void askForNewTasks();
    void openRates();

    ScrollablePanel<HiddenItemIcon> tasks_{
        *this, {.tableSize = {3, 2}, .itemsCellSize = {720, 168}, .centerByX = true, .centerByY = true}};
    ScrollablePanel<HiddenRewardIcon> commonRewards_{
        *this, {.tableSize = {1, 2}, .itemsCellSize = {125, 55}, .centerByX = true}};
    std::optional<ProgressBarBase> commonBar_;
    CountdownText timer_;
};

}  // namespace wrenholt
