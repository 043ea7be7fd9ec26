// The shooting range that is its "target": the player fires, sees where it has hit, and takes what he has
// won. The gun takes its time to aim; the shot is given when that is over, so a window that closes before
// wastes none.
#pragma once

#include "minigames/shooting_range/windows/shooting_range_icons.h"
#include "ui/controls/countdown_text.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/full_screen_frame.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class ShootingRangeBase;

class ShootingRangeWindow : public UIWindow {
public:
    ShootingRangeWindow()
        : UIWindow({.resourcePath = "windows/ShootingRangeWindow.json", .needPlaySoundClose = false}) {}

    void alignWindowPosition() override;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override;

    void growMeadow();

    ShootingRangeBase* range() const;

    void fire();
    void aim();
    void recoil();
    void putGunBack();
    void shoot();
    void createShot(int points);
    void clearShot();

    void showRewards(const ShootingRangeBase& range);
    void showSuperPrize(const ShootingRangeBase& range);
    void explain();
    void takeRewards();
    void showTop();

    FullScreenFrame frame_;
    EdgePins pins_;
    Ref<IJXObject> gun_;
    Vec3 gunStartPosition_{0};
    bool isGunTweening_ = false;
    std::string createShotTimer_;
    CountdownText promotionTimer_;

    using Rewards = InfiniteScrollablePanel<ShootingRangeRewardIcon>;
    static InfinitePanelSettings rowOf(int count, Vec2 cellSize) {
        return {.orientation = Orientation::Horizontal,
                .tableSize = {1, count},
                .itemsCellSize = cellSize,
                .scrollItemsCount = 1,
                .centerByOrientation = true};
    }
    Rewards allRewards_{*this, rowOf(3, {135, 162})};
    Rewards readyRewards_{*this, rowOf(2, {135, 162})};
    InfiniteScrollablePanel<ShootingRangeTopIcon> top_{*this, rowOf(5, {110, 126})};
};

}  // namespace wrenholt
