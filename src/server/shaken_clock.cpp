#include "server/shaken_clock.h"

#include "core/startup/game.h"
#include "tessel/base/clock.h"

namespace wrenholt {

using tessel::Clock;

int64_t ShakenClock::trueTime() const {
    return Clock::instance().utc() - lead_;
}

int64_t ShakenClock::newShift() {
    constexpr int64_t ranges[] = {1000, 60'000, 6 * 3'600'000};
    const int64_t range = ranges[random_() % std::size(ranges)];
    return static_cast<int64_t>(random_() % (2 * range)) - range;
}

// Once the estate is there, the clock goes no further ahead than it was at the start. Else the server's time
// would leap and the game be loaded anew, and a play would lose what it is about to do.
void ShakenClock::tellServer() {
    tellMachineTime(*this, [this] {
        const bool isPlaying = Game::exists() && Game::instance().hasEstate();
        if (!rests_ && isPlaying && happensOnceIn(4)) shift_ = std::min(newShift(), lead_);
        return MachineTime{trueTime() + shift_, trueTime()};
    });
}

void ShakenClock::startProgram() {
    if (rests_) return;
    shift_ = newShift();
    Clock::instance().jump(static_cast<double>(shift_ - std::exchange(lead_, shift_)) / 1000);
}

double ShakenClock::frameLength() {
    if (happensOnceIn(8)) return 0.001;
    return happensOnceIn(8) ? 0.001 * (1 + random_() % 3000) : 1.0 / 60;
}

}  // namespace wrenholt
