/*
 * Holds back the opening of a window until the camera has come to its object, and takes the camera
 * back to its former step later. One pending opening waits in Approach: openFromNearby() writes
 * it, and arrive() or callOffNearbyWindow() takes it out, so a later tap replaces an earlier one.
 * CameraWayBack works apart from that and takes its step from the parameters that openFromNearby()
 * has filled.
 */
#include "ui/windows/nearby_window.h"

#include "core/startup/game_context.h"
#include "core/startup/singleton.h"
#include "display/world/world_3d.h"
#include "objects/model/object_base.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// Opens the window that the camera is on its way to.
struct Approach : Singleton<Approach> {
    std::function<void()> open;
};

// One that is open already doesn't begin anew.
void openOnce(ObjectBase& object, Windows::Name name, const ParametersCollection& parameters) {
    const UIWindow* window = WindowsManager::instance().getOpenedWindowInstance(name);
    if (!window || window->target() != &object) WindowProvider::showWindow(name, parameters);
}

void arrive() {
    // Emptied before the call, so an opening that leads to openFromNearby() again keeps its new
    // entry, and a second arrival finds nothing.
    if (const auto open = std::exchange(Approach::instance().open, nullptr)) open();
}

}  // namespace

// Whoever taps something else meanwhile, or the same once more, means what he tapped last.
void openFromNearby(ObjectBase& object, Windows::Name window, ParametersCollection parameters) {
    if (!GameContext::world3D) return;
    Tessel3DCameraManager& camera = GameContext::world3D->camera;
    parameters.set("target", &object);
    parameters.set("lastCameraZoomIndex", camera.stepIndex());
    // Must be set before the camera is asked, as arrive() may run straight after. The inner
    // function holds a bare reference to the object, hence whileAlive.
    Approach::instance().open =
        whileAlive(&object, [&object, window, parameters] { openOnce(object, window, parameters); });
    const auto giveUp = [] { callOffNearbyWindow(); };
    if (!camera.centerCameraOnObject(
            object, {.whenDrag = CameraDragStrategy::IgnoreDrag, .onComplete = arrive, .onCancel = giveUp}))
        arrive();
}

bool callOffNearbyWindow() {
    // exists() spares creating an Approach just to find it empty.
    return Approach::exists() && std::exchange(Approach::instance().open, nullptr);
}

void CameraWayBack::remember(const ParametersCollection& parameters) {
    if (!step_) step_ = parameters.get("lastCameraZoomIndex", GameContext::world3D->camera.stepIndex());
}

void CameraWayBack::go(ObjectBase* object) {
    // Taken out even if the next check ends the way back, so that the next remember() starts
    // afresh.
    const std::optional<int> step = std::exchange(step_, {});
    if (!step || !object || !GameContext::world3D) return;
    Tessel3DCameraManager& camera = GameContext::world3D->camera;
    // At an unchanged step the camera isn't moved at all, not even to centre the object.
    if (camera.stepIndex() != *step) camera.centerCameraOnObject(*object, {.helpZoomIndex = *step});
}

}  // namespace wrenholt
