// Measures how long a player waits between the start of the program and his estate.
#pragma once

namespace wrenholt {

struct Options;

// Prints it for a new player and for the same one on a later day. It leaves no data behind. Gives the exit
// code of the program.
int runStartBench(Options options);

}  // namespace wrenholt
