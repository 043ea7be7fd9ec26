// Draws flat shapes over the world, strictly in the order in which they are added. Neighbours with the same
// material, texture and clip share one draw call. Places are pixels from the lower left of the window.
#pragma once

#include <span>
#include <vector>

#include "tessel/gfx/material.h"
#include "tessel/gfx/mesh.h"

namespace tessel {

struct Shape {
    std::span<const Vertex> vertices;
    std::span<const uint32_t> triangles;
    const Texture* texture = nullptr;    // none: white
    const Material* material = nullptr;  // none: texture x vertex colour
    uint32_t firstVertex = 0;            // the index that names vertices[0]
};

class Painter {
public:
    Painter();
    ~Painter();

    void begin(const Vec2& screen);
    // `matrix` moves the vertices into pixels; `alpha` is multiplied into their colours. Texture and
    // material must live until end().
    void add(const Shape& shape, const Mat4& matrix, float alpha = 1);

    // Until the pop, only what lies inside is drawn. Clips nest by intersection.
    void pushClip(const Rect& rect);
    void popClip();
    // The same with the picture's own shape: where its alpha is at least one half. Masks nest too.
    void pushMask(const Shape& shape, const Mat4& matrix);
    void popMask();

    // What is added until the end is one thing in space: what lies nearer, by its z, covers what lies behind,
    // and nothing shines through it when it fades. To all else it is as flat as a picture.
    void beginSolid();
    void endSolid();

    void end();
    int calls() const;

private:
    struct Data;
    std::unique_ptr<Data> data_;
};

}  // namespace tessel
