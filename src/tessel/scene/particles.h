// Particle effects: many small pictures that start somewhere, fly and fade. The settings come from a file:
//
//     { "area": [2, 0, 2], "rate": 20, "life": [0.5, 1], "speed": 1.5, "spread": 30, "gravity": 2,
//       "size": [0.1, 0.3], "sizeOverLife": [0, 1, 0], "colorOverLife": ["#FFFF80", "#FF800000"] }
//
// Particles fly in the world: an effect that moves leaves its trail behind.
#pragma once

#include <random>
#include <vector>

#include "tessel/gfx/mesh.h"
#include "tessel/math/color.h"
#include "tessel/scene/renderer.h"

namespace tessel {

class Json;

// Each particle takes a value of its own from these. In a file: [0.5, 1], or just 1.
struct Between {
    float least = 0;
    float most = 0;
};

struct ParticleBurst {
    float time = 0;
    int count = 0;
};

struct ParticleSettings {
    Vec3 area = Vec3(0);  // the box around the object in which particles start

    float rate = 10;  // new ones a second
    std::vector<ParticleBurst> bursts;
    float duration = 5;  // how long new ones come
    bool loop = false;   // then it begins again, for ever
    int most = 1000;     // at the same time

    Between life = {1, 1};  // seconds
    Between speed = {1, 1};
    Vec3 direction = Vec3(0, 1, 0);
    float spread = 0;   // degrees to all sides of the direction; 180 is everywhere
    float gravity = 0;  // how much faster it falls every second

    Between size = {1, 1};
    Between turn = {0, 0};  // degrees at the start
    Between spin = {0, 0};  // degrees a second
    Color color;

    // Evenly spread over the life of a particle: factors of its size and its colour.
    std::vector<float> sizeOverLife;
    std::vector<Color> colorOverLife;

    // The picture may hold many, shown one after the other over the life: upper left first.
    int columns = 1;
    int rows = 1;
};

// What is missing or makes no sense keeps its default.
ParticleSettings particleSettings(const Json& json);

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
        float age = 0;
    };

    void move(float seconds);
    void emit(float seconds);
    void start(float age);
    float random();  // from 0 to 1
    float random(const Between& range);

    ParticleSettings settings_;
    uint32_t seed_;
    std::minstd_rand random_;
    std::vector<Particle> particles_;  // the oldest first
    bool playing_ = false;
    float time_ = 0;     // since play() or the last round
    float waiting_ = 0;  // the part of a particle that the rate has made so far
    mutable std::unique_ptr<Mesh> mesh_;
};

}  // namespace tessel
