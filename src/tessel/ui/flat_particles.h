// A particle effect on the canvas. Its settings count in UI units from the element's pivot, and it is seen
// from the front; so unlike one in the world it moves, scales and fades as a whole with its element.
#pragma once

#include "tessel/scene/particles.h"
#include "tessel/ui/graphic.h"

namespace tessel {

class FlatParticles final : public Graphic {
public:
    // With the settings and the picture of these.
    explicit FlatParticles(const Particles& source);

    // From its beginning. Equal seeds look equal.
    void play(uint32_t seed);
    // What flies goes at once.
    void clear();
    bool alive() const { return flying_ && flying_->alive(); }

    std::shared_ptr<Texture> texture() const override { return texture_; }
    std::shared_ptr<Component> copy() const override { return std::make_shared<FlatParticles>(*this); }
    FlatParticles(const FlatParticles& other)  // stopped
        : Graphic(other), settings_(other.settings_), texture_(other.texture_) {}

private:
    void destroyed() override;
    void build(FlatMesh& mesh) const override;
    bool outdated() const override { return flying_.get() != nullptr; }

    ParticleSettings settings_;
    std::shared_ptr<Texture> texture_;
    Handle<Particles> flying_;  // at the origin of the world, where nobody sees them without a material
};

}  // namespace tessel
