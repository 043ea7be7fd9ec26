// The time, as the whole program sees it. Frame time is real but never above one second, even when the
// machine slept or the process was stopped. A clock can also be run by hand, frame by frame, for tests and
// for runs without a display: then all its times follow the frames.
//
// UTC is read once, from the system's clock at the start of the program, and goes on by the time that really
// goes by. So whatever happens in a frame has one time, and nobody can set it meanwhile. It can be moved by
// hand, to try what happens tomorrow.
#pragma once

#include <cstdint>

#include "tessel/base/service.h"

namespace tessel {

class Clock : public Service<Clock> {
public:
    static constexpr double longestFrame = 1;

    Clock();

    // Starts a frame that began when the last one did plus the time that really went by.
    void startFrame();
    // Starts a frame of this length. From then on the clock stands still between frames.
    void startFrame(double seconds);

    float frameTime() const { return static_cast<float>(frameTime_); }
    uint64_t frame() const { return frame_; }

    // Seconds since the start of the program. They never jump and are not moved by jump().
    double seconds() const;
    // When this frame began, in milliseconds since 1970, UTC.
    int64_t utc() const;
    void jump(double seconds);

private:
    double measured() const;

    double start_;
    int64_t utcAtStart_;
    double frameStart_ = 0;
    double frameTime_ = 0;
    int64_t jumped_ = 0;  // milliseconds
    uint64_t frame_ = 0;
    bool byHand_ = false;
};

// The system's own time in milliseconds since 1970, for what runs without an engine.
int64_t systemUtc();
// Since the machine was started. Nobody can set them, and they go on while it sleeps.
double secondsSinceBoot();

}  // namespace tessel
