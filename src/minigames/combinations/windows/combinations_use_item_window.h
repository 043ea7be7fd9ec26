// Asks whether a buff shall be used now.
#pragma once

#include "ui/windows/ui_window.h"

namespace wrenholt {

struct CombinationsBuff;

class CombinationsUseItemWindow : public UIWindow {
public:
    CombinationsUseItemWindow()
        : UIWindow(
              {.resourcePath = "windows/QZCombinationsUseItemWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void use();

    const CombinationsBuff* buff_ = nullptr;
    ImageItem itemImage_;
};

}  // namespace wrenholt
