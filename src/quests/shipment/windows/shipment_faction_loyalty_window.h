// The traders' factions, a page for each: how far the player has come with it, and what each level brings.
#pragma once

#include "quests/shipment/faction_item.h"
#include "ui/controls/progress_bar_base.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/panels/scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

// Lays out the loyalty window as panels within panels: one faction to a page, two of its levels
// side by side, and up to three advantages in a level. Each icon type is filled from its own data
// type and owns the panel of the next smaller one. The panels are built with their sizes here, but
// can show nothing until the methods in the .cpp attach them to anchors of the layout.
class LoyaltyAdvantageItemIcon : public GameItemIcon<FactionLevelAdvantageData> {
public:
    static constexpr std::string_view TEXT_COLOR_NORMAL = "#9F462E", TEXT_COLOR_LOCKED = "#B9A186";

    LoyaltyAdvantageItemIcon()
        : GameItemIcon("windows/ShipmentFactionAdvantageIcon.json", "ShipmentFactionAdvantageIcon") {}

private:
    void onRefresh() override;
};

class LoyaltyLevelItemIcon : public GameItemIcon<FactionLevelData> {
public:
    // The names are those of LoyaltyAdvantageItemIcon, but the normal colour is this card's own.
    // The locked one is the same in both classes and has to be changed in both to stay so.
    static constexpr std::string_view TEXT_COLOR_NORMAL = "#5F3E2E", TEXT_COLOR_LOCKED = "#B9A186";

    LoyaltyLevelItemIcon()
        : GameItemIcon("windows/ShipmentFactionLevelIcon.json", "ShipmentFactionLevelIcon") {}

private:
    void onRefresh() override;
    void showAdvantages();

    // Three rows of one column, so a level with more than three advantages would need another
    // layout.
    ScrollablePanel<LoyaltyAdvantageItemIcon> advantagesPanel_{
        *this, {.tableSize = {3, 1}, .itemsCellSize = {340, 76}, .panelCorrection = {0, 70}}};
};

class FactionItemIcon : public GameItemIcon<FactionItem> {
public:
    FactionItemIcon() : GameItemIcon("windows/ShipmentFactionItemIcon.json", "ShipmentFactionItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;

    // Two levels are in view and a scroll moves by one: after levels 1 and 2 come 2 and 3.
    InfiniteScrollablePanel<LoyaltyLevelItemIcon> levelsPanel_{*this,
                                                               {.orientation = Orientation::Horizontal,
                                                                .tableSize = {1, 2},
                                                                .itemsCellSize = {420, 280},
                                                                .scrollItemsCount = 1}};
    // Empty until initResourcesIcon has run.
    std::optional<ProgressBarBase> progressBar_;
};

class ShipmentFactionLoyaltyWindow : public UIWindow {
public:
    ShipmentFactionLoyaltyWindow()
        : UIWindow(
              {.resourcePath = "windows/ShipmentFactionLoyaltyWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    // Opens at the page of the "faction", if one is named.
    void initBeforeShow() override;
    void onRefreshWindow() override;

    ScrollablePanel<FactionItemIcon> factionsPanel_{*this,
                                                    {.tableSize = {1, 1}, .itemsCellSize = {1040, 560}}};
};

}  // namespace wrenholt
