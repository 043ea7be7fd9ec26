/*
 * Shows one requirement as owned against required, with a mark when there is enough and a buy
 * button when there isn't. Each refresh builds a new ShopItem from the reward's data, and both
 * showPrice() and the button's buy() work on it, so a refresh has to come before either.
 */
#include "quests/locations/boat/windows/required_at_location_item_icon.h"

#include "core/data/number_helper.h"
#include "economy/shop/game_shop_manager.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

void RequiredAtLocationItemIcon::initResourcesIcon() {
    setImageHolder(getChild("ItemImageAnchor"));
    ButtonHelper::setupPremiumButton(getChild("BuyButton"), this, &RequiredAtLocationItemIcon::buy, 0,
                                     BUY_BUTTON_ICON_SIZE);
}

void RequiredAtLocationItemIcon::onRefresh() {
    const int64_t owned = data().currentQuantity();
    // The amount may be stored as a negative cost: -12 counts as 12 required.
    const int64_t required = std::abs(static_cast<int64_t>(data().requiredQuantity));
    shopItem_ = GameShopManager::instance().createShopItem(*data().meta);
    // Both quantities are set before showPrice() asks the shop item what to buy and for how much.
    shopItem_->currentQuantity = owned;
    shopItem_->requiredQuantity = required;

    loadImage(shopItem_->iconBundleUrl(), ITEM_IMAGE_SIZE);
    setItemTooltip(imageHolder(), *data().meta, {Align::LowerLeft, TOOLTIP_DELAY});
    const bool isEnough = owned >= required;
    // Colours only the owned part: green from the required number on, red below it.
    getTextField("RequiredQuantityText")
        ->setText(fmt::format("<color={}>{}</color><size=42>/{}</size>", isEnough ? GREEN_COLOR : RED_COLOR,
                              NumberHelper::formatToShortForm(owned),
                              NumberHelper::formatToShortForm(required)));
    getChild("DoneIcon")->setActive(isEnough);
    // Hidden first, because showPrice() returns early when there is no suitable price, and the
    // button could otherwise remain from an earlier refresh.
    getChild("BuyButton")->setActive(false);
    if (!isEnough && shopItem_->shoppable()) showPrice();
}

void RequiredAtLocationItemIcon::showPrice() {
    const BuyInfo info = shopItem_->getBuyInfo(shopItem_->buyQuantity());
    const RewardItem* price = info.itemRequirements.getFirstMoneyCost();
    // The button is offered for premium currency only. An item whose first money cost is in
    // another currency, or that has none, shows no button.
    if (!price || price->meta->itemName != ResourceNames::PREMIUM_CURRENCY) return;
    ButtonHelper::setupButtonLabel(getChild("BuyButton"),
                                   tessel::numberText(std::abs(price->requiredQuantity)));
    getChild("BuyButton")->setActive(true);
}

}  // namespace wrenholt
