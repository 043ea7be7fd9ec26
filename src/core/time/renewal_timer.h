// Waits for the second at which the server renews something, and a little longer, so that it has done so
// when it is asked. It never calls back while an answer is being read. An answer may tell a second that is
// over already, and do so again: then it calls back at growing intervals, and no flood of requests comes of
// it.
#pragma once

#include "core/time/entity_tick.h"

namespace wrenholt {

class RenewalTimer {
public:
    static constexpr int64_t TIMER_EXTRA_TIME_VALUE = 3000;

    RenewalTimer(std::function<void()> callback, std::string id);

    // In the server's seconds; below 1 there is none.
    void await(int64_t serverTime);
    void reset() { await(0); }

    int64_t serverTime() const { return serverTime_; }
    bool isUndefined() const { return serverTime_ < 1; }
    // Also without a time.
    bool isEllapsed() const { return millisecondsLeft() <= 0; }
    int64_t evalSecondsToFinish() const { return millisecondsLeft() / 1000; }

private:
    int64_t millisecondsLeft() const;

    EntityTick tick_;
    int64_t serverTime_ = 0;
    int64_t pause_ = 0;  // before the next call for a second that is over, in milliseconds
};

}  // namespace wrenholt
