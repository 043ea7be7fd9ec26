// What the player can pay real money for.
// TODO(economy/payments): everything but the prices
#pragma once

#include <string>

#include "core/startup/singleton.h"

namespace wrenholt {

class PaymentsSetManager : public Singleton<PaymentsSetManager> {
public:
    // The price at the store of this build, in its smallest unit. 0 for what it doesn't sell.
    int getCostValueByName(const std::string& costName, int quantity) const;
    // The VIP experience that comes with this price; empty if none does.
    std::string getVipValueByName(const std::string& costName) const { return {}; }
};

}  // namespace wrenholt
