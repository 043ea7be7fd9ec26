// What orders and ships bring beyond the pay for their goods. As they come again and again, it's a trade that
// takes nothing.
#pragma once

#include <vector>

#include "trades.h"

namespace wrenholt {

void addExtras(std::vector<Trade>& trades, const Json& config);

}  // namespace wrenholt
