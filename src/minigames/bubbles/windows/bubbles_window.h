// The screen on which bubbles are played: the board in the middle, the product that the game speeds up on its
// left, the boosts on its right.
#pragma once

#include "minigames/board/windows/lives_row.h"
#include "minigames/bubbles/i_bubbles_window.h"
#include "ui/controls/point_arrow.h"
#include "ui/windows/ad_ui_window.h"
#include "ui/windows/edge_pins.h"

namespace wrenholt {

// Holds pictures and passing display state; the board, the product and the stocks are read from
// the game and the player whenever they are drawn.
class BubblesWindow : public AdUIWindow, public IBubblesWindow {
public:
    BubblesWindow();
    ~BubblesWindow() override;

    Vec3 dropCoinsEndPosition() const override;
    Vec3 dropCraftTimeEndPosition() const override;
    void alignWindowPosition() override;
    void closeWindow(const Ref<IJXObject>& caller = nullptr) override;

private:
    BannerPosition adBannerPosition() const override { return BannerPosition::TopCenter; }
    Size adBannerSize() const override { return {360, 84}; }

    void initWindowResources() override;
    void initBoosts();
    // Pairs with onWindowRemoveFromScene: the timer callback added here is removed there.
    void initBeforeShow() override;
    void onWindowAddToScene() override;
    void onWindowRemoveFromScene() override;
    void onRefreshWindow() override;
    // Like showCraftTime, it runs at each tick as well as on a refresh, so it should stay cheap.
    void showDayTime();
    void showCraft();
    void showCraftTime();
    void showBoosts();
    void showFirstMove();

    void openRates();
    void openHelp();
    void openCraft();
    void useReshuffle();
    void useUniversalBall();
    void cancelUniversalBall();
    void useStepBack();

    LivesRow lives_{*this, 5};
    ImageItem logo_, craftImage_;
    ImageItem reshuffle_, universalBall_, stepBack_;
    EdgePins topPins_;
    // Null while no hint is shown; resetting it drops the arrow.
    std::unique_ptr<PointArrow> pointArrow_;
    // Limits the hint to one attempt for each showing of the window.
    bool hasShownFirstMove_ = false;
    // Set before the window appears and read once it is on the scene.
    bool asksForCraft_ = false;
};

}  // namespace wrenholt
