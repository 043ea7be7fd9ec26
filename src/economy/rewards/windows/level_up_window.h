// Celebrates a new level: its number on a star, the bonus, and what the shop has from now on. However it is
// closed, the player then gets the level and the bonus.
#pragma once

#include "economy/rewards/windows/level_up_access_icon.h"
#include "ui/icons/reward_item_icon.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/panels/resizable_scrollable_panel.h"
#include "ui/windows/edge_pins.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class LevelUpWindow : public UIWindow {
public:
    LevelUpWindow();

    void deactivate(UIWindow& newActiveWindow) override {}
    void alignWindowPosition() override;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override;

    // Its parts come one after the other.
    void executeShowAnimation() override { onWindowShowComplete(); }
    void onWindowAddToScene() override;
    void showLevel();
    void showBody();
    void placeButtons(bool hasVideo);
    void showRays();

    void shareAndClose();
    void watchVideo();

    InfiniteScrollablePanel<LevelUpAccessIcon> accessItemsPanel_{*this,
                                                                 {.orientation = Orientation::Horizontal,
                                                                  .tableSize = {1, 5},
                                                                  .itemsCellSize = {154, 128},
                                                                  .scrollItemsCount = 1,
                                                                  .deltaPosition = {0, 3.5f},
                                                                  .centerByOrientation = true}};
    ResizableScrollablePanel<RewardItemIcon> rewardPanel_{
        *this, {.tableSize = {1, 2}, .itemsCellSize = {201, 100}, .centerByX = true, .scrollItemsCount = 1}};

    Ref<IJXObject> continueButton_, videoButton_;
    ImageItem videoIconImage_;
    // What moves in, and how high it rests in the layout.
    tessel::OrderedMap<std::string, float> restingY_;
    EdgePins closePin_;
    int newLevel_ = 0;
};

}  // namespace wrenholt
