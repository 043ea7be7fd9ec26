// The record of a player's payments, as "payer_data" has it. Money is in the store's smallest unit.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "tessel/data/json.h"

namespace wrenholt {

// Diamonds that came at once. They were bought if they cost money, else they are a bonus.
struct PremiumHashValueItem {
    float gold = 0;
    float spendGold = 0;
    float money = 0;
    int transactionType = 0;
};

struct PayerData {
    static PayerData read(const tessel::Json& data);
    tessel::Json write() const;

    std::vector<PremiumHashValueItem> premiumHashValue;  // the oldest first
    int64_t lastPayTime = -1;                            // in the server's seconds; -1: never
    int lastPayLevel = 0;
    double lastPayCost = 0;
    std::string payGroup;  // the two prices between which the period's sum lies: "199_499"
    double maxPayCost = -1;
    double periodPaysSum = -1;
    int totalPaysCount = -1;
    std::optional<double> totalPaysSum;
};

}  // namespace wrenholt
