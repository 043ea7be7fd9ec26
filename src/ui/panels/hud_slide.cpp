#include "ui/panels/hud_slide.h"

#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "display/tweens/jx_tween.h"
#include "guidance/tutorial/tutor_manager.h"
#include "ui/panels/hud_panel.h"

namespace wrenholt {

// On a small screen the way is no shorter: the views would stay in sight.
Vec2 HudSlide::Part::at(Place place) const {
    if (place == Place::in) return rest;
    return rest + way * std::max(1.0f, GameContext::resolutionProvider->scaleFactor());
}

// The tutorial points at the panels from its first step on, so there they don't begin outside.
void HudSlide::add(const Ref<IJXObject>& view, const Vec2& way) {
    if (!view) return;
    const Part& part = parts_.emplace_back(view, Vec2(view->getPosition()), way);
    if (TutorManager::instance().isCompletedBaseTutor()) view->setPosition(Vec3(part.at(place_), 0));
}

bool HudSlide::moveTo(Place place) {
    if (parts_.empty() || std::exchange(place_, place) == place) return false;
    const bool isOut = place == Place::out;
    const EaseType ease = isOut ? EaseType::easeInBack : EaseType::easeOutBack;
    for (const Part& part : parts_) {
        const Vec2 end = part.at(place);
        JXTween::killAllOf(part.view);
        JXTween& tween = JXTween::to(part.view, isOut ? 0.4f : 0.25f)
                             .x(part.view->x(), end.x, ease)
                             .y(part.view->y(), end.y, ease);
        if (&part == &parts_.back())
            tween.onComplete([&panel = panel_, isOut] {
                (isOut ? panel.onHideHudCompleted : panel.onShowHudCompleted).raise();
            });
    }
    return true;
}

}  // namespace wrenholt
