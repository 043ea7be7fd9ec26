/*
 * Writes moved and tinted copies of meshes into mapped OpenGL buffers, one behind the other, and
 * draws ranges of them. begin() maps both buffers, the add() calls go through write(), which
 * continues at vertexCount_ and indexCount_, and end() has to unmap them before draw(). The values
 * of indexCount() before and after some add() calls give the range that shows just those meshes.
 */
#include "tessel/gfx/vertex_stream.h"

#include <cstring>
#include <epoxy/gl.h>

#include "tessel/base/errors.h"
#include "tessel/gfx/mesh_buffers.h"

namespace tessel {
namespace {

static_assert(offsetof(StreamedVertex, uv) == offsetof(Vertex, uv) &&
              offsetof(StreamedVertex, color) == offsetof(Vertex, color));

// Gives the memory of the bound buffer, made larger if need be.
void* open(GLenum target, size_t& room, size_t size) {
    if (size > room) {
        // Half as much again spares new storage when later frames are a little larger: 1000 bytes
        // make room for 1500.
        room = size + size / 2;
        glBufferData(target, room, nullptr, GL_STREAM_DRAW);
    }
    // Each mapping drops the old content, so the driver needn't wait for draws that still read it.
    return glMapBufferRange(target, 0, size, GL_MAP_WRITE_BIT | GL_MAP_INVALIDATE_BUFFER_BIT);
}

// The colour of a vertex under a tint. Neighbours mostly have the same, so the last one is kept.
class Tinted {
public:
    // A byte times 257 fills 16 bits, and colours get half of that: 255 becomes 32768 under a tint
    // of 1 and 65535, the most that fits, under 2. Alpha isn't halved, so its tint ends at 1.
    explicit Tinted(const Vec4& tint) : factor_(tint * Vec4(Vec3(0.5f), 1) * (65535.0f / 255)) {}

    const std::array<uint16_t, 4>& of(uint32_t color) {
        if (color != last_) {
            for (int i = 0; i < 4; i++)
                tinted_[i] = static_cast<uint16_t>((color >> (8 * i) & 0xFF) * factor_[i] + 0.5f);
            last_ = color;
        }
        return tinted_;
    }

private:
    Vec4 factor_;
    // Matches the zeros below: colour 0 gives zeros whatever the tint.
    uint32_t last_ = 0;
    std::array<uint16_t, 4> tinted_ = {};
};

// A matrix whose columns the processor handles as a whole: moving vertices is most of our work in a frame.
class Columns {
public:
    Columns() : columns_{} {}
    explicit Columns(const Mat4& matrix) { std::memcpy(columns_, &matrix, sizeof(columns_)); }

    void add(const Mat4& matrix, float weight) {
        const Columns other(matrix);
        for (int i = 0; i < 4; i++)
            columns_[i] += other.columns_[i] * weight;
    }
    // Leaves out the fourth row, so the matrix must not hold a perspective.
    Vec3 place(const Vec3& point) const {
        const Four moved =
            columns_[0] * point.x + columns_[1] * point.y + columns_[2] * point.z + columns_[3];
        return {moved[0], moved[1], moved[2]};
    }

private:
    using Four = float __attribute__((vector_size(16)));
    Four columns_[4];
};

}  // namespace

// Both counts must be above 0, since OpenGL maps no empty range, and the add() calls until end()
// must not exceed them.
void VertexStream::begin(size_t vertices, size_t indices) {
    if (!array_) {
        array_ = GlName::make(GlName::Kind::vertexArray);
        vertexBuffer_ = GlName::make(GlName::Kind::buffer);
        indexBuffer_ = GlName::make(GlName::Kind::buffer);
        // New buffers have no storage yet: with an old size here, open() would skip
        // glBufferData().
        vertexRoom_ = indexRoom_ = 0;
        glBindVertexArray(array_);
        glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer_);
        setVertexLayout(sizeof(StreamedVertex), GL_UNSIGNED_SHORT);
    }
    glBindVertexArray(array_);
    // The vertex array remembers the index buffer, but not this binding, which open() and end()
    // rely on.
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
    vertices_ =
        static_cast<StreamedVertex*>(open(GL_ARRAY_BUFFER, vertexRoom_, vertices * sizeof(StreamedVertex)));
    indices_ = static_cast<uint32_t*>(open(GL_ELEMENT_ARRAY_BUFFER, indexRoom_, indices * sizeof(uint32_t)));
    if (!vertices_ || !indices_) {
        array_ = {};  // the next frame begins with new buffers
        throw ApplicationError("OpenGL has no room for the vertices");
    }
    vertexCount_ = 0;
    indexCount_ = 0;
}

void VertexStream::end() {
    glUnmapBuffer(GL_ARRAY_BUFFER);
    glUnmapBuffer(GL_ELEMENT_ARRAY_BUFFER);
}

template <class Place>
void VertexStream::write(const Triangles& triangles, const Vec4& tint, const Vec2& tiling, Place place) {
    Tinted tinted(tint);
    StreamedVertex* out = vertices_ + vertexCount_;
    for (const Vertex& vertex : triangles.vertices)
        *out++ = {place(vertex), vertex.uv * tiling, tinted.of(vertex.color)};

    // May wrap round below zero, which the sum undoes: with firstVertex 100 and 40 vertices
    // written, index 103 becomes 43.
    const uint32_t shift = vertexCount_ - triangles.firstVertex;
    uint32_t* index = indices_ + indexCount_;
    for (const uint32_t old : triangles.triangles)
        *index++ = old + shift;
    vertexCount_ += triangles.vertices.size();
    indexCount_ += triangles.triangles.size();
}

void VertexStream::add(const Triangles& triangles, const Mat4& matrix, const Vec4& tint, const Vec2& tiling) {
    const Columns columns(matrix);
    write(triangles, tint, tiling, [&](const Vertex& vertex) { return columns.place(vertex.position); });
}

// Blends the matrices first, then moves the point once. The weights have to add up to 1: 0.75 of a
// move by 4 and 0.25 of one by 8 make a move by 5. write() takes the vertices in order, so `bones`
// needs one entry for each.
void VertexStream::add(const Triangles& triangles, std::span<const VertexBones> bones, const Mat4* pose,
                       const Vec4& tint, const Vec2& tiling) {
    const VertexBones* next = bones.data();
    write(triangles, tint, tiling, [&](const Vertex& vertex) {
        const VertexBones& by = *next++;
        Columns blended;
        for (int i = 0; i < 4; i++)
            if (by.weights[i] != 0) blended.add(pose[by.bones[i]], by.weights[i]);
        return blended.place(vertex.position);
    });
}

void VertexStream::draw(size_t firstIndex, size_t count) const {
    glBindVertexArray(array_);
    glDrawElements(GL_TRIANGLES, count, GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(firstIndex * sizeof(uint32_t)));
}

}  // namespace tessel
