// What the player has paid for and not yet got. The server keeps each purchase until "use_payment" takes it
// out and grants it, in one step on both sides: so it is granted once, whenever the game is ended.
//
//     {"psd": {"pi": {"ID": {"name": "diamonds_purse", "set": {...}, "quantity": 1,
//     "sale_multiplier": 1.5}}}}
//
// One is shown at a time, and taken when its window goes. Bought currencies and subscriptions have no grant
// in this client: they are not shown, and stay with the server.
#pragma once

#include <string>
#include <string_view>

#include "core/startup/singleton.h"
#include "tessel/base/handle.h"
#include "tessel/data/json.h"

namespace wrenholt {

class GameAction;
class ParametersCollection;
class XmlElement;

class PaymentsRewardsStorageManager : public Singleton<PaymentsRewardsStorageManager>,
                                      public tessel::Trackable {
public:
    static constexpr std::string_view INFO_PAYMENT_SET_DATA_ATTR = "psd", INFO_PAYMENT_ITEMS_ATTR = "pi";
    static constexpr std::string_view INFO_CURRENCY_ATTR = "ca", INFO_CURRENCY_ITEMS_ATTR = "cia";
    static constexpr std::string_view INFO_SUBSCRITION_ATTR = "sa", INFO_SUBSCRITION_ITEMS_ATTR = "sia";

    // Reads "payments_rewards_storage".
    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;
    const tessel::Json& getStorageData() const { return storageData_; }
    // For the server, which has confirmed it.
    void addPurchase(const std::string& paymentID, tessel::Json purchase);

    // A purchase of this set or item waits.
    bool isInProcessOfBuy(std::string_view name) const;
    bool currentUseSubscription() const { return currentUseSubscription_; }

    void tryShowRewardsWindow();
    void processLocalUsePayment(GameAction& action);

private:
    tessel::Json purchases() const {
        return storageData_[INFO_PAYMENT_SET_DATA_ATTR][INFO_PAYMENT_ITEMS_ATTR];
    }
    void showPaymentSetsRewardWindow();
    void onUsePaymentHandler(ParametersCollection clientParams);

    tessel::Json storageData_ = tessel::Json::object();
    std::string currentUsePayment_;  // until its window has gone
    bool currentUseSubscription_ = false;
};

}  // namespace wrenholt
