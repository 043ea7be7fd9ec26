// A gain of the player, or a cost if there is less than nothing of it.
// TODO(economy/rewards): everything but what commands need
#pragma once

#include <optional>

#include "economy/drops/drop_params.h"

namespace wrenholt {

class GameAction;
struct ItemMeta;

struct RewardItem {
    const ItemMeta* meta = nullptr;
    double requiredQuantity = 0;
    double currentQuantity = 0;  // what the player has of it
    int state = 0;               // of the object that it comes from
    bool withCreateEventAfterApply = true;
    std::optional<DropParams> dropParams = {};

    // Gives it to the player, or takes it away: whole pieces, and rather one more than one less.
    void applyReward(GameAction& action);
};

}  // namespace wrenholt
