// One step of the camera's zoom: how high it is, and how steeply it looks down, in degrees.
#pragma once

namespace wrenholt {

struct ZoomInfo {
    float angleX = 0;
    float y = 0;
};

}  // namespace wrenholt
