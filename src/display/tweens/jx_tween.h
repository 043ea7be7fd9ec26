// Changes something in time, a little with every frame:
//
//     JXTween::to(panel, 0.4f).x(panel->x(), -300, EaseType::easeInBack);
//     JXTween::to(icon, 0.3f).scale(0.2f, 1).alpha(0, 1).onComplete([this] { showNextIcon(); });
//     JXTween::to(this, 2).onUpdate([this](const JXTween& tween) { setVolume(tween.getTweenValue(1, 0)); });
//
// A tween belongs to its target: a display object, or whatever else can be watched. Once the target is gone,
// the tween is too, and none of its callbacks runs any more. Until then it ends once: completed or killed.
//
// Nothing happens before the next frame. So whoever needs a start at once sets it himself, and all of a tween
// can be said after it was made; nobody keeps one. Callbacks may make and kill tweens and destroy the target.
#pragma once

#include <functional>
#include <vector>

#include "display/objects/ijx_object.h"
#include "display/tweens/ease_type.h"

namespace wrenholt {

class JXTween {
public:
    // Takes a pointer, `this` for one, as well as a Ref.
    class Target {
    public:
        Target(tessel::Trackable* object) : object_(object) {}
        template <class T>
        Target(const tessel::Handle<T>& object) : object_(object.get()) {}

        tessel::Trackable* get() const { return object_; }

    private:
        tessel::Trackable* object_;
    };

    static JXTween& to(const Target& target, float seconds);
    // Ends all tweens of the target where they are.
    static void killAllOf(const Target& target);
    static bool isTweening(const Target& target);

    // What a display object goes through, each from its start to its end.
    JXTween& x(float start, float end, EaseType type = EaseType::linear) {
        return change(&IJXObject::setX, start, end, type);
    }
    JXTween& y(float start, float end, EaseType type = EaseType::linear) {
        return change(&IJXObject::setY, start, end, type);
    }
    JXTween& width(float start, float end, EaseType type = EaseType::linear) {
        return change(&IJXObject::setWidth, start, end, type);
    }
    JXTween& height(float start, float end, EaseType type = EaseType::linear) {
        return change(&IJXObject::setHeight, start, end, type);
    }
    JXTween& scaleX(float start, float end, EaseType type = EaseType::linear) {
        return change(&IJXObject::setScaleX, start, end, type);
    }
    JXTween& scaleY(float start, float end, EaseType type = EaseType::linear) {
        return change(&IJXObject::setScaleY, start, end, type);
    }
    JXTween& alpha(float start, float end, EaseType type = EaseType::linear) {
        return change(&IJXObject::setAlpha, start, end, type);
    }
    // Of both, x and y.
    JXTween& scale(float start, float end, EaseType type = EaseType::linear) {
        return scaleX(start, end, type).scaleY(start, end, type);
    }

    // Waits first.
    JXTween& delay(float seconds);
    // Once a frame, the last time at the very end.
    JXTween& onUpdate(std::function<void(const JXTween&)> update);
    JXTween& onComplete(std::function<void()> complete);
    // When it is killed.
    JXTween& onCancel(std::function<void()> cancel);
    // Killed, it still goes to its end at once and completes.
    JXTween& finishWhenKilled();

    // Where something is by now that goes from one value to the other.
    float getTweenValue(float start, float end, EaseType type = EaseType::linear, float mult = 1) const {
        return ease(start, end, percentage_, type, mult);
    }

private:
    friend class JXTweens;

    using Setter = void (IJXObject::*)(float);
    struct Change {
        Setter set;
        float start, end;
        EaseType type;
    };

    JXTween(const Target& target, float seconds);

    bool isAlive() const { return !ended_ && target_; }
    bool isOf(const Target& target) const { return isAlive() && target_ == target.get(); }
    JXTween& change(Setter set, float start, float end, EaseType type);
    void advance(float frameTime);
    void update();
    void complete();
    void kill();

    tessel::Handle<tessel::Trackable> target_;
    tessel::Handle<IJXObject> view_;  // the same, if it is one
    float time_;
    float runningTime_ = 0;  // below 0 while it waits
    float percentage_ = 0;   // from 1 on it is at its end
    bool ended_ = false;
    bool finishesWhenKilled_ = false;
    std::vector<Change> changes_;
    std::function<void(const JXTween&)> onUpdate_;
    std::function<void()> onComplete_;
    std::function<void()> onCancel_;
};

}  // namespace wrenholt
