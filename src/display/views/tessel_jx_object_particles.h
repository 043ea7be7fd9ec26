// A particle effect on the estate: sparkles, smoke, fireworks. The one that was loaded is there to be cloned:
//
//     Ref<TesselJXObjectParticles> sparkles = loaded.clone().as<TesselJXObjectParticles>();
//     field->addChild(sparkles);
//     sparkles->onAnimationComplete.add(this, &Tree::removeSparkles);
//     sparkles->play();
#pragma once

#include "display/objects/tessel_3d_jx_object.h"
#include "tessel/base/routine.h"
#include "tessel/scene/particles.h"

namespace wrenholt {

class TesselJXObjectParticles final : public Tessel3DJXObject {
public:
    TesselJXObjectParticles() = default;
    // A copy goes back to what the original goes back to.
    TesselJXObjectParticles(const TesselJXObjectParticles& other)
        : Tessel3DJXObject(other),
          defaultArea_(other.defaultArea_),
          defaultParticles_(other.defaultParticles_),
          alwaysOnTop_(other.alwaysOnTop_) {}

    // The last particle of a played effect is gone.
    tessel::Event<> onAnimationComplete;

    void play();
    void stop() { particles_->stop(); }  // what flies already dies out

    // The box in which particles start.
    const Vec3& area() const { return particles_->settings().area; }
    void setArea(const Vec3& area) { particles_->setArea(area); }
    void resetArea() { setArea(*defaultArea_); }
    // How many there are at most.
    int numParticles() const { return particles_->settings().most; }
    void setNumParticles(int most) { particles_->setMost(most); }
    void resetParticles() { setNumParticles(defaultParticles_); }
    // Equal seeds look equal. Counts for the next time that it plays.
    uint32_t randomSeed() const { return particles_->seed(); }
    void setRandomSeed(uint32_t seed) { particles_->setSeed(seed); }
    // Also in front of what stands before it.
    bool alwaysOnTop() const { return alwaysOnTop_; }
    void setAlwaysOnTop(bool alwaysOnTop);

    std::shared_ptr<Component> copy() const override {
        return std::make_shared<TesselJXObjectParticles>(*this);
    }

protected:
    void added() override;

private:
    tessel::Routine waitForEnd();

    tessel::Particles* particles_ = nullptr;
    std::optional<Vec3> defaultArea_;
    int defaultParticles_ = 0;
    bool alwaysOnTop_ = false;
    bool played_ = false;  // and its end not yet told
};

}  // namespace wrenholt
