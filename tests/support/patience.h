// How long a test waits for something to happen. It gives up only when much time has passed both in the game
// and in truth, so neither a slow machine nor a fast one fails it.
#pragma once

#include <chrono>

#include "tessel/base/clock.h"

namespace wrenholt {

class Patience {
public:
    bool isOver() const {
        return tessel::Clock::instance().seconds() > inGame_ + 60 &&
               std::chrono::steady_clock::now() > inTruth_ + std::chrono::seconds(30);
    }

private:
    double inGame_ = tessel::Clock::instance().seconds();
    std::chrono::steady_clock::time_point inTruth_ = std::chrono::steady_clock::now();
};

}  // namespace wrenholt
