/*
 * Shows a swinging arrow beside an element, a screen point or an object, and remembers which
 * arrows were shown in what order. Showing stores the target, attaches the view to a parent,
 * starts the swing and then places the view, which needs that parent. Each update of the swing
 * also follows a target element and decides whether the arrow has to go. Hiding kills the tween,
 * which would otherwise start itself anew without end.
 */
#include "ui/controls/point_arrow.h"

#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "display/tweens/jx_tween.h"
#include "objects/model/object_base.h"
#include "tessel/platform/input.h"
#include "tessel/ui/pointer.h"
#include "ui/windows/ui_align_helper.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

constexpr float MARGIN = 15, ABOVE_OBJECTS = 80;
constexpr float SWING = 24, SWING_SECONDS = 0.4f;

// Presses outside the interface don't count, nor do further taps.
bool isInterfaceTapped() {
    const tessel::Pointer& pointer = tessel::Pointer::instance();
    return tessel::Input::instance().wentDown() && pointer.isOverInterface() && !pointer.isFurtherTap();
}

}  // namespace

PointArrow::~PointArrow() {
    // The list holds plain pointers, so an arrow must leave it before it dies.
    std::erase(shown_, this);
}

void PointArrow::show(const Ref<IJXObject>& parent) {
    if (visible()) return;
    JXTween::killAllOf(this);
    imageItem_.show(ResourcePaths::getGuiUrl("gui_textures_pack_hud/red_arrow_01.png"), view(), size_);
    parent->addChild(view());
    setVisible(true);
    // Moves an arrow that was shown before to the end, so that the list stays in the order of
    // showing and has each arrow once.
    std::erase(shown_, this);
    shown_.push_back(this);
    swing(0, SWING);
}

void PointArrow::showOnToDisplayElement(const Ref<IJXObject>& element, AlignPointArrow align,
                                        const PointArrowPlacement& placement) {
    if (element) showAt({.element = element}, align, placement);
}

void PointArrow::showByCoords(const Vec2& point, AlignPointArrow align,
                              const PointArrowPlacement& placement) {
    showAt({.point = point}, align, placement);
}

void PointArrow::showAt(Target target, AlignPointArrow align, const PointArrowPlacement& placement) {
    // Asked before anything is stored, or a visible arrow would take over the new target.
    if (visible()) return;
    target_ = std::move(target);
    align_ = align;
    shift_ = placement.shift;
    untilTap_ = placement.untilTap;
    show(placement.parent ? placement.parent : UIContext::instance().staticsGui);
    placeBesideTarget();
}

void PointArrow::placeBesideTarget() {
    const Ref<IJXObject>& element = target_.element;
    // An element is asked for its place each time, as it may have moved; a point is fixed.
    const Vec2 point = element ? Vec2(element->getUIScreenCoords()) : *target_.point;
    // How far its middle keeps from the point: at the sides, and above or below.
    const Vec2 clearance =
        element ? Vec2(element->width() / 2, element->height()) + size_.height / 2 : Vec2(0);
    // The picture points down.
    const Vec2 shift = shift_, away = clearance + shift + MARGIN;
    // In the order of AlignPointArrow, whose value is the index. For an element 100 wide and an
    // arrow 161 high, Left without a shift puts the arrow 50 + 80.5 + 15 = 145.5 to the left. Half
    // the arrow's height counts at the sides too, because there it is turned by 90 degrees.
    const struct {
        Vec2 offset;
        float rotation;
    } sides[] = {{{-away.x, shift.y}, 90},
                 {{away.x, shift.y}, -90},
                 {{shift.x, -away.y}, -180},
                 {{shift.x, away.y}, 0}};
    const auto& side = sides[static_cast<int>(align_)];
    view()->setPosition(Vec3(Vec2(view()->parent()->globalToLocal(Vec3(point, 0))) + side.offset, 0));
    view()->setRotationZ(side.rotation);
}

// The arrow stays in the list of shown ones; latestTarget() passes over it because it isn't
// visible.
void PointArrow::hide() {
    setVisible(false);
    target_ = {};
    view()->parent()->removeChild(view());
    imageItem_.clear();
    JXTween::killAllOf(this);
}

// The picture swings within the view, so that the view can be placed meanwhile.
void PointArrow::swing(float from, float to) {
    JXTween::to(this, SWING_SECONDS)
        .onUpdate([=, this](const JXTween& tween) {
            imageItem_.view()->setY(tween.getTweenValue(from, to, EaseType::easeInOutSine));
            const Ref<IJXObject>& element = target_.element;
            const bool isGone = element && !(element->active() && element->object().activeInTree());
            // Leaves at once, since hiding has cleared the target and killed this very tween.
            if (untilTap_ && (isGone || isInterfaceTapped())) return hide();
            if (target_.element) placeBesideTarget();
        })
        .onComplete([=, this] { swing(to, from); });
}

std::optional<PointArrow::Target> PointArrow::latestTarget() {
    // Searched from the end, where the latest stands. A visible arrow that was only attached to a
    // parent has no target and is skipped.
    const auto latest = std::find_if(shown_.rbegin(), shown_.rend(), [](const PointArrow* arrow) {
        const Target& target = arrow->target_;
        return arrow->visible() && (target.element || target.object || target.point);
    });
    return latest == shown_.rend() ? std::nullopt : std::optional((*latest)->target_);
}

float PointArrow::scaleOverObjects() {
    // A scale factor of 1 gives 0.8, and from 1.2 on it stays at 1.
    return std::min(GameContext::resolutionProvider->scaleFactor() - 0.2f, 1.0f);
}

void PointArrow::alignToGameObjectTop(const ObjectBase& obj, float shiftX) {
    target_ = {.object = &obj};
    const float scale = scaleOverObjects();
    view()->setScale(scale, scale, 1);
    // Too small to be of use: a scale factor of 0.4 leaves 0.2, and the arrow is moved off the
    // screen while it still counts as visible.
    if (scale <= 0.25f) return view()->setPosition(UIAlignHelper::OFF_SCREEN);
    UIAlignHelper::alignElementToObject(view(), &obj, UIAlignHelper::Side::Top, shiftX, ABOVE_OBJECTS);
}

}  // namespace wrenholt
