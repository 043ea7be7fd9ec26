/*
 * Fits a tree of UI elements to the window, draws it and finds what lies under a pixel. arrange()
 * gives the root a size and scale, and the transforms below carry these on, so matrices lead
 * straight to pixels. Drawing goes from parent to children in their order, each over the one
 * before; the search for a hit goes the other way round, so that the topmost is found first. Masks
 * narrow both.
 */
#include "tessel/ui/canvas.h"

#include "tessel/base/errors.h"
#include "tessel/ui/graphic.h"
#include "tessel/ui/mask.h"

namespace tessel {
namespace {

constexpr float endless = std::numeric_limits<float>::infinity();

// Everything in front of and behind a part of the window.
Box upright(const Vec2& low, const Vec2& high) {
    return {Vec3(low, -endless), Vec3(high, endless)};
}

const Mask* maskOf(const Element& element) {
    const Mask* mask = element.mask();
    return mask && mask->effectEnabled() ? mask : nullptr;
}

bool isPictureMask(const Mask* mask) {
    return mask && mask->shape() == Mask::Shape::picture;
}

// Where a graphic is drawn that stands at this place.
Mat4 placeOf(const Graphic& graphic, Mat4 matrix) {
    const float scale = Canvas::main() ? Canvas::main()->scaleFactor() : 1;
    // Neither shrunk, enlarged nor mirrored against the canvas: at a scale of 2, an axis may be
    // off by less than 0.0002.
    const auto plain = [&](int axis) { return std::abs(matrix[axis][axis] - scale) < 1e-4f * scale; };
    const bool turned = matrix[0].y != 0 || matrix[1].x != 0;
    // Moves to whole pixels only what is upright and at the canvas's own scale: (10.4, 20.6)
    // becomes (10, 21).
    if (graphic.crisp() && !turned && plain(0) && plain(1))
        matrix[3] = Vec4(glm::round(Vec2(matrix[3])), matrix[3].z, 1);
    return matrix;
}

// Draws a tree of elements. `visible` is what the clips leave of the window, in pixels.
class Brush {
public:
    explicit Brush(Painter& painter) : painter_(painter) {}

    void draw(const Element& element, float alpha, const Box& visible) {
        // Groups multiply on the way down: 0.5 within 0.5 leaves 0.25 for everything inside.
        if (element.group()) alpha *= std::clamp(element.group()->alpha(), 0.0f, 1.0f);
        // Written this way round so that NaN ends here too.
        if (!(alpha > 0)) return;
        const Mat4& matrix = element.object().transform().matrix();
        // Leaves out the children as well, so reach() has to cover whatever they draw.
        if (!overlap(transformBox(matrix, element.reach()), visible)) return;

        const Mask* mask = maskOf(element);
        const Graphic* graphic = element.graphic();
        // The graphic of a picture mask isn't painted: its mesh and texture give the mask its
        // shape.
        if (graphic && !isPictureMask(mask)) graphic->paint(painter_, placeOf(*graphic, matrix), alpha);

        if (mask)
            drawMasked(element, *mask, alpha, visible);
        else
            drawChildren(element, alpha, visible);
    }

private:
    void drawChildren(const Element& element, float alpha, const Box& visible) {
        const Object& object = element.object();
        for (size_t i = 0; i < object.childCount(); i++) {
            const Element* child = Element::find(object.child(i));
            if (child && child->object().active()) draw(*child, alpha, visible);
        }
    }

