/*
 * Passes the field's events on to the text's display object and gives right-to-left text a display
 * of its own. For such text redraw() first brings caret and selection into one of two states,
 * nothing or everything selected, and shown() then derives the laid-out lines and the positions in
 * them. Other text goes through the base class unchanged.
 */
#include "display/views/tessel_input_field.h"

#include "core/localization/utilities.h"
#include "display/views/tessel_text_field_jx_object.h"
#include "tessel/data/unicode.h"

namespace wrenholt {

void TesselInputField::added() {
    setCaretWidth(INPUT_CARET_WIDTH);
    InputField::added();
    tellView();
}

// The handlers of the original went with the copying.
void TesselInputField::copied(const tessel::Copies& copies) {
    InputField::copied(copies);
    tellView();
}

void TesselInputField::tellView() {
    // The text field has to be on the same object by now, as the handlers keep its plain pointer
    // and use it unchecked.
    auto* view = object().get<TesselTextFieldJXObject>();
    changed.add([view](const std::string& text) { view->onValueChanged.raise(text); });
    confirmed.add([view](const std::string& text) { view->onSubmit.raise(text); });
    typingStarted.add([view] { view->onSelect.raise(); });
    typingEnded.add([view] { view->onDeselect.raise(); });
}

void TesselInputField::redraw() {
    if (Utilities::HasRtl(text())) {
        // This must be read before setCaret() moves the caret. A selection of even one letter
        // grows to the whole text.
        const bool all = caret() != selectionAnchor();
        setCaret(SIZE_MAX);
        setSelectionAnchor(all ? 0 : SIZE_MAX);
    }
    InputField::redraw();
}

tessel::InputField::Shown TesselInputField::shown() const {
    if (!Utilities::HasRtl(text())) return InputField::shown();
    const std::string lines = Utilities::PersianLines(text(), *object().get<tessel::Text>());
    const std::u16string units = tessel::toUtf16(lines);
    // Lines begin on their right, and on the left of the last one the text goes on.
    const size_t firstEnd = std::min(units.find(u'\n'), units.size());
    // Without a line break rfind() gives npos, and adding 1 wraps it to 0, the beginning of the
    // only line. For "ab", a break and "cd", firstEnd is 2 and lastBegin is 3.
    const size_t lastBegin = units.rfind(u'\n') + 1;
    const size_t selected = caret() == selectionAnchor() ? 0 : units.size();
    return {lines, isSelected() ? lastBegin : firstEnd, 0, selected};
}

}  // namespace wrenholt
