/*
 * Draws an offer of the exchange post with its price, and hands the exchange to the offer's
 * factory when the button is pressed. A refresh sorts the offer into open, at its limit, or short
 * of a level, and only an open one gets its price and today's count filled in. The price goes to
 * one of two panels, by the number of ingredients. The press checks today's count and the missing
 * resources itself, as the button stays visible when either stands in the way.
 */
#include "quests/shipment/windows/shipment_exchange_icon.h"

#include "core/data/number_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "core/startup/shortcuts.h"
#include "economy/shop/enough_resource_info_helper.h"
#include "economy/vip/vip_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {

// A price may come as a negative quantity, so its sign is dropped: -50 is shown as "/50". Holding
// 49 then gives the red text, and 50 the green one.
void ExchangePriceSmallItemIcon::onRefresh() {
    const int64_t held = data().currentQuantity(), required = std::abs(data().requiredQuantity());
    loadImage(data().iconBundleUrl());
    setItemTooltip(imageHolder(), *data().itemMeta);
    getTextField("TextRequired")->setText("/" + NumberHelper::formatToShortForm(required));
    const auto count = getTextField("TextCount");
    count->setText(NumberHelper::formatToShortForm(held));
    count->setColor(held < required ? NOT_ENOUGH_TEXT_COLOR : ENOUGH_TEXT_COLOR);
}

void ShipmentExchangeIcon::initResourcesIcon() {
    setImageHolder(getChild("ImageAnchor"));
    setupButton("ButtonExchange", &ShipmentExchangeIcon::exchange, localized("btnExchange"),
                {.slowTaps = true});
    getTextField("TextLimit")->setText(localized("limit_text_storage"));
    getTextField("TextExchangeLimit")->setText(localized("exchangesCompletedToday"));
    priceSmallIconsPanel_.attachPanel(getChild("PanelPriceAnchorMulti"));
    priceBigIconsPanel_.attachPanel(getChild("PanelPriceAnchorSingle"));
}

// Nothing that stays is hidden on the way, or a refresh would take the button from under the finger.
void ShipmentExchangeIcon::onRefresh() {
    const ExchangeItem& offer = data();
    // The player's level goes before everything else: an offer that lacks it is never marked as at
    // its limit, even when it is.
    const bool isAtLimit = !offer.lacksUserLevel() && offer.isObjectLimitReached();
    const bool isOpen = !offer.lacksUserLevel() && !isAtLimit && !offer.lacksFactoryLevel();
    loadImage(offer.iconBundleUrl());
    // Both directions are needed, as the same icon may be refreshed from a closed offer to an open
    // one.
    isOpen ? imageItem().view()->deleteGreyFilter() : imageItem().view()->applyGreyFilter();
    setItemTooltip(imageHolder(), *offer.itemMeta);
    getTextField("TextItemName")->setText(offer.description());

    getChild("IconLock")->setActive(!isOpen);
    getChild("PlaqueLimit")->setActive(isAtLimit);
    getChild("PlaqueLevelAccess")->setActive(!isOpen && !isAtLimit);
    getChild("PlaquePricing")->setActive(isOpen);
    getChild("ButtonExchange")->setActive(isOpen);
    getChild("PlaqueExchangeLimitOver")->setActive(isOpen && !offer.isUnlimited);
    // An offer that lacks both levels names the player's level first, and the factory's only after
    // that one is reached.
    if (offer.lacksUserLevel()) return showLevel("need_level", offer.userLevel);
    if (!isOpen) return showLevel("exchangeNotEnoughFactoryLevel", offer.factoryLevel);
    showPrice();
    showExchangesOfToday();
}

void ShipmentExchangeIcon::showLevel(std::string_view textKey, int level) {
    getTextField("TextDescription")->setText(localized(textKey));
    getTextField("TextLevel")->setText(std::to_string(level));
}

// Two or more ingredients go to the row of small icons, one or none to the single big one. Just
// the panel that is turned on is filled; the hidden one keeps what it had.
void ShipmentExchangeIcon::showPrice() {
    const std::vector<RewardItem>& ingredients = data().ingredients.rewards;
    const std::vector<RewardItemData> lines(ingredients.begin(), ingredients.end());
    getChild("PanelPriceAnchorMulti")->setActive(lines.size() > 1);
    getChild("PanelPriceAnchorSingle")->setActive(lines.size() <= 1);
    lines.size() > 1 ? priceSmallIconsPanel_.show(lines) : priceBigIconsPanel_.show(lines);
}

// Runs for unlimited offers too, whose plaque onRefresh has already hidden. An offer with 2 of 5
// exchanges done passes 2 and 5 to the text, and "BackOver" replaces "Back" once the day is used
// up.
void ShipmentExchangeIcon::showExchangesOfToday() {
    const ExchangeItem& offer = data();
    getChild("Back")->setActive(!offer.isUsedUpForToday());
    getChild("BackOver")->setActive(offer.isUsedUpForToday());
    getTextField("TextExchangeCount")
        ->setText(tessel::formatText(localized("quantity_n_slash_m"), offer.exchangesCompleted,
                                     offer.exchangesMax));
    setTooltip(
        getChild("PlaqueExchangeLimitOver"),
        tessel::formatText(localized("exchangeCountTooltip"), VipManager::instance().additionalExchanges()),
        {Align::LowerLeft, 0.3f});
}

void ShipmentExchangeIcon::exchange() {
    const ExchangeItem offer = data();  // the command refreshes the list
    if (!offer.factory) return;
    // Asked before the ingredients, so that nobody is sent to gather resources for an offer that
    // is used up today.
    if (offer.isUsedUpForToday()) return MessageBoxUtil::showMessage(localized("exchangesWasted"));
    if (!offer.ingredients.errors.empty())
        return EnoughResourceInfoHelper::showResWindow(offer.ingredients.errors,
                                                       EnoughResourceInfoHelperType::TYPE_RES);
    // The places are read before onBuyComplete, which may redraw the icons. The price starts at
    // the anchor of the single panel, whichever of the two is shown.
    const Vec3 price = getChild("PanelPriceAnchorSingle")->getWorldPosition(), product = imageGlobalPos();
    const float scale = GameContext::resolutionProvider->scaleFactor();
    // The first set of parameters moves the price, the second the product, in opposite directions
    // along y. The price goes 30 units times the scale, so 45 at a scale of 1.5, and shrinks from
    // 50 to 40, while the product grows from 100 to 128.
    offer.factory->onBuyComplete(offer.itemMeta->id,
                                 {.startPoint = price,
                                  .endPoint = price - Vec3(0, 30 * scale, 0),
                                  .startSize = Size{50, 50},
                                  .endSize = Size{40, 40},
                                  .screenDrop = true,
                                  .visualizeNegative = true,
                                  .duration = 0.3f},
                                 {.startPoint = product,
                                  .endPoint = product + Vec3(0, 60, 0),
                                  .startSize = Size{100, 100},
                                  .endSize = Size{128, 128},
                                  .screenDrop = true,
                                  .visualizeNegative = true});
}

}  // namespace wrenholt
