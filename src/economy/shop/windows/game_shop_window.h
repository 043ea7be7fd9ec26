// The shop: a tab for each department, small ones for its sub-departments, and a row of cards.
//
//     GameShopManager::openShopWindow({{"department", "premium"}, {"sub_department", "coins"}});
//     GameShopManager::openShopWindow({{"itemName", "bench"}});   // or "itemID": finds it and points at it
//
// Without parameters it opens where the player left it.
#pragma once

#include "economy/shop/windows/game_shop_icon.h"
#include "ui/controls/point_arrow.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/panels/tab_row.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class GameShopWindow : public UIWindow {
public:
    GameShopWindow()
        : UIWindow({.resourcePath = "windows/QZShopWindow.json",
                    .soundOpen = Sounds::windowShopOpen,
                    .needPlaySoundClose = false}) {}

    // A name that no tab has changes nothing.
    void changeTabs(std::string_view department, std::string_view subDepartment);
    void accentOnItem(const ItemMeta& item);

    // For whoever points at something here. Null if it isn't in sight.
    WindowTabIcon* getWindowTabByName(std::string_view tabName) const { return tabs_.findTab(tabName); }
    WindowSubTabIcon* getSubTabByName(std::string_view tabName) const { return subTabs_.findTab(tabName); }
    GameShopIcon* getIconByMetaId(int id) const;
    bool allIconsLoaded() const { return items_.allIconsLoaded(); }

    static bool hasDiscount();

    bool hasBugReportButton = false;

private:
    void preinitWindowResources() override;
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowAddToScene() override;
    void onWindowRemoveFromScene() override;

    void selectTabs(std::string_view department, std::string_view subDepartment);
    void pointAt(const ItemMeta& item);
    void updateShopPanel();
    void updateLimit();
    void updateVipProgress();

    void showGoldWindow();
    void showHistory();
    void showPublisher();

    TabRow<> tabs_{*this, 6};
    SubTabControl<> subTabs_{*this, 3};
    InfiniteScrollablePanel<GameShopIcon> items_{*this,
                                                 {.orientation = Orientation::Horizontal,
                                                  .tableSize = {1, 4},
                                                  .itemsCellSize = {327, 660},
                                                  .deltaPosition = {1.34f, -110}}};
    bool isSelectingTabs_ = false;  // the row is filled once, when both are chosen
    bool isOnScene_ = false;

    const ItemMeta* itemToAccent_ = nullptr;
    PointArrow accentArrow_;
    CountdownText discountTimer_;
    ImageItem vipIcon_;
};

}  // namespace wrenholt
