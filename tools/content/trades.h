// Every way to turn goods into others that the definitions tell of: to sow, chop, feed, make, buy, sell or
// play. What luck decides counts as its average:
//
//     wheat: -5 coins, +6 coins, +2.15 product_wheat, +1 exp
#pragma once

#include <map>
#include <string>
#include <vector>

#include "json.h"

namespace wrenholt {

using Goods = std::map<std::string, double>;  // below 0 they are taken

struct Trade {
    std::string item;  // whose definition tells of it
    std::string action;
    Goods goods;
    int level = 1;
    // As often as the player likes: its wait is short, or ended by something that he can make.
    bool isEndless = true;

    std::string name() const { return action.empty() ? item : item + " (" + action + ")"; }
};

std::vector<Trade> tradesOf(const Json& config);

// How much a promotion of this name multiplies at most, as "shooting_range_x2" does; 1 if there is none.
double promotionOf(const Json& config, const std::string& name);

// What a list of drops brings and takes on average, so many times.
void addDrops(Goods& goods, const Json& drops, double times = 1);

}  // namespace wrenholt
