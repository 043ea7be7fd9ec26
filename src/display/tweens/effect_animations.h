// Feedback on single objects: they fade, grow, move, jump, count and turn.
#pragma once

#include "display/tweens/ianimation.h"
#include "display/tweens/tween_animation_helper.h"
#include "display/views/tessel_text_field_jx_object.h"
#include "tessel/data/format.h"

namespace wrenholt {

class FadeAnimation final : public IAnimation {
public:
    FadeAnimation(Appearance appearance, float seconds) : appearance_(appearance), seconds_(seconds) {}

private:
    void begin() override {
        const float end = appearance_ == Appearance::appears ? 1 : 0;
        // Set at once, because the tween changes nothing before the next frame and the object
        // would be seen as it was until then. The fade begins at 0 or 1, whatever alpha the object
        // had.
        target()->setAlpha(1 - end);
        play(seconds_).alpha(1 - end, end, EaseType::easeOutQuad);
    }

    Appearance appearance_;
    float seconds_;
};

// A bar or a panel grows to its height, or shrinks to none.
class RiseAnimation final : public IAnimation {
public:
    RiseAnimation(Appearance appearance, float seconds) : appearance_(appearance), seconds_(seconds) {}

private:
    void begin() override {
        // Read before it is changed, and taken as the full height, so an object that shall rise
        // must have it by now. With 120 it goes from 0 to 120, or from 120 to 0.
        const float height = target()->height();
        const float start = appearance_ == Appearance::appears ? 0 : height;
        target()->setHeight(start);
        target()->setActive(true);
        play(seconds_).height(start, height - start);
    }

    Appearance appearance_;
    float seconds_;
};

// Stopped, it puts the object back to where it started.
class MoveAnimation final : public IAnimation {
public:
    MoveAnimation(float shiftX, float shiftY, float seconds)
        : shiftX_(shiftX), shiftY_(shiftY), seconds_(seconds) {}

private:
    void begin() override {
        const Vec3 start = target()->getPosition();
        // Replaces the jump to the end that play() has set for a kill. The position comes before
        // finish(), which lets go of the target. `this` stays valid, as the completion callback
        // from play() holds the animation.
        const auto goBack = [this, start] {
            target()->setPosition(start);
            finish();
        };
        play(seconds_).x(start.x, start.x + shiftX_).y(start.y, start.y + shiftY_).onCancel(goBack);
    }

    float shiftX_;
    float shiftY_;
    float seconds_;
};

// Draws attention to a button: it jumps a few times, rests, and jumps again.
class JumpScaleJumpAnimation final : public IAnimation {
public:
    struct Settings {
        float seconds = 1.2f;  // for a jump
        float delay = 4;       // before each series
        int jumps = 2;         // in a series
        int series = -1;       // in its life, however often it is started; below 0 there is no end
    };
    explicit JumpScaleJumpAnimation(const Settings& settings) : settings_(settings) {}

private:
    struct Pose {
        float scaleX, scaleY, height;
    };
    struct Step {
        Pose start, end;
        EaseType scaleEase, heightEase;
    };
    static constexpr Pose STANDING{1, 1, 0}, STRETCHED{0.85f, 1.15f, 5}, FLYING{0.8f, 1.2f, 15};
    // Each step takes a quarter of the jump, 0.3 of the usual 1.2 seconds, and begins with the
    // pose in which the one before ended. The last ends standing, so the next jump follows without
    // a break.
    static constexpr std::array<Step, 4> STEPS{{
        {STANDING, STRETCHED, EaseType::easeInQuad, EaseType::easeInExpo},
        {STRETCHED, FLYING, EaseType::easeOutQuart, EaseType::linear},
        {FLYING, STRETCHED, EaseType::easeInQuart, EaseType::linear},
        {STRETCHED, STANDING, EaseType::easeOutQuad, EaseType::easeInExpo},
    }};

    void begin() override {
        // start() has killed the target's other tweens by now, so a jump that was under way is
        // back on the ground when this is read.
        ground_ = target()->y();
        if (!isOver()) jump(settings_.delay);
    }
    // With 3 series of 2 jumps it is over after 6. A new start doesn't set jumps_ back.
    bool isOver() const { return settings_.series >= 0 && jumps_ >= settings_.series * settings_.jumps; }

