// One particle effect in the interface. The VisualEffectUIManager plays them, and uses each again and again:
// what is set here holds for one play.
#pragma once

#include <memory>
#include <optional>

#include "display/objects/ijx_object.h"

namespace tessel {
class FlatParticles;
}

namespace wrenholt {

class ObjectBase;

class VisualEffectUI : public tessel::Trackable {
public:
    // Over all windows and outside of all masks, wherever its parent stands.
    enum class AlwaysOnTop { no, yes };
    enum class Sticky { no, yes };

    VisualEffectUI(std::string name, AlwaysOnTop alwaysOnTop)
        : name_(std::move(name)), alwaysOnTop_(alwaysOnTop) {}
    ~VisualEffectUI() override { model_->destroy(); }

    const std::string& name() const { return name_; }
    // Of the same kind, and not loaded.
    std::unique_ptr<VisualEffectUI> clone() const {
        return std::make_unique<VisualEffectUI>(name_, alwaysOnTop_);
    }

    // As soon as it is loaded, but never before the next frame; over all else that the parent has.
    void play(const Ref<IJXObject>& parent, const Vec2& position, uint32_t seed);
    // Nobody hears of it.
    void stop();
    // Ends it as if it were over.
    void complete();
    bool isPlaying() const { return play_ != nullptr; }
    bool isAt(const Ref<IJXObject>& obj) const { return isPlaying() && parent_.get() == obj.get(); }

    // It waits for the model of an object of the estate, and plays where that is seen: at its middle, or at
    // the offset from its view. A sticky one goes wherever the object goes.
    void snapToObject(ObjectBase& value, std::optional<Vec3> offset = {}, Sticky sticky = Sticky::no);
    void unSnap() { snap_.reset(); }

    // It has ended by itself or with its parent, or could not be loaded.
    tessel::Event<VisualEffectUI&> onAnimationComplete;
    bool disableCache = false;  // it is thrown away after this play

private:
    struct Snap {
        tessel::Handle<ObjectBase> targetObject;
        std::optional<Vec3> offset;
        Sticky sticky;
        std::optional<Vec3> point = {};  // on the estate, once the object has its model
    };

    void load();
    void attach();
    void update();
    void followTarget();
    void refreshPosition();

    std::string name_;
    AlwaysOnTop alwaysOnTop_;
    Ref<IJXObject> model_;
    tessel::Handle<tessel::FlatParticles> particles_;

    std::unique_ptr<tessel::Trackable> play_;  // the callbacks of this play end with it
    Ref<IJXObject> parent_;
    Vec2 position_{0};
    std::optional<uint32_t> seed_;  // until the particles fly
    std::optional<Snap> snap_;
};

}  // namespace wrenholt
