// A polygon on the ground that the camera doesn't leave. Points have its two axes. Without corners it
// holds nothing back.
#pragma once

#include <vector>

#include "core/data/geometry.h"

namespace wrenholt {

class CameraBounds {
public:
    CameraBounds() = default;
    explicit CameraBounds(const std::vector<Vec2>& corners);

    // How far the view has to move so that it is inside again. It is given by the ground below the left and
    // the right end of the screen.
    Vec2 pushFor(const Vec2& left, const Vec2& right) const;

private:
    struct Edge {
        Vec2 inward;
        float distance;  // of the world's origin, inward
    };
    std::vector<Edge> edges_;
};

}  // namespace wrenholt
