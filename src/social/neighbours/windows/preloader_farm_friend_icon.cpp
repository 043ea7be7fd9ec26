/*
 * Draws one place of a wish list. onRefresh picks the full or the empty container by whether the
 * data has an item, and showStock then decides from the storage whether to offer help or a
 * purchase. Both button handlers test their conditions again at the tap, because the stock or the
 * scene may have changed since the last refresh.
 */
#include "social/neighbours/windows/preloader_farm_friend_icon.h"

#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "economy/gifts/gift_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/storage/storage_manager.h"
#include "objects/model/item_meta.h"
#include "platform/users/game_user.h"
#include "tessel/data/format.h"
#include "tessel/data/random.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// An empty place counts as 0. That also guards onHelpHandler, which stops below 1 and so never
// hands on a null item.
int64_t PreloaderFarmFriendIconData::storageQuantity() const {
    return item ? StorageManager::instance().getItemQuantity(item->id) : 0;
}

void PreloaderFarmFriendIcon::initResourcesIcon() {
    full_ = getChild("ContainerFull");
    empty_ = setupButton("ContainerEmpty", &PreloaderFarmFriendIcon::explainWishes);
    buy_ = getChild("ButtonBuyPremium");
    help_ = setupButton("ButtonHelp", &PreloaderFarmFriendIcon::onHelpHandler, localized("btnHelpHelp"));
    setImageHolder(getChild("ProductImageAnchor"));
    getChild("TextWishQuantity")->setActive(false);
    getTextField("TextEmpty")->setText(localized("emptyWord"));
    setTooltip(empty_, localized("wishListTitle"), {Align::LowerLeft, 1});
}

void PreloaderFarmFriendIcon::onRefresh() {
    const ItemMeta* item = data().item;
    empty_->setActive(!item);
    full_->setActive(item);
    // Everything below dereferences the item; the full container is hidden by now, so what it
    // showed before doesn't matter.
    if (!item) return;
    loadImage(ResourcePaths::getUrlById(item->id), {100, 100});
    setItemTooltip(imageHolder(), *item);
    showStock(*item);
}

void PreloaderFarmFriendIcon::showStock(const ItemMeta& item) {
    const int64_t stock = data().storageQuantity();
    // The layout has each stock element twice, and exactly one colour shows: red at 0, white from
    // 1 on. Both get the number, the hidden one too.
    for (const auto& [color, isShown] : {std::pair("Red", stock < 1), std::pair("White", stock >= 1)}) {
        getChild(fmt::format("IconStorage{}", color))->setActive(isShown);
        const Ref<TesselTextFieldJXObject> count = getTextField(fmt::format("TextStorage{}", color));
        count->setActive(isShown);
        count->setText(std::to_string(stock));
    }
    help_->setActive(stock >= 1);
    // Help and purchase exclude each other. With no stock and an item that the shop doesn't sell,
    // neither button shows.
    buy_->setActive(stock < 1 && GameShopUtils::isShoppableItem(item));
    // Set up at each refresh, since the price belongs to the item that the place holds now.
    ButtonHelper::setupPremiumButton(buy_, this, &PreloaderFarmFriendIcon::onBuyHandler,
                                     static_cast<float>(GameShopUtils::getPremiumCurrencyCost(item)),
                                     {50, 50});
}

void PreloaderFarmFriendIcon::explainWishes() {
    WindowProvider::showVuzuvuDialogWindow(localized("wishListTitle"));
}

void PreloaderFarmFriendIcon::onHelpHandler() {
    if (!player().isSceneOwner())
        return UIContext::instance().showNotification(localized("youCanHelpOnlyAtHome"));
    if (data().storageQuantity() < 1) return;
    // A tutor gets no gift, only one of several numbered messages. The friend isn't tested for
    // null here, so data with an item must come with a friend too.
    if (data().friendUser->isTutor())
        return WindowProvider::showVuzuvuDialogWindow(
            localized(fmt::format("vuzuvu_gift_mes_{}_day", tessel::randomInt(1, 7))));
    GiftManager::openSendGiftWindow(data().item, data().friendUser, data().isOpenFromUnion);
}

void PreloaderFarmFriendIcon::onBuyHandler() {
    if (!player().isSceneOwner())
        return UIContext::instance().showNotification(localized("youCanBuyItemsOnlyAtHome"));
    const ItemMeta* item = data().item;
    if (!item) return;
    // The answer comes later, so the callback keeps the id and looks the item up again instead of
    // holding a pointer.
    MessageBoxUtil::askAreYouSure(tessel::formatText(localized("msgAreYouSureBuy"), 1, item->description),
                                  [id = item->id] { GameShopUtils::buyPseudoItem(*itemWithId(id)); });
}

}  // namespace wrenholt
