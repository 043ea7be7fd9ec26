// Carries vertices that are new in every frame to the graphics card: those of many small meshes, moved to
// their places here, so that one draw call shows them all. For this folder's sources only.
#pragma once

#include <span>

#include "tessel/gfx/gl_name.h"
#include "tessel/gfx/mesh.h"

namespace tessel {

// Colours are stored as halves: a tint can make them up to twice as bright.
struct StreamedVertex {
    Vec3 position;
    Vec2 uv;
    std::array<uint16_t, 4> color;
};

class VertexStream {
public:
    // Makes room for this frame's vertices. Nothing can be drawn before end().
    void begin(size_t vertices, size_t indices);
    void end();

    void add(const Triangles& triangles, const Mat4& matrix, const Vec4& tint, const Vec2& tiling);
    // The same for a mesh that follows its bones: one matrix for each.
    void add(const Triangles& triangles, std::span<const VertexBones> bones, const Mat4* pose,
             const Vec4& tint, const Vec2& tiling);

    size_t indexCount() const { return indexCount_; }  // of what was added so far
    void draw(size_t firstIndex, size_t count) const;

private:
    template <class Place>
    void write(const Triangles& triangles, const Vec4& tint, const Vec2& tiling, Place place);

    GlName array_;
    GlName vertexBuffer_;
    GlName indexBuffer_;
    size_t vertexRoom_ = 0;
    size_t indexRoom_ = 0;

    StreamedVertex* vertices_ = nullptr;
    uint32_t* indices_ = nullptr;
    uint32_t vertexCount_ = 0;
    size_t indexCount_ = 0;
};

}  // namespace tessel
