/*
 * Writes an offer's price on its buy button, either in words or beside a currency picture, and the
 * old price during a sale. Each call of show() switches between the two panels, so one tag can
 * serve changing prices.
 */
#include "economy/offers/windows/offer_price_tag.h"

#include "core/localization/language_helper.h"
#include "economy/shop/ishop_item.h"

namespace wrenholt {

OfferPriceTag::OfferPriceTag(const Ref<IJXObject>& button)
    : button_(button),
      inWords_(button->getChild("ButtonBuyTextPanel"), 3),
      withIcon_(button->getChild("ButtonBuyForCurrencyTextPanel"), 2),
      oldPrice_(button->getChild("SplashTextPanel"), 2) {}

void OfferPriceTag::show(const IShopItem& offer, float quantity, const std::string& iconPath) {
    inWords_.setActive(iconPath.empty());
    withIcon_.setActive(!iconPath.empty());
    currencyIcon_.show(iconPath, button_->getChild("CurrencyIconAnchor"), CURRENCY_ICON_SIZE);
    if (iconPath.empty())
        inWords_.setText(LanguageHelper::priceInWords(quantity));
    else
        withIcon_.setText(LanguageHelper::getSplittedCurrency(quantity));
    // The splash needs both a sale text and an old price above 0. The old price is written
    // regardless, but stays hidden otherwise.
    button_->getChild("OldPriceSplashPanel")
        ->setActive(!offer.saleOfferText().empty() && offer.saleOffer() > 0);
    oldPrice_.setText(LanguageHelper::getSplittedCurrency(offer.saleOffer()));
}

}  // namespace wrenholt
