/*
 * Keeps a ticked value and what the pointer is doing, and draws both in updateState(), which runs
 * after each change of either.
 */
#include "ui/controls/checkbox.h"

#include "ui/controls/button_helper.h"

namespace wrenholt {

Checkbox::Checkbox(const Ref<IJXObject>& root, bool defaultValue, float mouseOverHighlightAlpha)
    : root_(root),
      highlight_(root->getChild(HIGHLIGHT_ELEMENT_NAME)),
      mark_(root->getChild(MARK_ELEMNT_NAME)),
      value_(defaultValue),
      mouseOverHighlightAlpha_(mouseOverHighlightAlpha) {
    root->onMouseOver.add(this, [this] { follow(Pointer::over); });
    root->onMouseOut.add(this, [this] { follow(Pointer::away); });
    root->onMouseDown.add(this, [this] { follow(Pointer::pressed); });
    root->onMouseUp.add(this, &Checkbox::release);
    updateState();
}

void Checkbox::setValue(bool value) {
    const bool changes = std::exchange(value_, value) != value;
    updateState();
    // A handler of onValueChanged may destroy the checkbox, so this is checked before its members
    // are touched again.
    const tessel::Watch self(this);
    if (changes) onValueChanged.raise(value);
    if (self.there()) onUpdateState.raise(value_);
}

void Checkbox::setLabel(std::string_view label) {
    ButtonHelper::setupButtonLabel(root_, label, "TextCheckbox");
}

void Checkbox::follow(Pointer pointer) {
    pointer_ = pointer;
    updateState();
}

void Checkbox::release() {
    // A press that was dragged off the view and back is no longer pressed, so letting go there
    // changes nothing.
    if (pointer_ != Pointer::pressed) return;
    // Has to come before setValue(), as updateState() leaves the mark alone while pressed.
    pointer_ = Pointer::over;
    setValue(!value_);
}

void Checkbox::updateState() {
    highlight_->setActive(value_ || pointer_ != Pointer::away);
    if (pointer_ == Pointer::pressed) return highlight_->setAlpha(0.5f);
    // With the pointer away the highlight is seen only when ticked, at full strength.
    highlight_->setAlpha(pointer_ == Pointer::away ? 1 : value_ ? 0.9f : mouseOverHighlightAlpha_);
    mark_->setActive(value_);
}

}  // namespace wrenholt
