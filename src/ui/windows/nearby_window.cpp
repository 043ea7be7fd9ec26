#include "ui/windows/nearby_window.h"

#include "core/startup/game_context.h"
#include "display/world/world_3d.h"
#include "objects/model/object_base.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void openFromNearby(ObjectBase& object, Windows::Name window, ParametersCollection parameters) {
    if (!GameContext::world3D) return;
    Tessel3DCameraManager& camera = GameContext::world3D->camera;
    parameters.set("target", &object);
    parameters.set("lastCameraZoomIndex", camera.stepIndex());
    const std::function<void()> open =
        whileAlive(&object, [window, parameters] { WindowProvider::showWindow(window, parameters); });
    if (!camera.centerCameraOnObject(object,
                                     {.whenDrag = CameraDragStrategy::IgnoreDrag, .onComplete = open}))
        open();
}

void CameraWayBack::remember(const ParametersCollection& parameters) {
    if (!step_) step_ = parameters.get("lastCameraZoomIndex", GameContext::world3D->camera.stepIndex());
}

void CameraWayBack::go(ObjectBase* object) {
    const std::optional<int> step = std::exchange(step_, {});
    if (!step || !object || !GameContext::world3D) return;
    Tessel3DCameraManager& camera = GameContext::world3D->camera;
    if (camera.stepIndex() != *step) camera.centerCameraOnObject(*object, {.helpZoomIndex = *step});
}

}  // namespace wrenholt
