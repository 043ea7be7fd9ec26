/*
 * Keeps all tweens in one list and moves them on with every frame. JXTween::to() adds to the list,
 * updateTweens() advances what is in it, and dropEnded() then destroys what has completed, was
 * killed, has failed or has lost its target. Until then an ended tween stays in memory, so a
 * callback may kill the very tween that is calling it.
 */
#include "display/tweens/jx_tween.h"

#include "core/startup/game_context.h"
#include "core/startup/singleton.h"
#include "tessel/base/log.h"

namespace wrenholt {

using tessel::Trackable;

// All tweens, in the order in which they were made.
class JXTweens : public Singleton<JXTweens>, public Trackable {
public:
    JXTweens() { GameContext::framesListener->add(this, &JXTweens::updateTweens); }

    JXTween& add(std::unique_ptr<JXTween> tween) { return *tweens_.emplace_back(std::move(tween)); }

    void killAllOf(const JXTween::Target& target) {
        std::vector<JXTween*> killed;
        for (const auto& tween : tweens_) {
            if (!tween->isOf(target)) continue;
            // All are marked before the first callback runs. One that kills the same target again
            // therefore doesn't reach these twice, and tweens that it makes are left alone.
            tween->ended_ = true;
            killed.push_back(tween.get());
        }
        for (JXTween* tween : killed)
            tween->kill();
    }

    bool isTweening(const JXTween::Target& target) const {
        return std::ranges::any_of(tweens_, [&](const auto& tween) { return tween->isOf(target); });
    }

private:
    // Goes by index, because a callback may add tweens and so move the list's storage.
    void updateTweens(float frameTime) {
        // Those that are made meanwhile start with the next frame.
        for (size_t i = 0, count = tweens_.size(); i < count; i++)
            tweens_[i]->advance(frameTime);
        dropEnded();
    }

    void dropEnded() {
        // The living move forward and keep their order: A, ended B, C becomes A, C, B, with 2
        // kept.
        size_t kept = 0;
        for (size_t i = 0; i < tweens_.size(); i++)
            if (tweens_[i]->isAlive()) std::swap(tweens_[kept++], tweens_[i]);
        // What a callback held on to may end with it, and make or kill tweens while it does.
        std::move(tweens_.begin() + kept, tweens_.end(), std::back_inserter(ended_));
        tweens_.resize(kept);
        ended_.clear();
    }

    std::vector<std::unique_ptr<JXTween>> tweens_;
    std::vector<std::unique_ptr<JXTween>> ended_;
};

JXTween& JXTween::to(const Target& target, float seconds) {
    return JXTweens::instance().add(std::unique_ptr<JXTween>(new JXTween(target, seconds)));
}

void JXTween::killAllOf(const Target& target) {
    // Without an instance there are no tweens, and none is created just to find that out.
    if (JXTweens::exists()) JXTweens::instance().killAllOf(target);
}

bool JXTween::isTweening(const Target& target) {
    return JXTweens::exists() && JXTweens::instance().isTweening(target);
}

JXTween::JXTween(const Target& target, float seconds)
    : target_(target.get()), view_(dynamic_cast<IJXObject*>(target.get())), time_(seconds) {}

// ---- What it does ----

JXTween& JXTween::change(Setter set, float start, float end, EaseType type) {
    changes_.push_back({set, start, end, type});
    return *this;
}

JXTween& JXTween::delay(float seconds) {
    // Waiting is negative time. After a delay of 0.3, two frames of 0.2 lead to -0.1 and then 0.1,
    // and that 0.1 already counts.
    runningTime_ = -std::max(seconds, 0.0f);
    return *this;
}

JXTween& JXTween::onUpdate(std::function<void(const JXTween&)> update) {
    onUpdate_ = std::move(update);
    return *this;
}

JXTween& JXTween::onComplete(std::function<void()> complete) {
    onComplete_ = std::move(complete);
    return *this;
}

JXTween& JXTween::onCancel(std::function<void()> cancel) {
    onCancel_ = std::move(cancel);
    // Of this and finishWhenKilled(), the one called last decides what a kill does.
    finishesWhenKilled_ = false;
    return *this;
}

JXTween& JXTween::finishWhenKilled() {
    finishesWhenKilled_ = true;
    return *this;
}

// ---- How it goes on ----

void JXTween::advance(float frameTime) {
    if (!isAlive()) return;
    runningTime_ += frameTime;
    if (runningTime_ < 0) return;
    // A tween without any time completes in its first frame after the delay.
    percentage_ = time_ > 0 ? runningTime_ / time_ : 1;
    try {
        update();
        if (percentage_ >= 1 && isAlive()) complete();
    } catch (...) {
        // The others go on.
        ended_ = true;
        tessel::logException("A tween failed");
    }
}

void JXTween::update() {
    for (const Change& change : changes_)
        if (view_) (*view_.*change.set)(getTweenValue(change.start, change.end, change.type));
    if (onUpdate_ && target_) onUpdate_(*this);
}

void JXTween::complete() {
    // Comes before the callback, which may start something else on the target and so kill its
    // tweens; this one must not complete a second time.
    ended_ = true;
    if (onComplete_ && target_) onComplete_();
}

void JXTween::kill() {
    // This also holds for a tween that is still waiting: it goes to its end without having begun.
    // With neither answer set, the target stays where it is.
    if (finishesWhenKilled_) {
        percentage_ = 1;
        update();
        complete();
    } else if (onCancel_ && target_) {
        onCancel_();
    }
}

}  // namespace wrenholt
