// The relics of a set that aren't locked, one on each page, where they are restored.
//
//     "supportItem"    the set, a RelicWindowSupportItem
//     "craftItem"      the RelicItem whose page is shown first
#pragma once

#include "economy/relics/windows/relic_craft_window_icon.h"
#include "economy/relics/windows/relics_accent.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class RelicsCraftWindow : public UIWindow {
public:
    RelicsCraftWindow()
        : UIWindow({.resourcePath = "windows/RelicsCraftWindow.json", .needPlaySoundClose = false}) {}

    static void show(const RelicWindowSupportItem& set, const RelicItem& relic);

    void accentOnCloseAndLock();
    void resetAccentOnClose() { accent_.reset(); }

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override { panelRelics_.show(getItemsData()); }
    void onWindowRemoveFromScene() override { resetAccentOnClose(); }

    std::vector<RelicWindowIconData> getItemsData() const;
    void scrollToRelic(const RelicItem& searchItem);
    void onHelpClickHandler();

    RelicWindowSupportItem supportItem_;
    ScrollablePanel<RelicCraftWindowIcon> panelRelics_{
        *this, {.tableSize = {1, 1}, .itemsCellSize = {788.4f, 491.5f}}};
    RelicsAccent accent_{"RelicsTutorCraftWindowPointArrow"};
};

}  // namespace wrenholt
