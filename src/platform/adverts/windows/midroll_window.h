// Counts down to a midroll in a corner, while the player plays on. Its "closeCallback" runs when the
// "timeToClose" is over, even if the window has gone before.
#pragma once

#include "core/time/entity_tick.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class MidrollWindow : public UIWindow {
public:
    MidrollWindow() : UIWindow(WindowSettings::aside("windows/QZMidrollWindow.json")) {}

    void alignWindowPosition() override;

private:
    void initWindowResources() override { getChild("Back")->setAlpha(0.5f); }
    void initBeforeShow() override;
    void onWindowRemoveFromScene() override { tick_.clearCountDown(); }

    void showTimeLeft(int64_t seconds);
    void endWarning();

    EntityTick tick_{[this] { endWarning(); }, "MidrollWarningTick"};
    ImageItem character_;
};

}  // namespace wrenholt
