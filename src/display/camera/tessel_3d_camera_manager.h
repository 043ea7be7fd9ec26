// The camera of the estate: it looks down at the ground in perspective, and zooms by flying higher or lower.
#pragma once

#include "display/camera/tessel_camera_manager.h"

namespace wrenholt {

class Tessel3DCameraManager final : public TesselCameraManager {
public:
    Tessel3DCameraManager();

private:
    void apply() const override;
};

}  // namespace wrenholt
