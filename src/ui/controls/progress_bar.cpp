/*
 * Draws a value as the width of one view over another. The constructor brings both views to a
 * common pivot, and from then on each change of range or value ends in setProgress(), which clamps
 * the value and works out the width anew from the background.
 */
#include "ui/controls/progress_bar.h"

#include "core/data/number_helper.h"
#include "tessel/base/errors.h"

namespace wrenholt {

using tessel::ArgumentError;

ProgressBar::ProgressBar(const Ref<IJXObject>& progressBarContainer, std::string_view progressBarViewId,
                         std::string_view backgroundViewId)
    : view_(progressBarContainer) {
    if (!view_) throw ArgumentError("progressBarContainer");
    backgroundView_ = view_->getChild(backgroundViewId);
    progressBarView_ = view_->getChild(progressBarViewId);
    if (!backgroundView_ || std::abs(backgroundView_->width()) < 1)
        throw ArgumentError("Background view should have width enough to draw progress bar over it.");
    // Both get their pivot at the lower left, and stay where the layout has them.
    for (const Ref<IJXObject>& part : {backgroundView_, progressBarView_}) {
        // Worked out with the old pivot, so it comes before the new one is set: x = 100, a width
        // of 80 and a pivot of 0.5 give 60.
        part->setPosition(part->x() - part->width() * part->pivotX(),
                          part->y() - part->height() * part->pivotY());
        part->setPivot({0, 0});
    }
}

void ProgressBar::setRange(int64_t minValue, int64_t maxValue) {
    if (minValue >= maxValue) throw ArgumentError("Minimal value should be less than maximal value.");
    // Needs the old range, so the new one is stored afterwards. The cast then drops any fraction.
    const double value = NumberHelper::ConvertRange(minValue_, maxValue_, minValue, maxValue, currentValue_);
    minValue_ = minValue;
    maxValue_ = maxValue;
    setProgress(static_cast<int64_t>(value));
}

void ProgressBar::setProgress(int64_t value) {
    currentValue_ = std::clamp(value, minValue_, maxValue_);
    // A background 200 wide with borders of 5 leaves 190 for a full bar.
    const float room = std::trunc(backgroundView_->width() - 2 * borderSize_);
    progressBarView_->setX(backgroundView_->x() + borderSize_);
    progressBarView_->setWidth(
        std::trunc(NumberHelper::ConvertRange(minValue_, maxValue_, 0, room, currentValue_)));
}

void ProgressBar::setBorders(int64_t borderSize) {
    if (2 * borderSize >= backgroundView_->width())
        throw ArgumentError("Borders should be less than progress bar available area.");
    borderSize_ = borderSize;
}

}  // namespace wrenholt
