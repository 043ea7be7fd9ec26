/*
 * Shows a quantity against its maximum as a text and a filler, whose width in the layout counts as
 * full. Both ways of starting set the width at once, while an update lets it glide there. All of
 * them go through take(), which stops a running glide before it stores the new numbers.
 */
#include "ui/controls/progress_bar_base.h"

#include "core/data/number_helper.h"
#include "core/localization/localization_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "display/tweens/jx_tween.h"
#include "objects/model/item_meta.h"
#include "tessel/data/format.h"

namespace wrenholt {

ProgressBarBase::ProgressBarBase(const Ref<IJXObject>& resource, Numbers numbers)
    : resource_(resource),
      filler_(resource->getChild("Filler")),
      textProgress_(resource->getChild<TesselTextFieldJXObject>("TextProgress")),
      numbers_(numbers),
      fillerMaxWidth_(filler_->width()),
      fillerStartX_(filler_->x()) {}

void ProgressBarBase::init(int64_t current, int64_t max) {
    take(current, max);
    setFillerWidth(fillerWidth());
}

void ProgressBarBase::init(int64_t quantity) {
    take(quantity, quantity);
    // Replaces the text with both numbers that take() has just set.
    setText(numberText(quantity));
    // Set directly, so that the bar is full even for a quantity of 0.
    setFillerWidth(fillerMaxWidth_);
}

void ProgressBarBase::updateProgress(int64_t current, int64_t max, std::function<void()> onComplete) {
    // With the same numbers nothing moves, and onComplete isn't called.
    if (current == currentQuantity_ && max == maxQuantity_) return;
    take(current, max);
    JXTween::to(this, 0.5f)
        .onUpdate([this, start = filler_->width()](const JXTween& tween) {
            setFillerWidth(tween.getTweenValue(start, fillerWidth()));
        })
        .onComplete(std::move(onComplete));
}

void ProgressBarBase::tryUpdateImage(const ItemMeta& itemMeta, const Size& size) {
    image_.show(ResourcePaths::getItemBundleSpecificUrl(itemMeta.iconName),
                resource_->getChild("ImageAnchor"), size);
}

void ProgressBarBase::take(int64_t current, int64_t max) {
    JXTween::killAllOf(this);
    currentQuantity_ = current;
    maxQuantity_ = max;
    setText(tessel::formatText(GameContext::text->get("quantity_n_slash_m"), numberText(current),
                               numberText(max)));
}

std::string ProgressBarBase::numberText(int64_t number) const {
    return numbers_ == Numbers::shortForm ? NumberHelper::formatToShortForm(number) : std::to_string(number);
}

float ProgressBarBase::fillerWidth() const {
    // Keeps the division below from a maximum of zero; the bar is empty then. Beyond the maximum,
    // as with 150 of 100, it is just full.
    if (maxQuantity_ <= 0) return 0;
    return fillerMaxWidth_ * std::clamp(static_cast<float>(currentQuantity_) / maxQuantity_, 0.0f, 1.0f);
}

void ProgressBarBase::setFillerWidth(float width) {
    // Its left edge stays where it is.
    filler_->setWidth(width);
    // With a full width of 200, a pivot of 0.5 and a start at 100, a width of 50 moves x to 25,
    // and the left edge stays at 0.
    filler_->setX(fillerStartX_ - (fillerMaxWidth_ - width) * filler_->pivotX());
}

}  // namespace wrenholt
