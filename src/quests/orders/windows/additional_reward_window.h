// Explains an order's timed extras, and closes when they are over. It is given "additionalRewards", a list of
// OrderRewardsInfo, and as "additionalRewardsTimerData" the milliseconds that are left.
#pragma once

#include "quests/orders/windows/order_icons.h"
#include "ui/panels/resizable_scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class AdditionalRewardWindow : public UIWindow {
public:
    AdditionalRewardWindow()
        : UIWindow({.resourcePath = "windows/QZAdditionalRewardWindow.json", .needPlaySoundClose = false}) {}

    void closeWindow(const Ref<IJXObject>& caller = nullptr) override;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;

    ResizableScrollablePanel<OrderDetailRewardItemIcon> additionalRewardsList_{
        *this, {.tableSize = {1, 2}, .itemsCellSize = {216, 95}, .centerByX = true}};
    EntityTick additionalRewardTimer_{[this] { closeWindow(); }, "AdditionalRewardWindowTimerID"};
};

}  // namespace wrenholt
