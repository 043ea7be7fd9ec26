// The settings, with a tab for each page that this platform has. It opens on the first one, and what the
// player has chosen is on the disk when it has gone.
#pragma once

#include "ui/panels/tab_row.h"
#include "ui/windows/ui_window.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

struct SettingsWindowTabIcon : WrenholtWindowSimpleTabIcon {
    static constexpr Vec2 CELL_SIZE{278, 84};

    SettingsWindowTabIcon()
        : WrenholtWindowSimpleTabIcon("windows/QZSettingsWindowTabIcon.json", "SettingsWindowTabIcon",
                                      {.scaleFactor = {1.02f, 1.05f, 1.05f}, .resize = false}) {}
};

// There is no news of the makers.
using CompanyNewsTab = WindowPart;

class SettingsWindow : public UIWindow {
public:
    SettingsWindow()
        : UIWindow({.resourcePath = "windows/QZSettingsWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override { tabsPanel_.selectFirst(); }
    void onWindowRemoveFromScene() override;

    // Hidden, until its tab is chosen.
    template <class Page>
    WindowPart* addPage(std::string_view container);
    void showPage(const WindowTabData& tab);

    std::vector<std::unique_ptr<WindowPart>> pages_;
    TabRow<SettingsWindowTabIcon> tabsPanel_{*this, 5};
};

}  // namespace wrenholt
