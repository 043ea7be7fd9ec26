// Somebody presents the "seasonModel": that it has begun, that it is over, or how long it is awaited. It
// waits until no other window is open.
#pragma once

#include "economy/season_pass/windows/season_looks.h"
#include "quests/tasks/windows/promo_windows.h"

namespace wrenholt {

class SeasonPassPromoWindow : public PromoWindowBase {
public:
    SeasonPassPromoWindow() : PromoWindowBase("windows/QZSeasonPassPromoWindow.json") {
        settings_.windowDisplayPriority = WindowsPriorities::Offers;
    }

private:
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override { timer_.stop(); }
    void onPlayButtonClick() override;

    tessel::Handle<SeasonModel> seasonModel_;
    DeadlineWatch timer_;
};

}  // namespace wrenholt
