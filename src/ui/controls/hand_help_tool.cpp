/*
 * Moves a hand picture along a curve from a button to the top of an object. Each call of
 * alignToGameObjectTop() works out both ends afresh, so the hand follows them if they move, and
 * places it by share_, which a tween drives from 0 to 1. At the end share_ is emptied, and the
 * next call with the hand in sight starts another round.
 */
#include "ui/controls/hand_help_tool.h"

#include "core/resources/resource_paths.h"
#include "display/tweens/jx_tween.h"
#include "objects/model/object_base.h"
#include "ui/controls/point_arrow.h"
#include "ui/windows/ui_align_helper.h"

namespace wrenholt {
namespace {

constexpr float SIZE = 175;
constexpr Vec2 SHIFT_DEFAULT{-50, 20};  // from the picture's upper left corner to the fingertip
constexpr Vec2 DEPTH{-100, 0};          // what bends the way, from its middle
constexpr float REST_SECONDS = 0.8f, FLIGHT_SECONDS = 1.4f;

}  // namespace

HandHelpTool::HandHelpTool(const Ref<IJXObject>& parent, const Vec2& startShift, const Vec2& endShift)
    : UIEntity("HandHelpTool"), startShift_(startShift), endShift_(endShift) {
    parent->addChild(view());
    imageItem_.show(ResourcePaths::getGuiUrl("gui_items_pack6/hand_help_tool.png"), view(), {SIZE, SIZE});
}

void HandHelpTool::alignToGameObjectTop(const ObjectBase& obj, const std::optional<Vec3>& button) {
    const bool isSeen = button && obj.model && imageItem_.isLoaded();
    view()->setActive(isSeen);
    if (!isSeen) return;
    // Has to come before share_ is read below, as that is empty between two rounds.
    if (!isActive()) startAnimation();

    const float scale = PointArrow::scaleOverObjects();
    const Vec2 fromFingertip = (Vec2(SIZE, -SIZE) / 2.0f + SHIFT_DEFAULT) * scale;
    const Vec2 start = Vec2(view()->parent()->globalToLocal(*button)) + startShift_;
    const Vec2 end = Vec2(UIAlignHelper::getObjectUIPos(&obj, UIAlignHelper::Side::Top)) + endShift_;
    // The control point of a quadratic curve. From (0, 0) to (200, 100) it is (0, 50), and halfway
    // the fingertip is at (50, 50), 50 to the left of the straight line.
    const Vec2 bend = (start + end) / 2.0f + DEPTH;
    const Vec2 fingertip = glm::mix(glm::mix(start, bend, *share_), glm::mix(bend, end, *share_), *share_);
    view()->setScale(scale, scale, 1);
    view()->setPosition(Vec3(fingertip + fromFingertip, 0));
}

void HandHelpTool::startAnimation() {
    share_ = 0;
    JXTween::to(this, FLIGHT_SECONDS)
        .delay(REST_SECONDS)
        .onUpdate([this](const JXTween& tween) { share_ = tween.getTweenValue(0, 1); })
        .onComplete([this] { share_.reset(); });
}

}  // namespace wrenholt
