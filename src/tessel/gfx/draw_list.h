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

// Starts the picture of a frame: all of it in one colour, with nothing in front of anything.
void startPicture(const Vec2& screen, const Color& background);

// What the last frame cost.
struct DrawCount {
    int pieces = 0;  // in sight
    int calls = 0;
};

class DrawList {
public:
    DrawList();
    ~DrawList();

    void begin(const View& view);
    const View& view() const { return view_; }

    // Everything given must stay as it is until draw() has run. `box` is in the world and decides order
    // and visibility; `bones`, if any, replace the matrix. Equally far ones are drawn in the order of adding.
    void add(const Mesh& mesh, size_t part, const Material& material, const Mat4& matrix, const Box& box,
             std::span<const Mat4> bones = {});
    // The same for triangles that are new in every frame and stand in the world already.
    void add(const Triangles& triangles, const Material& material, const Box& box);
    void draw();

    const DrawCount& count() const { return count_; }

private:
    struct Data;

    View view_;
    DrawCount count_;
    std::unique_ptr<Data> data_;
};

}  // namespace tessel
