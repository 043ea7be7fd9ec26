#include "ui/controls/point_arrow.h"

#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "display/tweens/jx_tween.h"
#include "ui/windows/ui_align_helper.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

constexpr float MARGIN = 15, ABOVE_OBJECTS = 80;
constexpr float SWING = 24, SWING_SECONDS = 0.4f;

}  // namespace

void PointArrow::show(const Ref<IJXObject>& parent, float destroyTimeout) {
    if (visible()) return;
    JXTween::killAllOf(this);
    imageItem_.show(ResourcePaths::getGuiUrl("gui_textures_pack_hud/red_arrow_01.png"), view(), size_);
    parent->addChild(view());
    setVisible(true);
    swing(0, SWING);
    if (destroyTimeout > 0) JXTween::to(this, destroyTimeout).onComplete([this] { hide(); });
}

void PointArrow::showOnToDisplayElement(const Ref<IJXObject>& element, AlignPointArrow align,
                                        const PointArrowPlacement& placement) {
    if (!element) return;
    const Vec2 clearance = Vec2(element->width() / 2, element->height()) + size_.height / 2;
    showBeside(Vec2(element->getUIScreenCoords()), clearance, align, placement);
}

void PointArrow::showByCoords(const Vec2& point, AlignPointArrow align,
                              const PointArrowPlacement& placement) {
    showBeside(point, Vec2(0), align, placement);
}

void PointArrow::showBeside(const Vec2& point, const Vec2& clearance, AlignPointArrow align,
                            const PointArrowPlacement& placement) {
    if (visible()) return;
    const Ref<IJXObject> parent = placement.parent ? placement.parent : UIContext::instance().staticsGui;
    show(parent, placement.destroyTimeout);

    // The picture points down.
    const Vec2 shift = placement.shift, away = clearance + shift + MARGIN;
    const struct {
        Vec2 offset;
        float rotation;
    } sides[] = {{{-away.x, shift.y}, 90},
                 {{away.x, shift.y}, -90},
                 {{shift.x, -away.y}, -180},
                 {{shift.x, away.y}, 0}};
    const auto& side = sides[static_cast<int>(align)];
    view()->setPosition(Vec3(Vec2(parent->globalToLocal(Vec3(point, 0))) + side.offset, 0));
    view()->setRotationZ(side.rotation);
}

void PointArrow::hide() {
    setVisible(false);
    view()->parent()->removeChild(view());
    imageItem_.clear();
    JXTween::killAllOf(this);
}

// The picture swings within the view, so that the view can be placed meanwhile.
void PointArrow::swing(float from, float to) {
    JXTween::to(this, SWING_SECONDS)
        .onUpdate([=, this](const JXTween& tween) {
            imageItem_.view()->setY(tween.getTweenValue(from, to, EaseType::easeInOutSine));
        })
        .onComplete([=, this] { swing(to, from); });
}

float PointArrow::scaleOverObjects() {
    return std::min(GameContext::resolutionProvider->scaleFactor() - 0.2f, 1.0f);
}

void PointArrow::alignToGameObjectTop(const ObjectBase& obj, float shiftX) {
    const float scale = scaleOverObjects();
    view()->setScale(scale, scale, 1);
    if (scale <= 0.25f) return view()->setPosition(UIAlignHelper::OFF_SCREEN);
    UIAlignHelper::alignElementToObject(view(), &obj, UIAlignHelper::Side::Top, shiftX, ABOVE_OBJECTS);
}

}  // namespace wrenholt
