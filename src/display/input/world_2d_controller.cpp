/*
 * Sets the drag tuning for a flat world, gives the pointer a plane to hit, and turns the pointer's
 * way into a camera offset.
 */
#include "display/input/world_2d_controller.h"

#include "core/startup/game_context.h"
#include "core/startup/screen_helper.h"
#include "display/objects/tessel_game_object_provider.h"
#include "display/world/world_2d.h"

namespace wrenholt {

World2DController::World2DController(World2D& world)
    : WorldController(world.camera, world.map,
                      {.mouseMoveThreshold = 0.1f,
                       .minStartDragThreshold = 0.03f,
                       .minContinueDragThreshold = 0.01f,
                       .dragVelocity = 0.95f,
                       .currentVelocityWeight = 2,
                       .cameraMoveSpeed = 0.002f}) {
    const Ref<IJXObject> ground = GameContext::gameObjectProvider->create2DPlane(
        std::string(TesselUserInputProvider::MOUSE_TRACKING_PLANE_NAME));
    world.layers.world->addChild(ground);
    ground->setScale(100, 100, 1);
    ground->setPosition(0, 0, 0.01f);
}

Vec3 World2DController::getCursorFrameOffset(const Grab& grab, const Vec2& pointer) const {
    // The camera goes against the pointer: from x 100 to 150 the factor is -50, times 0.002 that
    // is -0.1, if getDpiValue() leaves the speed as it is.
    return Vec3((grab.lastPointer - pointer) * ScreenHelper::getDpiValue(tuning.cameraMoveSpeed), 0);
}

}  // namespace wrenholt
