#include "economy/drops/drop_series.h"

#include "tessel/base/clock.h"

namespace wrenholt {

float DropTurns::take(uint64_t key, float delay, float step) {
    constexpr double longAgo = 60;
    const double now = tessel::Clock::instance().seconds();
    std::erase_if(lastTurns_, [&](const auto& turn) { return turn.second < now - longAgo; });

    double& last = lastTurns_.try_emplace(key, now - longAgo).first->second;
    const auto wait = static_cast<float>(last + delay - now);
    last = wait < 0 ? now : last + step;
    return std::max(wait, 0.0f);
}

float RunningOffset::next() {
    return std::exchange(offset_, offset_ < 60 ? offset_ + 10 : 0);
}

}  // namespace wrenholt
