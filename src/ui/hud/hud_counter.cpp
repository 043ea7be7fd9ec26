/*
 * Keeps the last value of a counter and plays what belongs to its change: a floating difference, a
 * bounce for a gain, a text that counts. The caller first hands the new value to change, then
 * passes the old one it gets back to count as the start. Bars keep only whether they have been
 * filled before.
 */
#include "ui/hud/hud_counter.h"

#include "core/startup/game_context.h"
#include "display/tweens/animation_factory.h"
#include "tessel/data/format.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

void bounceTween(const Ref<IJXObject>& view) {
    constexpr float greatest = 1.08f, halfTime = 0.2f;
    JXTween::killAllOf(view);
    // Starts from the present scale, so a second gain in mid-bounce grows on without a jump. The
    // way back waits until this half is over.
    JXTween::to(view, halfTime).scale(view->scaleX(), greatest, EaseType::easeOutQuad);
    JXTween::to(view, halfTime).delay(halfTime).scale(greatest, 1, EaseType::easeInQuad);
}

std::optional<int64_t> HudCounter::change(int64_t value, Difference difference) {
    const std::optional<int64_t> old = std::exchange(value_, value);
    if (!old || *old == value) return old;
    if (difference == Difference::shown) showDifference(*old, value);
    if (value > *old) bounce();
    return old;
}

// Many in a row would cover each other, so each takes the place of the last one, and adds up with it if it
// goes the same way.
void HudCounter::showDifference(int64_t old, int64_t value) {
    // It rises, and there is no room above.
    constexpr float below = 165;
    // While the last one floats, 100 to 110 and then to 130 reads as 100 to 130; a fall to 120
    // after that starts anew from 130.
    if (!difference_ || (value > old) != (old > differenceFrom_)) differenceFrom_ = old;
    difference_->destroy();
    const Vec3 start = icon_->parent()->localToGlobal(icon_->getPosition() - Vec3(0, below, 0));
    difference_ = UIContext::instance().showGuiDif(start, differenceFrom_, value);
}

void HudCounter::reset() {
    value_.reset();
    difference_->destroy();
}

void HudCounter::write(const std::string& text) {
    // A count still running would write over this text.
    JXTween::killAllOf(text_);
    text_->setText(text);
}

void HudCounter::count(std::optional<int64_t> start, int64_t end, const std::string& format) {
    if (!start) return write(tessel::formatText(format, end));
    GameContext::animationFactory
        ->getAnimation(AnimationFactory::COUNTER_TEXT_ANIMATION,
                       {{"msg", format}, {"countStart", *start}, {"countEnd", end}})
        ->start(text_);
}

void HudBar::fill(double share) {
    const float width = fullWidth_ * static_cast<float>(std::clamp(share, 0.0, 1.0));
    // The first share is set without a tween; later ones move from the present width.
    if (!std::exchange(isShown_, true)) return filling_->setWidth(width);
    JXTween::killAllOf(filling_);
    JXTween::to(filling_, 0.5f).width(filling_->width(), width, EaseType::easeInOutSine);
}

}  // namespace wrenholt
