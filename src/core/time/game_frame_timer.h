// A timer that ticks with the frames:
//
//     GameFrameTimer refresh_{0.4f};                            // in a window: ticks until it is stopped
//     refresh_.onTick.add(this, [this](GameFrameTimer&) { showPrices(); });
//     refresh_.start();
//
// It ticks at most once a frame and carries the surplus on, so it catches up after a slow frame. Time that
// the machine slept counts too, but however many ticks fell into it, only one comes: whoever shows the time
// left reads it from the clock and does not count ticks. A destroyed timer ticks no more.
#pragma once

#include <string>

#include "tessel/base/event.h"

namespace wrenholt {

class GameFrameTimer : public tessel::Trackable {
public:
    // Seconds; 0 ticks every frame. After `repeatCount` ticks the timer stops by itself, with 0 it never
    // does.
    explicit GameFrameTimer(float delay, int repeatCount = 0, std::string name = {});
    GameFrameTimer(const GameFrameTimer&) = delete;
    GameFrameTimer& operator=(const GameFrameTimer&) = delete;

    // Stops it and gives it another delay and count.
    void init(float delay, int repeatCount);
    void start();
    // Keeps what was counted, for the next start.
    void stop();
    // Stops it and forgets what was counted.
    void reset();

    // At the last tick the timer is stopped already.
    tessel::Event<GameFrameTimer&> onTick;

    bool isRunning() const { return isRunning_; }
    float secondsToFinish() const { return static_cast<float>(delay_ - elapsed_); }
    // Its own among all timers, unless it was given one.
    const std::string& name() const { return name_; }
    // For the log.
    std::string toString() const;

private:
    void onUpdate(float frameTime);
    void countTick();

    std::string name_;
    double delay_;
    double elapsed_ = 0;
    double countedUntil_ = 0;  // on the clock
    int repeatCount_;
    int repeatCurrent_ = 0;
    bool isRunning_ = false;
};

}  // namespace wrenholt
