// An entry of the shop for one item: what it costs the player now, whether he sees it, and what happens when
// he buys it.
//
//     if (ShopItem* bed = GameShopManager::instance().getShopItemByName("garden_bed")) bed->buy();
//
// It answers from the item's definition, and from what the player has done with the item, its state().
#pragma once

#include "economy/shop/ishop_item.h"
#include "economy/shop/shop_item_state.h"

namespace wrenholt {

class ShopItem : public IShopItem {
public:
    ShopItem(const ItemMeta& meta, ShopItemState& state) : IShopItem(meta), state_(&state) {}

    ShopItemState& state() const { return *state_; }

    // ---- What it is, and where it is listed ----
    std::string name() const override { return meta().itemName; }
    int id() const override { return meta().id; }
    std::string uniqItemID() const override { return "shop_item_" + std::to_string(id()); }
    std::string shopDepartment() const override { return meta().shopDepartment(); }
    std::string shopSubDepartment() const override { return meta().shopSubDepartment(); }
    int sortOrder() const override { return meta().sortOrder(); }
    int level() const override;
    bool isLevelEnough() const;
    bool isNew() const override { return meta().newItem(); }
    bool shoppable() const override { return meta().shoppable(); }

    // ---- Buying ----
    // Cheap goods are sold by the dozen.
    int64_t buyQuantity() const override;
    ResourceRequirements itemRequirements() const override;
    BuyInfo getBuyInfo(int64_t quantity = 1, BuyInfoType type = BuyInfoType::DEFAULT) const override;
    // He can pay for it or for its unlock, or has one in the shed.
    bool canBuy() const override;
    bool buy(ProcessActionWindow processActionWindow = ProcessActionWindow::yes,
             TryVideoCreate tryVideoCreate = TryVideoCreate::no) override;
    bool isFreeAfford() const override { return GameShopUtils::isFreeAfford(meta()); }
    bool paymentItem() const override { return meta().paymentItem(); }
    std::string paymentCost() const override;

    // ---- Limits ----
    int pseudoLimited() const override { return meta().pseudoLimited(); }
    int currentPseudoCount() const override { return state().currentPseudoCount(); }
    bool isLimitedByTime() const override { return state().isLimitedByTime(); }
    int64_t finishStatusNextBuyTime() const override { return state().finishStatusNextBuyTime(); }

    // ---- Is it seen? ----
    bool isAvailableForCurrentLocation() const override {
        return GameShopUtils::isAvailableForCurrentLocation(meta());
    }
    bool canViewInShopNow() const override;
    bool canViewNewItemInShopNow() const override;
    bool canShowOfferWindowNow() const override;
    bool forceWindowShowed() const override { return meta().forceWindowShowed(); }
    bool firstPlace() const override { return meta().firstPlace(); }

    // ---- As an offer ----
    bool isOffer() const override { return meta().isTimeOffer(); }
    bool isActiveOfferStatus() const override { return state().isActiveOfferStatus(); }
    int64_t finishStatusOfferTime() const override { return state().finishStatusOfferTime(); }
    OfferNews& news() override { return state(); }
    bool inActionList() const override { return meta().inActionList(); }
    OfferPanelType offerPanelType() const override {
        return static_cast<OfferPanelType>(meta().offerPanelType());
    }
    tessel::Json specialTooltipForObjects() const override { return meta().specialTooltipForObjects(); }
    bool needShopOpenButton() const override { return meta().needShopOpenButton(); }
    void openSpecificShopWindow() override;

    // ---- Videos and surveys ----
    bool canGetForAds() const override;
    bool canGetForSurvey() const override { return meta().canGetForSurvey(); }
    bool rvCostAvailable() const override;
    bool isAdvertisingSubscription() const override { return meta().isAdvertisingSubscription(); }
    std::vector<std::string> advertisingSubscriptionTriggers() const override;

    // ---- Texts and badges ----
    std::string textTitle() const override;
    std::string getTooltip() const override;
    std::string extraItemHelpText() const override;
    std::string topSalesKey() const override { return meta().topSalesKey(); }
    std::string topSalesLabel() const override { return meta().topSalesLabel(); }
    std::string vipSplash() const override;
    std::string saleSplash() const override;
    float saleOffer() const override;
    std::string saleOfferText() const override;
    bool showManyReward() const override { return meta().showManyReward(); }
    bool showVipReward() const override { return meta().showVipReward(); }
    bool woodPanelBack() const override { return meta().woodPanelBack(); }
    bool horizontalPanelText() const override { return meta().panelHorizontalText(); }

protected:
    // What entries of all kinds need to be seen.
    bool isOnOfferHere() const;

private:
    bool isOnOffer() const;
    bool isHidden() const;
    bool hasWhatItIsSoldFor() const;

    ShopItemState* state_;
    mutable bool isBeingAsked_ = false;
};

}  // namespace wrenholt
