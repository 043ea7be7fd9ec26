// Particle effects: many small pictures that start somewhere, fly and fade. They fly in the world, so an
// effect that moves leaves its trail behind.
#pragma once

#include <array>
#include <random>
#include <vector>

#include "tessel/gfx/mesh.h"
#include "tessel/scene/particle_settings.h"
#include "tessel/scene/renderer.h"

namespace tessel {

class Particles : public Renderer {
public:
    Particles(ParticleSettings settings, MaterialList materials);
    Particles(const Particles& other);  // stopped

    const ParticleSettings& settings() const { return settings_; }
    void setArea(const Vec3& area) { settings_.area = area; }
    void setMost(int most) { settings_.most = most; }
    uint32_t seed() const { return seed_; }
    void setSeed(uint32_t seed);  // ignored while playing

    void play();
    void stop();  // no new particles; living ones die out
    bool playing() const { return playing_; }
    // From the call of play() until the last particle is dead. Endless effects stay alive until stopped.
    bool alive() const { return playing_ || !particles_.empty(); }

    // Adds a square for each particle, whose sides run along these two directions.
    void addQuads(std::vector<Vertex>& vertices, std::vector<uint32_t>& triangles, const Vec3& right,
                  const Vec3& up) const;

    Box worldBox() const override;
    std::shared_ptr<Component> copy() const override { return std::make_shared<Particles>(*this); }

protected:
    void update(float frameTime) override;
    void disabled() override;
    void addTo(DrawList& list) const override;

private:
    struct Particle {
        Vec3 position;
        Vec3 velocity;
        float size;
        float turn;
        float spin;
        float life;  // seconds in all
        float curve = 0;
        Color color;
        float age = 0;
    };

    void move(Particle& particle, float seconds) const;
    void emit(float seconds, float ago);
    void launch(float age);
    Vec3 startDirection();
    float sizeOf(const Particle& particle) const;
    std::array<Vertex, 4> cornersOf(const Particle& particle, const Vec3& right, const Vec3& up) const;
    float random();  // from 0 to 1
    float random(const Between& range);

    ParticleSettings settings_;
    uint32_t seed_;
    std::minstd_rand random_;
    std::vector<Particle> particles_;  // the oldest first
    bool playing_ = false;
    float time_ = 0;     // since play() or the last round
    float waiting_ = 0;  // the part of a particle that the rate has made so far

    // What was drawn last.
    mutable std::vector<Vertex> vertices_;
    mutable std::vector<uint32_t> triangles_;
};

}  // namespace tessel
