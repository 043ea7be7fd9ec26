// Somebody presents the "seasonModel": that it has begun, that it is over, or how long it is awaited. It
// waits until no other window is open.
#pragma once

#include "economy/season_pass/windows/season_looks.h"
#include "ui/windows/full_screen_frame.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class SeasonPassPromoWindow : public UIWindow {
public:
    SeasonPassPromoWindow()
        : UIWindow({.resourcePath = "windows/QZSeasonPassPromoWindow.json",
                    .windowDisplayPriority = WindowsPriorities::Offers,
                    .needPlaySoundClose = false}) {}

    void alignWindowPosition() override;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override { timer_.stop(); }
    void play();

    tessel::Handle<SeasonModel> seasonModel_;
    FullScreenFrame frame_;
    ImageItem illustration_, character_;
    DeadlineWatch timer_;
};

}  // namespace wrenholt
