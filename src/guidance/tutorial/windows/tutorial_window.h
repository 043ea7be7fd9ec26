// The small box in which a character says what to do next. It locks nothing, and taps go through it. It is
// given a "text" and a "character", and may be given an "align", a "shiftX" and a "shiftY".
#pragma once

#include "ui/windows/ui_window.h"

namespace wrenholt {

class TutorialWindow final : public UIWindow {
public:
    TutorialWindow() : UIWindow(WindowSettings::aside("windows/TutorialWindow.json")) {}

    void alignWindowPosition() override;

private:
    void initWindowResources() override;
    void initPlatformDependecies() override {}
    void initBeforeShow() override;
    void onWindowRemoveFromScene() override { image_.clear(); }

    ImageItem image_;
};

}  // namespace wrenholt
