#include "ui/panels/hud_slide.h"

#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "display/tweens/jx_tween.h"
#include "guidance/tutorial/tutor_manager.h"
#include "ui/panels/hud_panel.h"

namespace wrenholt {

// The tutorial points at the panels from its first step on, so there they don't begin outside.
void HudSlide::add(const Ref<IJXObject>& view, const Vec2& way) {
    if (!view) return;
    if (parts_.empty() && !TutorManager::instance().isCompletedBaseTutor()) share_ = 0;
    std::erase_if(parts_, [&](const Part& part) { return part.view.get() == view.get(); });
    parts_.emplace_back(view, Vec2(view->getPosition()), way);
    setShare(share_);
}

bool HudSlide::moveTo(Place place) {
    if (parts_.empty() || std::exchange(place_, place) == place) return false;
    const bool isOut = place == Place::out;
    const EaseType ease = isOut ? EaseType::easeInBack : EaseType::easeOutBack;
    JXTween::killAllOf(this);
    JXTween::to(this, isOut ? 0.4f : secondsIn_)
        .onUpdate([this, start = share_, isOut, ease](const JXTween& tween) {
            setShare(tween.getTweenValue(start, isOut ? 1 : 0, ease));
        })
        .onComplete(
            [this, isOut] { (isOut ? panel_.onHideHudCompleted : panel_.onShowHudCompleted).raise(); });
    return true;
}

// On a small screen the way is no shorter: the views would stay in sight.
void HudSlide::setShare(float share) {
    share_ = share;
    const float stretch = std::max(1.0f, GameContext::resolutionProvider->scaleFactor());
    for (const Part& part : parts_)
        part.view->setPosition(Vec3(part.rest + part.way * stretch * share, 0));
}

}  // namespace wrenholt
