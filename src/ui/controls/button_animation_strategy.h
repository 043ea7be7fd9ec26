// What a button looks like while the pointer is over it and while it is pressed.
#pragma once

#include "display/objects/ijx_object.h"
#include "ui/controls/button_helper.h"

namespace wrenholt {

// As a whole it grows a little, and shrinks a little.
class ButtonAnimationStrategy {
public:
    virtual ~ButtonAnimationStrategy() = default;

    virtual void execute(IJXObject& button, const Vec3& defaultScale, ButtonState state) const {
        button.setScale(defaultScale * factor(state));
    }

protected:
    static float factor(ButtonState state) {
        constexpr float BUTTON_OVER_SCALE_FACTOR = 1.05f, BUTTON_DOWN_SCALE_FACTOR = 0.98f;
        if (state == ButtonState::NORMAL) return 1;
        return state == ButtonState::OVER ? BUTTON_OVER_SCALE_FACTOR : BUTTON_DOWN_SCALE_FACTOR;
    }
};

// Only its height changes.
class ButtonRightScaleAnimation final : public ButtonAnimationStrategy {
public:
    void execute(IJXObject& button, const Vec3& defaultScale, ButtonState state) const override {
        button.setScale(defaultScale * Vec3(1, factor(state), 1));
    }
};

// Two of its children take turns: one while nobody touches it, the other one else.
class Button2FramesAnimation final : public ButtonAnimationStrategy {
public:
    Button2FramesAnimation(std::string firstLabel, std::string secondLabel)
        : firstLabel_(std::move(firstLabel)), secondLabel_(std::move(secondLabel)) {}

    void execute(IJXObject& button, const Vec3& defaultScale, ButtonState state) const override {
        ButtonAnimationStrategy::execute(button, defaultScale, state);
        button.getChild(firstLabel_)->setActive(state == ButtonState::NORMAL);
        button.getChild(secondLabel_)->setActive(state != ButtonState::NORMAL);
    }

private:
    std::string firstLabel_;
    std::string secondLabel_;
};

}  // namespace wrenholt
