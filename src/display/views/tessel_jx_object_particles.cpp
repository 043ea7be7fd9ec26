/*
 * Plays a particle effect and reports its end once the last particle is gone, while remembering
 * the area and number it can be reset to.
 */
#include "display/views/tessel_jx_object_particles.h"

#include "display/world/world_3d_layers.h"
#include "tessel/base/jobs.h"

namespace wrenholt {

using namespace tessel;

void TesselJXObjectParticles::added() {
    particles_ = object().get<Particles>();
    if (!particles_) particles_ = &object().add<Particles>(ParticleSettings(), MaterialList());
    Tessel3DJXObject::added();
    setLayer(World3DLayers::VISUAL_EFFECT);
    // A copy brings only the flag along; here it reaches the materials.
    if (alwaysOnTop_) setAlwaysOnTop(alwaysOnTop_);
    // A copy already has its defaults, so an area changed before cloning doesn't become one.
    if (defaultArea_) return;
    defaultArea_ = area();
    defaultParticles_ = numParticles();
}

void TesselJXObjectParticles::play() {
    particles_->play();
    // While a routine still waits, playing again starts no second one, so the end is told once.
    if (!std::exchange(played_, true)) Jobs::instance().start(*this, waitForEnd());
}

Routine TesselJXObjectParticles::waitForEnd() {
    co_await until([this] { return !particles_->alive(); });
    // Cleared before the event, so that a handler may call play() and have that end told too.
    played_ = false;
    onAnimationComplete.raise();
}

void TesselJXObjectParticles::setAlwaysOnTop(bool alwaysOnTop) {
    constexpr float lessOrEqual = 4, always = 8;
    alwaysOnTop_ = alwaysOnTop;
    for (const auto& material : particles_->materials())
        if (material) material->set(CommonProperties::get().depthTest, alwaysOnTop ? always : lessOrEqual);
}

}  // namespace wrenholt
