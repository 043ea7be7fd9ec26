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

class Element final : public Component, private Transform::Origin {
public:
    // The object's element. A plain object becomes one where it stands, in the tree and in the world.
    static Element& of(Object& object);

    Vec2 anchorMin() const { return anchorMin_; }
    Vec2 anchorMax() const { return anchorMax_; }
    Vec2 pivot() const { return pivot_; }
    Vec2 sizeDifference() const { return sizeDifference_; }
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

    // The rectangle in the element's own space, whose origin is the pivot.
    Rect rect() const;
    // Takes the parent's whole rectangle: anchors, offset and size difference.
    void fillParent();
    // How far the edges stand inside the parent's anchors: left, bottom, right, top.
    Vec4 edges() const;
    void setEdges(const Vec4& edges);
    Vec3 worldCenter() const;

    // Changes whenever the size may have changed: the key for what is built from it.
    uint32_t version() const { return version_; }

    std::shared_ptr<Component> copy() const override { return std::make_shared<Element>(*this); }

private:
    void added() override;
    Vec3 originInParent() const override;
    const Element* parentElement() const;
    void resized();

    Vec2 anchorMin_ = Vec2(0.5f);
    Vec2 anchorMax_ = Vec2(0.5f);
    Vec2 pivot_ = Vec2(0.5f);
    Vec2 sizeDifference_ = Vec2(100);
    uint32_t version_ = 1;
};

// Fades, mutes or opens everything below an object. Groups nest.
class Group final : public Component {
public:
    // Multiplied down the tree. Stored as given; each value counts as 0 to 1 when drawn.
    float alpha() const { return alpha_; }
    void setAlpha(float alpha) { alpha_ = alpha; }
    bool interactable() const { return interactable_; }  // false stops input fields
    void setInteractable(bool interactable) { interactable_ = interactable; }
    bool blocks() const { return blocks_; }  // false lets the pointer through
    void setBlocks(bool blocks) { blocks_ = blocks; }

    std::shared_ptr<Component> copy() const override { return std::make_shared<Group>(*this); }

private:
    float alpha_ = 1;
    bool interactable_ = true;
    bool blocks_ = true;
};

}  // namespace tessel
