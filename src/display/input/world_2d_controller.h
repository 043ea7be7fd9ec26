// The player's input in a flat world. A drag moves the camera by a share of the pointer's way on the screen.
#pragma once

#include "display/input/tessel_user_input_provider_2d.h"
#include "display/input/world_controller.h"

namespace wrenholt {

class World2D;

class World2DController final : public WorldController {
public:
    explicit World2DController(World2D& world);

    TesselUserInputProvider2D picking;

private:
    TesselUserInputProvider& inputProvider() override { return picking; }
    Vec3 getCursorFrameOffset(const Grab& grab, const Vec2& pointer) const override;
};

}  // namespace wrenholt
