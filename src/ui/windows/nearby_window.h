// Windows that belong to an object of the estate: the camera comes near it before they open, and goes back to
// its step when they have gone.
//
//     openFromNearby(mill, Windows::FactoryWindow);    // with the mill as its "target"
//
//     void initBeforeShow() override { wayBack_.remember(parameters()); }
//     void onWindowRemoveFromScene() override { wayBack_.go(target()); }
#pragma once

#include <optional>

#include "core/data/parameters_collection.h"
#include "ui/windows/windows.h"

namespace wrenholt {

class ObjectBase;

// A camera that is on another way doesn't keep the window shut.
void openFromNearby(ObjectBase& object, Windows::Name window, ParametersCollection parameters = {});
// The camera arrives, but the window stays shut. False if it is on its way to none.
bool callOffNearbyWindow();

class CameraWayBack {
public:
    // From the "lastCameraZoomIndex" that the window is given, or where the camera is now. A window that is
    // open already and gets new parameters keeps the first one.
    void remember(const ParametersCollection& parameters);
    // The camera stays where it is.
    void forget() { step_.reset(); }
    // Nowhere if the object is gone.
    void go(ObjectBase* object);

private:
    std::optional<int> step_;
};

}  // namespace wrenholt
