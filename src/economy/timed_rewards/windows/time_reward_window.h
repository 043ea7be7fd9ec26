// The day's chests in a row. When all are empty, it tells how long it is until there are new ones.
#pragma once

#include "economy/timed_rewards/windows/time_reward_window_icon.h"
#include "economy/timed_rewards/windows/timed_reward_icons.h"
#include "ui/controls/countdown_text.h"
#include "ui/panels/resizable_scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

// Owns the row, the clock and the single tooltip. The icons hold callbacks into this window, so
// they must not call them once it is gone.
class TimeRewardWindow final : public UIWindow {
public:
    static constexpr Vec2 ICON_SIZE{280, 200};
    static constexpr int JAPANESE_LANGUAGE_DESC_TEXT_FONT_SIZE = 22;

    TimeRewardWindow()
        : UIWindow({.resourcePath = "windows/QZTimeRewardWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override { hideTooltip(); }
    void onRefreshWindow() override;
    // The clock is started by a refresh and must not run on once the window has left the scene.
    void onWindowRemoveFromScene() override { clock_.stop(); }

    // The chest is needed only during the call, for its position and height.
    void showTooltip(const std::vector<RewardItem>& gains, IJXObject& chest);
    void hideTooltip() { getChild("Tooltip")->setActive(false); }

    // Empty until initWindowResources, since the number of columns is not known when the window is
    // constructed.
    std::optional<ScrollablePanel<TimeRewardWindowIcon>> checkpointsPanel_;
    ResizableScrollablePanel<TimeRewardWindowTooltipIcon> tooltipViewRewards_{
        *this, {.tableSize = {1, 3}, .itemsCellSize = {100, 100}, .centerByX = true}};
    CountdownText clock_;
};

}  // namespace wrenholt
