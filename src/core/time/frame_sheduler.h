// Runs something a number of frames later:
//
//     GameContext::frameSheduler->executeAfterFrames(this, &Tooltip::detach, 5);
//     GameContext::frameSheduler->executeAfterFrames(whileAlive(this, [this] { openTaskWindow(); }), 1);
//
// With 1 (or less) it runs in the next frame. For the main thread; other threads post to tessel's Jobs.
//
// What an estate has in crowds, as the bubbles over its workshops, takes turns: only a few run in a frame.
//
//     GameContext::frameSheduler->executeInTurn(this, [this] { buildBubble(); });
#pragma once

#include <deque>
#include <functional>
#include <vector>

#include "core/startup/singleton.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class FrameSheduler : public Singleton<FrameSheduler>, public tessel::Trackable {
public:
    void executeAfterFrames(std::function<void()> action, int framesCount);

    // While the method waits, asking for it again only starts its count anew.
    template <class Owner, class Class>
    void executeAfterFrames(Owner* owner, void (Class::*method)(), int framesCount) {
        const Call<Class> call{owner, method, owner};
        std::erase_if(waiting_, [&](const Waiting& waiting) {
            const auto* known = waiting.action.template target<Call<Class>>();
            return known && known->self == call.self && known->method == method;
        });
        executeAfterFrames(call, framesCount);
    }

    // Not if the owner is gone by then, which takes no turn from others.
    void executeInTurn(const tessel::Trackable* owner, std::function<void()> action);

private:
    static constexpr int turnsPerFrame = 3;

    template <class Class>
    struct Call {
        Class* self;
        void (Class::*method)();
        tessel::Watch owner;

        void operator()() const {
            if (owner.there()) (self->*method)();
        }
    };
    struct Waiting {
        std::function<void()> action;
        int frames;
    };

    struct Turn {
        tessel::Watch owner;
        std::function<void()> action;
    };

    void listen();
    void onFrameUpdate(float frameTime);
    void executeDue();
    void executeTurns();

    std::vector<Waiting> waiting_;
    std::deque<Turn> turns_;
    bool isListening_ = false;
};

}  // namespace wrenholt
