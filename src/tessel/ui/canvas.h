// The UI over the world: one object whose tree of elements is drawn in its order, later siblings on top.
// The canvas lies exactly over the window. It counts in UI units and scales them so that a reference size
// always fits in: a point p of any element that hangs at its centre is the pixel screen / 2 + factor x p.
//
// Trees that are hidden, far off or clipped away are skipped at once, however large they are. A frame in
// which nothing changes allocates nothing.
#pragma once

#include "tessel/gfx/painter.h"
#include "tessel/ui/element.h"

namespace tessel {

class Canvas final : public Component {
public:
    // Both in the order width, height: the window in pixels, and the UI units that it shows at least.
    Canvas(const Vec2& screen, const Vec2& reference) : screen_(screen), reference_(reference) {}

    // The canvas that is drawn and hit. Null before one was made and after it was destroyed.
    static Canvas* main() { return main_.get(); }

    float scaleFactor() const;  // pixels for each UI unit
    void setReference(const Vec2& size);
    // To be called first of all when the window's size has changed. An empty window changes nothing.
    void setScreen(const Vec2& size);

    void draw(Painter& painter);
    // The last drawn object at this pixel that the pointer can hit, if any.
    Object* hit(const Vec2& pixel) const;

    std::shared_ptr<Component> copy() const override { return std::make_shared<Canvas>(*this); }

private:
    void added() override;
    void arrange();

    inline static Handle<Canvas> main_;

    Vec2 screen_;
    Vec2 reference_;
};

}  // namespace tessel
