// The window in which a combinations game is played. Its board stands in the middle, the six buffs around it,
// and titles, lives and buttons at the edges of the screen.
#pragma once

#include <array>

#include "minigames/board/windows/lives_row.h"
#include "minigames/combinations/combinations_buffs.h"
#include "ui/windows/edge_pins.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class CombinationsWindow : public UIWindow {
public:
    CombinationsWindow()
        : UIWindow({.resourcePath = "windows/QZCombinationsWindow.json",
                    .needPlaySoundClose = false,
                    .needHideOtherWindowsOnShow = true}) {}
    ~CombinationsWindow() override;

    void alignWindowPosition() override;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override;

    void setupBuff(const CombinationsBuff& buff, ImageItem& image);
    void refreshBuff(const CombinationsBuff& buff, const ImageItem& image);
    void fitField();
    void showSteps();
    void showDayTime();

    std::array<ImageItem, COMBINATIONS_BUFFS.size()> buffImages_;
    LivesRow lives_{*this};
    EdgePins pins_;
};

}  // namespace wrenholt
