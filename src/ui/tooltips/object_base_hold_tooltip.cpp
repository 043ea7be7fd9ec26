/*
 * One tween on the tooltip sets the height of the fill as it runs, and makes the call when it
 * ends.
 */
#include "ui/tooltips/object_base_hold_tooltip.h"

#include "display/input/touch_support.h"
#include "display/tweens/jx_tween.h"

namespace wrenholt {

void ObjectBaseHoldTooltip::init(float holdTime, std::function<void()> onHoldComplete) {
    // Else an earlier hold would run on beside this one.
    JXTween::killAllOf(this);
    JXTween::to(this, holdTime)
        .onUpdate([this](const JXTween& tween) { setProgress(tween.getTweenValue(0, 1)); })
        .onComplete([this, onHoldComplete] { tell(onHoldComplete); });
}

void ObjectBaseHoldTooltip::initTooltipResources() {
    view()->setEnable(false);  // the pointer must stay on the object
    progressImage_ = rootView()->getChild("progress_image");
    // Read before setProgress(0) flattens the picture: of a height of 80, a share of 0.5 gives 40.
    fullHeight_ = progressImage_->height();
    setProgress(0);
}

void ObjectBaseHoldTooltip::onResize(const Vec3&) {
    const float shift = isTouchSupported() ? TOUCH_TOOLTIP_SHIFT_Y : 0;
    rootView()->setY(rootView()->height() / 2 + shift);
}

}  // namespace wrenholt
