/*
 * Moves a content by pointer and wheel and keeps it within the reach that travel() gives. A press
 * starts a frame listener that carries the pointer's way over to the content, and letting go turns
 * the last of that way into a tween. The moves here all end in setNewPosition(), which clamps them
 * and tells the derived class. prevMousePos_ is set only while a drag is on.
 */
#include "ui/controls/scrollable_area_base.h"

#include "core/startup/game_context.h"
#include "display/tweens/jx_tween.h"
#include "tessel/platform/input.h"
#include "tessel/ui/pointer.h"

namespace wrenholt {

ScrollableAreaBase::ScrollableAreaBase(const Ref<IJXObject>& content, const Ref<IJXObject>& mask,
                                       float scrollWheelSpeed)
    : content_(content), mask_(mask), scrollWheelSpeed_(scrollWheelSpeed) {
    // The mask stands in where the content has gaps.
    for (const Ref<IJXObject>& view : {content, mask}) {
        view->object().getOrAdd<tessel::QuickTaps>();
        view->onMouseDown.add(this, [this] { startDrag(Vec2(1)); });
        view->onMouseUp.add(this, &ScrollableAreaBase::release);
        view->onScroll.add(this, &ScrollableAreaBase::onWheel);
    }
}

// ---- Where the content is ----

Vec2 ScrollableAreaBase::travel() const {
    // With the pivots in the middle, a content 500 high in a mask 300 high can go 100 either way,
    // and one 200 high gives -50.
    return Vec2(content_->width() - mask_->width(), content_->height() - mask_->height()) / 2.0f;
}

void ScrollableAreaBase::onContentUpdated() {
    reset();
    setNewPosition(content_->x(), content_->y());
}

void ScrollableAreaBase::setDefaultPosition(Align align) {
    if (align != Align::UpperCenter && align != Align::LowerCenter) return;
    forceStopResultMovingOfContent();
    rest_ = align;
    setNewPosition(0, align == Align::UpperCenter ? -travel().y : travel().y);
}

void ScrollableAreaBase::setNewPosition(float x, float y) {
    const Vec2 most = travel();
    // Where the content fits, travel is negative: at -50 the upper rest is y 50, which brings the
    // two upper edges together.
    const float resting = rest_ == Align::UpperCenter ? -most.y : most.y;
    content_->setPosition(most.x > 0 ? std::clamp(x, -most.x, most.x) : 0,
                          most.y > 0 ? std::clamp(y, -most.y, most.y) : resting);
    onContentMoved();
}

void ScrollableAreaBase::moveBy(const Vec2& way) {
    const Vec3 before = content_->getPosition();
    setNewPosition(before.x + way.x, before.y + way.y);
    // At its limit the content doesn't move, and nobody is called.
    if (content_->getPosition() != before) onScroll.raise();
}

// ---- The player's hand ----

bool ScrollableAreaBase::isMultitouchActivated() {
    return tessel::Input::instance().touches().size() > 1;
}

Vec2 ScrollableAreaBase::pointer() const {
    return mask_->globalToLocal(Vec3(tessel::Input::instance().pointer(), 0));
}

void ScrollableAreaBase::onWheel(float steps) {
    forceStopResultMovingOfContent();
    // With the default speed of 8 and factor of 0.1, one step is 80 units.
    if (!isMultitouchActivated()) moveBy({0, -scrollWheelSpeed_ * steps / scrollFactor()});
}

void ScrollableAreaBase::startDrag(const Vec2& factor) {
    forceStopResultMovingOfContent();
    // reset() empties prevMousePos_, so it has to come before the new start is noted.
    reset();
    prevMousePos_ = pointer();
    dragFactor_ = factor;
    GameContext::framesListener->add(this, &ScrollableAreaBase::drag);
}

void ScrollableAreaBase::drag() {
    if (!prevMousePos_ || !content_ || isMultitouchActivated()) return reset();
    const Vec2 way = pointer() - *prevMousePos_;
    prevMousePos_ = pointer();
    moveBy(way * dragFactor_);
}

void ScrollableAreaBase::release() {
    if (!prevMousePos_ || isMultitouchActivated()) return reset();
    const Vec2 start = content_->getPosition(), most = glm::max(travel(), Vec2(0));
    // Worked out before reset(), which forgets the pointer's last place. most isn't below 0,
    // because a clamp needs its lower bound not above the upper one.
    const Vec2 end = glm::clamp(start + (pointer() - *prevMousePos_) * STOP_SPEED, -most, most);
    reset();
    JXTween::to(this, STOP_TIME).onUpdate([this, start, end](const JXTween& tween) {
        if (isMultitouchActivated()) return forceStopResultMovingOfContent();
        const Vec2 place = glm::mix(start, end, tween.getTweenValue(0, 1, EaseType::easeOutQuad));
        // Not through moveBy(), which would raise onScroll.
        setNewPosition(place.x, place.y);
    });
}

void ScrollableAreaBase::reset() {
    GameContext::framesListener->remove(this, &ScrollableAreaBase::drag);
    prevMousePos_.reset();
}

void ScrollableAreaBase::forceStopResultMovingOfContent() {
    JXTween::killAllOf(this);
}

}  // namespace wrenholt
