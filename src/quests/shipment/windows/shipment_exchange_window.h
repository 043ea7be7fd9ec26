// The offers of the exchange post by departments, its level, and when its day begins anew.
//
// It is given the post as "target", and closes when that is gone.
#pragma once

#include "quests/shipment/windows/shipment_exchange_icon.h"
#include "ui/controls/countdown_text.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/panels/tab_row.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

struct WinTabExchangeIcon : WindowTabIcon {
    WinTabExchangeIcon() : WindowTabIcon("windows/WinExchangeTabIcon.json", "WinExchangeTabIcon") {}
};

class ShipmentExchangeWindow : public UIWindow {
public:
    ShipmentExchangeWindow()
        : UIWindow({.resourcePath = "windows/ExchangeWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override { countdown_.stop(); }

    ExchangePostBase* targetPost() const { return dynamic_cast<ExchangePostBase*>(target()); }
    void showOffers();
    int64_t secondsToNewDay();
    void upgrade();
    void customize();

    TabRow<WinTabExchangeIcon> tabs_{*this, 5};
    InfiniteScrollablePanel<ShipmentExchangeIcon> wndPanel_{
        *this, {.orientation = Orientation::Horizontal, .tableSize = {1, 4}, .itemsCellSize = {310, 500}}};
    CountdownText countdown_;
};

}  // namespace wrenholt
