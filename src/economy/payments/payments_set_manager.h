// What the player can pay real money for, and the way from his tap to the store:
//
//     PaymentsSetManager::instance().addSetByItemAndInvoke(goldenPass);   // a definition with "paymentItem"
//     set.buy();                                                          // one of the server's sets
//
// Both ask the server, whose answer names the set to pay; only then, and only for that set, the store's box
// opens. The store has its payment confirmed by "refresh_game_on_balance", and from there on the purchase is
// the PaymentsRewardsStorageManager's. Nothing is counted or granted here.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/commands/queued_action_object.h"
#include "core/startup/singleton.h"
#include "economy/shop/iwindow_linked_object.h"
#include "tessel/base/event.h"
#include "tessel/data/json.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

class PaymentSet;
class PaymentSetDiscount;
enum class PaymentPlatform;
struct ItemMeta;

// How something is paid: with money, with videos, or with either.
enum class MonetizationType { IAP = 1, RV, MIXED };

class PaymentsSetManager : public Singleton<PaymentsSetManager>,
                           public IWindowLinkedObject,
                           public IQueuedActionObject {
public:
    using Sets = tessel::OrderedMap<std::string, std::unique_ptr<PaymentSet>>;

    // ---- "payments_set_data" ----
    static constexpr std::string_view INFO_PAYMENT_ITEMS_DATA_ATTR = "pitd";  // the sets by their names
    static constexpr std::string_view INFO_PAYMENT_NAME_ATTR = "pn";          // which of them is to be paid,
    static constexpr std::string_view INFO_PAYMENT_QUANTITY_ATTR = "pq";      // how often,
    static constexpr std::string_view INFO_DEVELOPER_PAYLOAD_ID_ATTR = "dplid";  // and under which id
    static constexpr std::string_view INFO_PAYMENT_LAST_PURCHASE_ID = "pid";  // the last that was confirmed

    PaymentsSetManager();
    ~PaymentsSetManager() override;

    void loadState(const GameAction& action);
    // Its value, with the purchases that were granted since.
    const tessel::Json& state() const { return state_; }
    // A set that is listed again stays the same object, so its window may stay open.
    void setState(tessel::Json state);

    // An answer has been read. The stores wait for that.
    bool initialized() const { return initialized_; }
    void resetInitizalization() { initialized_ = false; }
    tessel::Event<> onReneitilized;

    // ---- Sets ----
    const Sets& paymentSetItems() const { return paymentSetItems_; }
    // Null if there is none of this name.
    PaymentSet* findSet(std::string_view name) const;
    // Those for the shop, under -1 for the first of all sets, -2 for the second and so on.
    tessel::OrderedMap<int, PaymentSet*> sortedActivePaymentSetItems() const;
    void removeSet(std::string_view name);
    void resetPaymentSets() { setState({}); }
    // Of the set as it was when it was bought: one that has begun anew since counts from nothing.
    void countPurchase(const std::string& name, const tessel::Json& set, int quantity);

    // ---- Promotions, by the names of their kinds ----
    const Sets& paymentSetPromotionItems() const { return paymentSetPromotionItems_; }
    std::unique_ptr<PaymentSet> takePromotion(std::string_view promotionName);
    // The sale that is on, or null.
    const PaymentSetDiscount* discountAction() const;
    void resetDiscountAction();
    // Its seconds, or -1 without one; whom it is for; how much more he gets.
    int64_t getTimeToFinishSale() const;
    bool canDiscountPaySet(const std::string& paySetName) const;
    double discountMultiplierByAction() const;

    // ---- Buying. False if nothing has begun ----
    bool invokePaymentInstance(const PaymentSet& paySet, int payQuantity);
    bool addSetByItemAndInvoke(const ItemMeta& paymentItem);
    // The server is being asked.
    bool isGettingInvokeInstance() const;
    // What it has named to be paid, and hasn't confirmed yet. Null if there is nothing.
    PaymentSet* payInvokeInstance() const;
    int payInvokeQuantity() const { return state_[INFO_PAYMENT_QUANTITY_ATTR].orElse(1).asInt(); }
    std::string lastPurchaseUniqueId() const;

    void processLocaAddSetByItemAndInvoke(GameAction& action);
    void processloacalRefreshGameBalance(GameAction& action);
    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

    // ---- The costs of "payments_settings", at the store of this build (payment_costs.cpp) ----
    tessel::Json CostSet() const;
    std::vector<std::string> getCostNames() const;
    // In the store's smallest unit. 0 for what it doesn't sell.
    int getCostValueByName(const std::string& costName, int quantity) const;
    // Empty if no cost has this price.
    std::string getCostNameByValue(int value) const;
    // By which the store knows it; empty if it doesn't.
    std::string getServiceValueByName(const std::string& costName) const;
    std::string getServiceValueByName(const std::string& costName, PaymentPlatform paymentPlatform) const;
    // Its drops "rewards" come with whatever is bought at this price.
    tessel::Json getRewardRoot(const std::string& costName) const { return CostSet()[costName]; }
    // The VIP experience among them; empty if there is none.
    std::string getVipValueByName(const std::string& costName) const;
    // What the store of this build makes of the configured one.
    static MonetizationType getMonetizationType();

    // ---- The panels of offers ----
    std::string name() const override { return "PaymentsSets"; }
    std::vector<SpecialOfferItem> itemsData() const override;
    void openWindow(const SpecialOfferItem& offer) const override;

private:
    void loadPaySet(const std::string& payName, const tessel::Json& data, Sets& formerSets);
    void invokePayment() const;
    void markSale() const;

    tessel::Json state_ = tessel::Json::object();
    Sets paymentSetItems_;
    Sets paymentSetPromotionItems_;
    bool initialized_ = false;
    mutable bool is_first_offer_initing = true;
};

}  // namespace wrenholt
