// On another player's estate the queue refuses most commands, and tells him that they are given at home.
// Whoever first asks him something, or shows that it is done, asks here before that:
//
//     if (isOnlyDoneAtHome(Command::REMOVE_NEIGHBOUR)) return;   // he has been told
#pragma once

#include <string_view>

#include "core/commands/command.h"

namespace wrenholt {

class GameAction;

// With these words instead of the usual ones, if they fit better.
bool isOnlyDoneAtHome(std::string_view command, std::string_view textKey = "helpOnlyAtHome");

// For the queue. Nobody is told of what the game gives by itself.
bool isRefusedOnVisit(const GameAction& action);

}  // namespace wrenholt
