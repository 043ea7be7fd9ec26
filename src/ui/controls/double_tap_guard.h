// Whoever taps twice means what he saw the first time. By the second tap another button may lie under his
// finger, the same one may belong to the next entry of a list, or pay again. So a guard, for all buttons at
// and below its object, lets the second of two quick taps at one place
//
//     Second::onSameButton   count if it meets the same button: the whole interface has one of these
//     Second::never          not count at all: lists have one, and so do buttons with a price
//
// Whoever sets up another button says by ButtonSettings::taps if it needs more care, or less.
#pragma once

#include <optional>

#include "tessel/math/vector.h"
#include "tessel/scene/component.h"

namespace wrenholt {

constexpr double DOUBLE_TAP_TIME = 0.5;

struct Tap {
    double time;
    tessel::Vec2 place;  // in pixels

    static Tap at(const tessel::Vec2& place);
    // Of two quick ones at one place.
    bool isSecondAfter(const std::optional<Tap>& first) const;
};

class DoubleTapGuard final : public tessel::Component {
public:
    enum class Second { onSameButton, never };

    explicit DoubleTapGuard(Second second) : second_(second) {}
    static void guard(tessel::Object& object, Second second = Second::never);
    // Whether a tap on this button, at this pixel, counts for all guards above it. They remember it.
    static bool allowsTap(tessel::Object& button, const tessel::Vec2& place);

    std::shared_ptr<Component> copy() const override { return std::make_shared<DoubleTapGuard>(second_); }

private:
    bool allows(const Tap& tap, const tessel::Object& button);

    Second second_;
    // The last that has counted
    std::optional<Tap> tap_;
    const tessel::Object* button_ = nullptr;  // only to compare it
};

}  // namespace wrenholt
