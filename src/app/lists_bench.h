// Measures the game's windows with long lists in them.
#pragma once

#include "tessel/engine.h"

namespace wrenholt {

// Prints what frames cost while such a window opens, scrolls and finds an item; they are to stay within 8 ms.
// It leaves no data behind. Gives the exit code of the program.
int runListsBench(int items, tessel::EngineSettings settings);

}  // namespace wrenholt
