// How long a test waits for something to happen. It gives up only when much time has passed both in the game
// and in truth, so neither a slow machine nor a fast one fails it.
#pragma once

#include <chrono>
#include <thread>

#include "tessel/base/clock.h"

namespace wrenholt {

class Patience {
public:
    bool isOver() const {
        if (tessel::Clock::instance().seconds() < inGame_ + 60) return false;
        // Now it can only be another program that hasn't got so far yet, and wants the processor for it.
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        return std::chrono::steady_clock::now() > inTruth_ + std::chrono::minutes(2);
    }

private:
    double inGame_ = tessel::Clock::instance().seconds();
    std::chrono::steady_clock::time_point inTruth_ = std::chrono::steady_clock::now();
};

}  // namespace wrenholt
