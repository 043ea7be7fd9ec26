// Covers the game while it loads: a picture, how far the loading is, something to smile about, and the id
// that the player may be asked for by support.
#pragma once

#include "core/time/game_frame_timer.h"
#include "ui/windows/edge_pins.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

struct GameLoadingState;

class LoaderWindow : public UIWindow {
public:
    LoaderWindow();
    void alignWindowPosition() override;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onWindowRemoveFromScene() override;

    void onGameLoadingState(const GameLoadingState& state);
    void updateProgress(const std::string& message, float percent);
    void showId();
    void showMotivation();
    void addCommunityButton();
    void openCommunityPage();
    void copyId();

    Ref<IJXObject> progress_;
    Ref<TesselTextFieldJXObject> progressText_, progressMessage_, motivationMessage_;
    Ref<TesselTextFieldJXObject> yourIdMessage_, clickToCopyMessage_;
    float startProgressWidth_ = 0;  // which stands for 100 %
    EdgePins pins_;
    ImageItem illustration_, logo_, logoSupport_;
    GameFrameTimer motivationTimer_{2};
};

}  // namespace wrenholt
