// How windows come and go. The animations start on a window's root; what moves is `loadedView`, often the
// same object, and `shadow`, if there is one, fades with it. An alpha above 1 makes up for what is faint in a
// window.
#pragma once

#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "display/tweens/ianimation.h"

namespace wrenholt {

class WindowAnimation : public IAnimation {
public:
    WindowAnimation(const Ref<IJXObject>& loadedView, const Ref<IJXObject>& shadow)
        : loadedView_(loadedView), shadow_(shadow) {}

protected:
    const Ref<IJXObject>& loadedView() const { return loadedView_; }
    const Ref<IJXObject>& shadow() const { return shadow_; }
    void setAlpha(float alpha) {
        loadedView_->setAlpha(alpha);
        shadow_->setAlpha(alpha);
    }

    struct Way {
        float start, end;
        EaseType type;

        float reached(const JXTween& tween) const { return tween.getTweenValue(start, end, type); }
    };
    void scaleAndFade(float seconds, const Way& scale, const Way& alpha) {
        play(seconds).onUpdate([=, this](const JXTween& tween) {
            loadedView_->setScale(scale.reached(tween), scale.reached(tween), 1);
            setAlpha(alpha.reached(tween));
        });
    }

private:
    Ref<IJXObject> loadedView_;
    Ref<IJXObject> shadow_;
};

class WindowShowAnimation final : public WindowAnimation {
    using WindowAnimation::WindowAnimation;

    void begin() override {
        loadedView()->setAlpha(0);
        scaleAndFade(0.6f, {0.75f, 1, EaseType::easeOutBack}, {0.5f, 1, EaseType::easeOutBack});
    }
};

class WindowHideAnimation final : public WindowAnimation {
    using WindowAnimation::WindowAnimation;

    void begin() override {
        play(0.2f).onUpdate([this](const JXTween& tween) { setAlpha(tween.getTweenValue(1, 0)); });
    }
};

class QZWindowShowAnimation final : public WindowAnimation {
    using WindowAnimation::WindowAnimation;

    void begin() override {
        loadedView()->setAlpha(0);
        shadow()->setAlpha(0.7f);
        scaleAndFade(0.6f, {0.75f, 1, EaseType::easeOutBack}, {0.7f, 1.2f, EaseType::easeOutBack});
    }
};

// Leaves the hidden window as it was before, ready to be shown again.
class QZWindowHideAnimation final : public WindowAnimation {
    using WindowAnimation::WindowAnimation;

    void begin() override {
        originalScale_ = loadedView()->getScale();
        originalViewAlpha_ = loadedView()->alpha();
        originalShadowAlpha_ = shadow()->alpha();
        scaleAndFade(0.35f, {1, 0.75f, EaseType::easeInBack}, {1.2f, 0.7f, EaseType::linear});
    }
    void finish() override {
        loadedView()->setScale(originalScale_);
        loadedView()->setAlpha(originalViewAlpha_);
        shadow()->setAlpha(originalShadowAlpha_);
        IAnimation::finish();
    }

    Vec3 originalScale_;
    float originalViewAlpha_ = 1;
    float originalShadowAlpha_ = 1;
};

// Drops in from above.
class QZWindowTopToDownAnimation final : public WindowAnimation {
    using WindowAnimation::WindowAnimation;

    void begin() override {
        const auto height = static_cast<float>(GameContext::resolutionProvider->screenScaleHeight());
        loadedView()->setY(height);
        setAlpha(0.7f);
        play(1).onUpdate([this, height](const JXTween& tween) {
            loadedView()->setY(tween.getTweenValue(height, 0, EaseType::easeInOutBack));
            setAlpha(tween.getTweenValue(0.7f, 1.2f, EaseType::easeOutBack));
        });
    }
};

// The chat slides in from the left edge of the screen.
class ChatWindowShowAnimation final : public WindowAnimation {
public:
    static constexpr float WIDTH = 613;

private:
    using WindowAnimation::WindowAnimation;

    void begin() override {
        const float x = loadedView()->x();
        loadedView()->setX(x - WIDTH);
        play(0.35f).onUpdate([this, x](const JXTween& tween) {
            loadedView()->setX(tween.getTweenValue(x - WIDTH, x));
            setAlpha(tween.getTweenValue(0, 1, EaseType::easeOutBack));
        });
    }
};

// And out again. Once it is faded out, it goes back to where it will be shown the next time.
class ChatWindowHideAnimation final : public WindowAnimation {
    using WindowAnimation::WindowAnimation;

    void begin() override {
        startX_ = loadedView()->x();
        play(0.5f).onUpdate([this](const JXTween& tween) {
            loadedView()->setX(tween.getTweenValue(startX_, startX_ - ChatWindowShowAnimation::WIDTH));
            setAlpha(tween.getTweenValue(1, 0, EaseType::easeOutBack));
        });
    }
    void finish() override {
        loadedView()->setX(startX_);
        IAnimation::finish();
    }

    float startX_ = 0;
};

}  // namespace wrenholt
