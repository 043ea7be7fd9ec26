/*
 * Holds one moment and stays registered with the GameTicker while that moment lies ahead. The ways
 * to set a time end in updateTick(), which registers, resets or ticks at once; the GameTicker
 * later calls onTick(). The countdown runs beside it on the GlobalCountDownTimer and only reports
 * seconds.
 */
#include "core/time/entity_tick.h"

#include "core/time/game_ticker.h"
#include "core/time/global_count_down_timer.h"
#include "core/time/time_manager.h"
#include "tessel/base/clock.h"

namespace wrenholt {

EntityTick::EntityTick(std::function<void()> callback, std::string id)
    : callback_(std::move(callback)), tickerID_(std::move(id)) {}

void EntityTick::updateTick(int64_t milliseconds, IfPassed ifPassed) {
    if (milliseconds < 1) return reset();
    milliseconds_ = milliseconds;
    if (!isEllapsed()) return GameTicker::instance().add(*this);
    GameTicker::instance().remove(*this);
    // Runs the callback within the caller's own call, not in a later frame.
    if (ifPassed == IfPassed::tick) onTick();
}

void EntityTick::createTickFromServerTime(int64_t serverSeconds, int64_t extraTime, IfPassed ifPassed) {
    const int64_t time = TimeManager::instance().toClientTime(serverSeconds);
    // A negative time means none and must stay negative: -1 with 5000 extra would become 4999, a
    // moment long past, and tick at once.
    updateTick(time < 0 ? time : time + extraTime, ifPassed);
}

void EntityTick::createTickFromNow(int64_t milliseconds) {
    updateTick(tessel::Clock::instance().utc() + milliseconds);
}

void EntityTick::appendToCurrentTick(int64_t milliseconds) {
    updateTick(milliseconds_ + milliseconds);
}

void EntityTick::reset() {
    milliseconds_ = -1;
    clearCountDown();
    GameTicker::instance().remove(*this);
}

int64_t EntityTick::evalMillisecondsToFinish() const {
    return milliseconds_ - tessel::Clock::instance().utc();
}

void EntityTick::startCountDown(std::function<void(int64_t)> callback) {
    if (!callback) return clearCountDown();
    onCountDown_ = std::move(callback);
    secondsLeft_ = evalSecondsToFinish();
    GlobalCountDownTimer::instance().addMeOnTick(this, [this] { countDown(); });
    const auto tell = onCountDown_;  // it may start another one
    tell(secondsLeft_);
}

void EntityTick::clearCountDown() {
    if (!onCountDown_) return;
    onCountDown_ = nullptr;
    GlobalCountDownTimer::instance().removeMeFromTick(this);
}

// One less every second looks steady, where the clock alone would skip numbers now and then. After a sleep
// the clock is right.
void EntityTick::countDown() {
    // After 10 was told, 9 is due: if the clock says 8, 9 is told; if it says 7, the gap is 2 and
    // 7 is told.
    const int64_t byTheClock = evalSecondsToFinish();
    secondsLeft_--;
    if (std::abs(secondsLeft_ - byTheClock) > 1) secondsLeft_ = byTheClock;
    const auto tell = onCountDown_;  // it may start another one
    tell(secondsLeft_);
}

void EntityTick::onTick() {
    // Before the callback, so that a countdown started in there survives.
    clearCountDown();
    const auto callback = callback_;  // it may destroy this
    if (callback) callback();
}

}  // namespace wrenholt
