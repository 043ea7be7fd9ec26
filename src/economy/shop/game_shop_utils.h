// The rules of the shop.
// TODO(economy/shop): everything but what others ask
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "core/commands/game_action_processor.h"
#include "objects/model/item_meta.h"
#include "platform/users/user_manager.h"

namespace wrenholt {

class GameShopUtils {
public:
    static constexpr int MAX_PREMIUM_COST = 20;

    // To end so many seconds at once. The longer it takes, the less each of them costs.
    static int getSpeedPremiumCurrencyCost(int64_t seconds) {
        if (seconds < 1) return 0;
        constexpr double step = 780;
        const double steps = (std::sqrt(4 * step * static_cast<double>(seconds) + step * step) - step) / step;
        return std::min(static_cast<int>(std::ceil(steps)) + 1, MAX_PREMIUM_COST);
    }
    // What never stands anywhere, as a box.
    static void buyPseudoItem(const ItemMeta& item, int quantity) {
        GameActionProcessor::actionsQueue().enqueueAction(
            Command::CREATE, {{"className", item.itemName}, {"quantity", quantity}});
    }
    static bool isEnoughPremiumCurrency(int64_t currencyRequired) {
        return UserManager::instance().player()->premium >= currencyRequired;
    }
};

}  // namespace wrenholt
