// The games as trades: a life or a cork becomes, on average, what a player wins who plays on to the end.
#pragma once

#include <vector>

#include "trades.h"

namespace wrenholt {

void addGames(std::vector<Trade>& trades, const Json& config);

}  // namespace wrenholt
