// One offer: its picture, what it gives, its price, and the time that is left. When that is over it stays as
// the player's last chance. "windowType", an OfferWindowType, chooses its colours; a CustomItem tells what it
// will bring day by day in place of the list.
#pragma once

#include "economy/offers/windows/offer_price_tag.h"
#include "economy/offers/windows/offer_reward_icons.h"
#include "economy/offers/windows/offer_window.h"
#include "ui/controls/countdown_text.h"
#include "ui/panels/infinite_scrollable_panel.h"

namespace wrenholt {

class OfferActionWindowBase final : public OfferWindow {
public:
    OfferActionWindowBase() : OfferWindow("windows/QZOfferActionWindowBase.json") {}

private:
    static constexpr int REWARD_PANEL_BORDERS = 4;
    static constexpr int REWARDS_LIST_ITEMS_COLUMNS = 4;
    static constexpr Vec2 REWARDS_LIST_ITEM_CELL_SIZE{248, 286};
    static constexpr Size OFFER_ITEM_SIZE{230, 230};

    void initWindowResources() override;
    void initOffer() override;
    void refreshOffer() override;
    void onBoughtForAds() override { closeWindow(); }

    void showRewards();
    void setupWindowType(OfferWindowType type);
    void setupCustomItem();
    void showTimeLeft();

    void setupBuyButton();
    void showLabels(const Ref<IJXObject>& button, std::string_view vipPanel, std::string_view discountPanel);
    void updateSurveyButtons();
    void onBuyItemForSurveryHandler();

    InfiniteScrollablePanel<OfferActionWindowBaseIcon> offerRewardsPanel_{
        *this,
        {.orientation = Orientation::Horizontal,
         .tableSize = {1, REWARDS_LIST_ITEMS_COLUMNS},
         .itemsCellSize = REWARDS_LIST_ITEM_CELL_SIZE,
         .scrollItemsCount = 1,
         .centerByOrientation = true}};
    std::optional<OfferPriceTag> price_;
    CountdownText timer_;
    ImageItem offerItemIcon_;
    float defaultButtonPositionX_ = 0;
};

}  // namespace wrenholt
