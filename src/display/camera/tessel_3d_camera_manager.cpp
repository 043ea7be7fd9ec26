#include "display/camera/tessel_3d_camera_manager.h"

#include "tessel/scene/camera.h"

namespace wrenholt {

Tessel3DCameraManager::Tessel3DCameraManager()
    : TesselCameraManager(
          {.heightAxis = 1,
           .standardZoomSteps =
               {{30, 3.2f}, {30, 8.2f}, {30, 13.4f}, {30, 19.5f}, {30, 24.5f}, {30, 29}, {30, 40}},
           .hasAnchor = true}) {
    baseTouchZoomSpeed = 0.03f;
    tessel::Camera::main()->setFieldOfView(30);
    updateCameraZooms({}, 1, {1, 0, 1});
}

void Tessel3DCameraManager::apply() const {
    constexpr float rotationY = 315;
    tessel::Transform& transform = tessel::Camera::main()->object().transform();
    transform.setWorldPosition(getPosition());
    transform.setWorldRotation({curCameraAngle(), rotationY, 0});
}

}  // namespace wrenholt
