// Picks in a flat world, whose ground has x and y.
#pragma once

#include "display/input/tessel_user_input_provider.h"

namespace wrenholt {

class TesselUserInputProvider2D final : public TesselUserInputProvider {
    Vec2 onMap(const Vec3& ground) const override { return Vec2(ground); }
    bool isBetterGround(const Vec3&, const Vec3&) const override { return false; }
};

}  // namespace wrenholt
