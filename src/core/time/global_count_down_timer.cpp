/*
 * Shares one repeating timer among many listeners. The constructor hooks tick() to it, adding a
 * listener starts it, and removing the last one resets it. Each tick first drops the listeners
 * whose owner is gone, then calls the others.
 */
#include "core/time/global_count_down_timer.h"

namespace wrenholt {

GlobalCountDownTimer::GlobalCountDownTimer() {
    timer_.onTick.add([this](GameFrameTimer&) { tick(); });
}

void GlobalCountDownTimer::addMeOnTick(const tessel::Trackable* owner, std::function<void()> callback) {
    // No null owner gets in, as a null one marks a listener whose owner is gone.
    if (!owner || find(owner) != listeners_.end()) return;
    listeners_.push_back({owner, std::move(callback)});
    timer_.start();
}

void GlobalCountDownTimer::removeMeFromTick(const tessel::Trackable* owner) {
    std::erase_if(listeners_, [&](const Listener& listener) { return listener.owner == owner; });
    // tick() comes through here too, so the timer also stops when the last owner vanished without
    // a word.
    if (listeners_.empty()) timer_.reset();
}

void GlobalCountDownTimer::tick() {
    removeMeFromTick(nullptr);  // those that are gone
    // A callback may add others, and remove some whose turn has yet to come.
    for (const Listener& listener : std::vector(listeners_))
        if (listener.owner && find(listener.owner.get()) != listeners_.end()) listener.callback();
}

std::vector<GlobalCountDownTimer::Listener>::iterator GlobalCountDownTimer::find(
    const tessel::Trackable* owner) {
    return std::ranges::find_if(listeners_,
                                [&](const Listener& listener) { return listener.owner == owner; });
}

}  // namespace wrenholt
