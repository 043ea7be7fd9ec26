// Points, rectangles and grids of whole numbers, for tiles, cells and pixels; and the engine's vectors under
// the game's own names.
#pragma once

#include <algorithm>

#include "tessel/math/vector.h"

namespace wrenholt {

using tessel::Vec2;
using tessel::Vec3;

struct Point {
    int x = 0, y = 0;

    auto operator<=>(const Point&) const = default;
    Point operator+(const Point& other) const { return {x + other.x, y + other.y}; }
    Point operator-(const Point& other) const { return {x - other.x, y - other.y}; }
};

struct Size {
    float width = 0, height = 0;

    bool operator==(const Size&) const = default;
};

// How many rows a list of icons or slots has, and how many columns each.
struct Table {
    int row = 0, column = 0;

    int itemsPerTable() const { return row * column; }
    bool operator==(const Table&) const = default;
};

// The right and the bottom edge are the first column and row outside.
struct Rectangle {
    int x = 0, y = 0, width = 0, height = 0;

    static Rectangle fromLTRB(int left, int top, int right, int bottom) {
        return {left, top, right - left, bottom - top};
    }

    int left() const { return x; }
    int top() const { return y; }
    int right() const { return x + width; }
    int bottom() const { return y + height; }
    bool isEmpty() const { return *this == Rectangle(); }
    bool operator==(const Rectangle&) const = default;

    bool contains(int pointX, int pointY) const { return containsWithTolerance(pointX, pointY, 0); }
    // The tolerance widens the left and the top edge only.
    bool containsWithTolerance(int pointX, int pointY, int tolerance) const {
        return x - tolerance <= pointX && pointX < right() && y - tolerance <= pointY && pointY < bottom();
    }
    bool contains(const Rectangle& other) const {
        return x <= other.x && other.right() <= right() && y <= other.y && other.bottom() <= bottom();
    }
    bool intersectsWith(const Rectangle& other) const {
        return other.x < right() && x < other.right() && other.y < bottom() && y < other.bottom();
    }

    // Of rectangles that only touch, one without width or height; empty if they don't even do that.
    Rectangle intersect(const Rectangle& other) const {
        Rectangle both = fromLTRB(std::max(x, other.x), std::max(y, other.y),
                                  std::min(right(), other.right()), std::min(bottom(), other.bottom()));
        return both.width >= 0 && both.height >= 0 ? both : Rectangle();
    }
    // The least rectangle around both.
    Rectangle unite(const Rectangle& other) const {
        return fromLTRB(std::min(x, other.x), std::min(y, other.y), std::max(right(), other.right()),
                        std::max(bottom(), other.bottom()));
    }
    Rectangle offset(int byX, int byY) const { return {x + byX, y + byY, width, height}; }
};

}  // namespace wrenholt
