// What the boat carries, and what the buildings of a location, its "location" by id, still need. What the
// player plans on that second page becomes commands when he leaves it, whichever way.
//
// Where all locations share one barn, only the second page is left, as a help.
#pragma once

#include "quests/locations/boat/windows/loaded_products_tabs.h"
#include "ui/controls/progress_bar_base.h"
#include "ui/panels/tab_row.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class WindowCargoTabIcon : public WrenholtWindowSimpleTabIcon {
public:
    static constexpr Vec2 CELL_SIZE{247, 61};

    WindowCargoTabIcon()
        : WrenholtWindowSimpleTabIcon("windows/WindowCargoTabIcon.json", "WindowCargoTabIcon",
                                      {.scaleFactor = {1.03f, 1.01f, 1.03f}, .resize = false}) {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
};

class LoadedProductsBoatWindow : public UIWindow {
public:
    LoadedProductsBoatWindow()
        : UIWindow({.resourcePath = "windows/LoadedProductsBoatWindow.json", .needPlaySoundClose = false}) {}

    void closeWindow(const Ref<IJXObject>& caller = nullptr) override;

private:
    enum class Page { hold, materials };

    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override { onWeightChanged(); }
    void onWindowAddToScene() override;
    void onWindowRemoveFromScene() override;

    static std::string getMeterialsTabLockedText();
    void showPage();
    void onWeightChanged();

    int openedForLocationID_ = -1;
    TabRow<WindowCargoTabIcon> tabs_{*this, 2};
    std::optional<LoadedProductsAllTab> allTab_;
    std::optional<LoadedProductsBuildingsTab> buildingMaterialsTab_;
    std::optional<ProgressBarBase> progressBarCargo_;
};

}  // namespace wrenholt
