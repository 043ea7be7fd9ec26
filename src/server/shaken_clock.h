// For plays and tests: a machine whose clock nobody can rely on. Time services and people set it forward and
// back, by milliseconds, seconds and hours, at any moment.
//
//     ShakenClock machine(seed);
//     machine.tellServer();           // by each web request, as it is the server's machine, too
//     machine.startProgram();         // Clock::instance() begins with what the machine shows now
#pragma once

#include <random>

#include "server/client_time.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class ShakenClock : public tessel::Trackable {
public:
    explicit ShakenClock(unsigned seed) : random_(seed) {}

    // Once for each engine.
    void tellServer();
    void startProgram();

    // As a busy machine has them: from a millisecond to three seconds.
    double frameLength();
    bool happensOnceIn(unsigned times) { return random_() % times == 0; }

    // For a comparison: until it is shaken again, nobody sets it.
    void rest() { rests_ = true; }
    void shake() { rests_ = false; }

private:
    int64_t trueTime() const;
    int64_t newShift();

    std::mt19937 random_;
    int64_t shift_ = 0;  // of the machine's clock before the true time, in milliseconds
    int64_t lead_ = 0;   // of the program's
    bool rests_ = false;
};

}  // namespace wrenholt
