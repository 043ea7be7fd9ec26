/*
 * Joins a text field, its hint and its clear button into one input. What the field reports is
 * passed on to this object's own events, while changes of text, focus or enabling go through
 * updateState(), which decides what is seen.
 */
#include "ui/controls/text_input.h"

#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "ui/controls/button_helper.h"

namespace wrenholt {

TextInput::TextInput(const Ref<TesselTextFieldJXObject>& textField, const Ref<IJXObject>& placeHolder,
                     const Ref<IJXObject>& buttonClear, int characterLimit)
    : textField_(textField), placeHolder_(placeHolder), buttonClear_(buttonClear) {
    textField->setInput(true);
    textField->setCharacterLimit(characterLimit);
    // Persian is written from right to left.
    if (GameContext::text->isPersianLanguage()) {
        TextFormat format = textField->textFormat();
        format.align = Align::MiddleRight;
        textField->setTextFormat(format);
    }
    textField->onValueChanged.add(this, [this](const std::string& text) {
        updateState();
        onValueChanged.raise(text);
    });
    textField->onSubmit.add(this, [this](const std::string& text) { onEnter.raise(text); });
    textField->onSelect.add(this, [this] { onFocus(true); });
    textField->onDeselect.add(this, [this] { onFocus(false); });
    // Whoever empties it wants to write something else.
    ButtonHelper::setupButton(buttonClear, this, [this] {
        // clear() raises onClear; selecting the field then keeps the hint away, since it has the
        // focus.
        clear();
        textField_->select();
    });
    updateState();
}

TextInput::TextInput(const Ref<IJXObject>& field, std::string_view hint, int characterLimit)
    : TextInput(field->getChild<TesselTextFieldJXObject>("TextInput"), field->getChild("Placeholder"),
                field->getChild("ButtonClear"), characterLimit) {
    // "Placeholder" is the part that is shown and hidden, "TextPlaceholder" the one that holds the
    // words.
    field->getChild<TesselTextFieldJXObject>("TextPlaceholder")->setText(hint);
}

void TextInput::setText(std::string_view text) {
    textField_->setText(text);
    updateState();
    // Raised even if the text was empty before.
    if (text.empty()) onClear.raise();
}

void TextInput::setEnabled(bool enabled) {
    enabled_ = enabled;
    textField_->setReadOnly(!enabled);
    updateState();
}

void TextInput::onFocus(bool focused) {
    focused_ = focused;
    updateState();
}

void TextInput::updateState() {
    const bool isEmpty = text().empty();
    // A disabled input shows neither, and an empty one with the focus has no hint either.
    buttonClear_->setActive(enabled_ && !isEmpty);
    placeHolder_->setActive(enabled_ && isEmpty && !focused_);
}

}  // namespace wrenholt
