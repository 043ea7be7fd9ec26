// What the player can pay real money for.
// TODO(economy/payments): everything but the prices
#pragma once

#include <string>

#include "core/startup/singleton.h"

namespace wrenholt {

// How something is paid: with money, with videos, or with either.
enum class MonetizationType { IAP = 1, RV, MIXED };

class PaymentsSetManager : public Singleton<PaymentsSetManager> {
public:
    // The price at the store of this build, in its smallest unit. 0 for what it doesn't sell.
    int getCostValueByName(const std::string& costName, int quantity) const;
    // Empty if no cost has this price.
    std::string getCostNameByValue(int value) const { return {}; }
    // The VIP experience that comes with this price; empty if none does.
    std::string getVipValueByName(const std::string& costName) const { return {}; }
    // What the store of this build makes of the configured one.
    MonetizationType getMonetizationType(MonetizationType type) const { return type; }

    // The sale that is on: its seconds, or -1 without one; whom it is for; how much more he gets.
    // TODO(economy/payments): GuiBottomPanelHome's showShopDiscount when it begins, hideShopDiscount at its
    // end
    int64_t getTimeToFinishSale() const { return -1; }
    bool canDiscountPaySet(const std::string& paySetName) const { return false; }
    double discountMultiplierByAction() const { return 1; }
};

}  // namespace wrenholt
