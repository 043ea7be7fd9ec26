/*
 * Builds and keeps the triangles of a graphic. Setters and effects only mark it as changed; mesh()
 * does the work when painting or the element's reach asks for it, first the graphic's own build(),
 * then the enabled effects on the result. The marks also reach the transform, so that the element
 * computes its room anew.
 */
#include "tessel/ui/graphic.h"

namespace tessel {

// ---- Triangles ----

void FlatMesh::clear() {
    vertices.clear();
    triangles.clear();
}

void FlatMesh::addRect(const Rect& place, const Rect& uv, const Color& color) {
    const uint32_t first = vertices.size();
    const uint32_t paint = packed(color);
    const Vec2 low = place.position, high = place.end(), uvLow = uv.position, uvHigh = uv.end();
    vertices.push_back({Vec3(low.x, high.y, 0), Vec2(uvLow.x, uvHigh.y), paint});
    vertices.push_back({Vec3(high, 0), uvHigh, paint});
    vertices.push_back({Vec3(low, 0), uvLow, paint});
    vertices.push_back({Vec3(high.x, low.y, 0), Vec2(uvHigh.x, uvLow.y), paint});
    // The corners count within one rectangle, so a second one in the same mesh starts at 4.
    for (uint32_t corner : Sprite::triangles)
        triangles.push_back(first + corner);
}

// ---- Effects ----

void MeshEffect::setEffectEnabled(bool enabled) {
    if (enabled == enabled_) return;
    enabled_ = enabled;
    rebuild();
}

void MeshEffect::rebuild() const {
    if (auto* graphic = object().get<Graphic>()) graphic->rebuild();
    object().transform().touchContent();  // a mask needs no graphic
}

// ---- Graphic ----

void Graphic::added() {
    element_ = &Element::of(object());
    element_->parts_.graphic = this;
    rebuild();
}

void Graphic::destroyed() {
    element_->parts_.graphic = nullptr;
    rebuild();
}

void Graphic::setColor(const Color& color) {
    if (color == color_) return;
    color_ = color;
    rebuild();
}

void Graphic::rebuild() {
    changed_ = true;
    // Settings may be written before the graphic is added, when there is no element to tell yet.
    if (element_) object().transform().touchContent();
}

void Graphic::paint(Painter& painter, const Mat4& matrix, float alpha) const {
    // The mesh is brought up to date first, as texture() answers for the triangles built last.
    if (mesh().triangles.empty()) return;
    painter.add({mesh().vertices, mesh().triangles, texture().get(), material().get()}, matrix, alpha);
}

const FlatMesh& Graphic::mesh() const {
    // Comparing the rectangle catches a size that changed through the parent, which marks nothing
    // here.
    const Rect rect = element_->rect();
    if (!changed_ && rect == builtFor_ && !outdated()) return mesh_;
    changed_ = false;
    builtFor_ = rect;
    mesh_.clear();
    build(mesh_);
    // Each effect works on what the earlier ones left: 4 vertices become 8 with a shadow and then
    // 40 with an outline, which copies the shadow too.
    for (const auto& component : object().components())
        if (auto* effect = dynamic_cast<const MeshEffect*>(component.get());
            effect && effect->effectEnabled())
            effect->change(mesh_);
    return mesh_;
}

Box Graphic::reach() const {
    Box reach = boxAround(element_->rect());
    if (staysInside()) return reach;
    for (const Vertex& vertex : mesh().vertices)
        reach.add(vertex.position);
    return reach;
}

}  // namespace tessel
