// What the windows of offers have in common: the entry that they are opened with as "shopItem", the ways in
// which it can be paid for, and what a tap on each of them does. A window only says how they look.
//
// It closes when its entry is gone. The OfferShowManager knows of it as long as it is seen.
#pragma once

#include "display/tweens/effect_animations.h"
#include "economy/shop/ishop_item.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class OfferWindow : public UIWindow {
protected:
    struct Price {
        float quantity = 0;
        std::string iconPath = {};  // without one, the store's currency is named in words
    };
    struct Ways {
        std::optional<Price> price = {};
        bool isFree = false;
        Ref<IJXObject> adButton = {};  // "RVMonetizationButton" or "VideoButton", ready but for its place
    };

    explicit OfferWindow(std::string resourcePath, const char* rvButtonName = "RVMonetizationButton");

    // Only while there is one, as in the hooks below.
    IShopItem& offer() const { return *shopItem_; }
    bool isLastChance() const { return offer().news().lastChanceToBuy; }

    virtual void initOffer() = 0;     // each time it is opened
    virtual void refreshOffer() = 0;  // whenever something has changed
    virtual void onBoughtForAds() {}

    Ways setupWaysToPay();
    // Shows "BuyButton" or "GetFreeButton" as they say. Two buttons stand side by side around this place.
    void placeButtons(const Ways& ways, float x) const;
    // Until the window goes.
    void turn(const Ref<IJXObject>& rays, RotateDirection direction = RotateDirection::POSITIVE);
    // It is the end of the last chance.
    void closeHandler();
    void onBuyButtonHandler();
    // Under which its videos and surveys are asked for.
    std::string trigger() const;
    std::function<void()> refresher();

private:
    void initBeforeShow() final;
    void onRefreshWindow() final;
    void onWindowRemoveFromScene() final;

    std::optional<Price> premiumPrice() const;
    Ref<IJXObject> updateAdButton();
    Ref<IJXObject> updateRVMonetizationButton();
    Ref<IJXObject> updateVideoButton();
    void onViewAdHandler();
    void onGetItemForAdsHandler();

    const char* rvButtonName_;
    tessel::Handle<IShopItem> shopItem_;
    std::string uniqItemID_;
    std::vector<Ref<IJXObject>> turning_;
};

}  // namespace wrenholt
