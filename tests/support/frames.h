// The frames of the game, run by hand: a clock that stands still between them, the game's frame event and
// what the engine does besides.
//
//     Frames frames;
//     frames.run(0.5);         // one frame of half a second
//     frames.run(0.1, 10);     // ten of them
#pragma once

#include "core/startup/game_context.h"
#include "core/startup/singleton.h"
#include "tessel/base/clock.h"
#include "tessel/base/jobs.h"

namespace wrenholt {

class Frames {
public:
    Frames() {
        clock_.startFrame(0);
        GameContext::framesListener = &onUpdate_;
    }
    ~Frames() {
        endSingletons();
        GameContext::framesListener = nullptr;
    }

    void run(double seconds, int count = 1) {
        for (int i = 0; i < count; i++) {
            clock_.startFrame(seconds);
            jobs_.runPosted();
            onUpdate_.raise(clock_.frameTime());
            jobs_.stepRoutines(clock_.frameTime());
        }
    }

private:
    tessel::Clock clock_;
    tessel::Jobs jobs_;
    tessel::Event<float> onUpdate_;
};

}  // namespace wrenholt
