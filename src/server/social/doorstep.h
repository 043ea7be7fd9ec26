// What comes to somebody's door. How much he takes is counted for him alone, as those who send it can be
// many:
//
//     if (!Doorstep(players, receiver, day).takes("gifts", 1, limits::giftsADay)) return;
//
// And whom he has turned away, so that nobody asks him again and again:
//
//     doorstep.turnAway(other, "neighbour");                                  // has to wait for some days
//     if (doorstep.hasTurnedAway(other, "neighbour")) return turn.tell("turned_down_lately");
//
// Unions have one, too, by their keys. Nothing is kept for longer than it counts.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace wrenholt {

class Players;

class Doorstep {
public:
    // `whose` is a farm id or a union's key, and the day one of the server's.
    Doorstep(Players& players, std::string_view whose, int64_t day)
        : players_(players), whose_(whose), day_(day) {}

    // False if it would be more than he takes in a day. Then nothing is counted.
    bool takes(std::string_view what, int64_t amount, int64_t most) const;

    void turnAway(std::string_view other, std::string_view what) const;
    bool hasTurnedAway(std::string_view other, std::string_view what) const;
    // He has changed his mind.
    void welcome(std::string_view other, std::string_view what) const;

private:
    Players& players_;
    std::string whose_;
    int64_t day_;
};

}  // namespace wrenholt
