// The store that takes the player's money. It only tells that something was paid: what the player gets for
// it, the game server decides, which the client then asks for.
#pragma once

#include <array>
#include <functional>
#include <string>

#include "platform/wrappers/payment_platform.h"
#include "tessel/base/event.h"
#include "tessel/data/json.h"

namespace wrenholt {

class PaymentSet;
class PlatformApiWrapper;

enum class PaymentType { PREMIUM_CURRENCY, COINS };
enum class SubscriptionAction { CREATE, RESUME, CANCEL };

// What the player is about to pay for.
struct PaymentOrder {
    double votes = 0;       // the price
    std::string productId;  // the name of the cost in the settings
    std::string productType;
    std::string message;    // the caption
    std::string serviceID;  // by which the store knows it
    std::string setName;
    const PaymentSet* payInvokeInstance = nullptr;  // the set that is being bought
};

class PaymentsApiWrapper : public tessel::Trackable {
public:
    using OnComplete = std::function<void()>;
    using OnError = std::function<void(const std::string& message)>;

    virtual void init(PlatformApiWrapper& platformWrapper, const OnComplete& onComplete,
                      const OnError& onError);
    virtual bool initialized() const { return initialized_; }
    virtual PaymentPlatform paymentPlatform() const = 0;

    // The store's own window. The callbacks may be empty.
    virtual void showNewPaymentBox(const PaymentOrder& order, const OnComplete& onComplete,
                                   const OnError& onError) = 0;
    virtual void showSubscriptionBox(SubscriptionAction action, const std::string& productID) {}
    // The game's.
    void showGamePaymentWindow(PaymentType type) const;
    // While the store's window is open the game isn't really left.
    bool isThirdPartyPaymentWindowActive = false;

    // What was paid for and didn't arrive.
    virtual void checkPendingPayments() {}
    virtual void consumePendingPayments(const tessel::Json& verificationPayments) {}

    // Something was paid, with what the store says about it.
    tessel::Event<const tessel::Json&> onBalanceChanged;

    // How prices are written
    virtual std::string currency() const { return "rub"; }
    virtual std::string analyticCurrency() const { return currency(); }
    virtual bool useCurrencyIconAsShopComponent() const { return true; }
    virtual bool useCurrencyFormsWithIcon() const { return false; }
    virtual std::string currencyIcon() const { return {}; }
    // Empty where the currency's name stands beside a price in place of its icon.
    std::string currencyIconUrl() const;
    // One, a few, many of them.
    virtual std::array<std::string, 3> currencyForms() const { return {"локаль", "локаля", "локалей"}; }
    virtual int currencyDetermination() const { return 1; }
    virtual float currencyExchangeInverse() const { return 1; }
    virtual float currencyOffset() const { return 1; }
    virtual float getExchangedCurrency(const std::string& costName, int count) const;
    virtual bool useInGamePaymentWindow() const { return true; }

    // What a network's window shows of an order that the network tells of.
    std::string getPaymentWindowMessage(const tessel::Json& orderInfo) const;
    std::string getIconPaymentUrl(const tessel::Json& orderInfo) const;

protected:
    std::string productType_;     // of what is being bought
    std::string productService_;  // its id in the store

private:
    void refreshBalance(const tessel::Json& result);

    PlatformApiWrapper* platform_ = nullptr;
    bool initialized_ = false;
};

}  // namespace wrenholt
