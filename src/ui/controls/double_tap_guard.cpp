/*
 * Decides whether a tap counts by comparing it with the last one that did, at each guard from the
 * button upwards.
 */
#include "ui/controls/double_tap_guard.h"

#include "tessel/base/clock.h"
#include "tessel/scene/object.h"
#include "tessel/ui/canvas.h"

namespace wrenholt {

Tap Tap::at(const tessel::Vec2& place) {
    return {tessel::Clock::instance().seconds(), place};
}

// A finger never comes down twice on the same pixel.
bool Tap::isSecondAfter(const std::optional<Tap>& first) const {
    constexpr float units = 60;
    const tessel::Canvas* canvas = tessel::Canvas::main();
    // With a scale factor of 2, taps less than 120 pixels apart are at the same place.
    const float samePlace = canvas ? units * canvas->scaleFactor() : units;
    // Of a restarted game the clock begins anew.
    return first && std::abs(time - first->time) < DOUBLE_TAP_TIME &&
           glm::distance(place, first->place) < samePlace;
}

void DoubleTapGuard::guard(tessel::Object& object, Second second) {
    if (!object.get<DoubleTapGuard>()) object.add<DoubleTapGuard>(second);
}

bool DoubleTapGuard::allowsTap(tessel::Object& button, const tessel::Vec2& place) {
    const Tap tap = Tap::at(place);
    bool isAllowed = true;
    // Each guard is asked even after one has refused, so those that allow the tap still remember
    // it.
    for (tessel::Object* above = &button; above; above = above->parent())
        if (auto* guard = above->get<DoubleTapGuard>()) isAllowed = guard->allows(tap, button) && isAllowed;
    return isAllowed;
}

bool DoubleTapGuard::allows(const Tap& tap, const tessel::Object& button) {
    // A refused tap isn't remembered: with Second::never, of taps at 0, 0.3 and 0.6 seconds the
    // first and the last count.
    if (tap.isSecondAfter(tap_) && (second_ == Second::never || button_ != &button)) return false;
    tap_ = tap;
    button_ = &button;
    return true;
}

}  // namespace wrenholt
