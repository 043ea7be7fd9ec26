// Runs something later, once or again and again, in seconds of frame time:
//
//     timeoutId_ = TimerHelper::setTimeout(whileAlive(this, [this] { hideArrow(); }), 2);
//     TimerHelper::clearTimeout(timeoutId_);
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "core/startup/singleton.h"
#include "core/time/game_frame_timer.h"

namespace wrenholt {

class TimerHelper : public Singleton<TimerHelper> {
public:
    static constexpr float DEFAULT_TOOLTIP_TIMEOUT = 1;

    // Gives the timeout's id. A repeat count of 0 repeats until it is cleared.
    static std::string setTimeout(std::function<void()> action, float delaySeconds, int repeatCount = 1);
    // An empty id, or that of a timeout that is over, is ignored.
    static void clearTimeout(std::string_view id);

private:
    std::map<std::string, std::unique_ptr<GameFrameTimer>, std::less<>> timers_;
};

}  // namespace wrenholt
