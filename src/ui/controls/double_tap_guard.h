// For buttons that spend something and may still be there afterwards, or another one in their place:
//
//     if (taps_.allowsTap()) buy();
#pragma once

#include <optional>

#include "tessel/base/clock.h"

namespace wrenholt {

class DoubleTapGuard {
public:
    // False for half a second after a tap that it has allowed.
    bool allowsTap() {
        const double now = tessel::Clock::instance().seconds();
        if (lastTap_ && now - *lastTap_ < DOUBLE_TAP_TIME) return false;
        lastTap_ = now;
        return true;
    }

private:
    static constexpr double DOUBLE_TAP_TIME = 0.5;

    std::optional<double> lastTap_;
};

}  // namespace wrenholt
