// Finds rounds that make something out of nothing: a mix of trades that takes back all it has spent, and has
// diamonds or energy left over. There is none exactly if one can put a price on each good so that no trade
// wins; the search is the simplex method, which either ends with such prices or with the mix.
#pragma once

#include <optional>
#include <vector>

#include "trades.h"

namespace wrenholt {

struct Round {
    std::vector<std::pair<const Trade*, double>> trades;  // how often each is done
    Goods gains;                                          // what is left over
};

// The one that wins the most of what `prizes` counts, each at its worth.
std::optional<Round> findRound(const std::vector<Trade>& trades, const Goods& prizes);

}  // namespace wrenholt
