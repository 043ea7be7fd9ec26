// What all mini-games say alike.
#pragma once

#include <cstdint>
#include <string>

namespace wrenholt {

// How long it is to the next day, which brings new lives. Nobody knows while it is being asked for.
std::string timeToNewDay(int64_t seconds);
void explainRequiredLevel(int level);

}  // namespace wrenholt
