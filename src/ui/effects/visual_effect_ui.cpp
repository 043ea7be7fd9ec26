#include "ui/effects/visual_effect_ui.h"

#include "core/resources/load_item.h"
#include "core/resources/resource_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "display/objects/tessel_ui_jx_object.h"
#include "display/views/tessel_jx_object_particles.h"
#include "tessel/ui/flat_particles.h"

namespace wrenholt {

void VisualEffectUI::play(const Ref<IJXObject>& parent, const Vec2& position, uint32_t seed) {
    stop();
    play_ = std::make_unique<Trackable>();
    parent_ = parent;
    if (model_) return start(position, seed);
    const auto onLoaded = [this, position, seed](TesselJXObjectParticles& source) {
        model_ = IJXObject::make<TesselUIJXObject>("visual_effect_" + name_);
        particles_ = model_->object().add<tessel::FlatParticles>(*source.object().get<tessel::Particles>());
        start(position, seed);
    };
    const std::string url = ResourcePaths::getUiModelUrl(fmt::format("effects/{0}/{0}.fbx", name_));
    LoadItem& item = GameContext::resourceManager->loadEffect(url, play_.get(), onLoaded);
    item.onError.add(play_.get(), [this] { stop(); });
}

void VisualEffectUI::start(const Vec2& position, uint32_t seed) {
    if (!parent_->addChildAtTop(model_)) return stop();
    model_->setPosition(position.x, position.y);
    particles_->play(seed);
    GameContext::framesListener->add(play_.get(), [this] {
        if (!particles_ || !particles_->alive()) stop();
    });
}

void VisualEffectUI::stop() {
    play_.reset();
    if (particles_) particles_->clear();
    model_->parent()->removeChild(model_);
}

}  // namespace wrenholt
