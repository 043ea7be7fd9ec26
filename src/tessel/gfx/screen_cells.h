// A coarse grid over the screen that tells whether things may cover each other there. Things that don't can
// be drawn in any order. For this folder's sources only.
#pragma once

#include <array>

#include "tessel/math/box.h"

namespace tessel {

class ScreenCells {
public:
    static constexpr int count = 32;  // to each side

    // The cells that a box of the world may touch: first and last column and row.
    struct Range {
        int left = 0, right = count - 1, bottom = 0, top = count - 1;
    };
    static Range rangeOf(const Mat4& toScreen, const Box& box);

    void add(const Range& range) {
        for (int row = range.bottom; row <= range.top; row++)
            rows_[row] |= columns(range);
    }
    bool touch(const Range& range) const {
        for (int row = range.bottom; row <= range.top; row++)
            if (rows_[row] & columns(range)) return true;
        return false;
    }

private:
    static uint32_t columns(const Range& range) {
        return ~0u >> (count - 1 - range.right + range.left) << range.left;
    }

    std::array<uint32_t, count> rows_ = {};
};

}  // namespace tessel
