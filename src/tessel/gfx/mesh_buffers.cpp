/*
 * Uploads a mesh into buffers of its own and draws parts from them. of() makes them at the first
 * call, and again when the vertex array's name reads 0, as it does after its context has ended.
 */
#include "tessel/gfx/mesh_buffers.h"

#include <epoxy/gl.h>

namespace tessel {

void setVertexLayout(size_t vertexSize, unsigned colorType) {
    const auto attribute = [&](int place, int parts, GLenum type, GLboolean normalized, size_t offset) {
        glEnableVertexAttribArray(place);
        glVertexAttribPointer(place, parts, type, normalized, vertexSize,
                              reinterpret_cast<const void*>(offset));
    };
    attribute(0, 3, GL_FLOAT, GL_FALSE, offsetof(Vertex, position));
    attribute(1, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, uv));
    // Normalized, so that a byte of 255 arrives in the shader as 1.
    attribute(2, 4, colorType, GL_TRUE, offsetof(Vertex, color));
}

const MeshBuffers& MeshBuffers::of(const Mesh& mesh) {
    if (!mesh.buffers_ || !mesh.buffers_->array_) mesh.buffers_.reset(new MeshBuffers(mesh));
    return *mesh.buffers_;
}

MeshBuffers::MeshBuffers(const Mesh& mesh)
    : array_(GlName::make(GlName::Kind::vertexArray)),
      vertices_(GlName::make(GlName::Kind::buffer)),
      triangles_(GlName::make(GlName::Kind::buffer)) {
    // Bound first, because it records the index buffer and the layout that are set below.
    glBindVertexArray(array_);
    glBindBuffer(GL_ARRAY_BUFFER, vertices_);
    glBufferData(GL_ARRAY_BUFFER, mesh.vertices().size() * sizeof(Vertex), mesh.vertices().data(),
                 GL_STATIC_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, triangles_);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, mesh.triangles().size() * sizeof(uint32_t), mesh.triangles().data(),
                 GL_STATIC_DRAW);
    setVertexLayout(sizeof(Vertex), GL_UNSIGNED_BYTE);
}

void MeshBuffers::draw(const SubMesh& part) const {
    glBindVertexArray(array_);
    // The offset counts in bytes: a part from index 6 on starts at 24.
    glDrawElements(GL_TRIANGLES, part.count, GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(part.first * sizeof(uint32_t)));
}

}  // namespace tessel
