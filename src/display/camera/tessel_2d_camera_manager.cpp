/*
 * Sets up an orthographic camera and overrides how a position reaches the engine and which point a
 * zoom aims at. Both aims are a mix of the screen's middle and the place pointed at.
 */
#include "display/camera/tessel_2d_camera_manager.h"

#include "core/startup/screen_helper.h"
#include "tessel/scene/camera.h"

namespace wrenholt {

Tessel2DCameraManager::Tessel2DCameraManager()
    : TesselCameraManager(
          {.heightAxis = 2,
           .standardZoomSteps = {{0, 4}, {0, 5}, {0, 6}, {0, 7}, {0, 8}, {0, 9}, {0, 10}, {0, 11}},
           .hasAnchor = false}) {
    baseTouchZoomSpeed = ScreenHelper::getDpiValue(0.0035f);
    tessel::Camera::main()->setProjection(tessel::Camera::Projection::orthographic);
    updateCameraZooms({}, 1, {1, 1, 0});
}

void Tessel2DCameraManager::apply() const {
    tessel::Camera& camera = *tessel::Camera::main();
    // The depth is fixed at -1, as the position's z is no place but the size set below.
    camera.object().transform().setWorldPosition(Vec3(Vec2(getPosition()), -1));
    camera.object().transform().setWorldRotation(Vec3(0));
    camera.setOrthographicSize(getPosition().z);
}

Vec2 Tessel2DCameraManager::cursorZoomPoint() const {
    return glm::mix(getScreenCenterPosition(), TesselCameraManager::cursorZoomPoint(),
                    ScreenHelper::getDpiValue(0.2f));
}

Vec2 Tessel2DCameraManager::touchZoomPoint(const Vec2& fingers, float nearer) const {
    // With the middle at 500, fingers at 800 and nearer 1, it aims at 560.
    return glm::mix(getScreenCenterPosition(), fingers, nearer / 5);
}

}  // namespace wrenholt
