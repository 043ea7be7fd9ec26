// Asks a solid what a ray meets first.
#pragma once

#include "models/solid.h"

namespace wrenholt::models {

class Rays {
public:
    explicit Rays(const Solid& solid);

    // How far it is to the surface along a direction of length 1, at most `farthest`. Both sides count.
    float distance(const Vec3& from, const Vec3& direction, float farthest) const;

private:
    struct Triangle {
        Vec3 corner, a, b;  // a corner and the two sides from there
        Vec3 middle() const { return corner + (a + b) / 3.0f; }
    };
    // A box around others: its first half follows it, the second half stands at `second`. Or around
    // triangles.
    struct Branch {
        Vec3 low, high;
        uint32_t second = 0;
        int axis = 0;  // along which the halves were parted
        uint32_t first = 0, count = 0;
    };

    void grow(uint32_t first, uint32_t count);

    std::vector<Triangle> triangles_;
    std::vector<Branch> branches_;
};

}  // namespace wrenholt::models
