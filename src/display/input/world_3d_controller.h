// The player's input on the estate. A drag keeps the ground that was grabbed under the pointer, and the
// current tool decides whether two fingers may zoom.
#pragma once

#include "display/input/tessel_user_input_provider_3d.h"
#include "display/input/world_controller.h"

namespace wrenholt {

class World3D;

class World3DController final : public WorldController {
public:
    explicit World3DController(World3D& world);

    // Another plane at which the pointer finds the ground; whoever makes it puts it into the world.
    static Ref<IJXObject> createMouseTrackingPlane(float width, float height);
    TesselUserInputProvider3D picking;

private:
    TesselUserInputProvider& inputProvider() override { return picking; }
    Vec3 getCursorFrameOffset(const Grab& grab, const Vec2& pointer) const override;
    bool allowMultiTouch() const override;

    World3D& world_;
};

}  // namespace wrenholt
