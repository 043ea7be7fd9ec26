/*
 * Switches a text tab between its selected and its off look, and turns clicks into a selection or
 * a message. The elements are found once, with the scale and margins of the layout, on which later
 * resizing and hovering are based. Pointer events pass through guards to mouseOverGFX and
 * mouseOutGFX, which derived tabs extend. A refresh always ends in the off look.
 */
#include "ui/icons/window_simple_tab_icon.h"

#include "core/localization/localization_manager.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

std::string WindowSimpleTabIcon::lockedText() const {
    // A getLockedMessage that is set goes before the key, even if it returns an empty text.
    return data().getLockedMessage ? data().getLockedMessage() : GameContext::text->get(data().lockedTextKey);
}

void WindowSimpleTabIcon::initResourcesIcon() {
    winTabsSelect_ = getChild(settings_.select);
    winTabsSelectText_ = getTextField(settings_.selectText);
    winTabsOff_ = getChild(settings_.off);
    winTabsOffText_ = getTextField(settings_.offText);
    tabScale_ = winTabsOff_->getScale();
    // A look 240 wide with a text of 200 leaves 40, so in a cell of 154 the text gets 114. A text
    // wider than its look counts as no margin.
    textMargins_ = std::max(winTabsOff_->width() - winTabsOffText_->width(), 0.0f);
    setMouseOverObject(loadedView());
    showLook(Look::off);
}

void WindowSimpleTabIcon::onRefresh() {
    if (settings_.resize && cellSize().x > 0) resizeContent();
    winTabsSelectText_->setText(data().tabText.value_or(""));
    winTabsOffText_->setText(data().tabText.value_or(""));
    showLook(Look::off);
}

void WindowSimpleTabIcon::resizeContent() {
    for (const Ref<IJXObject>& look : {winTabsSelect_, winTabsOff_}) {
        look->setWidth(cellSize().x);
        look->setHeight(cellSize().y);
    }
    winTabsSelectText_->setWidth(cellSize().x - textMargins_);
    winTabsOffText_->setWidth(cellSize().x - textMargins_);
}

void WindowSimpleTabIcon::showLook(Look look) {
    const bool selected = look == Look::selected;
    winTabsSelect_->setActive(selected);
    winTabsSelectText_->setActive(selected);
    winTabsOff_->setActive(!selected);
    winTabsOffText_->setActive(!selected);
}

void WindowSimpleTabIcon::onSelect() {
    showLook(Look::selected);
}

void WindowSimpleTabIcon::onUnSelect() {
    // Called directly, as onMouseOut does nothing while the tab counts as selected; derived tabs
    // undo their own hover effects here too.
    mouseOutGFX();
    showLook(Look::off);
}

void WindowSimpleTabIcon::onMouseOver() {
    if (!data().isEmpty() && !isSelected()) mouseOverGFX();
}

void WindowSimpleTabIcon::onMouseOut() {
    if (!isSelected()) mouseOutGFX();
}

void WindowSimpleTabIcon::mouseOverGFX() {
    // Scaled from the stored layout scale, so hovering repeatedly doesn't make the tab grow.
    winTabsOff_->setScale(tabScale_ * settings_.scaleFactor);
}

void WindowSimpleTabIcon::mouseOutGFX() {
    winTabsOff_->setScale(tabScale_);
}

void WrenholtWindowSimpleTabIcon::onMouseClick() {
    // Tested before emptiness, so a locked tab without a text still answers.
    if (data().locked) return WindowProvider::showVuzuvuDialogWindow(lockedText());
    if (data().isEmpty()) return;
    GameContext::sound->playSound(Sounds::windowTabClick);
    setSelected(true);
}

}  // namespace wrenholt
