/*
 * Resumes a suspended coroutine once the test that its last co_await left in the promise holds; an
 * empty test lets it go on at the next step.
 */
#include "tessel/base/routine.h"

namespace tessel {

bool Routine::step(float frameTime) {
    if (!frame_ || frame_.done()) return false;
    auto& promise = frame_.promise();
    if (promise.ready && !promise.ready(frameTime)) return true;
    // Cleared before resuming, as the next co_await stores its own test here.
    promise.ready = nullptr;
    frame_.resume();
    if (promise.exception) std::rethrow_exception(std::exchange(promise.exception, nullptr));
    return !frame_.done();
}

Wait pause(float seconds) {
    return {[left = seconds](float frameTime) mutable { return (left -= frameTime) <= 0; }};
}

Wait nextFrame() {
    return {};
}

Wait until(std::function<bool()> test) {
    return {[test = std::move(test)](float) { return test(); }};
}

}  // namespace tessel
