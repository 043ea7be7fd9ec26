// An entry of the shop: one item as the player finds it there, with what it costs him now, whether he sees
// it, and what happens when he buys it.
//
//     if (ShopItem* bed = GameShopManager::instance().getShopItemByName("garden_bed")) bed->buy();
//
// Every answer is worked out when it is asked for, so none is ever out of date. What the definition says
// outright is read from meta(); what the player has done with the item, from state().
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "economy/shop/game_shop_utils.h"
#include "economy/shop/shop_item_state.h"
#include "tessel/base/handle.h"
#include "ui/icons/game_item_icon_base_data_entity.h"

namespace wrenholt {

// By which command: the entry's own, "create" or "create_by_video".
enum class BuyInfoType { DEFAULT, SIMPLE, VIDEO };
// Whether an entry that has a window of its own opens it first. That window itself says no.
enum class ProcessActionWindow { no, yes };
// What an offer's window gets as its "windowType".
enum class OfferWindowType { Decor, Products, CustomItem };

// What a purchase would come to.
struct BuyInfo {
    ResourceRequirements itemRequirements;
    // If the item is locked, and buying something else frees it: what that gives and costs.
    std::optional<ResourceRequirements> unlockRequirements = {};
    // What its card shows as the obstacle. Lack of money is none.
    std::optional<ResourceError> resError = {};

    // What keeps the player from his next step, be it the unlock or the item.
    const std::vector<ResourceError>& errors() const {
        return unlockRequirements ? unlockRequirements->errors : itemRequirements.errors;
    }
    // Of a locked item: the text of this key, with the price of the unlock and that of the item.
    std::string unlockText(std::string_view key) const;
};

class ShopItem : public GameItemIconBaseDataEntity, public tessel::Trackable {
public:
    ShopItem(const ItemMeta& meta, ShopItemState& state) : GameItemIconBaseDataEntity(meta), state_(&state) {}

    const ItemMeta& meta() const { return *itemMeta; }
    ShopItemState& state() const { return *state_; }
    std::string uniqItemID() const { return "shop_item_" + std::to_string(meta().id); }
    // It only shows the way to the item.
    virtual bool extraItem() const { return false; }

    // ---- Buying ----
    // Set where the entry stands for something that the player lacks.
    int64_t currentQuantity = -1;
    int64_t requiredQuantity = 0;
    int64_t buyQuantity() const { return requiredQuantity - currentQuantity; }
    bool withWishButtons = false;

    BuyInfo getBuyInfo(int64_t quantity = 1, BuyInfoType type = BuyInfoType::DEFAULT) const;
    ResourceRequirements itemRequirements() const;
    // He can pay for it or for its unlock, or has one in the shed.
    virtual bool canBuy() const;
    // Tells what is in the way, asks the player, or gives him the thing to place. True if something has begun
    // for which the shop should close.
    virtual bool buy(ProcessActionWindow processActionWindow = ProcessActionWindow::yes,
                     TryVideoCreate tryVideoCreate = TryVideoCreate::no);
    virtual std::string_view defaultCreateActionName() const { return Command::CREATE; }
    // That the player needs for it; 0 if any will do.
    int level() const;
    bool isLevelEnough() const;
    bool limitReached() const { return GameShopUtils::objectLimitIsReached(meta()); }

    // ---- Is it seen? ----
    virtual bool canViewInShopNow() const;
    bool canViewNewItemInShopNow() const;
    // Whether its window may open by itself.
    bool canShowOfferWindowNow() const;
    void openSpecificShopWindow();

    // ---- Videos ----
    virtual bool isForRewardedVideo() const { return false; }
    virtual bool canGetForAds() const;
    bool rvCostAvailable() const;
    // Under which its video is asked for; empty if it has none.
    virtual std::string_view trigger() const { return {}; }
    std::vector<std::string> advertisingSubscriptionTriggers() const;

    // ---- Texts and badges; empty or 0 where it has none ----
    std::string textTitle() const;
    std::string getTooltip() const;
    std::string extraItemHelpText() const;
    // The name of its price in real money.
    std::string paymentCost() const;
    std::string vipSplash() const;
    std::string saleSplash() const;
    // The price before the discount
    float saleOffer() const;
    std::string saleOfferText() const;

protected:
    // What entries of all kinds need to be seen.
    bool isOnOfferHere() const;

private:
    bool isOnOffer() const;
    bool isHidden() const;
    bool hasWhatItIsSoldFor() const;
    std::string getContentTooltip() const;

    ShopItemState* state_;
    mutable bool isBeingAsked_ = false;
};

}  // namespace wrenholt
