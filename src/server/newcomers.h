// Farms on which nobody has played for long yet. Anybody can found as many as he likes, so only so many of
// them are kept: for the next one the one has to go that was played the least, and of these the one that was
// left first. The last to come have time to begin, or a crowd that plays a little would keep all others out.
// So whoever comes for the first time gets in, and stays while he plays.
#pragma once

#include <chrono>
#include <string_view>

namespace wrenholt {

class Players;

class Newcomers {
public:
    // Makes room if there is none.
    static void add(Players& players, std::string_view farmID);
    // He plays. After some minutes of it his farm is one like all others.
    void hear(Players& players, std::string_view farmID, bool hasCommands);

private:
    bool mayStay();

    std::chrono::steady_clock::time_point stayedUntil_{};  // as far as one farm a minute reaches
};

}  // namespace wrenholt
