/*
 * Lays recoloured copies of a graphic's finished triangles behind them; a changed setting only
 * marks the graphic, and the copies are made when its mesh is next built and runs change().
 */
#include "tessel/ui/effects.h"

namespace tessel {

void Shadow::setOffset(const Vec2& offset) {
    if (offset == offset_) return;
    offset_ = offset;
    rebuild();
}

void Shadow::setColor(const Color& color) {
    if (color == color_) return;
    color_ = color;
    rebuild();
}

void Shadow::addBehind(FlatMesh& mesh, std::span<const Vec2> places) const {
    const size_t vertices = mesh.vertices.size(), triangles = mesh.triangles.size();
    mesh.vertices.reserve(vertices * (places.size() + 1));
    mesh.triangles.reserve(triangles * (places.size() + 1));
    // What comes first is drawn first, so the original moves to the end.
    for (const Vec2& place : places) {
        for (size_t i = 0; i < vertices; i++) {
            Vertex vertex = mesh.vertices[i];
            vertex.position += Vec3(place, 0);
            // The top byte is the vertex's alpha: at 128 a shadow of 0.5 gets 0.5 x 128 / 255,
            // about 0.25.
            vertex.color = packed(Color{color_.r, color_.g, color_.b, color_.a * (vertex.color >> 24) / 255});
            mesh.vertices.push_back(vertex);
        }
    }
    // Copy n has its vertices from n x vertices on: with 4 of them, corner 1 of copy 2 is index 9.
    for (size_t copy = 1; copy <= places.size(); copy++)
        for (size_t i = 0; i < triangles; i++)
            mesh.triangles.push_back(mesh.triangles[i] + vertices * copy);
    std::ranges::rotate(mesh.triangles, mesh.triangles.begin() + triangles);
}

void Outline::change(FlatMesh& mesh) const {
    const Vec2 way = offset();
    addBehind(mesh, std::array{way, Vec2(way.x, -way.y), Vec2(-way.x, way.y), -way});
}

}  // namespace tessel
