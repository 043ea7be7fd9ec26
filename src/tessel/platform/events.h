// What the system reports: pointer, keys, the window's size, the wish to end the program.
#pragma once

namespace tessel {

// Hands everything that came since the last call to Input and Screen. True when the program is asked to
// quit: its window was closed, or the system wants it to end.
bool pumpEvents();

}  // namespace tessel
