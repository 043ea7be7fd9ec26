// Surfaces on their way into a model. A solid is cut into charts: pieces of its surface that can be laid
// flat, each of which gets a place of its own in the family's picture.
#pragma once

#include <array>
#include <functional>
#include <vector>

#include "models/random.h"

namespace wrenholt::models {

struct Corner {
    Vec3 position = Vec3(0);
    Vec3 normal = Vec3(0);
    Vec2 place = Vec2(0);  // on the chart; in units of the model once measure() has run
    uint32_t chart = 0;
    float rise = 0;  // 0 at the foot of the shape, 1 at its top: where between two colors it is
    float alpha = 1;
};

// A border where the surface goes on at an angle. Light is painted over it as if it were rounded.
struct Edge {
    uint32_t from, to;  // corners
    Vec3 beyond;        // where the surface behind it faces
};

struct Chart {
    Vec2 size = Vec2(0);
    uint32_t paint = 0;
    uint32_t seed = 0;
    float round = 0;               // how far the painted rounding reaches in from the edges
    float detail = 1;              // 0: nobody sees it
    bool rim = false;              // a side or an end, which may have a paint of its own
    bool fades = false;            // some corners have less alpha
    bool lies = false;             // flat on the ground, so it takes shadows and throws none
    bool follows = false;          // an endless picture runs along it, whichever way it turns
    bool thin = false;             // a leaf or a blade, lit like what it grows on
    bool changes = true;           // with the seasons
    Vec3 growsOn = Vec3(0, 1, 0);  // where that faces
    std::vector<Edge> edges;
};

struct Solid {
    std::vector<Corner> corners;
    std::vector<std::array<uint32_t, 3>> triangles;
    std::vector<Chart> charts;

    void add(const Solid& other);
    void move(const Mat4& matrix);
    // Without the triangles that lie flat on the ground.
    Solid standing() const;
    // Bends the solid by moving every point.
    void deform(const std::function<Vec3(const Vec3&)>& moved);
    // Lets the charts have the size of the surface they stand for.
    void measure();

    // A new chart of columns x rows fields. `surface` gives the point for u and v from 0 to 1. Its outside is
    // where u turns to v clockwise, seen from there. Corners in one place get one normal.
    void addSheet(int columns, int rows, const std::function<Vec3(float, float)>& surface);
    // A flat one from a corner along two sides, with edges all around.
    void addPanel(const Vec3& corner, const Vec3& u, const Vec3& v, int columns = 1, int rows = 1);
    // A flat one with any outline, given counter-clockwise in x and y. `matrix` puts it in its place.
    void addOutline(const std::vector<Vec2>& outline, const Mat4& matrix);

private:
    void smooth(size_t chart);
};

}  // namespace wrenholt::models
