// The traveller's welcome and his farewell. It is opened with a "descriptionText", a "buttonLabel" and a
// "closeHandler", which runs once when it has gone, whichever way. It waits until no other window is open.
#pragma once

#include "ui/windows/full_screen_frame.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class TravellerPromoWindow : public UIWindow {
public:
    static constexpr float CHARACTER_IMAGE_WIDTH = 350, CHARACTER_IMAGE_HEIGHT = 757;
    static constexpr Size MAIN_REWARD_ITEM_SIZE{125, 125};

    TravellerPromoWindow()
        : UIWindow({.resourcePath = "windows/TravellerPromoWindow.json",
                    .windowDisplayPriority = WindowsPriorities::Offers,
                    .needPlaySoundClose = false}) {}

    void alignWindowPosition() override;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override;

    FullScreenFrame frame_;
    ImageItem character_, mainReward_;
    std::function<void()> closeHandler_;
};

}  // namespace wrenholt
