// A mesh on the graphics card, for those too large to be streamed in every frame. For this folder's sources
// only.
#pragma once

#include "tessel/gfx/gl_name.h"
#include "tessel/gfx/mesh.h"

namespace tessel {

// Describes the vertices of the bound buffer: position, texture coordinates, then four colour channels of
// this type.
void setVertexLayout(size_t vertexSize, unsigned colorType);

class MeshBuffers {
public:
    // Made when they are first needed, and kept with the mesh.
    static const MeshBuffers& of(const Mesh& mesh);

    void draw(const SubMesh& part) const;

private:
    explicit MeshBuffers(const Mesh& mesh);

    GlName array_;
    GlName vertices_;
    GlName triangles_;
};

}  // namespace tessel
