#include "economy/offers/windows/offer_price_tag.h"

#include "core/localization/language_helper.h"
#include "economy/payments/purchase_steps.h"
#include "economy/shop/ishop_item.h"

namespace wrenholt {

OfferPriceTag::OfferPriceTag(const Ref<IJXObject>& button)
    : button_(button),
      inWords_(button->getChild("ButtonBuyTextPanel"), 3),
      withIcon_(button->getChild("ButtonBuyForCurrencyTextPanel"), 2),
      oldPrice_(button->getChild("SplashTextPanel"), 2) {}

void OfferPriceTag::show(const IShopItem& offer, float quantity, const std::string& iconPath) {
    const auto [whole, fraction] = LanguageHelper::getSplittedCurrency(quantity);
    inWords_.setActive(iconPath.empty());
    withIcon_.setActive(!iconPath.empty());
    currencyIcon_.show(iconPath, button_->getChild("CurrencyIconAnchor"), CURRENCY_ICON_SIZE);
    if (iconPath.empty()) {
        const auto forms = GameContext::apiManager->payments()->currencyForms();
        inWords_.setText(
            {whole, fraction, " " + LanguageHelper::getPluralForm(static_cast<int64_t>(quantity), forms)});
    } else {
        withIcon_.setText({whole, fraction});
    }
    button_->getChild("OldPriceSplashPanel")
        ->setActive(!offer.saleOfferText().empty() && offer.saleOffer() > 0);
    oldPrice_.setText(LanguageHelper::getSplittedCurrency(offer.saleOffer()));
}

}  // namespace wrenholt
