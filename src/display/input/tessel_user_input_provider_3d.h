// Picks on the estate, whose ground has x and z, and may lie at several heights.
#pragma once

#include "display/input/tessel_user_input_provider.h"

namespace wrenholt {

class TesselUserInputProvider3D final : public TesselUserInputProvider {
    Vec2 onMap(const Vec3& ground) const override { return {ground.x, ground.z}; }
    // Of several planes, the one farthest from height 0 counts.
    bool isBetterGround(const Vec3& one, const Vec3& other) const override {
        return std::abs(one.y) > std::abs(other.y);
    }
};

}  // namespace wrenholt
