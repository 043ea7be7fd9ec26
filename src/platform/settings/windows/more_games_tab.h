// The page of the settings with other games: a banner for each, with what the player gets for trying it.
#pragma once

#include "economy/offers/promotions/game_promo_manager.h"
#include "platform/settings/windows/list_tab.h"
#include "ui/icons/reward_icon_base.h"
#include "ui/panels/infinite_scrollable_panel.h"

namespace wrenholt {

class PromoWindowRewardIcon : public RewardIconBase {
public:
    PromoWindowRewardIcon()
        : RewardIconBase("windows/QZPromoWindowRewardIcon.json", "PromoWindowRewardIcon",
                         {.imageSize = {85, 85}, .shortNumbersFormat = true}) {}

private:
    // A quantity of "5" becomes "+5 ", with the blank kept at the end.
    std::string getRequiredQuantityText(const std::string& number) const override {
        return "+" + number + " ";
    }
};

class OtherGameItemIcon : public GameItemIcon<PromoData> {
public:
    // Read by ListTab::showRows as the size of every row, so it has to agree with the row's
    // layout.
    static constexpr Vec2 CELL_SIZE{1382, 487};

    OtherGameItemIcon() : GameItemIcon("windows/QZOtherGameItemIcon.json", "OtherGameItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void play();

    // Built with the row, but attached to its anchor only in initResourcesIcon, when the layout's
    // children can be fetched.
    InfiniteScrollablePanel<PromoWindowRewardIcon> offerRewardsPanel_{
        *this,
        {.orientation = Orientation::Horizontal, .itemsCellSize = {300, 300}, .centerByOrientation = true}};
};

class MoreGamesTab : public ListTab<OtherGameItemIcon> {
public:
    using ListTab::ListTab;

private:
    // The list is shown on refresh and not in initResources, so games that arrive later still get
    // their rows.
    void onRefresh() override;
};

}  // namespace wrenholt
