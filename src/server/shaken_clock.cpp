#include "server/shaken_clock.h"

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

void ShakenClock::tellServer() {
    tellMachineTime(*this, [this] {
        if (!rests_ && happensOnceIn(4)) shift_ = newShift();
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
