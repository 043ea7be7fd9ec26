// Pointer, touches and keys of this frame. The pointer counts in pixels from the lower left and can be read
// at any time; it stays where the last touch ended. Whoever drives the program without a person at it feeds
// the same calls that the window does.
#pragma once

#include <string>
#include <vector>

#include "tessel/base/service.h"
#include "tessel/math/vector.h"

namespace tessel {

enum class TouchPhase { began, moved, stationary, ended, cancelled };

struct Touch {
    int finger = 0;
    TouchPhase phase = TouchPhase::began;
    Vec2 position = Vec2(0);
    Vec2 movement = Vec2(0);
    float radius = 0;
};

enum class Key { none, escape, enter, tab, backspace, remove, left, right, up, down, home, end, a, c, v, x };

// What was typed, in its order: a key that does something, or composed text.
struct Typed {
    Key key = Key::none;
    std::string text;  // UTF-8
    bool control = false;
    bool shift = false;
};

class Input : public Service<Input> {
public:
    Vec2 pointer() const { return pointer_; }
    // Both can be true in one frame.
    bool wentDown() const { return wentDown_; }
    bool wentUp() const { return wentUp_; }
    bool held() const { return held_; }
    // The press ended in this frame, but nobody let go: it does nothing.
    bool cancelled() const;
    bool pointerAway() const { return pointerAway_; }  // a mouse has left the window
    float wheel() const { return wheel_; }             // steps, up is positive
    // Whole steps only, for what goes by steps. A touchpad tells of hundredths, which count once they make
    // one.
    int wheelSteps() const { return wheelSteps_; }
    bool backPressed() const { return backPressed_; }  // escape, or the back key of a phone
    const std::vector<Touch>& touches() const { return touches_; }
    const std::vector<Typed>& typed() const { return typed_; }

    // Changes how the game hovers, zooms and picks. False with a mouse.
    bool touchSupported() const { return touchSupported_; }
    void setTouchSupported(bool supported) { touchSupported_ = supported; }
    // How far, in pixels, a press moves before it is a drag.
    int dragThreshold() const { return dragThreshold_; }
    void setDragThreshold(int pixels) { dragThreshold_ = pixels; }

    // Forgets what belonged to the last frame; then the window or a test feeds this one.
    void startFrame();
    void feedPointer(const Vec2& position);
    void feedPointerAway();
    void feedButton(bool down);
    void feedCancel();
    void feedWheel(float steps);
    void feedTouch(int finger, TouchPhase phase, const Vec2& position, float radius = 0);
    void feedTyped(Typed typed);  // escape counts as the back key too

private:
    void followTouches(const Vec2& last);

    Vec2 pointer_ = Vec2(-1);
    bool wentDown_ = false;
    bool wentUp_ = false;
    bool held_ = false;
    bool cancelled_ = false;
    bool pointerAway_ = false;
    float wheel_ = 0;
    int wheelSteps_ = 0;
    float wheelRest_ = 0;  // since the last whole step
    bool backPressed_ = false;
    std::vector<Touch> touches_;
    std::vector<Typed> typed_;
    bool touchSupported_ = false;
    int dragThreshold_ = 10;
};

}  // namespace tessel
