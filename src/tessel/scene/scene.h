// Holds the objects without a parent and runs the hooks of all components. Nothing in it is cleared by
// itself until the engine ends.
#pragma once

#include <memory>
#include <vector>

#include "tessel/base/service.h"
#include "tessel/scene/object.h"

namespace tessel {

class Scene : public Service<Scene> {
public:
    ~Scene();

    std::vector<Handle<Object>> roots() const;

    // The engine calls these, once a frame each.
    void update(float frameTime);
    void moveClips(float frameTime);
    void moveParticles(float frameTime);
    void lateUpdate(float frameTime);
    void freeDestroyed();
    void pause(bool paused);

private:
    friend class Object;

    template <class Run>
    void forEachListed(Steps step, Run run);

    std::vector<std::shared_ptr<Object>> roots_;
    std::vector<std::shared_ptr<Component>> listed_;  // all that take part in steps
    std::vector<std::shared_ptr<Object>> destroyedObjects_;
    std::vector<std::shared_ptr<Component>> removedComponents_;
};

}  // namespace tessel
