// The one time of a server. It is kept with the players and never goes back, so whatever they keep may count
// on it: what has ended stays over, and each day comes once.
//
//     const int64_t now = ServerTime::follow(players, machine);
//
// It is what the clock of the machine shows. But that may be set at any moment, and be wrong from the start:
//
// - While the clock is behind, time goes on from where it was, as long as the machine runs. Once that is
//   started anew nobody knows how long it was off, and time waits until the clock has caught up.
// - Nobody waits for more than two days. If the clock is put right after it was years ahead, the game goes on
//   in that year: so many whole days are added to the clock, and midnight stays midnight.
// - A clock with an empty battery is days behind, too, until it is put right. So the smaller numbers of days
//   are remembered, and the smallest that fits is taken. Else each such start would win some.
#pragma once

#include <cstdint>
#include <vector>

#include "server/client_time.h"

namespace wrenholt {

class Players;

struct ServerTime {
    int64_t now = 0;                       // in milliseconds since 1970
    MachineTime shown = {};                // what the machine showed then
    std::vector<int64_t> daysAhead = {0};  // of its clock, the smallest first. The last one counts

    void follow(const MachineTime& machine);

    // That of these players, at this moment.
    static int64_t follow(Players& players, const MachineTime& machine);
};

}  // namespace wrenholt
