/*
 * Calls each EntityTick when its time has come, checked every frame. tickers_ finds a tick by id
 * and order_ sorts the ids by time, so both must change together.
 */
#include "core/time/game_ticker.h"

#include "core/startup/game_context.h"
#include "core/time/entity_tick.h"
#include "tessel/base/clock.h"

namespace wrenholt {

GameTicker::GameTicker() {
    GameContext::framesListener->add(this, [this](float) { doTick(); });
}

void GameTicker::add(EntityTick& tick) {
    if (!isActive) return;
    if (const auto known = tickers_.find(tick.tickerID()); known != tickers_.end()) erase(known);
    tickers_.emplace(tick.tickerID(), Waiting{tick.milliseconds(), tick});
    order_.emplace(tick.milliseconds(), tick.tickerID());
}

void GameTicker::remove(const EntityTick& tick) {
    const auto known = tickers_.find(tick.tickerID());
    // Another tick may have taken over the id; that one stays.
    if (known != tickers_.end() && known->second.tick == &tick) erase(known);
}

void GameTicker::erase(Tickers::iterator ticker) {
    // Uses the time noted in add(), because the tick's own has already changed when it calls here.
    order_.erase({ticker->second.time, ticker->first});
    tickers_.erase(ticker);
}

void GameTicker::clearAndStopTicks() {
    tickers_.clear();
    order_.clear();
}

void GameTicker::doTick() {
    const int64_t now = tessel::Clock::instance().utc();
    while (!order_.empty() && order_.begin()->first <= now) {
        const auto due = tickers_.find(order_.begin()->second);
        // Taken out before erasing. onTick() may add or remove ticks, so the loop looks up the
        // first one anew.
        const tessel::Handle<EntityTick> tick = due->second.tick;
        erase(due);
        if (tick) tick->onTick();
    }
}

float GameTicker::secondsToFinish() const {
    if (order_.empty()) return 0;
    return static_cast<float>(nextTime() - tessel::Clock::instance().utc()) / 1000;
}

}  // namespace wrenholt
