// Draws the world of one frame. Whoever has something to show adds its pieces; draw() sorts them by the
// queue of their materials, joins what looks the same, and draws. Up to queue 2500 the order within a queue
// is free; above, far comes before near. A frame in which nothing new appears allocates nothing.
#pragma once

#include <span>
#include <vector>

#include "tessel/gfx/material.h"
#include "tessel/gfx/mesh.h"

namespace tessel {

// How the world is seen: both matrices of a camera and its own place.
struct View {
    Mat4 toCamera = Mat4(1);  // world to camera, z = distance in front of it
    Mat4 toScreen = Mat4(1);  // world to clip space
    Vec3 position = Vec3(0);
    Vec2 screen = Vec2(0);  // pixels
};

// What the last frame cost.
struct DrawCount {
    int pieces = 0;
    int calls = 0;
    int triangles = 0;
};

class DrawList {
public:
    DrawList();
    ~DrawList();

    void begin(const View& view);
    // Everything given must stay as it is until draw() has run. `box` is in the world and decides order
    // and visibility; `bones`, if any, replace the matrix.
    void add(const Mesh& mesh, size_t part, const Material& material, const Mat4& matrix, const Box& box,
             std::span<const Mat4> bones = {});
    void draw();

    const DrawCount& count() const { return count_; }

private:
    struct Piece;

    View view_;
    std::vector<Piece> pieces_;
    DrawCount count_;
};

}  // namespace tessel
