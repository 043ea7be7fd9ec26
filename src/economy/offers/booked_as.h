// Tells the player's history where the diamonds among a command's rewards have come from.
#pragma once

#include "core/commands/game_action.h"
#include "core/startup/resource_names.h"
#include "economy/shop/transaction_manager.h"
#include "objects/model/item_meta.h"

namespace wrenholt {

inline void bookDiamondsAs(int transactionType, GameAction& action) {
    for (RewardItem& reward : action.rewards)
        if (reward.meta->itemName == ResourceNames::PREMIUM_CURRENCY)
            reward.transactionType = transactionType;
}

}  // namespace wrenholt
