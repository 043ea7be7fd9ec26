// The game's process-wide managers. Each is made when instance() is first asked for, and all are destroyed
// in reverse order by endSingletons(), so that one process can start and end the whole game many times.
//
//     class TaskManager : public Singleton<TaskManager> { ... };
//     TaskManager::instance().complete(task);
//
// Making a second one by hand is an error of the programmer and throws.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <typeinfo>

#include "tessel/base/errors.h"

namespace wrenholt {

// Destroys every singleton, the youngest first.
void endSingletons();

namespace singletons {

// Runs `end` when its turn comes.
void keep(std::function<void()> end);
[[noreturn]] void refuseSecond(const std::type_info& type);

}  // namespace singletons

template <class T>
class Singleton {
public:
    static T& instance() {
        if (!instance_) {
            instance_ = new T;
            singletons::keep([] { delete instance_; });
        }
        return *instance_;
    }
    // For whoever must not make it just by asking.
    static bool exists() { return instance_ != nullptr; }

    Singleton(const Singleton&) = delete;
    Singleton& operator=(const Singleton&) = delete;

protected:
    Singleton() {
        if (made_) singletons::refuseSecond(typeid(T));
        made_ = true;
    }
    ~Singleton() {
        made_ = false;
        instance_ = nullptr;
    }

private:
    inline static T* instance_ = nullptr;
    inline static bool made_ = false;
};

}  // namespace wrenholt
