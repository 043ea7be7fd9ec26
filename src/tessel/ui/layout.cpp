/*
 * Measures a tree of elements from the leaves up and sizes it from the top down, one axis after
 * the other. lateUpdate() lets a single component work for the whole tree; arrange() fits an
 * element, shares its room among the children and then descends into them. wishOf() answers,
 * through all levels below, how much room an element wants. Nothing is stored between frames, so
 * each run starts from what the elements hold at that time.
 */
#include "tessel/ui/layout.h"

#include "tessel/ui/graphic.h"

namespace tessel {
namespace {

// Room wanted on one axis, with a group's padding included. For an element, `preferred` is never
// below `least`.
struct Wish {
    float least = 0;
    float preferred = 0;
};

// To a sixteenth, so that sums and differences with paddings stay exact. A text that lacks a hair of its
// width would wrap.
float roundUp(float length) {
    // For example, 10.01 becomes 161 / 16 = 10.0625.
    return std::ceil(length * 16) / 16;
}

// Declared ahead because the overload for groups asks this one for each child, which may be a
// group again.
Wish wishOf(const Element& element, int axis);

// The children that take room, in order.
template <class Visit>
void forEachPlaced(const Element& element, Visit visit) {
    const Object& object = element.object();
    for (size_t i = 0; i < object.childCount(); i++)
        if (Element* child = Element::find(object.child(i)); child && object.child(i).active()) visit(*child);
}

int axisOf(const LayoutGroup& group) {
    return group.direction() == LayoutGroup::Direction::horizontal ? 0 : 1;
}

float paddingOf(const LayoutGroup& group, int axis) {
    // Axis 0 adds left and right, axis 1 bottom and top.
    return group.padding()[axis] + group.padding()[axis + 2];
}

// Along its direction a group needs room for all children, across for the largest.
Wish wishOf(const LayoutGroup& group, const Element& element, int axis) {
    Wish sum;
    forEachPlaced(element, [&](const Element& child) {
        const Wish wish = wishOf(child, axis);
        const bool along = axis == axisOf(group);
        sum.least = along ? sum.least + wish.least : std::max(sum.least, wish.least);
        sum.preferred = along ? sum.preferred + wish.preferred : std::max(sum.preferred, wish.preferred);
    });
    const float padding = paddingOf(group, axis);
    return {sum.least + padding, sum.preferred + padding};
}

Wish wishOf(const Element& element, int axis) {
    Wish wish;
    if (const auto* group = element.object().get<LayoutGroup>())
        wish = wishOf(*group, element, axis);
    else if (const Graphic* graphic = element.graphic())
        wish.preferred = roundUp(axis == 0 ? graphic->preferredWidth() : graphic->preferredHeight());
    // Overrides what the group or the graphic said, for each axis and each value on its own.
    if (const auto* size = element.object().get<LayoutSize>(); size && size->sizeEnabled()) {
        if (size->least()[axis] >= 0) wish.least = size->least()[axis];
        if (size->preferred()[axis] >= 0) wish.preferred = size->preferred()[axis];
    }
    // A least size of 80 over a preferred 50 gives 80 for both. placeChildren() counts on this
    // order when it takes the difference.
    wish.preferred = std::max(wish.preferred, wish.least);
    return wish;
}

void resize(Element& element, int axis, float length) {
    Vec2 size = element.size();
    size[axis] = length;
    element.setSize(size);
}

// `start` counts from the parent's left or top edge.
void place(Element& child, int axis, float start, float length) {
    child.setAnchors({0, 1}, {0, 1});
    resize(child, axis, length);
    Transform& transform = child.object().transform();
    Vec3 position = transform.position();
    // Both anchors are at the parent's upper left corner and y points up, hence the minus signs.
    // With start 10, length 40 and a pivot of 0.5, x is 30 and y is -30.
    position[axis] = axis == 0 ? start + child.pivot().x * length : -start - (1 - child.pivot().y) * length;
    transform.setPosition(position);
}

void placeChildren(const LayoutGroup& group, const Element& element, int axis) {
    const float room = element.size()[axis] - paddingOf(group, axis);
    float start = axis == 0 ? group.padding().x : group.padding().w;
    if (axis != axisOf(group))
        return forEachPlaced(element, [&](Element& child) { place(child, axis, start, room); });

    Wish sum;
    int count = 0;
    forEachPlaced(element, [&](const Element& child) {
        const Wish wish = wishOf(child, axis);
        sum.least += wish.least;
        sum.preferred += wish.preferred;
        count++;
    });
    // What is left over is shared evenly; what is lacking is taken from those that can give.
    const float spare = std::max(0.0f, room - sum.preferred) / static_cast<float>(std::max(count, 1));
    const float wanted = sum.preferred - sum.least;
    // Two children that want 20 to 60 and 20 to 100 in a room of 100 are granted (100 - 40) / 120
    // = 0.5, so they get 40 and 60. With less room than the least sizes need, they keep those and
    // reach beyond the edge. If nothing can give, 1 avoids a division by zero.
    const float granted = wanted > 0 ? std::clamp((room - sum.least) / wanted, 0.0f, 1.0f) : 1;
    forEachPlaced(element, [&](Element& child) {
        const Wish wish = wishOf(child, axis);
        const float length = glm::mix(wish.least, wish.preferred, granted) + spare;
        place(child, axis, start, length);
        start += length;
    });
}

void arrange(Element& element, int axis) {
    const Object& object = element.object();
    // Comes before the children are placed, because placeChildren() shares out the element's
    // present size.
    if (object.get<SizeFitter>()) resize(element, axis, wishOf(element, axis).preferred);
    if (const auto* group = object.get<LayoutGroup>()) placeChildren(*group, element, axis);
    forEachPlaced(element, [&](Element& child) { arrange(child, axis); });
}

}  // namespace

void LayoutPart::lateUpdate(float) {
    // The first part of the outermost object does it for all.
    if (object().get<LayoutPart>() != this) return;
    // A part at any distance above takes over, even if objects without one lie between.
    for (const Object* above = object().parent(); above; above = above->parent())
        if (above->get<LayoutPart>()) return;
    Element& element = Element::of(object());
    arrange(element, 0);
    arrange(element, 1);
}

}  // namespace tessel
