#include "tessel/gfx/vertex_stream.h"

#include <epoxy/gl.h>

#include "tessel/gfx/mesh_buffers.h"

namespace tessel {
namespace {

static_assert(offsetof(StreamedVertex, uv) == offsetof(Vertex, uv) &&
              offsetof(StreamedVertex, color) == offsetof(Vertex, color));

// Gives the memory of the bound buffer, made larger if need be.
void* open(GLenum target, size_t& room, size_t size) {
    if (size > room) {
        room = size + size / 2;
        glBufferData(target, room, nullptr, GL_STREAM_DRAW);
    }
    return glMapBufferRange(target, 0, size, GL_MAP_WRITE_BIT | GL_MAP_INVALIDATE_BUFFER_BIT);
}

// The colour of a vertex under a tint. Neighbours mostly have the same, so the last one is kept.
class Tinted {
public:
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
    uint32_t last_ = 0;
    std::array<uint16_t, 4> tinted_ = {};
};

}  // namespace

void VertexStream::begin(size_t vertices, size_t indices) {
    if (!array_) {
        array_ = GlName::make(GlName::Kind::vertexArray);
        vertexBuffer_ = GlName::make(GlName::Kind::buffer);
        indexBuffer_ = GlName::make(GlName::Kind::buffer);
        vertexRoom_ = indexRoom_ = 0;
        glBindVertexArray(array_);
        glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer_);
        setVertexLayout(sizeof(StreamedVertex), GL_UNSIGNED_SHORT);
    }
    glBindVertexArray(array_);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
    vertices_ =
        static_cast<StreamedVertex*>(open(GL_ARRAY_BUFFER, vertexRoom_, vertices * sizeof(StreamedVertex)));
    indices_ = static_cast<uint32_t*>(open(GL_ELEMENT_ARRAY_BUFFER, indexRoom_, indices * sizeof(uint32_t)));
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
    for (size_t i = 0; i < triangles.vertices.size(); i++) {
        const Vertex& vertex = triangles.vertices[i];
        out[i] = {place(i, vertex.position), vertex.uv * tiling, tinted.of(vertex.color)};
    }
    const uint32_t shift = vertexCount_ - triangles.firstVertex;
    for (const uint32_t index : triangles.triangles)
        indices_[indexCount_++] = index + shift;
    vertexCount_ += triangles.vertices.size();
}

void VertexStream::add(const Triangles& triangles, const Mat4& matrix, const Vec4& tint, const Vec2& tiling) {
    write(triangles, tint, tiling,
          [&](size_t, const Vec3& position) { return transformPoint(matrix, position); });
}

void VertexStream::add(const Triangles& triangles, std::span<const VertexBones> bones, const Mat4* pose,
                       const Vec4& tint, const Vec2& tiling) {
    write(triangles, tint, tiling, [&](size_t i, const Vec3& position) {
        Vec3 moved(0);
        for (int k = 0; k < 4; k++) {
            const float weight = bones[i].weights[k];
            if (weight != 0) moved += transformPoint(pose[bones[i].bones[k]], position) * weight;
        }
        return moved;
    });
}

void VertexStream::draw(size_t firstIndex, size_t count) const {
    glBindVertexArray(array_);
    glDrawElements(GL_TRIANGLES, count, GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(firstIndex * sizeof(uint32_t)));
}

}  // namespace tessel
