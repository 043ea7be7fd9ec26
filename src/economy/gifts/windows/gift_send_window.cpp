/*
 * Lets the player set how many of one item go into a parcel and send it to a friend. The chosen
 * quantity is the central state: choose() changes it and redraws stock, missing amount, price and
 * mail value from it. What the storage lacks can be bought here, and the parcel is refused until
 * nothing is missing. The item itself comes from the window's parameters at each call, so nothing
 * has to be kept in step with it.
 */
#include "economy/gifts/windows/gift_send_window.h"

#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "economy/gifts/gift_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/storage/storage_manager.h"
#include "objects/model/item_meta.h"
#include "tessel/data/format.h"

namespace wrenholt {

static constexpr HintSettings PARCEL_HINT = {Align::UpperLeft, 0.3f};

void GiftSendWindow::initWindowResources() {
    initRecipients("uiSendMailWindowTitle");
    getTextField("LimitGiftsQuantityText")->setText("0");
    getTextField("GiftValueLabel")->setText(localized("uiParcelValue"));
    setupButton("RemoveGiftItemButton", &GiftSendWindow::minusButtonHandler, {}, {.quickTaps = true});
    setupButton("AddGiftItemButton", &GiftSendWindow::plusButtonHandler, {}, {.quickTaps = true});
    // The bar needs its panel, so it can be built only now. showMailValue() dereferences it
    // unchecked and therefore must not run before this.
    usedValue_.emplace(getChild("ParcelWeightPanel"));
}

const ItemMeta* GiftSendWindow::giftItem() const {
    // orNone() returns a reference, so the result is not null even without the parameter, and the
    // methods here dereference it without a test.
    return &ItemMeta::orNone(parameters().get<const ItemMeta*>("giftedItem"));
}

void GiftSendWindow::initBeforeShow() {
    const ItemMeta& item = *giftItem();
    const std::string content =
        item.showContentTooltip()
            ? GameShopUtils::getContentTooltip(GameShopUtils::getResourceRequirements(item))
            : "";
    getTextField("GiftNameText")->setText(item.description);
    giftedItemIcon_.show(ResourcePaths::getUrlById(item.id), getChild("GiftAnchor"), {150, 150});
    setTooltip(getChild("GiftAnchor"), item.description + content + "\n" + item.descriptionText, PARCEL_HINT);
    sendQuantity_ = 1;
    resetRecipients();
}

int64_t GiftSendWindow::purchaseQuantity() const {
    // What the storage lacks: sending 5 with 3 in stock gives 2, and with 9 in stock the
    // difference of -4 is raised to 0.
    return std::max<int64_t>(sendQuantity_ - StorageManager::instance().getItemQuantity(giftItem()->id), 0);
}

int64_t GiftSendWindow::purchasePrice() const {
    return GameShopUtils::getPremiumCurrencyCost(*giftItem()) * purchaseQuantity();
}

// Somebody may have left the circle while he was packing.
void GiftSendWindow::onRefreshWindow() {
    updateItemMailsUI();
    updateFriendsList();
}

void GiftSendWindow::updateItemMailsUI() {
    const ItemMeta& item = *giftItem();
    const Ref<IJXObject> buy = getChild("BuyAdditionalResourcesButton");
    // With nothing missing the price is 0, which hides the button. An item that is not for sale
    // hides it too, however many are lacking.
    buy->setActive(purchasePrice() >= 1 && item.shoppable());
    ButtonHelper::setupPremiumButton(buy, this, &GiftSendWindow::onBuyClickHandler,
                                     static_cast<float>(purchasePrice()));
    getTextField("BuyLabel")
        ->setText(tessel::formatText(localized("uiParcelBuyMissing"), purchaseQuantity()));
    const int64_t stock = StorageManager::instance().getItemQuantity(item.id);
    // Exactly one of the two panels is visible. The one for an empty stock shows the fixed "0" set
    // when the window was built.
    getChild("LimitGiftsQuantityPanel")->setActive(stock < 1);
    getChild("GiftsQuantityPanel")->setActive(stock >= 1);
    getTextField("GiftsQuantityText")->setText(std::to_string(stock));
    getTextField("SendGiftQuantityText")->setText(fmt::format("x{}", sendQuantity_));
    getTextField("GiftValueText")->setText(std::to_string(GiftManager::itemMailCost(item, sendQuantity_)));
    showMailValue();
}

void GiftSendWindow::showMailValue() {
    const int64_t used = GiftManager::instance().currentMailCount, limit = GiftManager::maxMailsCount();
    const std::string share = fmt::format("{}/{}", used, limit);
    // Only the bar is capped, the text is not: 12 used of 10 fills the bar and reads "12/10".
    usedValue_->init(std::min(used, limit), limit);
    usedValue_->setText(share);
    setTooltip(usedValue_->resource(), localized("uiSendMailProgress") + share, PARCEL_HINT);
    getTextField("DescriptionText")->setText(fmt::format("{} {}", localized("uiCostMailTitle"), limit));
}

void GiftSendWindow::choose(int quantity) {
    // Zero can be chosen, though onSendGift() refuses it. There is no upper bound either; going
    // beyond the stock makes the surplus appear as an amount to buy.
    sendQuantity_ = std::max(quantity, 0);
    updateItemMailsUI();
}

void GiftSendWindow::onBuyClickHandler() {
    if (giftItem()->shoppable() && purchaseQuantity() > 0)
        GameShopUtils::buyPseudoItem(*giftItem(), purchaseQuantity());
}

bool GiftSendWindow::onSendGift(const GiftFreeSendFriendIcon& friendIcon) {
    GiftManager& gifts = GiftManager::instance();
    const ItemMeta& item = *giftItem();
    if (!friendIcon.playerFriend()) return false;
    // The checks run in a fixed order and the first to fail gives the message. With 4 chosen and 3
    // in stock the player hears about the storage, even if the mail value would not suffice
    // either. Nothing is sent before all have passed.
    if (sendQuantity_ < 1) return refuse(localized("mailNeedSetupCountNotification"));
    if (purchaseQuantity() >= 1) return refuse(localized("mailNotEnoughInStorage"));
    if (!gifts.isEnoughMailValue(item, sendQuantity_)) return refuse(localized("mailValueIsNotEnough"));
    if (!gifts.canBeMailed(item)) return refuse(localized("mailCantBeSent"));
    aimFlight(getChild("GiftAnchor"), friendIcon);
    gifts.sendGiftFromBarn(item, *friendIcon.playerFriend(), sendQuantity_);
    // Back to a single item for the next friend. Going through choose() also redraws the stock and
    // the mail value after the sending.
    choose(1);
    return true;
}

}  // namespace wrenholt
