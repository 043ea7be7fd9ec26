// The camera of a flat world: it looks straight at the plane z = 0, without perspective. What is the height
// of other cameras, in its steps and as the z of its position, is its orthographic size. Whatever it zooms at
// comes to the middle of the screen, so it aims only a little towards the pointer or the fingers.
#pragma once

#include "display/camera/tessel_camera_manager.h"

namespace wrenholt {

class Tessel2DCameraManager final : public TesselCameraManager {
public:
    Tessel2DCameraManager();

private:
    void apply() const override;
    Vec2 cursorZoomPoint() const override;
    Vec2 touchZoomPoint(const Vec2& fingers, float nearer) const override;
};

}  // namespace wrenholt
