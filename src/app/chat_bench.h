// Measures the game while many talk in the chat.
#pragma once

#include "tessel/engine.h"

namespace wrenholt {

// Prints what frames cost, and what memory is taken, while the player comes into a room with so many messages
// and fifty more come a second. Frames are to stay within 8 ms, and the memory where it is. Gives the exit
// code of the program.
int runChatBench(int messages, tessel::EngineSettings settings);

}  // namespace wrenholt
