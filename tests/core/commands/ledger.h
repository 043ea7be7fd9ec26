// A command for tests that shows in the player's coins whether each came once and in its order: their number
// is a sum over all entries before. Each also draws a shared random number.
#pragma once

#include "core/commands/game_actions.h"

namespace wrenholt {

constexpr const char* ENTER = "enter";  // sent with others
constexpr const char* ENTER_AT_ONCE = "enter_at_once";

constexpr int64_t entered(int64_t coins, int entry) {
    return (coins * 31 + entry) % 1'000'000'007;
}

// For client and server. The client is told of each.
void addLedger(std::function<void(int entry)> onEntered = {});

}  // namespace wrenholt
