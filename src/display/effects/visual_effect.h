// One particle effect, at an object or at a place of the world. VisualEffectManager plays them, and uses each
// again and again.
#pragma once

#include <memory>
#include <string>

#include "display/views/tessel_jx_object_particles.h"

namespace wrenholt {

class ObjectBase;

class VisualEffect : public tessel::Trackable {
public:
    // Where it plays: at an object, or at the offset itself.
    struct Place {
        tessel::Handle<ObjectBase> target = nullptr;
        std::optional<Vec3> offset = std::nullopt;  // none: the middle of the target
        bool sticky = false;                        // goes wherever the target goes
    };

    explicit VisualEffect(std::string name);
    ~VisualEffect() override;

    const std::string& name() const { return name_; }

    // As soon as it is loaded, and its target too. Then it calls back once it has ended by itself.
    void play(const Place& place, std::function<void()> onComplete);
    void stop();

private:
    void startWhenReady();
    void start();
    void end();
    void fitToTarget();
    void refreshPosition();
    // The callbacks of this play. They fall silent when it is stopped.
    tessel::Trackable* now() const { return play_.get(); }

    std::string name_;
    Ref<IJXObject> model_;
    Ref<TesselJXObjectParticles> particles_;
    int sourceParticles_ = 0;

    std::unique_ptr<tessel::Trackable> play_;
    Place place_;
    std::function<void()> onComplete_;
};

}  // namespace wrenholt
