/*
 * Replaces ShopItem's buying and visibility for entries that lead somewhere else or are paid with
 * a video. One kind sends the player to a message or to TaskHelper, one plays a video, and one
 * creates its item by video while there is one. Both video kinds ask RewardedVideoManager anew on
 * each call, so their answers can change between two calls.
 */
#include "economy/shop/shop_item_kinds.h"

#include "core/config/dynamic_config.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "display/world/world.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "quests/help/task_helper.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// ---- The way to an item ----

const ItemMeta* ShopItemExtra::baseShopMeta() const {
    return GameContext::dynamicConfig->getItemMetaByName(meta().baseShop());
}

bool ShopItemExtra::buy(ProcessActionWindow, TryVideoCreate) {
    const std::string handler = meta().extraShopHelperHandler();
    // A button text wins over the handler, and a handler name that matches no branch ends in the
    // create help. The result is true either way, though nothing is bought.
    if (const std::string key = meta().onlyTextOnShopButton(); !key.empty())
        WindowProvider::showVuzuvuDialogWindow(GameContext::text->get(key));
    else if (handler == "handleLocation")
        TaskHelper::handleLocation(meta());
    else if (handler == "handleCustomize")
        TaskHelper::handleCustomize(name());
    else if (handler == "handleField")
        TaskHelper::handleField(name(), {});
    else
        TaskHelper::handleCreate(name(), {meta().descriptionTextLocked});
    return true;
}

bool ShopItemExtra::canViewInShopNow() const {
    if (GameShopUtils::isFreeAfford(meta()) || !isOnOfferHere()) return false;
    // Without a base shop nothing more is asked. Otherwise the building must be on show itself, or
    // already stand in the world.
    const ItemMeta* shop = baseShopMeta();
    return !shop || GameShopUtils::getShowIfResult(*shop) ||
           (GameContext::world && GameContext::world->objects.getFirstByItemName(shop->itemName));
}

// ---- A video ----

bool ShopItemVideo::buy(ProcessActionWindow, TryVideoCreate) {
    if (!canViewInShopNow()) return false;
    RewardedVideoManager::instance().viewAd(trigger());
    return true;
}

bool ShopItemVideo::canViewInShopNow() const {
    return RewardedVideoManager::instance().canViewAd();
}

// ---- An item for a video ----

std::string_view ShopItemForVideoCurrency::defaultCreateActionName() const {
    return isForRewardedVideo() ? Command::CREATE_BY_VIDEO : Command::CREATE;
}

// Without a video it would be the twin of the item's other entry.
bool ShopItemForVideoCurrency::canViewInShopNow() const {
    // With two creating types and no video the entry is hidden. With one type and no flag it
    // stays, and uses the plain create command.
    const bool needsVideo = meta().dontShowWhenVideoDisable() || meta().itemTypeCreating().size() > 1;
    return (!needsVideo || isForRewardedVideo()) && ShopItem::canViewInShopNow();
}

bool ShopItemForVideoCurrency::isForRewardedVideo() const {
    return RewardedVideoManager::instance().adIsAvailable();
}

}  // namespace wrenholt
