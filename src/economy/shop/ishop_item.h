// Whatever the shop, the panels of offers and their windows can list, show and sell: an item (ShopItem), or a
// set that is sold for real money. They ask the entry and never its definition for what stands here, as a set
// often has none, or one that says otherwise.
//
// Every answer is worked out when it is asked for. What an entry doesn't answer itself, it doesn't have: no
// badge, no limit, no video.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "economy/shop/game_shop_utils.h"
#include "economy/shop/iwindow_linked_object.h"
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

// What is kept about an offer between the server's answer and the windows that show it.
struct OfferNews {
    bool needShowOffer = false;    // it has just begun
    bool lastChanceToBuy = false;  // its time is over, and no window has told so yet
    float storedEnergyAmount = 0;  // in a bank of energy
};

class IShopItem : public GameItemIconBaseDataEntity, public tessel::Trackable {
public:
    using GameItemIconBaseDataEntity::GameItemIconBaseDataEntity;

    // ---- What it is, and where it is listed ----
    // ItemMeta::none() if it has no definition.
    const ItemMeta& meta() const { return *itemMeta; }
    bool hasMeta() const { return itemMeta != &ItemMeta::none(); }
    virtual std::string name() const = 0;
    virtual int id() const { return -1; }
    virtual std::string uniqItemID() const = 0;
    virtual std::string shopDepartment() const = 0;
    virtual std::string shopSubDepartment() const = 0;
    virtual int sortOrder() const = 0;
    // That the player needs for it; 0 if any will do.
    virtual int level() const = 0;
    virtual bool isNew() const = 0;
    virtual bool shoppable() const = 0;
    // It only shows the way to the item.
    virtual bool extraItem() const { return false; }

    // ---- Buying ----
    // Set where the entry stands for something that the player lacks.
    int64_t currentQuantity = -1;
    int64_t requiredQuantity = 0;
    // How many purchases that takes.
    virtual int64_t buyQuantity() const { return requiredQuantity - currentQuantity; }
    bool withWishButtons = false;

    virtual ResourceRequirements itemRequirements() const = 0;
    virtual BuyInfo getBuyInfo(int64_t quantity = 1, BuyInfoType type = BuyInfoType::DEFAULT) const {
        return {itemRequirements()};
    }
    virtual bool canBuy() const = 0;
    // Tells what is in the way, asks the player, or gives him the thing to place. True if something has begun
    // for which the shop should close.
    virtual bool buy(ProcessActionWindow processActionWindow = ProcessActionWindow::yes,
                     TryVideoCreate tryVideoCreate = TryVideoCreate::no) = 0;
    virtual std::string_view defaultCreateActionName() const { return Command::CREATE; }
    // He has one in the shed.
    virtual bool isFreeAfford() const { return false; }
    // It costs real money, and the name of that price.
    virtual bool paymentItem() const = 0;
    virtual std::string paymentCost() const = 0;

    // ---- Limits ----
    bool limitReached() const { return GameShopUtils::objectLimitIsReached(meta()); }
    // How often it can be bought, and has been. Below 1 there is no limit.
    virtual int pseudoLimited() const = 0;
    virtual int currentPseudoCount() const = 0;
    bool isEnoughByPseudoCount() const {
        return pseudoLimited() < 1 || currentPseudoCount() < pseudoLimited();
    }
    virtual bool isLimitedByTime() const = 0;
    virtual int64_t finishStatusNextBuyTime() const { return 0; }

    // ---- Is it seen? ----
    virtual bool isAvailableForCurrentLocation() const = 0;
    virtual bool canViewInShopNow() const = 0;
    virtual bool canViewNewItemInShopNow() const = 0;
    // Whether its window may open by itself, whether it must, and before all others.
    virtual bool canShowOfferWindowNow() const = 0;
    virtual bool forceWindowShowed() const { return false; }
    virtual bool firstPlace() const { return false; }

    // ---- As an offer ----
    virtual bool isOffer() const = 0;
    virtual bool isActiveOfferStatus() const = 0;
    virtual int64_t finishStatusOfferTime() const = 0;
    virtual OfferNews& news() = 0;
    // It has an icon in a panel around the estate.
    virtual bool inActionList() const = 0;
    virtual OfferPanelType offerPanelType() const = 0;
    virtual tessel::Json specialTooltipForObjects() const = 0;
    // Its card only opens its window.
    virtual bool needShopOpenButton() const = 0;
    virtual void openSpecificShopWindow() = 0;

    // ---- Videos and surveys ----
    virtual bool isForRewardedVideo() const { return false; }
    virtual bool canGetForAds() const { return false; }
    virtual bool canGetForSurvey() const { return false; }
    virtual bool rvCostAvailable() const { return false; }
    // Under which its video is asked for.
    virtual std::string_view trigger() const { return {}; }
    virtual bool isAdvertisingSubscription() const { return false; }
    virtual std::vector<std::string> advertisingSubscriptionTriggers() const { return {}; }

    // ---- Texts and badges ----
    virtual std::string textTitle() const = 0;
    virtual std::string getTooltip() const = 0;
    virtual std::string extraItemHelpText() const = 0;
    std::string shopBanner() const { return meta().shopBanner(); }
    virtual std::string topSalesKey() const { return {}; }
    virtual std::string topSalesLabel() const { return {}; }
    virtual std::string vipSplash() const { return {}; }
    virtual std::string saleSplash() const { return {}; }
    // The price before the discount
    virtual float saleOffer() const { return 0; }
    virtual std::string saleOfferText() const { return {}; }
    virtual bool showManyReward() const { return false; }
    virtual bool showVipReward() const { return false; }
    virtual bool woodPanelBack() const { return false; }
    virtual bool horizontalPanelText() const { return false; }
};

}  // namespace wrenholt
