// The tiles of an area, drawn on the ground with one more all around: where an object may be put.
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

class PlacementGrid {
public:
    explicit PlacementGrid(uint32_t lineColor) : lineColor_(lineColor) {}
    ~PlacementGrid() { hideGrid(); }
    PlacementGrid(const PlacementGrid&) = delete;
    PlacementGrid& operator=(const PlacementGrid&) = delete;

    // In tiles, from the area's first one on. A grid that is shown moves there.
    void showGrid(const Vec2& position, int width, int height);
    void hideGrid() { grid_->destroy(); }

private:
    uint32_t lineColor_;
    Ref<IJXObject> grid_;
};

}  // namespace wrenholt
