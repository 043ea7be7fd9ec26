// Tells every second how many are left, and then that it is over.
#pragma once

#include "core/time/entity_tick.h"
#include "tessel/base/event.h"

namespace wrenholt {

class CountdownTimer {
public:
    explicit CountdownTimer(std::string timerId) : entityTick_([this] { stop(); }, std::move(timerId)) {}

    // From now.
    void start(int64_t millisecondsToFinish) {
        entityTick_.createTickFromNow(millisecondsToFinish);
        if (millisecondsToFinish > 0)
            entityTick_.startCountDown(
                [this](int64_t seconds) { seconds < 1 ? stop() : onTick.raise(seconds); });
    }
    void stop() {
        entityTick_.reset();
        onFinish.raise();
    }

    tessel::Event<int64_t> onTick;
    tessel::Event<> onFinish;

private:
    EntityTick entityTick_;
};

}  // namespace wrenholt
