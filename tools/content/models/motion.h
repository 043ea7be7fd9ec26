// Clips: how the parts of a model move, as samples at even times.
#pragma once

#include <glm/gtc/quaternion.hpp>

#include "models/model.h"

namespace wrenholt::models {

struct Pose {
    Vec3 offset = Vec3(0);
    glm::quat turn = glm::quat(1, 0, 0, 0);
    Vec3 size = Vec3(1);
};

struct Track {
    int part = 0;
    std::vector<Pose> poses;  // one for each of the clip's times
    bool turnsBack = false;   // it only undoes what another clip has turned
};

struct Clip {
    std::string name;
    std::vector<float> times;
    std::vector<Track> tracks;
};

// Parts that the model doesn't have are skipped, so that a family can share its clips.
std::vector<Clip> clipsOf(const Model& model);

}  // namespace wrenholt::models
