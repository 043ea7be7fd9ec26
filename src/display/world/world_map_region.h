// A rectangle of tiles and what a location says of the ground there.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "core/data/geometry.h"

namespace wrenholt {

struct WorldMapRegion {
    std::string name;
    Rectangle rect;
    bool passable = false;       // it can be walked and built on
    bool waterPassable = false;  // water for what belongs on water
    float mapElevation = 0;
    uint32_t color = 0;
    std::string sound;
    // Decides anew whether it is passable, whenever that may have changed. Most regions need none.
    std::function<bool()> passableCheckFunc;

    void updatePassable() {
        if (passableCheckFunc) passable = passableCheckFunc();
    }
};

}  // namespace wrenholt
