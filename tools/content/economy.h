// Proves that the game can be lived in for good:
//   - No round of buying, making, playing and selling has more diamonds or energy in the end than it began
//     with, at average luck. Days, tasks and gifts may give some: they can't be hurried.
//   - What is asked for can be had where and when it is asked for, again and again, without diamonds. Of what
//     comes only once there is as much as is asked for. What grows wild is of use again and again.
//   - What real money buys is worth at least the diamonds that the same money buys.
//   - It keeps its pace for a year, and leaves something to save for: see year.h.
//
// The trades of trades.h and games.h are all that it reckons with.
#pragma once

#include <string>
#include <vector>

#include "json.h"

namespace wrenholt {

struct EconomyFault {
    std::string item;  // whose definition is to be mended
    std::string text;
};

std::vector<EconomyFault> faultsOfEconomy(const Json& config);

}  // namespace wrenholt
