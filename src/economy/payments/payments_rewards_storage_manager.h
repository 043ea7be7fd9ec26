// What the player has paid for and not yet got.
// TODO(economy/payments): everything but what others ask
#pragma once

#include <string_view>

#include "core/startup/singleton.h"

namespace wrenholt {

class PaymentsRewardsStorageManager : public Singleton<PaymentsRewardsStorageManager> {
public:
    bool isInProcessOfBuy(std::string_view itemName) const { return false; }
};

}  // namespace wrenholt
