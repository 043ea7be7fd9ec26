// The credits: a column of roles and names that scrolls below the game's logo.
#pragma once

#include "ui/controls/scrollbar_control.h"
#include "ui/windows/text_format.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class CreditsWindow : public UIWindow {
public:
    CreditsWindow() : UIWindow({.resourcePath = "windows/CreditsWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void generateDevelopersInfo();

    Ref<IJXObject> container_, content_;
    ImageItem logoImageItem_;
    std::optional<ScrollbarControl> scroll_;
};

}  // namespace wrenholt
