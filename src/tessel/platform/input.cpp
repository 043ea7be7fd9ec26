#include "tessel/platform/input.h"

namespace tessel {
namespace {

bool lifted(const Touch& touch) {
    return touch.phase == TouchPhase::ended || touch.phase == TouchPhase::cancelled;
}

}  // namespace

void Input::startFrame() {
    wentDown_ = false;
    wentUp_ = false;
    cancelled_ = false;
    wheel_ = 0;
    wheelSteps_ = 0;
    backPressed_ = false;
    typed_.clear();
    std::erase_if(touches_, lifted);
    for (Touch& touch : touches_) {
        touch.phase = TouchPhase::stationary;
        touch.movement = Vec2(0);
    }
}

void Input::feedPointer(const Vec2& position) {
    pointer_ = position;
    pointerAway_ = false;
}

// While a button is held, the window still hears of the pointer.
void Input::feedPointerAway() {
    pointerAway_ = !held_;
}

bool Input::cancelled() const {
    return cancelled_ || std::ranges::count(touches_, TouchPhase::cancelled, &Touch::phase) > 0;
}

void Input::feedButton(bool down) {
    if (down == held_) return;
    held_ = down;
    (down ? wentDown_ : wentUp_) = true;
}

void Input::feedCancel() {
    cancelled_ |= held_;
    feedButton(false);
}

void Input::feedWheel(float steps) {
    wheel_ += steps;
    if (wheelRest_ * steps < 0) wheelRest_ = 0;
    wheelRest_ += steps;
    const float whole = std::trunc(wheelRest_);
    wheelSteps_ += static_cast<int>(whole);
    wheelRest_ -= whole;
}

void Input::feedTouch(int finger, TouchPhase phase, const Vec2& position, float radius) {
    auto touch = std::ranges::find(touches_, finger, &Touch::finger);
    if (touch == touches_.end()) {
        if (phase != TouchPhase::began) return;
        touch = touches_.insert(touch, {finger, phase, position});
    }
    touch->movement += position - touch->position;
    touch->position = position;
    touch->radius = radius;
    // A finger that moves in the frame of its first touch has still only begun.
    if (touch->phase != TouchPhase::began || phase != TouchPhase::moved) touch->phase = phase;

    followTouches(position);
}

// One finger is the pointer and its button. Several hold it down together, at their centre.
void Input::followTouches(const Vec2& last) {
    Vec2 sum(0);
    int down = 0;
    for (const Touch& touch : touches_) {
        if (lifted(touch)) continue;
        sum += touch.position;
        down++;
    }
    feedPointer(down ? sum / static_cast<float>(down) : last);
    feedButton(down > 0);
}

void Input::feedTyped(Typed typed) {
    if (typed.key == Key::escape) backPressed_ = true;
    typed_.push_back(std::move(typed));
}

}  // namespace tessel
