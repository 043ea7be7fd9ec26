/*
 * Runs the hooks of the listed components step by step and lets go of what was destroyed. Each
 * step goes through listed_ and picks components by their step bits. freeDestroyed() shortens that
 * list, so it must run between steps and not from within a hook.
 */
#include "tessel/scene/scene.h"

#include "tessel/base/log.h"

namespace tessel {

Scene::~Scene() {
    // Relies on destroy() taking the object out of roots_; otherwise the loop would not end.
    while (!roots_.empty())
        roots_.back()->destroy();
    freeDestroyed();
}

std::vector<Handle<Object>> Scene::roots() const {
    return {roots_.begin(), roots_.end()};
}

template <class Run>
void Scene::forEachListed(Steps step, Run run) {
    // By index: hooks may add components, which take part from the next step on.
    const size_t count = listed_.size();
    for (size_t i = 0; i < count; i++) {
        // The copy keeps the component alive, and the reference to it valid, even if a hook makes
        // listed_ grow and move its storage.
        const std::shared_ptr<Component> held = listed_[i];
        Component& component = *held;
        if (!component.active_ || !(int(component.steps_) & int(step))) continue;
        try {
            // Marked as started before start() runs, so a start() that throws is not repeated. It
            // may also switch the component off, hence the second look at active_.
            if (!std::exchange(component.started_, true)) component.start();
            if (component.active_) run(component);
        } catch (...) {
            logException("A component of '" + component.object().name() + "' failed");
        }
    }
}

void Scene::update(float frameTime) {
    forEachListed(Steps::update, [&](Component& component) { component.update(frameTime); });
}

void Scene::moveClips(float frameTime) {
    forEachListed(Steps::clips, [&](Component& component) { component.update(frameTime); });
}

void Scene::moveParticles(float frameTime) {
    forEachListed(Steps::particles, [&](Component& component) { component.update(frameTime); });
}

void Scene::lateUpdate(float frameTime) {
    forEachListed(Steps::lateUpdate, [&](Component& component) { component.lateUpdate(frameTime); });
}

void Scene::pause(bool paused) {
    forEachListed(Steps::both, [&](Component& component) { component.paused(paused); });
}

void Scene::freeDestroyed() {
    std::erase_if(listed_, [](const std::shared_ptr<Component>& component) {
        component->listed_ = component->active_;
        return !component->active_;
    });
    // Destructors may destroy further objects.
    while (!destroyedObjects_.empty() || !removedComponents_.empty()) {
        // Moved out first, so that destructors add to empty lists and not to those being freed.
        auto objects = std::exchange(destroyedObjects_, {});
        auto components = std::exchange(removedComponents_, {});
    }
}

}  // namespace tessel
