// A gain of the player, or a cost if there is less than nothing of it: coins to give, planks to take, a level
// to have reached. Most come out of a drop by the RewardManager; a command may add its own:
//
//     action.rewards.push_back({.meta = coins, .requiredQuantity = -5});
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "economy/drops/drop_params.h"

namespace wrenholt {

class GameAction;
struct ItemMeta;

struct RewardItem {
    static constexpr int NO_TRANSACTION = -1;

    const ItemMeta* meta = nullptr;
    double requiredQuantity = 0;  // may have a fraction until it is applied

    // Where it comes from
    const ItemMeta* producedItem = nullptr;  // the house that was built, the crop that was picked
    int state = 0;                           // of that object
    std::string dropName = {};
    bool isDropRandom = false;

    std::string unlockerName = {};  // whoever owns this unlock needn't pay
    bool isHidden = false;
    bool withCreateEventAfterApply = true;
    std::optional<DropParams> dropParams = {};

    // Premium currency never moves without one of TransactionManager's kinds.
    int transactionType = NO_TRANSACTION;
    int money = 0;  // the real money that was paid for it
    // For the statistics. Without them, the produced item and the command are named.
    std::string trackLabelStatsItem = {};
    std::string trackActionSource = {};

    // What the player has of it.
    int64_t currentQuantity() const;
    bool isEnoughForApply() const;

    // What the command really gives or takes: whole pieces, and rather one more than one less.
    int64_t wholeQuantity(const GameAction& action) const;
    // Gives that to the player, or takes it away.
    void applyReward(GameAction& action);
};

// Rounded away from zero, and never so many that a counter overflows.
int64_t wholePieces(double quantity);

}  // namespace wrenholt
