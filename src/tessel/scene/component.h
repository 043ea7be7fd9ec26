// What an object can do: draw, collide, animate, hold a text. A component belongs to one object for all
// its life. It is told what happens to the object through a few hooks, all of which may be left as they are.
#pragma once

#include <memory>
#include <string_view>

#include "tessel/base/handle.h"

namespace tessel {

class Object;
class Copies;

// The steps of a frame that a component takes part in. The two for what moves by itself come between
// update and late update and call update() as well.
enum class Steps : uint8_t { none = 0, update = 1, lateUpdate = 2, both = 3, clips = 4, particles = 8 };

class Component : public Trackable {
public:
    Object& object() const { return *object_; }
    // Whether the object and all above it are active and in the scene.
    bool activeInTree() const { return active_; }

    // A new component with the same values: `return std::make_shared<Wheel>(*this);`
    virtual std::shared_ptr<Component> copy() const = 0;

protected:
    explicit Component(Steps steps = Steps::none) : steps_(steps) {}
    Component(const Component& other) : Trackable(other), steps_(other.steps_) {}
    Component& operator=(const Component&) = delete;

    virtual void added() {}                      // object() can be used from here on
    virtual void enabled() {}                    // the object became active
    virtual void disabled() {}                   // it is no longer active; comes before destroyed() too
    virtual void start() {}                      // once, before the first update
    virtual void update(float frameTime) {}      // before clips and particles move
    virtual void lateUpdate(float frameTime) {}  // after them, before the layout
    virtual void paused(bool paused) {}          // the whole program
    virtual void destroyed() {}
    // The tree that this copy belongs to is complete: point references to the copies in it, and drop the
    // callbacks that came along.
    virtual void copied(const Copies& copies) {}
    // A clip's event: a handler's name and its text.
    virtual void called(std::string_view handler, std::string_view text) {}

private:
    friend class Object;
    friend class Scene;

    Object* object_ = nullptr;
    Steps steps_;
    bool active_ = false;
    bool started_ = false;
    bool listed_ = false;  // in the scene's list of components to update
};

}  // namespace tessel
