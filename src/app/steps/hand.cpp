#include "app/steps/hand.h"

#include "app/steps/estate_sight.h"
#include "app/steps/place.h"
#include "app/steps/session.h"
#include "tessel/base/clock.h"

namespace wrenholt {

using namespace tessel;

Vec2 Hand::reach(Place place) {
    session_.until([&] { return place.isThere() || place.tapPixel(); }, place.text() + " isn't there");
    place.pin();
    std::optional<Vec2> pixel;
    const auto rests = [&] {
        place.pin();
        const std::optional<Vec2> before = std::exchange(pixel, place.tapPixel());
        if (const ObjectBase* object = pixel ? nullptr : place.object()) lookAt(*object);
        return before && pixel && glm::distance(*before, *pixel) < 1 && hasSeen(*pixel);
    };
    session_.until(rests, place.text() + " is covered, disabled or never at rest");
    return *pixel;
}

// Whoever has just tapped there has yet to see what is there now.
bool Hand::hasSeen(const Vec2& pixel) const {
    return std::ranges::none_of(session_.taps,
                                [&](const Tap& tap) { return Tap::at(pixel).isSecondAfter(tap); });
}

Vec2 Hand::find(const Place& place) {
    session_.until([&] { return place.pixel().has_value(); }, place.text() + " isn't there");
    return *place.pixel();
}

// A mouse that has come fast looks at what is under it a frame later.
void Hand::point(const Vec2& pixel) {
    Input::instance().feedPointer(pixel);
    session_.frame();
    session_.frame();
}

void Hand::press() {
    Input::instance().feedButton(true);
    session_.frame();
}

// The estate tells of a tap in the frame after it.
void Hand::release() {
    Input::instance().feedButton(false);
    session_.frame();
    session_.frame();
}

void Hand::tap(const Vec2& pixel, double seconds) {
    point(pixel);
    press();
    session_.wait(seconds);
    release();
    if (session_.options().hasty && seconds == 0) {
        session_.wait(0.1 + std::fmod(Clock::instance().seconds(), 0.35));  // now sooner, now later
        press();
        release();
    }
    session_.taps.push_back(Tap::at(pixel));
}

void Hand::glideTo(const Vec2& pixel) {
    constexpr float pixelsPerFrame = 16;
    const Vec2 start = Input::instance().pointer();
    const float frames = std::max(std::ceil(glm::distance(start, pixel) / pixelsPerFrame), 4.0f);
    for (float frame = 1; frame <= frames; frame++) {
        Input::instance().feedPointer(glm::mix(start, pixel, frame / frames));
        session_.frame();
    }
}

void Hand::drag(std::span<const Vec2> pixels) {
    point(pixels.front());
    press();
    for (const Vec2& pixel : pixels.subspan(1))
        glideTo(pixel);
    session_.wait(0.2);
    release();
}

void Hand::wheel(float steps) {
    Input::instance().feedWheel(steps);
    session_.frame();
}

void Hand::type(Typed typed) {
    Input::instance().feedTyped(std::move(typed));
    session_.frame();
}

}  // namespace wrenholt
