// One change of the player's premium currency, as the server has booked it.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "tessel/data/json.h"

namespace wrenholt {

struct ItemMeta;

struct TransactionItem {
    explicit TransactionItem(const tessel::Json& data);

    int id;
    std::string createdAt;  // as JSON, so mostly with quotes: "2027-06-09 10:00:00"
    int64_t createdAtDate;  // to sort by
    int transactionTypeId;  // one of TransactionManager's kinds
    int money;              // the real money that was paid
    int64_t beforeTransactionPremium;
    int64_t addPremiumValue;
    int itemId;
    int userLevel;
    int daysInGame;
    std::string parameters;  // as JSON: "type: bought. count: 3."

    // An empty definition if there is none.
    const ItemMeta& meta() const;

    bool mentions(std::string_view word) const { return parameters.find(word) != std::string::npos; }
    // What stands between the key and the terminator, without the separator that follows the key. Empty if
    // either is missing.
    std::string_view parameter(std::string_view key, char terminator = '.') const;
};

}  // namespace wrenholt
