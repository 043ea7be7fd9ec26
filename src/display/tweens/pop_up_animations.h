// How tooltips, tips, bubbles and icons pop up and vanish.
#pragma once

#include "display/tweens/ianimation.h"
#include "guidance/dialogs/dialog_message_icon_orientation.h"

namespace wrenholt {

// Grows out of a point, or a little bubble, and shrinks back into it.
class BubbleAnimation final : public IAnimation {
public:
    static constexpr float SCALE_MIN_VALUE = 0.2f;

    BubbleAnimation(Appearance appearance, float seconds, float smallest = SCALE_MIN_VALUE)
        : appearance_(appearance), seconds_(seconds), smallest_(smallest) {}

private:
    void begin() override {
        if (appearance_ == Appearance::appears) {
            target()->setScale(smallest_, smallest_, 1);
            play(seconds_).scale(smallest_, 1, EaseType::easeOutBack);
        } else {
            play(seconds_).scale(1, smallest_, EaseType::easeInBack);
        }
    }

    Appearance appearance_;
    float seconds_;
    float smallest_;
};

// Grows for a moment, to point at something. Leaves alone what moves already, and then never reports.
class TipAnimation final : public IAnimation {
public:
    void start(const Ref<IJXObject>& target, std::function<void()> onComplete) override {
        if (!JXTween::isTweening(target)) IAnimation::start(target, std::move(onComplete));
    }

private:
    void begin() override {
        originalScale_ = target()->getScale();
        const float x = originalScale_.x, y = originalScale_.y;
        play(0.5f).scaleX(x, x + 0.4f, EaseType::easeOutBack).scaleY(y, y + 0.4f, EaseType::easeOutBack);
    }
    void finish() override {
        target()->setScale(originalScale_);
        IAnimation::finish();
    }

    Vec3 originalScale_;
};

// The character beside a message comes up. On the right side it looks the other way.
class BubbleIconShowAnimation final : public IAnimation {
public:
    BubbleIconShowAnimation(DialogMessageIconOrientation orientation, float seconds)
        : side_(orientation == DialogMessageIconOrientation::RIGHT ? -1.0f : 1.0f), seconds_(seconds) {}

private:
    void begin() override {
        target()->setAlpha(0.8f);
        play(seconds_)
            .y(0, target()->y(), EaseType::easeInBack)
            .alpha(0.8f, 1, EaseType::easeInBack)
            .scaleX(0.95f * side_, side_, EaseType::easeInBack)
            .scaleY(0.95f, 1, EaseType::easeInBack);
    }

    float side_;
    float seconds_;
};

// Icons in a row pop up one after the other, each a little later.
class QZWindowIconShowEffect final : public IAnimation {
public:
    explicit QZWindowIconShowEffect(float delay) : delay_(delay) {}

private:
    void begin() override {
        const float alpha = target()->alpha();
        target()->setAlpha(0);
        play(0.2f)
            .delay(delay_)
            .alpha(0, alpha, EaseType::easeInSine)
            .scaleX(0.75f, target()->scaleX(), EaseType::easeOutBack)
            .scaleY(0.75f, target()->scaleY(), EaseType::easeOutBack);
    }

    float delay_;
};

// A bubble of the mini-game bursts: it swells and fades away.
class MiniGameBubblesAnimation final : public IAnimation {
public:
    // One that bursts as a part of a combination does so more grandly.
    explicit MiniGameBubblesAnimation(bool isComboPart) : isComboPart_(isComboPart) {}

private:
    void begin() override {
        const float growth = isComboPart_ ? 2 : 1.5f;
        play(isComboPart_ ? 1.2f : 0.8f)
            .scaleX(1, target()->scaleX() * growth, EaseType::easeInOutBack)
            .scaleY(1, target()->scaleY() * growth, EaseType::easeInOutBack)
            .alpha(target()->alpha(), 0);
    }

    bool isComboPart_;
};

}  // namespace wrenholt
