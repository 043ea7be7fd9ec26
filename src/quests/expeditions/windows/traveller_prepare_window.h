// An "expedition" that is being prepared or is ready: its three orders, the points that they have brought,
// and the button that sends it on its way.
#pragma once

#include "quests/expeditions/windows/traveller_expedition_task_icon.h"
#include "ui/controls/progress_bar_base.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class TravellerPrepareWindow : public UIWindow {
public:
    TravellerPrepareWindow()
        : UIWindow({.resourcePath = "windows/TravellerPrepareWindow.json", .needPlaySoundClose = false}) {}

    void alignWindowPosition() override;
    // It gives nothing, and only flies from the pointer to the bar.
    RewardItem takePseudoTimeReward(int64_t travellerPreparePoints) const;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onStartClick();

    tessel::Handle<TravellerExpeditionWindowData> data_;
    std::optional<ProgressBarBase> progressBar_;
    TravellerRewardsPanel<TravellerExpeditionRewardIcon> rewards_{*this, 3, {86, 100}};
    InfiniteScrollablePanel<TravellerExpeditionTaskIcon> tasks_{
        *this, {.tableSize = {3, 1}, .itemsCellSize = {459, 154}, .scrollItemsCount = 1}};
};

}  // namespace wrenholt
