// Weak handles. Hold a Handle instead of a pointer wherever the other object may go before you do:
// it reads as null from the moment the object is destroyed, and never keeps it alive.
// For the main thread only.
#pragma once

#include <cstdint>
#include <memory>
#include <type_traits>
#include <utility>

namespace tessel {

// What handles, event handlers and callbacks can watch. Each Trackable has an id that no other one ever
// gets. A copy is a new object with an id and a life of its own.
class Trackable {
public:
    Trackable();
    Trackable(const Trackable&) : Trackable() {}
    Trackable& operator=(const Trackable&) { return *this; }
    virtual ~Trackable();

    uint64_t id() const { return life_->id; }
    bool gone() const { return life_->gone; }

protected:
    // From now on every handle reads null, though the memory may stay a little longer.
    void markGone() { life_->gone = true; }

private:
    template <class T>
    friend class Handle;
    friend class Watch;

    struct Life {
        uint64_t id;
        bool gone = false;
    };
    std::shared_ptr<Life> life_;
};

// Tells whether an object is still there, without knowing its type. An empty Watch watches nobody and
// always reads as there.
class Watch {
public:
    Watch() = default;
    Watch(const Trackable* object) : life_(object ? object->life_ : nullptr) {}

    bool there() const { return !life_ || !life_->gone; }

private:
    std::shared_ptr<const Trackable::Life> life_;
};

template <class T>
class Handle {
public:
    Handle() = default;
    Handle(std::nullptr_t) {}
    Handle(T* object) : object_(object), life_(object ? object->life_ : nullptr) {}
    Handle(T& object) : Handle(&object) {}
    Handle(const std::shared_ptr<T>& object) : Handle(object.get()) {}

    T* get() const { return life_ && !life_->gone ? object_ : nullptr; }
    T* operator->() const { return get(); }
    T& operator*() const { return *get(); }
    explicit operator bool() const { return get() != nullptr; }
    bool operator==(const Handle& other) const { return get() == other.get(); }
    bool operator==(const T* other) const { return get() == other; }

private:
    T* object_ = nullptr;
    std::shared_ptr<const Trackable::Life> life_;
};

// Wraps a callback so that it falls silent once `owner` is gone. Give every callback that is kept by
// somebody else this way: `web.get(url, whileAlive(this, [this](const WebAnswer& answer) { ... }))`.
template <class Callable>
auto whileAlive(const Trackable* owner, Callable callable) {
    return [watch = Watch(owner), callable = std::move(callable)](auto&&... args) mutable {
        if (watch.there()) callable(std::forward<decltype(args)>(args)...);
    };
}

}  // namespace tessel
