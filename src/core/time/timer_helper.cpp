/*
 * Keeps running timers in a map under their names, which are the ids that callers get. An entry
 * leaves the map after its last run or through clearTimeout.
 */
#include "core/time/timer_helper.h"

namespace wrenholt {

std::string TimerHelper::setTimeout(std::function<void()> action, float delaySeconds, int repeatCount) {
    auto timer = std::make_unique<GameFrameTimer>(delaySeconds, repeatCount);
    timer->onTick.add([action = std::move(action)](GameFrameTimer& timer) {
        // Before the action, which may throw.
        if (!timer.isRunning()) clearTimeout(timer.name());
        action();
    });
    timer->start();
    // Copied while the timer is still at hand, as the next line moves it away.
    const std::string id = timer->name();
    instance().timers_.emplace(id, std::move(timer));
    return id;
}

void TimerHelper::clearTimeout(std::string_view id) {
    auto& timers = instance().timers_;
    if (auto found = timers.find(id); found != timers.end()) timers.erase(found);
}

}  // namespace wrenholt
