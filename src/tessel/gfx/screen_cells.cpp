/*
 * Projects the eight corners of a world box and returns the grid cells around them, or the whole
 * grid if a corner isn't in front of the camera.
 */
#include "tessel/gfx/screen_cells.h"

namespace tessel {

ScreenCells::Range ScreenCells::rangeOf(const Mat4& toScreen, const Box& box) {
    const Vec4 center = toScreen * Vec4(box.center(), 1);
    const Vec3 half = box.size() * 0.5f;
    const Vec4 x = toScreen[0] * half.x, y = toScreen[1] * half.y, z = toScreen[2] * half.z;
    // Whatever reaches behind the camera can be anywhere.
    if (center.w - std::abs(x.w) - std::abs(y.w) - std::abs(z.w) <= 0) return {};

    Vec2 low(1), high(-1);
    for (int corner = 0; corner < 8; corner++) {
        const Vec4 point = center + (corner & 1 ? x : -x) + (corner & 2 ? y : -y) + (corner & 4 ? z : -z);
        const Vec2 place = Vec2(point) / point.w;
        low = glm::min(low, place);
        high = glm::max(high, place);
    }
    const auto cell = [](float place) {
        // From -1 to 1 across 32 cells: 0 gives cell 16, 0.5 gives 24, and 1 would give 32 and is
        // held at 31. Boxes beyond an edge land in its cells.
        return std::clamp(static_cast<int>((place + 1) * (count / 2)), 0, count - 1);
    };
    return {cell(low.x), cell(high.x), cell(low.y), cell(high.y)};
}

}  // namespace tessel
