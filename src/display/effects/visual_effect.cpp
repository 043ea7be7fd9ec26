/*
 * Loads one particle effect, keeps its own copy, and plays that at place after place. play() leads
 * through loading and waiting for the target's model to start(); end() closes the play when the
 * particles finish or loading fails. The callbacks of these stages are tied to play_, so dropping
 * it in stop() silences those still waiting. The copy and its model outlive a stop and serve the
 * next play.
 */
#include "display/effects/visual_effect.h"

#include "core/resources/load_item.h"
#include "core/resources/resource_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "display/effects/visual_effects.h"
#include "display/models/object_base_model.h"
#include "display/objects/follower.h"
#include "display/objects/tessel_game_object_provider.h"
#include "display/world/world_3d.h"
#include "objects/model/object_base.h"
#include "tessel/data/random.h"

namespace wrenholt {

VisualEffect::VisualEffect(std::string name) : name_(std::move(name)) {}

VisualEffect::~VisualEffect() {
    if (model_) model_->destroy();
}

void VisualEffect::play(const Place& place, std::function<void()> onComplete) {
    stop();
    play_ = std::make_unique<Trackable>();
    place_ = place;
    onComplete_ = std::move(onComplete);
    if (particles_) return startWhenReady();
    const std::string url = ResourcePaths::get3dModelUrl(fmt::format("effects/{0}/{0}.fbx", name_));
    LoadItem& item =
        GameContext::resourceManager->loadEffect(url, now(), [this](TesselJXObjectParticles& source) {
            particles_ = source.clone().as<TesselJXObjectParticles>();
            particles_->setAlwaysOnTop(VisualEffects::isAlwaysOnTop(name_));
            // Kept from the untouched copy, since fitToTarget changes the number and multiplies
            // from this one.
            sourceParticles_ = particles_->numParticles();
            model_ = GameContext::gameObjectProvider->create3DEmpty("visual_effect_" + name_);
            model_->addChild(particles_);
            // Added once, with the model. It reads place_ anew, so it serves later plays too.
            Follower::add(model_, [this] {
                if (place_.sticky && place_.target) refreshPosition();
            });
            startWhenReady();
        });
    item.onError.add(now(), [this] { end(); });
}

void VisualEffect::end() {
    // Taken out first, because the callback may play this effect again and set a new one.
    const auto onComplete = std::exchange(onComplete_, {});
    stop();
    if (onComplete) onComplete();
}

void VisualEffect::startWhenReady() {
    ObjectBase* target = place_.target.get();
    if (target && !target->model)
        target->onModelLoaded.addOnce(now(), [this] { start(); });
    else
        start();
}

void VisualEffect::stop() {
    // The exchange has to come first: it drops the play even while the particles are still
    // loading. A second stop finds nothing to do.
    if (!std::exchange(play_, nullptr) || !particles_) return;
    particles_->setActive(false);
    if (model_->parent()) model_->parent()->removeChild(model_);
}

void VisualEffect::start() {
    GameContext::world3D->layers.visualEffects->addChild(model_);
    model_->setActive(true);
    particles_->setLayer(World3DLayers::VISUAL_EFFECT);
    particles_->setRandomSeed(static_cast<uint32_t>(tessel::randomInt(1, 1 << 30)));
    if (VisualEffects::isScalable(name_)) fitToTarget();
    refreshPosition();
    particles_->onAnimationComplete.addOnce(now(), [this] { end(); });
    particles_->setActive(true);
    particles_->play();
}

// Covers the whole of a great object, with as many more particles.
void VisualEffect::fitToTarget() {
    // An earlier target may have left its size behind, so both are reset even if this one is small
    // or there is none.
    particles_->resetArea();
    particles_->resetParticles();
    ObjectBase* target = place_.target.get();
    if (!target || !target->model || std::max(target->baseWidth(), target->baseHeight()) <= 2) return;
    const Ref<WorldJXObject>& view = target->model->view();
    view->recalculateBounds();
    Vec3 size = view->boundsMaxSize() - view->boundsMinSize();
    if (target->rotation() % 180 != 0) std::swap(size.x, size.z);
    particles_->setArea({size.x, particles_->area().y, size.z});
    // A size of 5 by 4 gives 4.5, cut to 4, so 20 particles become 80.
    particles_->setNumParticles(sourceParticles_ * static_cast<int>((size.x + size.z) * 0.5f));
}

void VisualEffect::refreshPosition() {
    const Vec3 offset = place_.offset.value_or(Vec3(0));
    model_->setPosition(place_.target ? place_.target->view->localToGlobal(offset) : offset);
}

}  // namespace wrenholt
