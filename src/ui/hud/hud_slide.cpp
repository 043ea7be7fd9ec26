/*
 * Keeps one share for all parts, 0 at home and 1 fully out, and tweens that number instead of the
 * views. Each part's position is worked out anew from its home, its way and the share.
 */
#include "ui/hud/hud_slide.h"

#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "display/tweens/jx_tween.h"
#include "guidance/tutorial/tutor_manager.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

void HudSlide::add(const Ref<IJXObject>& part, const Vec2& way) {
    std::erase_if(parts_, [&](const Part& known) { return known.view.get() == part.get(); });
    // The part must stand at home when it is added; the next line puts it back to the present
    // share.
    parts_.push_back({part, Vec2(part->getPosition()), way});
    place(share_);
}

void HudSlide::begin() {
    JXTween::killAllOf(this);
    isOut_ = TutorManager::instance().isCompletedBaseTutor();
    place(isOut_ ? 1 : 0);
    if (!WindowsManager::instance().needHideGui()) move(false);
}

void HudSlide::move(bool out, std::function<void()> onArrival) {
    // With no parts the direction is not even noted.
    if (parts_.empty() || std::exchange(isOut_, out) == out) return;
    const EaseType ease = out ? EaseType::easeInBack : EaseType::easeOutBack;
    JXTween::killAllOf(this);
    JXTween::to(this, out ? SECONDS_OUT : secondsIn_)
        .onUpdate([this, start = share_, out, ease](const JXTween& tween) {
            // Both eases overshoot, so the share may leave 0 to 1 for a moment and must not be
            // clamped.
            place(tween.getTweenValue(start, out ? 1 : 0, ease));
        })
        .onComplete([this, out, onArrival = std::move(onArrival)] {
            place(out ? 1 : 0);
            if (onArrival) onArrival();
        });
}

// A small screen has as many units as a usual one, so the way never gets shorter.
void HudSlide::place(float share) {
    share_ = share;
    // At a scale factor of 1.5 a way of 500 becomes 750; at 0.8 it stays 500.
    const float stretch = std::max(1.0f, GameContext::resolutionProvider->scaleFactor());
    for (const Part& part : parts_)
        part.view->setPosition(Vec3(part.home + part.way * stretch * share, 0));
}

}  // namespace wrenholt
