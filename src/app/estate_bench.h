// Measures the whole game on a crowded estate: the client with its own server, and a player who owns copies
// of what a new player finds, every fourth of them a garden bed, and fifty factories at work.
#pragma once

#include "tessel/engine.h"

namespace wrenholt {

// Prints how long the estate takes to load, what frames cost while the player does various things, and how
// long a way across the whole map is sought. It leaves no data behind. Gives the exit code of the program.
int runEstateBench(int objects, tessel::EngineSettings settings);

}  // namespace wrenholt
