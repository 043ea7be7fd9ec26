#include "core/time/frame_sheduler.h"

#include "core/startup/game_context.h"

namespace wrenholt {

void FrameSheduler::executeAfterFrames(std::function<void()> action, int framesCount) {
    // At least 1: what an action asks for while the due ones run must wait for the next frame.
    waiting_.push_back({std::move(action), std::max(framesCount, 1)});
    if (isListening_) return;
    isListening_ = true;
    GameContext::framesListener->add(this, &FrameSheduler::onFrameUpdate);
}

void FrameSheduler::onFrameUpdate(float) {
    for (Waiting& waiting : waiting_)
        waiting.frames--;

    const auto isDue = [](const Waiting& waiting) { return waiting.frames < 1; };
    // One by one: should an action throw, the others run in the next frame.
    for (auto due = std::ranges::find_if(waiting_, isDue); due != waiting_.end();
         due = std::ranges::find_if(waiting_, isDue)) {
        const auto action = std::move(due->action);
        waiting_.erase(due);
        action();
    }

    if (!waiting_.empty()) return;
    isListening_ = false;
    GameContext::framesListener->remove(this, &FrameSheduler::onFrameUpdate);
}

}  // namespace wrenholt