    void jump(float delay) {
        // The callbacks below replace the one from play() that kept the animation alive, so they
        // have to hold it themselves.
        const auto self = shared_from_this();
        play(settings_.seconds)
            .delay(delay)
            .onUpdate([this](const JXTween& tween) { show(tween.getTweenValue(0, STEPS.size())); })
            .onComplete([this, self] { land(); })
            .onCancel([this, self] {
                show(STEPS.size());
                finish();
            });
    }
    void land() {
        jumps_++;
        if (isOver()) return finish();
        // With 2 jumps in a series, the second follows the first at once, and the delay comes
        // after the second.
        jump(jumps_ % settings_.jumps == 0 ? settings_.delay : 0);
    }
    void show(float steps) {
        // 2.5 is half way through the third step. The limit is for 4, the end of the tween: it
        // becomes the fourth step with a share of 1, which is standing.
        const size_t number = std::min(static_cast<size_t>(steps), STEPS.size() - 1);
        const auto& [start, end, scaleEase, heightEase] = STEPS[number];
        const float share = steps - static_cast<float>(number);
        target()->setScaleX(ease(start.scaleX, end.scaleX, share, scaleEase));
        target()->setScaleY(ease(start.scaleY, end.scaleY, share, scaleEase));
        target()->setY(ground_ + ease(start.height, end.height, share, heightEase));
    }

    Settings settings_;
    int jumps_ = 0;
    float ground_ = 0;
};

// The icons of a window's tabs hop one after the other, each a little later.
class SmallJumpEffect final : public IAnimation {
public:
    explicit SmallJumpEffect(float delay) : delay_(delay) {}

private:
    void begin() override {
        constexpr float height = 10;
        // Half of the time goes up and half comes down. easeOutBack overshoots by about a tenth,
        // so the icon dips 1 below its ground before it rests there.
        play(0.4f).delay(delay_).onUpdate([this, ground = target()->y()](const JXTween& tween) {
            const float legs = tween.getTweenValue(0, 2);
            target()->setY(legs < 1 ? ease(ground, ground + height, legs, EaseType::easeInSine)
                                    : ease(ground + height, ground, legs - 1, EaseType::easeOutBack));
        });
    }

    float delay_;
};

// A chest on the estate rises, shakes, and stays up there to be emptied.
class OpenChestAnimation final : public IAnimation {
public:
    OpenChestAnimation(float riseSeconds, float shakeSeconds, float shakeForce)
        : riseSeconds_(riseSeconds), shakeSeconds_(shakeSeconds), shakeForce_(shakeForce) {}

private:
    void begin() override {
        const float x = target()->x(), y = target()->y();
        JXTween::to(target(), riseSeconds_).y(y, y + 0.5f, EaseType::easeOutQuart);
        // Waits until the rise is over. Start and end are both x, so it trembles around x and ends
        // there; a force of 0.05 gives up to 0.125 to each side. Only this tween reports, after
        // both times together.
        play(shakeSeconds_).delay(riseSeconds_).onUpdate([this, x](const JXTween& tween) {
            target()->setX(tween.getTweenValue(x, x, EaseType::yoyo, shakeForce_));
        });
    }

    float riseSeconds_;
    float shakeSeconds_;
    float shakeForce_;
};

// A text counts up or down. The number stands in its place {0}.
class CounterTextAnimation final : public IAnimation {
public:
    CounterTextAnimation(std::string text, int64_t start, int64_t end, float seconds, EaseType type)
        : text_(std::move(text)), start_(start), end_(end), seconds_(seconds), type_(type) {}

private:
    void begin() override {
        play(seconds_).onUpdate([this](const JXTween& tween) {
            // The cast below cuts towards zero: from 10 to 0, a quarter of the way is -2.5, which
            // becomes -2 and shows 8. The last value is exactly 1, so the count arrives at its
            // end.
            const double way = static_cast<double>(end_ - start_) * tween.getTweenValue(0, 1, type_);
            show(start_ + static_cast<int64_t>(way));
        });
    }
    void show(int64_t number) {
        // The text is set only when the number changes. shown_ is empty at first, which lets the
        // first number through.
        if (std::exchange(shown_, number) == number) return;
        target().as<TesselTextFieldJXObject>()->setText(tessel::formatText(text_, number));
    }

    std::string text_;
    int64_t start_;
    int64_t end_;
    float seconds_;
    EaseType type_;
    std::optional<int64_t> shown_;
};

enum class RotateDirection { POSITIVE = 1, NEGATIVE = -1 };  // clockwise, and the other way

// The rays behind a reward turn until they are stopped.
class SunRotateAnimation final : public IAnimation {
public:
    SunRotateAnimation(RotateDirection direction, float secondsPerTurn)
        : degrees_(direction == RotateDirection::POSITIVE ? -360.0f : 360.0f), seconds_(secondsPerTurn) {}

private:
    void begin() override {
        // Each tween is one full turn, and its end begins the next. play() isn't used here, so the
        // callback has to hold the animation.
        TweenAnimationHelper::startRotation(target(), {0, 0, degrees_}, seconds_)
            .onComplete([this, self = shared_from_this()] { begin(); });
    }

    float degrees_;
    float seconds_;
};

}  // namespace wrenholt
