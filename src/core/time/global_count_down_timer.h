// The one tick a second that all countdowns on the screen share:
//
//     GlobalCountDownTimer::instance().addMeOnTick(this, [this] { showTimeLeft(); });
//
// It runs only while somebody listens. Show the time left by the clock: after the machine slept, many seconds
// are gone with a single tick.
#pragma once

#include <functional>
#include <vector>

#include "core/startup/singleton.h"
#include "core/time/game_frame_timer.h"

namespace wrenholt {

class GlobalCountDownTimer : public Singleton<GlobalCountDownTimer>, public tessel::Trackable {
public:
    GlobalCountDownTimer();

    // An owner has one callback; while it has, another one is ignored. It leaves by itself when it is gone.
    void addMeOnTick(const tessel::Trackable* owner, std::function<void()> callback);
    void removeMeFromTick(const tessel::Trackable* owner);

private:
    static constexpr float TIME_TICK = 1;

    struct Listener {
        tessel::Handle<const tessel::Trackable> owner;
        std::function<void()> callback;
    };

    void tick();
    std::vector<Listener>::iterator find(const tessel::Trackable* owner);

    GameFrameTimer timer_{TIME_TICK, 0, "GlobalGameTimer"};
    std::vector<Listener> listeners_;
};

}  // namespace wrenholt
