/*
 * Plays the hand by feeding pointer, button, wheel and keys to Input, and has the session run
 * frames in between so that the game sees each change before the next. reach() and find() turn a
 * place into a pixel; the other methods act on pixels. Whether the button is down isn't kept in
 * Hand, so a press lasts until somebody calls release().
 */
#include "app/steps/hand.h"

#include "app/steps/estate_sight.h"
#include "app/steps/place.h"
#include "app/steps/session.h"
#include "core/startup/game_context.h"
#include "display/tools/user_action_base.h"
#include "display/world/world_3d.h"
#include "tessel/base/clock.h"
#include "tessel/ui/pointer.h"

namespace wrenholt {

using namespace tessel;

Vec2 Hand::reach(Place place) {
    session_.until([&] { return place.isThere() || place.tapPixel(); }, place.text() + " isn't there");
    place.pin();
    std::optional<Vec2> pixel;
    // Whoever has just tapped there has yet to see what is there now.
    const auto hasSeen = [](const Vec2& place) { return !Pointer::instance().isFurtherTapAt(place); };
    // Each check swaps in the newest pixel and compares it with the one before, so at least two
    // checks are needed. A shift from (100, 50) to (100, 50.4) counts as rest, one to (103, 50)
    // doesn't. While no pixel can be tapped, the camera is sent to the object, if there is one.
    const auto rests = [&] {
        place.pin();
        const std::optional<Vec2> before = std::exchange(pixel, place.tapPixel());
        if (const ObjectBase* object = pixel ? nullptr : place.object()) lookAt(*object);
        return before && pixel && glm::distance(*before, *pixel) < 1 && hasSeen(*pixel);
    };
    session_.until(rests, place.text() + " is covered, disabled or never at rest");
    return *pixel;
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

// Whether what is pressed is made for quick taps.
static bool takesQuickTaps() {
    if (Pointer::instance().isOverInterface() || !GameContext::world3D)
        return Pointer::instance().takesQuickTaps();
    const UserActionBase* tool = GameContext::world3D->actionManager.currentAction();
    return tool && tool->takesQuickTaps(GameContext::world3D->controller.objectUnderCursor());
}

void Hand::tap(const Vec2& pixel, double seconds) {
    point(pixel);
    press();
    // Asked between press and release, since takesQuickTaps() judges by what is pressed at this
    // moment.
    const bool isHasty = session_.options().hasty && seconds == 0 && !takesQuickTaps();
    session_.wait(seconds);
    release();
    for (int again = 0; isHasty && again < 2; again++) {
        // At clock second 10 the remainder is 0.2, so the wait is 0.3; it stays from 0.1 to just
        // under 0.45.
        session_.wait(0.1 + std::fmod(Clock::instance().seconds(), 0.35));  // now sooner, now later
        press();
        release();
    }
}

void Hand::glideTo(const Vec2& pixel) {
    constexpr float pixelsPerFrame = 16;
    const Vec2 start = Input::instance().pointer();
    // 100 pixels make 6.25, so 7 frames. The minimum of 4 also keeps the division below from being
    // by zero when the pointer is already there.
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
