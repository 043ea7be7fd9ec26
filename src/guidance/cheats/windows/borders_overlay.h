// Lines on the ground for whoever makes a map, as long as it lives. They follow the location, its fog and the
// camera.
#pragma once

#include <vector>

#include "display/objects/ijx_object.h"

namespace wrenholt {

class Location;

class BordersOverlay : public tessel::Trackable {
public:
    enum class Lines { spawnGrid, all };

    explicit BordersOverlay(Lines lines);
    ~BordersOverlay() override { clear(); }

private:
    void update();
    void updateLocation();
    void updateCameraLine();
    void clear();
    Ref<IJXObject> draw(uint32_t color, const std::vector<std::vector<Vec2>>& outlines) const;

    const Lines lines_;
    std::vector<Ref<IJXObject>> views_;
    // What they show
    const Location* location_ = nullptr;
    size_t spawns_ = 0;
    Ref<IJXObject> cameraLine_;
    std::array<Vec3, 2> viewEnds_{};
};

}  // namespace wrenholt
