/*
 * Turns a server second into a tick on the client's clock. await sets the tick, and when it fires,
 * the pause grows and the callback runs.
 */
#include "core/time/renewal_timer.h"

#include "core/time/time_manager.h"
#include "tessel/base/clock.h"

namespace wrenholt {
namespace {

constexpr int64_t shortestPause = 5'000, longestPause = 600'000;

}  // namespace

RenewalTimer::RenewalTimer(std::function<void()> callback, std::string id)
    : tick_(
          [this, callback = std::move(callback)] {
              // Gives 5, 10, 20 seconds and so on up to 600. It grows before the callback, which
              // may call await at once.
              pause_ = std::clamp(2 * pause_, shortestPause, longestPause);
              callback();
          },
          std::move(id)) {}

void RenewalTimer::await(int64_t serverTime) {
    serverTime_ = serverTime;
    if (isUndefined()) return tick_.reset();
    // A time still to come ends the series of growing pauses.
    if (!isEllapsed()) pause_ = 0;
    tick_.createTickFromNow(std::max({millisecondsLeft(), pause_, int64_t{1}}));
}

int64_t RenewalTimer::millisecondsLeft() const {
    if (isUndefined()) return 0;
    return TimeManager::instance().toClientTime(serverTime_) + TIMER_EXTRA_TIME_VALUE -
           tessel::Clock::instance().utc();
}

}  // namespace wrenholt
