/*
 * Runs one play of a particle effect from loading to its end. play() loads the model if there is
 * none yet and attaches it; update() then waits each frame for a snap target, starts the particles
 * and notices their end, while refreshPosition() places the model. The load and frame callbacks
 * belong to play_, so resetting it ends them.
 */
#include "ui/effects/visual_effect_ui.h"

#include "core/resources/load_item.h"
#include "core/resources/resource_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "display/objects/follower.h"
#include "display/objects/is_shown.h"
#include "display/objects/tessel_ui_jx_object.h"
#include "display/views/tessel_jx_object_particles.h"
#include "objects/model/object_base.h"
#include "tessel/ui/flat_particles.h"
#include "ui/windows/ui_align_helper.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

// ---- It comes and goes ----

void VisualEffectUI::play(const Ref<IJXObject>& parent, const Vec2& position, uint32_t seed) {
    // This also drops the listeners and the snap, so a caller sets both after play().
    stop();
    play_ = std::make_unique<Trackable>();
    parent_ = parent;
    position_ = position;
    seed_ = seed;
    model_ ? attach() : load();
}

void VisualEffectUI::load() {
    const auto onLoaded = [this](TesselJXObjectParticles& source) {
        model_ = IJXObject::make<TesselUIJXObject>("visual_effect_" + name_);
        particles_ = model_->object().add<tessel::FlatParticles>(*source.object().get<tessel::Particles>());
        // Belongs to the model and outlasts a play, which is why refreshPosition() asks
        // isPlaying().
        Follower::add(model_, whileAlive(this, [this] { refreshPosition(); }));
        attach();
    };
    const std::string url = ResourcePaths::getUiModelUrl(fmt::format("effects/{0}/{0}.fbx", name_));
    LoadItem& item = GameContext::resourceManager->loadEffect(url, play_.get(), onLoaded);
    item.onError.add(play_.get(), [this] { complete(); });
}

void VisualEffectUI::attach() {
    (alwaysOnTop_ == AlwaysOnTop::yes ? UIContext::instance().staticsGui : parent_)->addChildAtTop(model_);
    GameContext::framesListener->add(play_.get(), [this] { update(); });
}

void VisualEffectUI::update() {
    if (!parent_ || !model_->parent()) return complete();
    if (snap_) followTarget();
    // Asked again, since followTarget() may have let go of the snap.
    if (snap_ && !snap_->point) return;
    // The seed is handed over once. Until then alive() isn't asked, or an effect that hasn't begun
    // could count as over.
    if (seed_) return particles_->play(*std::exchange(seed_, {}));
    if (!particles_->alive()) complete();
}

void VisualEffectUI::stop() {
    play_.reset();
    snap_.reset();
    onAnimationComplete.clear();
    if (particles_) particles_->clear();
    model_->parent()->removeChild(model_);
}

void VisualEffectUI::complete() {
    // stop() clears the listeners, so a copy is called, when this effect is already free to play
    // again.
    auto listeners = onAnimationComplete;
    stop();
    listeners.raise(*this);
}

// ---- Its place ----

void VisualEffectUI::snapToObject(ObjectBase& value, std::optional<Vec3> offset, Sticky sticky) {
    snap_ = Snap{value, offset, sticky};
}

void VisualEffectUI::followTarget() {
    const ObjectBase* target = snap_->targetObject.get();
    // A target lost before its place was known leaves the effect at position_ in its parent; one
    // lost later leaves it at the last point.
    if (!target && !snap_->point) return unSnap();
    if (!target || !target->model || (snap_->point && snap_->sticky == Sticky::no)) return;
    const Vec2 middle = target->center2d();
    // The flat middle's y is the z here; the height comes from the view.
    snap_->point = snap_->offset ? target->view->localToGlobal(*snap_->offset)
                                 : Vec3(middle.x, target->view->y(), middle.y);
}

void VisualEffectUI::refreshPosition() {
    if (!isPlaying() || !parent_) return;
    if (snap_ && snap_->point) {
        const Vec3 fromCenter = UIAlignHelper::worldToUiPoint(*snap_->point);
        model_->setWorldPosition(UIContext::instance().staticsScene->localToGlobal(fromCenter));
    } else {
        model_->setWorldPosition(parent_->localToGlobal(Vec3(position_, 0)));
    }
    // One on top isn't below its parent, but is hidden with it all the same.
    model_->setAlpha(isShown(parent_) ? 1 : 0);
}

}  // namespace wrenholt
