/*
 * Runs the wobble and the rays of one view at a time. A set view_ means that the lure is on the
 * global tick and its rays are shown; start and stop keep these together.
 */
#include "economy/timed_rewards/windows/lure.h"

#include "core/time/global_count_down_timer.h"
#include "ui/effects/turning_rays.h"

namespace wrenholt {

void Lure::start(const Ref<IJXObject>& view, const Ref<IJXObject>& rays) {
    if (view.get() == view_.get()) return;
    stop();
    view_ = view;
    rays_ = rays;
    rays->setActive(true);
    turnRays(rays);
    tickTimeDelta_ = SECONDS_TO_ANIMATION;
    GlobalCountDownTimer::instance().addMeOnTick(this, [this] { onTick(); });
}

void Lure::stop() {
    // Clearing view_ first makes a second stop, or one before any start, do nothing.
    if (!std::exchange(view_, nullptr)) return;
    GlobalCountDownTimer::instance().removeMeFromTick(this);
    JXTween::killAllOf(rays_);
    rays_->setActive(false);
}

void Lure::onTick() {
    // Counting from 5, four ticks return here and the fifth reaches 0, wobbles and starts the
    // count again.
    if (--tickTimeDelta_ > 0) return;
    tickTimeDelta_ = SECONDS_TO_ANIMATION;
    JXTween::to(view_, 1).x(view_->x(), view_->x(), EaseType::yoyo).finishWhenKilled();
}

}  // namespace wrenholt
