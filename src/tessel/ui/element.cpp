/*
 * Computes rectangles from anchors, pivot, size difference and the parent's size, and converts
 * points between an element's centre and the world. A write stores its value and marks the
 * transform; the next read climbs to the parents for the size or, in reach(), walks down the
 * children. The element enters itself as its transform's origin, by which find() recognises it and
 * the position counts from the anchors.
 */
#include "tessel/ui/element.h"

#include "tessel/ui/graphic.h"
#include "tessel/ui/mask.h"

namespace tessel {

Element& Element::of(Object& object) {
    Element* element = object.get<Element>();
    return element ? *element : object.add<Element>();
}

Element* Element::find(const Object& object) {
    // Only elements are origins, and this is asked for every object in every frame.
    return static_cast<Element*>(object.transform().origin());
}

Element* Element::parent() const {
    const Object* above = object().parent();
    return above ? find(*above) : nullptr;
}

// ---- Rectangle ----

void Element::setAnchors(const Vec2& min, const Vec2& max) {
    if (ofCanvas_ || (min == anchorMin_ && max == anchorMax_)) return;
    anchorMin_ = min;
    anchorMax_ = max;
    resized();
}

void Element::setPivot(const Vec2& pivot) {
    if (ofCanvas_ || pivot == pivot_) return;
    pivot_ = pivot;
    resized();
}

void Element::setSizeDifference(const Vec2& difference) {
    if (ofCanvas_ || difference == sizeDifference_) return;
    sizeDifference_ = difference;
    resized();
}

void Element::resized() {
    // Both marks are needed: pivot and anchors enter originInParent(), and the rectangle enters
    // the reach.
    object().transform().touch();
    object().transform().touchContent();
}

Vec2 Element::size() const {
    if (anchorMin_ == anchorMax_) return sizeDifference_;
    const Element* above = parent();
    return above ? sizeDifference_ + above->size() * (anchorMax_ - anchorMin_) : sizeDifference_;
}

void Element::setSize(const Vec2& size) {
    // Only the difference can be written, so it takes up the gap: under a parent 200 wide with
    // anchors 0 and 1, a difference of -20 gives 180, and asking for 150 makes it -20 + 150 - 180
    // = -50.
    setSizeDifference(sizeDifference_ + size - this->size());
}

Rect Element::rect() const {
    const Vec2 size = this->size();
    return {-pivot_ * size, size};
}

void Element::fillParent() {
    setAnchors(Vec2(0), Vec2(1));
    setEdges(Vec4(0));
}

Vec4 Element::edges() const {
    const Vec2 offset = Vec2(object().transform().position());
    // With pivot 0.5, position 0 and a difference of -20, low is 10 and high is -10, so both edges
    // stand 10 inside.
    const Vec2 low = offset - pivot_ * sizeDifference_;
    const Vec2 high = low + sizeDifference_;
    return {low, -high};
}

void Element::setEdges(const Vec4& edges) {
    const Vec2 low(edges.x, edges.y), high(-edges.z, -edges.w);
    setSizeDifference(high - low);
    Transform& transform = object().transform();
    transform.setPosition(Vec3(low + pivot_ * (high - low), transform.position().z));
}

Vec3 Element::originInParent() const {
    const Element* above = parent();
    if (!above) return Vec3(0);
    // Counted from the parent's pivot: with a width of 200, anchors 0 and 1, pivot 0.5 and the
    // parent's pivot 0, it is 200 x (0.5 - 0) = 100.
    return Vec3(above->size() * (glm::mix(anchorMin_, anchorMax_, pivot_) - above->pivot_), 0);
}

// ---- Points ----

Vec3 Element::toWorld(const Vec3& point) const {
    return object().transform().toWorld(point + Vec3(centerFromPivot(), 0));
}

Vec3 Element::toLocal(const Vec3& worldPoint) const {
    return object().transform().toLocal(worldPoint) - Vec3(centerFromPivot(), 0);
}

bool Element::covers(const Vec2& pixel) const {
    const Mat4& matrix = object().transform().matrix();
    const glm::mat2 flat{Vec2(matrix[0]), Vec2(matrix[1])};
    // An element that is scaled to nothing covers nothing.
    if (glm::determinant(flat) == 0) return false;
    return rect().contains(glm::inverse(flat) * (pixel - Vec2(matrix[3])));
}

// ---- Tree ----

void Element::added() {
    Transform& transform = object().transform();
    // From now on the position counts from the anchors; the object stays where it is.
    transform.setPosition(transform.position() - originInParent());
    transform.setOrigin(this);
}

void Element::destroyed() {
    object().transform().setOrigin(nullptr);
}

bool Element::interactable() const {
    for (const Element* element = this; element; element = element->parent())
        if (element->group() && !element->group()->interactable()) return false;
    return true;
}

bool Element::takesRoom() const {
    // A group faded to nothing still counts while it blocks, as the pointer uses the same room.
    return object().active() && (!group() || group()->alpha() > 0 || group()->blocks());
}

void Element::takesRoomChanged() const {
    if (Object* above = object().parent()) above->transform().touchContent();
}

const Box& Element::reach() const {
    const Transform& transform = object().transform();
    const Vec2 size = this->size();
    // The size is compared as well, since a stretched element grows with its parent without being
    // written itself.
    if (!transform.contentChanged() && size == reachSize_) return reach_;
    reach_ = graphic() ? graphic()->reach() : Box();
    // An enabled mask lets its rectangle stand for everything below, so the children aren't asked.
    if (mask() && mask()->effectEnabled()) {
        reach_.add(boxAround(rect()));
    } else {
        for (size_t i = 0; i < object().childCount(); i++) {
            const Object& child = object().child(i);
            const Element* element = find(child);
            if (element && element->takesRoom())
                reach_.add(transformBox(child.transform().matrixInParent(), element->reach()));
        }
    }
    reachSize_ = size;
    // This comes last, as a graphic asked above may read the mark to tell whether its triangles
    // are outdated.
    transform.contentSeen();
    return reach_;
}

// ---- Group ----

void Group::added() {
    element_ = &Element::of(object());
    element_->parts_.group = this;
}

void Group::destroyed() {
    element_->parts_.group = nullptr;
    element_->takesRoomChanged();
}

void Group::setAlpha(float alpha) {
    // Only crossing zero can change the room: from 1 to 0.5 nothing is marked, from 0.5 to 0 the
    // parent is.
    const bool appears = (alpha > 0) != (alpha_ > 0);
    alpha_ = alpha;
    if (appears) element_->takesRoomChanged();
}

void Group::setBlocks(bool blocks) {
    if (blocks == blocks_) return;
    blocks_ = blocks;
    element_->takesRoomChanged();
}

}  // namespace tessel
