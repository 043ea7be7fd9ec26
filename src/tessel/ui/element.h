// The rectangle of an object on the canvas. It hangs from a point or an area of its parent's rectangle, its
// anchors: x and y of the object's position are the way from that anchor point to the element's pivot, with
// y up. Changing pivot or anchors changes nothing else, so the rectangle moves or grows.
//
// Everything is computed when it is asked for, so a read sees every write before it, also while the element
// is hidden, parked or detached.
#pragma once

#include "tessel/math/box.h"
#include "tessel/scene/object.h"

namespace tessel {

class Graphic;
class Group;
class Mask;

class Element final : public Component, private Transform::Origin {
public:
    // The object's element. A plain object becomes one where it stands, in the tree and in the world.
    static Element& of(Object& object);
    static Element* find(const Object& object);  // null for a plain object

    Element* parent() const;
    Vec2 pivot() const { return pivot_; }
    void setAnchors(const Vec2& min, const Vec2& max);
    void setPivot(const Vec2& pivot);
    void setSizeDifference(const Vec2& difference);

    // Size difference plus the parent's size between the anchors. Setting it keeps the anchors.
    Vec2 size() const;
    float width() const { return size().x; }
    float height() const { return size().y; }
    void setSize(const Vec2& size);
    void setWidth(float width) { setSize({width, height()}); }
    void setHeight(float height) { setSize({width(), height}); }

    // The rectangle as seen from the pivot, which is where the object itself stands.
    Rect rect() const;
    // Takes the parent's whole rectangle: anchors, offset and size difference.
    void fillParent();
    // How far the edges stand inside the parent's anchors: left, bottom, right, top.
    Vec4 edges() const;
    void setEdges(const Vec4& edges);

    // Points within an element count from its centre, whatever its pivot: so a converted point can become
    // the position of a child. The world of the canvas counts in pixels from the lower left of the window.
    Vec3 toWorld(const Vec3& point) const;
    Vec3 toLocal(const Vec3& worldPoint) const;
    Vec3 worldCenter() const { return toWorld(Vec3(0)); }
    // Whether a pixel lies in the rectangle, turned and scaled as it is.
    bool covers(const Vec2& pixel) const;

    Graphic* graphic() const { return parts_.graphic; }
    Group* group() const { return parts_.group; }
    Mask* mask() const { return parts_.mask; }
    // Whether no group from here upwards says otherwise.
    bool interactable() const;

    // The room that the element and everything below it take, for drawing and for the pointer, as seen from
    // the pivot. Kept until something of it changes. What neither shows nor blocks takes none.
    const Box& reach() const;

    std::shared_ptr<Component> copy() const override { return std::make_shared<Element>(*this); }

private:
    friend class Canvas;
    friend class Graphic;
    friend class Group;
    friend class Mask;

    // The components that the canvas asks for in every frame. They enter themselves, so a copy starts empty.
    struct Parts {
        Graphic* graphic = nullptr;
        Group* group = nullptr;
        Mask* mask = nullptr;

        Parts() = default;
        Parts(const Parts&) {}
    };

    void added() override;
    void enabled() override { takesRoomChanged(); }
    void disabled() override { takesRoomChanged(); }
    void destroyed() override;
    Vec3 originInParent() const override;
    Vec2 centerFromPivot() const { return (Vec2(0.5f) - pivot_) * size(); }
    void resized();
    bool takesRoom() const;
    void takesRoomChanged() const;

    Vec2 anchorMin_ = Vec2(0.5f);
    Vec2 anchorMax_ = Vec2(0.5f);
    Vec2 pivot_ = Vec2(0.5f);
    Vec2 sizeDifference_ = Vec2(100);
    bool ofCanvas_ = false;  // the canvas's own rectangle follows the screen, whatever is written
    Parts parts_;
    mutable Box reach_;
    mutable Vec2 reachSize_ = Vec2(0);  // the size that it was computed for
};

// Fades, mutes or opens everything below an object. Groups nest.
class Group final : public Component {
public:
    // Multiplied down the tree. Stored as given; each value counts as 0 to 1 when drawn.
    float alpha() const { return alpha_; }
    void setAlpha(float alpha);
    bool interactable() const { return interactable_; }  // false stops input fields
    void setInteractable(bool interactable) { interactable_ = interactable; }
    bool blocks() const { return blocks_; }  // false lets the pointer through
    void setBlocks(bool blocks);

    std::shared_ptr<Component> copy() const override { return std::make_shared<Group>(*this); }

private:
    void added() override;
    void destroyed() override;

    Element* element_ = nullptr;
    float alpha_ = 1;
    bool interactable_ = true;
    bool blocks_ = true;
};

}  // namespace tessel
