// The draftsman's workshop from within: what he can research or, while he is at it, how far he has come.
//
//     "target"              the workshop
//     "executedForClass"    the name of a research to point at
#pragma once

#include "objects/draftsman/windows/draftsman_craft_icon.h"
#include "objects/draftsman/windows/draftsman_progress_wind_part.h"
#include "objects/draftsman/windows/win_draftsman_tab_icon.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/panels/tab_row.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

// Holds the factory, the progress part and two panels, and lets the refresh decide which of them
// is seen. The tab row steers the recipe panel through onTabChanged(), and both take their data
// from factory_.
class FactoryDraftsmanWindow : public UIWindow {
public:
    static constexpr const char *TAB_ICON_NAME_ALL = "all", *TAB_ICON_NAME_DECOR = "decor",
                                *TAB_ICON_NAME_RECIPE = "recipe";
    static constexpr float TAB_ITEM_WIDTH = 112, TAB_ITEM_HEIGHT = 94;
    static constexpr float TAB_ITEM_CORRECT_X = -167, TAB_ITEM_CORRECT_Y = 0;
    static constexpr float RECIPE_ITEM_WIDTH = 915, RECIPE_ITEM_HEIGHT = 249;
    static constexpr float RECIPE_ITEM_CORRECT_X = 0, RECIPE_ITEM_CORRECT_Y = 5;

    FactoryDraftsmanWindow()
        : UIWindow({.resourcePath = "windows/DraftsmanWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowAddToScene() override;

    FactoryBase::Recipes getItemsData() const;
    void reloadTabs();
    void onTabChanged();
    void accentOnItem(const ItemMeta& itemMeta);
    void onUpgradeButtonClick();
    void onBrushHandler();

    // Set anew at each opening, and empty if the target is no FactoryDraftsman, so methods test it
    // before use.
    tessel::Handle<FactoryDraftsman> factory_;
    // Empty until initWindowResources() has run, since the part needs a child of the loaded
    // window.
    std::optional<DraftsmanProgressWindPart> progressWindPart_;
    // Four cells of 112 make a row 448 wide. Three hold tabs and the fourth gets empty data.
    TabRow<WinDraftsmanTabIcon> panelTabs_{*this,
                                           {.tableSize = {1, 4},
                                            .itemsCellSize = {TAB_ITEM_WIDTH, TAB_ITEM_HEIGHT},
                                            .panelCorrection = {TAB_ITEM_CORRECT_X, TAB_ITEM_CORRECT_Y}}};
    // Two cards are seen at a time, one above the other: 2 * 249 gives 498 in height, before the 5
    // of deltaPosition.
    InfiniteScrollablePanel<DraftsmanCraftIcon> panelRecipes_{
        *this,
        {.tableSize = {2, 1},
         .itemsCellSize = {RECIPE_ITEM_WIDTH, RECIPE_ITEM_HEIGHT},
         .deltaPosition = {RECIPE_ITEM_CORRECT_X, RECIPE_ITEM_CORRECT_Y}}};
};

}  // namespace wrenholt
