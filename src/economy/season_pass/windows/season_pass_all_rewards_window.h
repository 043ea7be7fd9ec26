// All that the season's track gives, one sum for each item, the golden ones first.
#pragma once

#include "economy/season_pass/season_pass_manager.h"
#include "economy/season_pass/windows/season_looks.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

// One reward with its sum. It holds its entry by value type, unlike the cards that are given an
// ItemMeta pointer, and reads the item through itemMeta, which must not be null.
class SeasonPassRewardsListItemIcon : public GameItemIcon<SeasonPassRewardsListItemData> {
public:
    SeasonPassRewardsListItemIcon()
        : GameItemIcon("windows/SeasonPassRewardsListItemIcon.json", "SeasonPassRewardsListItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onRemoveFromScene() override;
};

class SeasonPassAllRewardsWindow : public UIWindow {
public:
    SeasonPassAllRewardsWindow()
        : UIWindow({.resourcePath = "windows/SeasonPassAllRewardsWindow.json", .needPlaySoundClose = false}) {
    }

private:
    void initWindowResources() override;
    // The rewards are asked for anew at each refresh, so a reward taken meanwhile can lose its
    // button.
    void onRefreshWindow() override { rewardsList_.show(SeasonPassManager::instance().getAllRewardsData()); }

    // Ten cells of 286 by 286, in a table of {2, 5}.
    InfiniteScrollablePanel<SeasonPassRewardsListItemIcon> rewardsList_{*this,
                                                                        seasonList({2, 5}, {286, 286})};
};

}  // namespace wrenholt
