// For the shares that make up orders: what the player can be asked for, and how much of it.
#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "tessel/data/json.h"

namespace wrenholt {

struct ItemMeta;

using Goods = std::vector<const ItemMeta*>;

// Of one piece, in coins.
int64_t worthOf(const ItemMeta& goods);
// At his level, with what stands on his estate.
Goods goodsHeCanMake();
// So many kinds of them with their numbers, which together have about this worth in coins.
std::vector<std::pair<const ItemMeta*, int64_t>> drawGoods(Goods goods, int kinds, float worth,
                                                           int mostPieces);

// Of a list that has a value for each level, the last for all that follow.
int forPlayersLevel(const tessel::Json& values);
tessel::Json anyOf(const tessel::Json& list);

}  // namespace wrenholt
