// One particle effect in the interface. The VisualEffectUIManager plays them, and uses each again and again.
#pragma once

#include <memory>

#include "display/objects/ijx_object.h"

namespace tessel {
class FlatParticles;
}

namespace wrenholt {

class VisualEffectUI : public tessel::Trackable {
public:
    explicit VisualEffectUI(std::string name) : name_(std::move(name)) {}
    ~VisualEffectUI() override { model_->destroy(); }

    const std::string& name() const { return name_; }

    // As soon as it is loaded, over all else that the parent has.
    void play(const Ref<IJXObject>& parent, const Vec2& position, uint32_t seed);
    void stop();
    // Not when it has ended by itself or with its parent, was stopped, or could not be loaded.
    bool isPlaying() const { return play_ != nullptr; }
    bool isAt(const Ref<IJXObject>& obj) const { return isPlaying() && parent_.get() == obj.get(); }

private:
    void start(const Vec2& position, uint32_t seed);

    std::string name_;
    Ref<IJXObject> parent_;
    Ref<IJXObject> model_;
    tessel::Handle<tessel::FlatParticles> particles_;
    std::unique_ptr<tessel::Trackable> play_;  // the callbacks of this play end with it
};

}  // namespace wrenholt
