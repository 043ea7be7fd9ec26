// The piggy bank is an offer of the shop that holds energy. The server fills it; from its
// `bankMinValueToBuy` on it can be bought, and gives what it holds.
#pragma once

#include "economy/offers/windows/offer_price_tag.h"
#include "economy/offers/windows/offer_window.h"

namespace wrenholt {

class PiggyBankOfferActionWindow final : public OfferWindow {
public:
    PiggyBankOfferActionWindow() : OfferWindow("windows/QZPiggyBankOfferActionWindow.json", "RvButton") {}

private:
    static constexpr Size BANK_ICON_SIZE{306, 459};
    static constexpr std::string_view BANK_ICON_EMPTY = "energy_pack2", BANK_ICON_BUYABLE = "energy_pack3",
                                      BANK_ICON_FULL = "energy_pack4";

    void initWindowResources() override;
    void initOffer() override;
    void refreshOffer() override;
    void onBoughtForAds() override { closeWindow(); }
    void showBank(std::string_view textKey, std::string_view pictureItem);

    std::optional<OfferPriceTag> price_;
    ImageItem bankIcon_;
    float defaultButtonPositionX_ = 0;
};

class PiggyBankOfferHowToUseActionWindow : public UIWindow {
public:
    PiggyBankOfferHowToUseActionWindow()
        : UIWindow({.resourcePath = "windows/QZPiggyBankOfferHowToUseWindow.json",
                    .needPlaySoundClose = false,
                    .needCloseWindowOnShadowClick = true}) {}

private:
    void initWindowResources() override;
};

}  // namespace wrenholt
