/*
 * Derives the program's time from the boot clock, counted from construction. Starting a frame
 * fixes the moment that utc() reports until the next one, while seconds() goes on measuring unless
 * frames are given by hand.
 */
#include "tessel/base/clock.h"

#include <algorithm>
#include <chrono>
#include <ctime>

namespace tessel {

int64_t systemUtc() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

// Unlike std::chrono's steady clock, this one goes on while the machine sleeps.
double secondsSinceBoot() {
    timespec time;
    clock_gettime(CLOCK_BOOTTIME, &time);
    return static_cast<double>(time.tv_sec) + time.tv_nsec * 1e-9;
}

Clock::Clock() : start_(secondsSinceBoot()), utcAtStart_(systemUtc()) {}

double Clock::measured() const {
    return secondsSinceBoot() - start_;
}

void Clock::startFrame() {
    double now = measured();
    double passed = now - frameStart_;
    frameStart_ = now;
    // Only the frame time is capped: after five seconds of standstill the frame start moves by 5,
    // but this is 1.
    frameTime_ = std::min(passed, longestFrame);
    frame_++;
}

void Clock::startFrame(double seconds) {
    byHand_ = true;
    frameStart_ += seconds;
    frameTime_ = std::min(seconds, longestFrame);
    frame_++;
}

double Clock::seconds() const {
    return byHand_ ? frameStart_ : measured();
}

int64_t Clock::utc() const {
    return utcAtStart_ + static_cast<int64_t>(frameStart_ * 1000) + jumped_;
}

void Clock::jump(double seconds) {
    // Jumps add up, and a negative one goes back: -2.5 takes away 2500 milliseconds.
    jumped_ += std::llround(seconds * 1000);
}

}  // namespace tessel
