/*
 * Shows a fill amount and a number, at once or by a tween that runs both together. init() and each
 * tween step end in show(), so quantity_ and the filler hold what is seen at the moment, even
 * halfway.
 */
#include "ui/controls/uv_progress_bar.h"

#include "display/tweens/jx_tween.h"

namespace wrenholt {

UVProgressBar::UVProgressBar(const Ref<TesselImageJXObject>& filler,
                             const Ref<TesselTextFieldJXObject>& textField, const Ref<IJXObject>& finalFiller)
    : filler_(filler), textField_(textField), finalFiller_(finalFiller) {
    filler->setImageType(TesselImageJXObject::ImageType::filled);
}

void UVProgressBar::init(float fillAmount, int64_t quantity) {
    JXTween::killAllOf(this);
    show(fillAmount, quantity);
}

void UVProgressBar::updateProgress(float newFillAmount, int64_t newQuantity, float animationTime,
                                   std::function<void()> onComplete) {
    // Stopped first, so that the comparison and the new start use the values at which the bar
    // stands.
    JXTween::killAllOf(this);
    if (newFillAmount == filler_->fillAmount() && newQuantity == quantity_) return;
    JXTween::to(this, animationTime)
        .onUpdate([=, this, fillAmount = filler_->fillAmount(), quantity = quantity_](const JXTween& tween) {
            // The number is cut to a whole one: from 10 to 15, a share of 0.5 shows 12.
            const double share = tween.getTweenValue(0, 1);
            show(std::lerp(fillAmount, newFillAmount, share), std::lerp(quantity, newQuantity, share));
        })
        .onComplete(std::move(onComplete));
}

void UVProgressBar::show(float fillAmount, int64_t quantity) {
    quantity_ = quantity;
    filler_->setFillAmount(fillAmount);
    textField_->setText(std::to_string(quantity));
    if (!finalFiller_) return;
    filler_->setActive(fillAmount < 1);
    finalFiller_->setActive(fillAmount >= 1);
}

}  // namespace wrenholt
