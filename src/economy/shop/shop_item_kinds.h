// The entries of the shop that aren't simply bought.
#pragma once

#include "economy/shop/shop_item.h"

namespace wrenholt {

// A card for what is got elsewhere: it shows the player the way.
class ShopItemExtra : public ShopItem {
public:
    using ShopItem::ShopItem;

    // The building in which the item is sold; null if there is none.
    const ItemMeta* baseShopMeta() const;

    bool extraItem() const override { return true; }
    bool canBuy() const override { return false; }
    bool buy(ProcessActionWindow, TryVideoCreate) override;
    bool canViewInShopNow() const override;
};

// A video itself, for which the player gets whatever videos give.
class ShopItemVideo : public ShopItem {
public:
    using ShopItem::ShopItem;

    bool canBuy() const override { return false; }
    bool buy(ProcessActionWindow, TryVideoCreate) override;
    bool canViewInShopNow() const override;
    bool isForRewardedVideo() const override { return true; }
    std::string_view trigger() const override { return "shop"; }
};

// An item that is paid with a video as long as there is one.
class ShopItemForVideoCurrency : public ShopItem {
public:
    using ShopItem::ShopItem;

    std::string_view defaultCreateActionName() const override;
    bool canViewInShopNow() const override;
    bool isForRewardedVideo() const override;
    bool canGetForAds() const override { return isForRewardedVideo(); }
};

}  // namespace wrenholt