    void drawMasked(const Element& element, const Mask& mask, float alpha, const Box& visible) {
        const Mat4& matrix = element.object().transform().matrix();
        const Box area = transformBox(matrix, boxAround(element.rect()));
        if (!overlap(area, visible)) return;
        // What this mask leaves of the part that is already visible, so nested masks can only
        // narrow it and children outside are skipped early.
        const Box inside =
            upright(glm::max(Vec2(area.min), Vec2(visible.min)), glm::min(Vec2(area.max), Vec2(visible.max)));

        const Graphic* graphic = element.graphic();
        const std::shared_ptr<Texture> picture =
            isPictureMask(&mask) && graphic ? graphic->texture() : nullptr;
        const bool turned = matrix[0].y != 0 || matrix[1].x != 0;
        // An upright rectangle can be a plain clip. A turned one needs a mask made of two
        // triangles. A picture mask without a texture is treated like a rectangle.
        if (!picture && !turned) {
            painter_.pushClip({Vec2(area.min), Vec2(area.size())});
            drawChildren(element, alpha, inside);
            return painter_.popClip();
        }
        if (picture) {
            painter_.pushMask({graphic->mesh().vertices, graphic->mesh().triangles, picture.get()}, matrix);
        } else {
            const Vec2 low = element.rect().position, high = element.rect().end();
            const std::array<Vertex, 4> corners{Vertex{Vec3(low, 0)}, Vertex{Vec3(high.x, low.y, 0)},
                                                Vertex{Vec3(high, 0)}, Vertex{Vec3(low.x, high.y, 0)}};
            painter_.pushMask({corners, std::array<uint32_t, 6>{0, 1, 2, 0, 2, 3}}, matrix);
        }
        // Between push and pop, so that the mask holds for the children and not for what is drawn
        // after them.
        drawChildren(element, alpha, inside);
        painter_.popMask();
    }

    Painter& painter_;
};

// From the last drawn to the first.
Object* findHit(const Element& element, const Vec2& pixel) {
    // A group that doesn't block takes its whole subtree out of the search.
    if (element.group() && !element.group()->blocks()) return nullptr;
    const Object& object = element.object();
    const Box point = upright(pixel, pixel);
    if (!overlap(transformBox(object.transform().matrix(), element.reach()), point)) return nullptr;

    const bool covered = element.covers(pixel);
    // Children may stick out of their parent and still be hit, unless a mask cuts them off there.
    if (covered || !maskOf(element)) {
        // Children are asked before the element's own graphic, because they are drawn over it.
        for (size_t i = object.childCount(); i-- > 0;) {
            const Element* child = Element::find(object.child(i));
            if (!child || !child->object().active()) continue;
            if (Object* found = findHit(*child, pixel)) return found;
        }
    }
    const Graphic* graphic = element.graphic();
    return covered && graphic && graphic->pointerTarget() ? &element.object() : nullptr;
}

}  // namespace

void Canvas::added() {
    Element& element = Element::of(object());
    element.setAnchors(Vec2(0.5f), Vec2(0.5f));
    element.setPivot(Vec2(0.5f));
    element.ofCanvas_ = true;
    arrange();
    // Set only while empty, so a later canvas doesn't take the place of the first.
    if (!main_) main_ = this;
}

float Canvas::scaleFactor() const {
    // The smaller ratio, so that the whole reference area fits. A screen of 1600 x 1200 and a
    // reference of 800 x 400 give min(2, 3) = 2.
    return std::min(screen_.x / reference_.x, screen_.y / reference_.y);
}

void Canvas::setReference(const Vec2& size) {
    if (!(size.x > 0 && size.y > 0)) throw ArgumentError("The canvas needs a reference size");
    reference_ = size;
    arrange();
}

void Canvas::setScreen(const Vec2& size) {
    // A window without area is ignored: its scale of 0 would make arrange() divide by 0.
    if (!(size.x > 0 && size.y > 0)) return;
    screen_ = size;
    arrange();
}

void Canvas::arrange() {
    Element& element = Element::of(object());
    // At least the reference size both ways: 1600 x 1200 at scale 2 gives 800 x 600, which scaled
    // up again fills the screen exactly.
    const Vec2 size = screen_ / scaleFactor();
    // resized() is called only for a real change, since draw() comes through here each time. The
    // setters below likewise ignore equal values, so the matrices stay valid.
    if (size != element.sizeDifference_) {
        element.sizeDifference_ = size;
        element.resized();
    }
    Transform& transform = object().transform();
    transform.setPosition(Vec3(screen_ / 2.0f, 0));
    transform.setRotation(Vec3(0));
    transform.setScale(Vec3(scaleFactor()));
}

void Canvas::draw(Painter& painter) {
    arrange();  // whatever was written to it meanwhile
    painter.begin(screen_);
    // An inactive canvas still begins and ends its drawing, just with nothing in between.
    if (activeInTree()) Brush(painter).draw(Element::of(object()), 1, upright(Vec2(0), screen_));
    painter.end();
}

Object* Canvas::hit(const Vec2& pixel) const {
    return activeInTree() ? findHit(*Element::find(object()), pixel) : nullptr;
}

}  // namespace tessel
