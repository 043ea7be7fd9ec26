// A second of the server's at which the player is to be told or asked something. It never calls inside an
// answer or a command, never before its second, and never on the server, which has nobody to ask.
#pragma once

#include "core/time/entity_tick.h"

namespace wrenholt {

// False on the server.
bool hasScreen();

class Deadline {
public:
    Deadline(std::function<void()> callback, std::string id);

    // One that has passed calls in the next frame, or after so many milliseconds.
    void await(int64_t serverSecond, int64_t delayIfPassed = 1);
    void reset() { ticker_.reset(); }

    // By the time that rules go by; below 0 once it has passed.
    static int64_t secondsUntil(int64_t serverSecond);

private:
    void onTick();

    std::function<void()> callback_;
    EntityTick ticker_;
    int64_t second_ = -1;
};

}  // namespace wrenholt
