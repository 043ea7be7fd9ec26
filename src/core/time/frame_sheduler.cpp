#include "core/time/frame_sheduler.h"

#include "core/startup/game_context.h"

namespace wrenholt {

void FrameSheduler::executeAfterFrames(std::function<void()> action, int framesCount) {
    // At least 1: what an action asks for while the due ones run must wait for the next frame.
    waiting_.push_back({std::move(action), std::max(framesCount, 1)});
    listen();
}

void FrameSheduler::executeInTurn(const tessel::Trackable* owner, std::function<void()> action) {
    turns_.push_back({tessel::Watch(owner), std::move(action)});
    listen();
}

void FrameSheduler::listen() {
    if (std::exchange(isListening_, true)) return;
    GameContext::framesListener->add(this, &FrameSheduler::onFrameUpdate);
}

void FrameSheduler::onFrameUpdate(float) {
    executeDue();
    executeTurns();
    if (!waiting_.empty() || !turns_.empty()) return;
    isListening_ = false;
    GameContext::framesListener->remove(this, &FrameSheduler::onFrameUpdate);
}

void FrameSheduler::executeDue() {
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
}

void FrameSheduler::executeTurns() {
    for (int left = turnsPerFrame; left > 0 && !turns_.empty();) {
        const Turn turn = std::move(turns_.front());
        turns_.pop_front();
        if (!turn.owner.there()) continue;
        turn.action();
        left--;
    }
}

}  // namespace wrenholt
