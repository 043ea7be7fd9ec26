// A moment that something in the game waits for: a bed ripens, an offer ends, energy comes back.
//
//     EntityTick ripens_{[this] { ripen(); }, "bed_7"};             // a member of the bed
//     ripens_.createTickFromServerTime(data["next_tick_time"].asLong());
//     ripens_.startCountDown([this](int64_t seconds) { showTimeLeft(seconds); });
//
// Its time is the client's, in milliseconds since 1970. The GameTicker calls it; of several with the same id
// only the one that was set last. A destroyed one is never called.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "tessel/base/handle.h"

namespace wrenholt {

class EntityTick : public tessel::Trackable {
public:
    // What to do with a time that is over already.
    enum class IfPassed { ignore, tick };

    EntityTick(std::function<void()> callback, std::string id);
    EntityTick(const EntityTick&) = delete;
    EntityTick& operator=(const EntityTick&) = delete;

    const std::string& tickerID() const { return tickerID_; }
    int64_t milliseconds() const { return milliseconds_; }  // -1: none

    // A time below 1 means none.
    void updateTick(int64_t milliseconds, IfPassed ifPassed = IfPassed::tick);
    // From a server's time in seconds.
    void createTickFromServerTime(int64_t serverSeconds, int64_t extraTime = 0,
                                  IfPassed ifPassed = IfPassed::tick);
    void createTickFromNow(int64_t milliseconds);
    // Makes it later, or earlier.
    void appendToCurrentTick(int64_t milliseconds);
    void reset();

    bool isUndefined() const { return milliseconds_ < 0; }
    bool isEllapsed() const { return evalMillisecondsToFinish() <= 0; }
    int64_t evalMillisecondsToFinish() const;
    int64_t evalSecondsToFinish() const { return evalMillisecondsToFinish() / 1000; }

    // Tells the seconds that are left, at once and then every second, until the time has come.
    void startCountDown(std::function<void(int64_t seconds)> callback);
    void clearCountDown();

    // For the GameTicker: the time has come.
    void onTick();

private:
    void countDown();

    std::function<void()> callback_;
    std::string tickerID_;
    int64_t milliseconds_ = -1;
    std::function<void(int64_t)> onCountDown_;
    int64_t secondsLeft_ = 0;
};

}  // namespace wrenholt
