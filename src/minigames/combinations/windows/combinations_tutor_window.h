// Explains the combinations game in four pictures to somebody who has never merged a pair.
#pragma once

#include "ui/windows/ui_window.h"

namespace wrenholt {

class CombinationsTutorWindow : public UIWindow {
public:
    CombinationsTutorWindow()
        : UIWindow({.resourcePath = "windows/QZCombinationsTutorWindow.json",
                    .needPlaySoundClose = false,
                    .canHideOnEsp = false}) {}

private:
    static constexpr int LAST_STEP = 4;

    void initWindowResources() override { setupButton("NextButton", &CombinationsTutorWindow::next); }
    void initBeforeShow() override { tutorStep_ = 1; }
    void onRefreshWindow() override;
    void next();

    int tutorStep_ = 1;
};

}  // namespace wrenholt
