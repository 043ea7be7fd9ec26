// What several icons say of a reward.
#pragma once

#include <cstdint>
#include <string>

namespace wrenholt {

struct ItemMeta;

// "+1.2K". Every diamond counts, so their number is never shortened.
std::string rewardCountText(const ItemMeta& item, int64_t quantity);
// What it is for or, while the player can't use it yet, how he will.
std::string rewardHint(const ItemMeta& item);

}  // namespace wrenholt
