// Plays like somebody who doesn't know what he is doing: taps, holds and sweeps what is really there, waits,
// lets hours go by. The same seed makes the same moves in the same game. A warning names the move that it
// came with.
#pragma once

namespace wrenholt {

class PlaySession;

void wander(PlaySession& session, int moves, unsigned seed);

}  // namespace wrenholt
