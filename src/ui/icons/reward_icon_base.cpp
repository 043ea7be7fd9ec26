/*
 * Fills a reward's layout with its picture, its quantity and a tooltip. The first step finds the
 * elements and keeps the text's original place and width; each refresh computes from these. The
 * reported width follows the stretched text.
 */
#include "ui/icons/reward_icon_base.h"

#include "core/data/number_helper.h"

namespace wrenholt {

void RewardIconBase::initResourcesIcon() {
    setImageHolder(getChild(settings_.imageAnchor));
    textRequiredQuantity_ = getTextField(settings_.quantityText);
    TextFormat format = textRequiredQuantity_->textFormat();
    format.horizontalWrapMode = HorWrapMode::Overflow;
    format.verticalWrapMode = VerWrapMode::Truncate;
    textRequiredQuantity_->setTextFormat(format);
    // Kept before a refresh can change them; measuring anew each time would make the shifts add
    // up.
    defaultX_ = textRequiredQuantity_->x();
    defaultWidth_ = textRequiredQuantity_->width();
}

void RewardIconBase::onRefresh() {
    loadImage(data().iconBundleUrl(), settings_.imageSize);
    // The sign is dropped, so -5 reads "+5" unless getRequiredQuantityText is overridden.
    const int64_t quantity = std::abs(data().quantity);
    textRequiredQuantity_->setText(getRequiredQuantityText(
        settings_.shortNumbersFormat ? NumberHelper::formatToShortForm(quantity) : std::to_string(quantity)));
    if (settings_.stretchTextField) {
        // Its left edge stays where it is.
        const float width = textRequiredQuantity_->boundsMaxSize().x;
        textRequiredQuantity_->setWidth(width);
        // With x at the text's centre, 0 and a width of 60 shrinking to 40 give x = -10: the left
        // edge stays at -30.
        textRequiredQuantity_->setX(defaultX_ - (defaultWidth_ - width) / 2);
    }
    setItemTooltip(imageHolder(), *data().itemMeta);
}

float RewardIconBase::realWidth() const {
    if (!initialized()) return GameItemIcon::realWidth();
    return loadedView()->width() - defaultWidth_ + textRequiredQuantity_->width();
}

float RewardIconBase::realHeight() const {
    return initialized() ? loadedView()->height() : GameItemIcon::realHeight();
}

}  // namespace wrenholt
