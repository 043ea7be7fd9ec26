// Two pages about the combinations game: how it is played, and what becomes what. Each has a picture for
// either game.
#pragma once

#include "ui/icons/window_simple_tab_icon.h"
#include "ui/panels/tab_row.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class CombinationsHelpWindow : public UIWindow {
public:
    CombinationsHelpWindow()
        : UIWindow({.resourcePath = "windows/QZCombinationsHelpWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void onRefreshWindow() override;

    TabRow<WrenholtWindowSimpleTabIcon> tabs_{*this, 2, {330, 85}};
};

}  // namespace wrenholt
