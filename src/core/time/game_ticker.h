// Calls every EntityTick when its time has come, the earliest first. Times are looked up on the clock in each
// frame, so none is late after the machine slept or the clock was moved.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <set>
#include <string>

#include "core/startup/singleton.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class EntityTick;

class GameTicker : public Singleton<GameTicker>, public tessel::Trackable {
public:
    GameTicker();

    // While it is false, as on a friend's estate, what is added is ignored.
    bool isActive = true;

    void add(EntityTick& tick);
    void remove(const EntityTick& tick);
    void clearAndStopTicks();

    // Calls those whose time has come.
    void doTick();

    // -1 if nobody waits.
    int64_t nextTime() const { return order_.empty() ? -1 : order_.begin()->first; }
    // 0 if nobody waits.
    float secondsToFinish() const;

private:
    struct Waiting {
        int64_t time;
        tessel::Handle<EntityTick> tick;
    };
    using Tickers = std::map<std::string, Waiting, std::less<>>;

    void erase(Tickers::iterator ticker);

    Tickers tickers_;
    // By time and id, so that a server which plays the same game has the same order.
    std::set<std::pair<int64_t, std::string>> order_;
};

}  // namespace wrenholt
