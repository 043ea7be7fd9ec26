/*
 * Sets the estate's drag tuning, lays the ground plane that the pointer's ray must hit, and leaves
 * it to the current tool whether two fingers count.
 */
#include "display/input/world_3d_controller.h"

#include "core/startup/game_context.h"
#include "display/objects/tessel_game_object_provider.h"
#include "display/tools/user_action_base.h"
#include "display/world/world_3d.h"

namespace wrenholt {

World3DController::World3DController(World3D& world)
    : WorldController(world.camera, world.map,
                      {.mouseMoveThreshold = 6,
                       .minStartDragThreshold = 0.15f,
                       .minContinueDragThreshold = 0.02f,
                       .dragVelocity = 0.9f,
                       .currentVelocityWeight = 2.33f,
                       .cameraMoveSpeed = 20}),
      world_(world) {
    const Ref<IJXObject> ground = createMouseTrackingPlane(1500, 1500);
    world.layers.world->addChild(ground);
    // Slightly below 0, so that a further plane at height 2 wins in isBetterGround().
    ground->setY(-0.01f);
}

Ref<IJXObject> World3DController::createMouseTrackingPlane(float width, float height) {
    const Ref<IJXObject> plane = GameContext::gameObjectProvider->create3DPlane(
        std::string(TesselUserInputProvider::MOUSE_TRACKING_PLANE_NAME));
    plane->setScale(width, 1, height);
    return plane;
}

Vec3 World3DController::getCursorFrameOffset(const Grab& grab, const Vec2& pointer) const {
    // Ground grabbed at x 10 with the pointer now over 12 gives -2, which brings 10 back under the
    // pointer.
    return grab.ground - world_.camera.screenToCameraView(pointer);
}

bool World3DController::allowMultiTouch() const {
    // Without a tool, two fingers are allowed.
    const UserActionBase* tool = world_.actionManager.currentAction();
    return !tool || tool->allowMultiTouch();
}

}  // namespace wrenholt
