/*
 * Adds up clock time on each frame and raises onTick once the delay is reached. start() and stop()
 * join and leave the frames listener, while elapsed_ and the repeat count outlast a stop and are
 * cleared by reset().
 */
#include "core/time/game_frame_timer.h"

#include "core/startup/game_context.h"
#include "tessel/base/clock.h"

namespace wrenholt {

using tessel::Clock;

GameFrameTimer::GameFrameTimer(float delay, int repeatCount, std::string name)
    : name_(name.empty() ? fmt::format("timer-{}", id()) : std::move(name)),
      delay_(delay),
      repeatCount_(repeatCount) {}

void GameFrameTimer::init(float delay, int repeatCount) {
    reset();
    delay_ = delay;
    repeatCount_ = repeatCount;
}

void GameFrameTimer::start() {
    if (isRunning_) return;
    isRunning_ = true;
    // Time spent stopped isn't counted.
    countedUntil_ = Clock::instance().seconds();
    GameContext::framesListener->add(this, &GameFrameTimer::onUpdate);
}

void GameFrameTimer::stop() {
    if (!isRunning_) return;
    isRunning_ = false;
    GameContext::framesListener->remove(this, &GameFrameTimer::onUpdate);
}

void GameFrameTimer::reset() {
    stop();
    elapsed_ = 0;
    repeatCurrent_ = 0;
}

std::string GameFrameTimer::toString() const {
    return fmt::format("name: {0} _delay:{1} repeat: {2} _elapsed: {3}", name_, delay_, repeatCount_,
                       elapsed_);
}

void GameFrameTimer::onUpdate(float) {
    if (!isRunning_) return;  // stopped by somebody earlier in this very frame

    const double now = Clock::instance().seconds();
    const double passed = now - std::exchange(countedUntil_, now);
    elapsed_ += passed;
    if (elapsed_ < delay_) return;

    elapsed_ -= delay_;
    const bool wasAway = passed > Clock::longestFrame;
    // With a delay of 0.4 and 0.95 counted, 0.55 remains and would tick again next frame; after an
    // absence it is cut to 0.15. A delay of 0 has no remainder.
    if (wasAway && delay_ > 0) elapsed_ = std::fmod(elapsed_, delay_);
    countTick();
    onTick.raise(*this);
}

void GameFrameTimer::countTick() {
    if (repeatCount_ == 0) return;
    // Reset comes before onTick, so a handler can call start() for a full new run.
    if (++repeatCurrent_ >= repeatCount_) reset();
}

}  // namespace wrenholt
