// The clock may have been ahead, by seconds or by years, and have been put right since. Then a player's game
// was saved later than it is now, and whatever waits in it would have to wait until that day comes again. So
// the game is taken to now: each thing waits for as long as it had left when it was saved.
#pragma once

#include <cstdint>
#include <string>

namespace wrenholt {

class Players;
struct Player;

// Does nothing for a game that was saved in the past. Time in seconds since 1970.
void followClock(Players& players, Player& player, int64_t now);

// The same text with its times so many seconds earlier: all that lie after this second. A time is a number of
// seconds or milliseconds since 1970, and nothing else in a state is as large.
std::string withEarlierTimes(std::string_view state, int64_t after, int64_t seconds);

}  // namespace wrenholt
