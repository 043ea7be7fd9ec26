// A set of relics at a glance. A tap on one leads to where it is restored.
//
//     "relicData"    the set, as relic_window_support_item.h shows it; else it shows the last one again
#pragma once

#include "economy/relics/windows/relic_window_item_icon.h"
#include "economy/relics/windows/relics_accent.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class RelicsCommonWindow : public UIWindow {
public:
    static constexpr float LOGO_IMAGE_WIDTH = 374, LOGO_IMAGE_HEIGHT = 125;

    RelicsCommonWindow()
        : UIWindow({.resourcePath = "windows/RelicsCommonWindow.json", .needPlaySoundClose = false}) {}

    // For a panel's button: whether the player has come far enough for any relic of the settings' first set,
    // and the window with that set.
    static bool isAvailable();
    static void show();
    // Where this one of them is restored.
    static void showRelic(const ItemMeta& relic);

    // Its relics have come, so that one of them can be pointed at.
    bool isLoaded() const { return panelRelics_.isLoaded(); }
    // The one for which the player has a part already matters most to him; without any, it is the great one.
    void accentOnMainRelicAndLock();
    void resetAccentOnMainRelic() { accent_.reset(); }

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override { resetAccentOnMainRelic(); }

    void loadLogo();
    void onHelpClickHandler();
    void onMainRelicClick();

    std::optional<RelicWindowSupportItem> supportItem_;
    ImageItem imageLogo_, mainRelicImage_;
    RelicsPanel panelRelics_{*this};
    RelicsAccent accent_{"RelicsTutorWindowPointArrow"};
};

}  // namespace wrenholt
