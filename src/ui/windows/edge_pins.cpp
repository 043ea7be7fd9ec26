/*
 * Remembers how far elements stand from the edges of a root and puts them back at those distances
 * on request. pin() measures once and stores, and the two align methods only read the list, so
 * they can be called after each change of the screen's size. Pinning has to come before anything
 * moves the elements.
 */
#include "ui/windows/edge_pins.h"

namespace wrenholt {

using X = ElementHorizontalPosition;
using Y = ElementVerticalPosition;

void EdgePins::pin(const Ref<IJXObject>& element, const Ref<IJXObject>& root, X horizontal, Y vertical) {
    Vec2 padding(0);
    if (horizontal == X::LeftCorner) padding.x = UiLayoutHelper::calculateElementLeftPadding(element, root);
    if (horizontal == X::RightCorner) padding.x = UiLayoutHelper::calculateElementRightPadding(element, root);
    if (vertical == Y::TopCorner) padding.y = UiLayoutHelper::calculateElementTopPadding(element, root);
    if (vertical == Y::BottomCorner) padding.y = UiLayoutHelper::calculateElementBottomPadding(element, root);
    // The list only grows: an element that is pinned twice is aligned twice, and its later pin is
    // applied last.
    pins_.push_back({element, horizontal, vertical, padding});
}

void EdgePins::pinArrows(const Ref<IJXObject>& left, const Ref<IJXObject>& right,
                         const Ref<IJXObject>& root) {
    pin(left, root, X::LeftCorner, Y::NotChange);
    pin(right, root, X::RightCorner, Y::NotChange);
}

void EdgePins::align(UiLayoutHelper::Paddings paddings) const {
    for (const Pin& pin : pins_)
        UiLayoutHelper::alignElementPosition(pin.element, pin.horizontal, pin.vertical, pin.padding.x,
                                             pin.padding.y, paddings);
}

void EdgePins::alignInSafeArea() const {
    for (const Pin& pin : pins_)
        UiLayoutHelper::alignInSafeArea(pin.element, pin.horizontal, pin.vertical, pin.padding);
}

}  // namespace wrenholt
