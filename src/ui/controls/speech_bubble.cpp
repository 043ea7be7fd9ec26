/*
 * Pops a view up from a shifted, shrunken start to its own place. attach() comes first, as it
 * notes both places for the others.
 */
#include "ui/controls/speech_bubble.h"

#include "display/tweens/jx_tween.h"

namespace wrenholt {

void SpeechBubble::attach(const Ref<IJXObject>& view, From from) {
    view_ = view;
    end_ = view->getPosition();
    // A view 200 wide and 100 high starts 60 to the side and 40 further in y.
    start_ = end_ + Vec3(0.3f * static_cast<float>(from) * view->width(), 0.4f * view->height(), 0);
}

void SpeechBubble::hide() const {
    JXTween::killAllOf(view_);
    view_->setActive(false);
}

void SpeechBubble::popUp() const {
    if (JXTween::isTweening(view_)) return;
    view_->setActive(true);
    view_->setPosition(start_);
    view_->setScale(0.3f, 0.3f, 1);
    JXTween::to(view_, 1.25f)
        .x(start_.x, end_.x, EaseType::easeOutBack)
        .y(start_.y, end_.y, EaseType::easeOutBack)
        .scale(0.3f, 1, EaseType::easeOutBack);
}

}  // namespace wrenholt
