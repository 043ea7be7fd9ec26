// The parts of the running engine that there is one of: the clock, the scene, the screen. The engine makes
// them in order and destroys them in reverse; everybody else finds them through instance().
#pragma once

#include <cassert>

namespace tessel {

template <class T>
class Service {
public:
    static T& instance() {
        assert(current_ && "the engine is not running");
        return *current_;
    }
    // For the few who may outlive the engine.
    static bool running() { return current_ != nullptr; }

    Service(const Service&) = delete;
    Service& operator=(const Service&) = delete;

protected:
    Service() {
        assert(!current_ && "there is one already");
        current_ = static_cast<T*>(this);
    }
    ~Service() { current_ = nullptr; }

private:
    inline static T* current_ = nullptr;
};

}  // namespace tessel
