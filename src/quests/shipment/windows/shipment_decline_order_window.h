// Sends a trader away without his goods, for trade coins or for some of his faction's loyalty.
//
// It is given the id of the order as "order", and closes when that is gone.
#pragma once

#include "ui/controls/progress_bar_base.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class ShipmentOrderItem;

class ShipmentDeclineOrderWindow : public UIWindow {
public:
    ShipmentDeclineOrderWindow()
        : UIWindow({.resourcePath = "windows/ShipmentDeclineOrderWindow.json", .needPlaySoundClose = false}) {
    }

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override { isPayingLoyalty_ = false; }

    const ShipmentOrderItem* order() const;
    void declineByCoins();
    void declineByLoyalty();
    void finishDeclineByLoyalty();

    std::optional<ProgressBarBase> loyaltyProgressBar_, coinsProgressBar_;
    ImageItem traderImage_;
    int orderID_ = -1;
    bool isPayingLoyalty_ = false;  // the bar runs down, and then the order is declined
};

}  // namespace wrenholt
