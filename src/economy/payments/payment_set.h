// Items that are sold together for real money. The server says which sets there are, each as
//
//     {"si": "11,50,10,2000", "sc": "cost2", "sg": "today_set", "st": 1800000000, "spl": 1}
//
// and a set doesn't know its price: it names a cost of the settings. It grants nothing itself, and counts a
// purchase only when that is granted.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/time/entity_tick.h"
#include "economy/shop/ishop_item.h"
#include "tessel/data/json.h"

namespace wrenholt {

class PaymentSet : public IShopItem {
public:
    using Key = std::string_view;
    static constexpr Key INFO_PAYMENT_SET_ITEMS_ATTR = "si";  // id, quantity, id, quantity
    static constexpr Key INFO_PAYMENT_SET_TIME_ATTR = "st";   // its end, if it has one
    static constexpr Key INFO_PAYMENT_SET_ITEM_ATTR = "sii";  // the shop's item for which it is sold
    static constexpr Key INFO_PAYMENT_SET_GROUP_ATTR = "sg";
    static constexpr Key INFO_PAYMENT_SET_INVISIBLE_ATTR = "pv";
    static constexpr Key INFO_PAYMENT_SET_COST_ATTR = "sc";
    static constexpr Key INFO_BOUGHT_QUANTITY_ATTR = "ibqa";
    static constexpr Key INFO_PSEUDO_LIMITED_ATTR = "spl";
    static constexpr Key INFO_PAYMENT_SET_PAYER_SETTINGS_ATTR = "pset";  // {"not_a_payer": true}
    static constexpr Key INFO_PAYMENT_SET_OFFER_PANEl_TYPE_ATTR = "psopt";
    static constexpr Key INFO_PAYMENT_SET_SPECIAL_TOOLTIP_TYPE_ATTR = "psstt";
    static constexpr Key INFO_PAYMENT_SET_OFFER_AVAILABLE_ON_LOCATIONS_ATTR = "psoal";

    struct Item {
        int id;
        int64_t quantity;
    };

    explicit PaymentSet(std::string setName);
    // Nothing stays of what it was before.
    void loadItemInfo(const tessel::Json& data);

    // ---- What it is ----
    const std::vector<Item>& items() const { return items_; }
    std::string paymentGroup() const;
    bool isVisible() const { return !data_.has(INFO_PAYMENT_SET_INVISIBLE_ATTR); }
    std::string availableOnLocations() const;
    const ItemMeta* getItemOwner() const;
    virtual std::string promotionName() const { return name_; }
    // "5 diamonds,200 coins". A sale multiplies the diamonds alone.
    std::string getPaymentTitle(double saleMultiplier = 1) const;
    std::vector<RewardItem> gains(int quantity, double saleMultiplier) const;
    // It is meant for a payer like this player.
    bool hasPayerStartOptionMatches() const;
    // It has a price at this store, and items, all of which are known.
    bool isForSale() const;

    // By this the server knows the purchase that is under way.
    std::string developerPayloadId;

    // ---- Its cost ----
    int getCostValue(int quantity) const;
    std::string getServiceValue() const;
    tessel::Json rewardRoot() const;

    // ---- Its end ----
    bool isTimeless() const { return !data_.has(INFO_PAYMENT_SET_TIME_ATTR); }
    int64_t timeFinish() const { return timeFinish_.milliseconds(); }
    // Below 1 it is over, and nobody is told.
    void setTime(int64_t millisecondsToTick);
    std::string tickerID() const { return "PaymentSet_" + name_; }

    // ---- As an entry of the shop ----
    std::string name() const override { return name_; }
    std::string uniqItemID() const override { return "payment_set_" + name_; }
    std::string shopDepartment() const override { return "premium"; }
    std::string shopSubDepartment() const override { return "special"; }
    int sortOrder() const override { return 1001; }
    int level() const override;
    bool isNew() const override { return true; }
    bool shoppable() const override { return true; }

    ResourceRequirements itemRequirements() const override;
    bool canBuy() const override { return true; }
    bool buy(ProcessActionWindow processActionWindow = ProcessActionWindow::yes,
             TryVideoCreate = TryVideoCreate::no) override;
    bool paymentItem() const override { return true; }
    std::string paymentCost() const override { return data_[INFO_PAYMENT_SET_COST_ATTR].asText(); }

    int pseudoLimited() const override { return data_[INFO_PSEUDO_LIMITED_ATTR].asInt(); }
    // -1 if nobody counts.
    int currentPseudoCount() const override;
    void countPurchase(int quantity);
    bool isLimitedByTime() const override { return !isTimeless(); }

    bool isAvailableForCurrentLocation() const override;
    bool canViewInShopNow() const override;
    bool canViewNewItemInShopNow() const override { return true; }
    bool canShowOfferWindowNow() const override;

    bool isOffer() const override { return true; }
    bool isActiveOfferStatus() const override { return isTimeless() || !timeFinish_.isEllapsed(); }
    int64_t finishStatusOfferTime() const override;
    OfferNews& news() override { return news_; }
    bool inActionList() const override;
    OfferPanelType offerPanelType() const override;
    tessel::Json specialTooltipForObjects() const override;
    bool needShopOpenButton() const override { return inActionList(); }
    void openSpecificShopWindow() override;

    std::string iconBundleUrl() const override;
    std::string description() const override;
    std::string descriptionText() const override;
    std::string textTitle() const override;
    std::string getTooltip() const override;
    std::string extraItemHelpText() const override;
    std::string vipSplash() const override;
    bool woodPanelBack() const override { return true; }

protected:
    virtual void onTick();

private:
    std::string name_;
    tessel::Json data_;
    std::vector<Item> items_;
    OfferNews news_;
    EntityTick timeFinish_;
};

}  // namespace wrenholt
