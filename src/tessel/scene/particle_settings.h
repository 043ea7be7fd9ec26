// How a particle effect looks and moves. A file says it in the same words:
//
//     { "area": [2, 0, 2], "rate": 20, "life": [0.5, 1], "speed": 1.5, "spread": 30, "gravity": 2,
//       "bursts": [{ "time": 0, "count": 30 }], "size": [0.1, 0.3], "sizeOverLife": [0, 1, 0],
//       "colorOverLife": ["#FFFF80", "#FF800000"] }
#pragma once

#include <vector>

#include "tessel/math/color.h"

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
    float spread = 0;        // degrees to all sides of the direction; 180 is everywhere
    float gravity = 0;       // how much faster it falls every second
    float drag = 0;          // the share of its speed that the air takes every second, or many times that
    Between curve = {0, 0};  // degrees a second by which it flies around, to either side

    Between size = {1, 1};
    Between turn = {0, 0};  // degrees at the start
    Between spin = {0, 0};  // degrees a second
    Color color;
    std::vector<Color> colors;  // each takes one of them besides

    // Evenly spread over the life of a particle: factors of its size and its colour.
    std::vector<float> sizeOverLife;
    std::vector<Color> colorOverLife;

    // The picture may hold many, shown one after the other over the life: upper left first, and so many
    // times.
    int columns = 1;
    int rows = 1;
    int rounds = 1;
};

// What is missing or makes no sense keeps its default.
ParticleSettings particleSettings(const Json& json);

}  // namespace tessel
