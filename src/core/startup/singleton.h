// The game's process-wide managers. Each is made when instance() is first asked for, and all are destroyed
// in reverse order by endSingletons(), so that one process can start and end the whole game many times.
//
//     class TaskManager : public Singleton<TaskManager> { ... };
//     TaskManager::instance().complete(task);
//
// Making a second one by hand is an error of the programmer and throws.
//
// The estate server plays several games in turns, each with managers of its own:
//
//     SingletonSet ann, eve;              // Ann is playing
//     swapSingletons(ann, common);        // now nobody is
//     swapSingletons(eve, common);        // and now Eve, whose managers were put aside
#pragma once

#include <string>
#include <typeinfo>
#include <vector>

#include "tessel/base/errors.h"

namespace wrenholt {

// Destroys every singleton, the youngest first, but for so many of the oldest.
void endSingletons(size_t common = 0);

namespace singletons {

struct Kept {
    void* instance;
    void (*place)(void* instance);  // where everybody finds it; null where there is none
    void (*end)();
};

void keep(const Kept& one);
[[noreturn]] void refuseSecond(const std::type_info& type);

}  // namespace singletons

using SingletonSet = std::vector<singletons::Kept>;

// Puts all that there are into the set, but the oldest ones, which are common to all games. What was in the
// set is there again.
void swapSingletons(SingletonSet& set, size_t common);
size_t singletonCount();

template <class T>
class Singleton {
public:
    static T& instance() {
        if (!instance_) {
            instance_ = new T;
            singletons::keep({instance_, place, [] { delete instance_; }});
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
    static void place(void* instance) {
        instance_ = static_cast<T*>(instance);
        made_ = instance != nullptr;
    }

    inline static T* instance_ = nullptr;
    inline static bool made_ = false;
};

}  // namespace wrenholt
