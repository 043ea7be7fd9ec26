// Who has had the best season of one rating, and the player's own best. It is opened with the "rate_key".
#pragma once

#include "social/ratings/windows/rate_item_icon.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/full_screen_frame.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class BestSeasonRateWindow : public UIWindow {
public:
    BestSeasonRateWindow()
        : UIWindow({.resourcePath = "windows/BestSeasonRateWindow.json", .needPlaySoundClose = false}) {}

    void alignWindowPosition() override;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;

    RateItem* rateItem_ = nullptr;
    FullScreenFrame frame_;
    InfiniteScrollablePanel<BestSeasonRateUserItemIcon> topUsersList_{
        *this, {.tableSize = {4, 1}, .itemsCellSize = {760, 100}, .centerByOrientation = true}};
};

}  // namespace wrenholt
