// The base of everything that an element shows: pictures and texts. At most one stands on an element. It
// builds its triangles when something about them changed, and keeps them while it only moves, turns, fades
// or hangs elsewhere.
#pragma once

#include "tessel/gfx/painter.h"
#include "tessel/ui/element.h"

namespace tessel {

// Triangles as seen from the element's pivot, in UI units.
struct FlatMesh {
    std::vector<Vertex> vertices;
    std::vector<uint32_t> triangles;

    void clear();
    // Two triangles over a rectangle of places and one of texture coordinates.
    void addRect(const Rect& place, const Rect& uv, const Color& color);
};

// Changes the finished triangles of the graphic on the same object: shadows, outlines, colours. Several run
// in the order of their adding.
class MeshEffect : public Component {
public:
    bool effectEnabled() const { return enabled_; }
    void setEffectEnabled(bool enabled);

    virtual void change(FlatMesh& mesh) const = 0;

protected:
    void rebuild() const;  // when a setting of the effect changed
    void added() override { rebuild(); }
    void destroyed() override { rebuild(); }

private:
    bool enabled_ = true;
};

class Graphic : public Component {
public:
    const Color& color() const { return color_; }
    void setColor(const Color& color);
    // Whether the pointer can hit it. Pictures count with their whole rectangle, transparent or not.
    bool pointerTarget() const { return pointerTarget_; }
    void setPointerTarget(bool target) { pointerTarget_ = target; }
    // Shared and read live. Null draws texture x colour.
    const std::shared_ptr<Material>& material() const { return material_; }
    void setMaterial(std::shared_ptr<Material> material) { material_ = std::move(material); }
    virtual std::shared_ptr<Texture> texture() const = 0;  // of the triangles built last; null: white

    // What the graphic would like to take, the height at its present width. Layouts ask in every frame, so
    // the answer is kept wherever it is work.
    virtual float preferredWidth() const { return 0; }
    virtual float preferredHeight() const { return 0; }

    // Whether it is made for whole pixels: then it is drawn from one on, unless it is turned or scaled.
    virtual bool crisp() const { return false; }

    // Where its element stands, and as transparent as that is.
    virtual void paint(Painter& painter, const Mat4& matrix, float alpha) const;
    // The triangles as they are drawn now, built anew if anything changed.
    const FlatMesh& mesh() const;
    void rebuild();
    // Around the triangles and the rectangle, as seen from the pivot.
    Box reach() const;

protected:
    Graphic() = default;
    Graphic(const Graphic& other)
        : Component(other),
          color_(other.color_),
          pointerTarget_(other.pointerTarget_),
          material_(other.material_) {}

    Element& element() const { return *element_; }  // once it was added
    void added() override;
    void destroyed() override;
    virtual void build(FlatMesh& mesh) const = 0;
    // Whether something outside has changed that the triangles depend on.
    virtual bool outdated() const { return false; }
    // Whether all triangles lie in the rectangle. Then they aren't built before they come into sight.
    virtual bool staysInside() const { return false; }

private:
    Element* element_ = nullptr;
    Color color_;
    bool pointerTarget_ = true;
    std::shared_ptr<Material> material_;
    mutable FlatMesh mesh_;
    mutable bool changed_ = true;
    mutable Rect builtFor_;
};

}  // namespace tessel
