// The player's network has a farm already, and he chooses with which one to go on. It is opened with "farms",
// a vector of FarmInfo, and runs the onSelect of one of them; or, if it is closed without a choice,
// "onCancel".
#pragma once

#include "platform/login/server_auth.h"
#include "ui/panels/scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class SelectFarmWindowIcon : public GameItemIcon<FarmInfo> {
public:
    SelectFarmWindowIcon() : GameItemIcon("windows/SelectFarmWindowIcon.json", "SelectFarmWindowIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void showExperience();
    void play();
};

class SelectFarmWindow : public UIWindow {
public:
    SelectFarmWindow()
        : UIWindow({.resourcePath = "windows/SelectFarmWindow.json", .needPlaySoundClose = false}) {}

    // Only the first choice counts.
    void choose(FarmInfo farm);

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onWindowRemoveFromScene() override;

    ScrollablePanel<SelectFarmWindowIcon> farmsPanel_{
        *this, {.tableSize = {1, 2}, .itemsCellSize = {319, 364}, .panelCorrection = {-160, 0}}};
    std::function<void()> onCancel_;
    bool isDecided_ = false;
};

}  // namespace wrenholt
