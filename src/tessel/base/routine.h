// Work that is written as one function but takes many frames:
//
//     Routine Boat::leave() {
//         honk();
//         co_await pause(2);                                // seconds of frame time
//         co_await until([this] { return passengersIn(); });
//         co_await nextFrame();
//         sail();
//     }
//     Jobs::instance().start(boat, boat.leave());
//
// The first step runs inside the call that starts it, the others once a frame. There is no cancel: a
// routine ends with its owner. Give a routine what it needs as parameters, by value; a lambda's captures
// are gone after its first step.
#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <utility>

namespace tessel {

class Routine {
public:
    struct promise_type {
        Routine get_return_object() { return Routine(Frame::from_promise(*this)); }
        std::suspend_always initial_suspend() { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { exception = std::current_exception(); }

        std::function<bool(float frameTime)> ready;  // what the routine waits for
        std::exception_ptr exception;
    };

    Routine(Routine&& other) noexcept : frame_(std::exchange(other.frame_, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(frame_, other.frame_);
        return *this;
    }
    ~Routine() {
        if (frame_) frame_.destroy();
    }

    // Runs the next step if what the routine waits for has come. False once it has ended.
    // An exception of the routine ends it and reaches the caller.
    bool step(float frameTime);
    bool ended() const { return !frame_ || frame_.done(); }

private:
    using Frame = std::coroutine_handle<promise_type>;
    explicit Routine(Frame frame) : frame_(frame) {}

    Frame frame_;
};

// What a routine can `co_await`.
struct Wait {
    std::function<bool(float frameTime)> ready;

    bool await_ready() const { return false; }
    void await_suspend(std::coroutine_handle<Routine::promise_type> frame) {
        frame.promise().ready = std::move(ready);
    }
    void await_resume() const {}
};

Wait pause(float seconds);
Wait nextFrame();
Wait until(std::function<bool()> test);

}  // namespace tessel
