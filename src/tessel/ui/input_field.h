// Makes the text on the same object one that people type into. A press places the caret, a drag selects, a
// second press at the same place selects the word and a third one everything; a text larger than its
// rectangle moves inside so that the caret stays in sight.
//
//     InputField& field = name.object().add<InputField>();
//     field.changed.add(this, [](const std::string& text) { ... });
//     field.confirmed.add(this, &Shop::search);
//
// What a player types comes as the system composed it. Places and lengths are told in UTF-16 units.
#pragma once

#include <functional>
#include <string>

#include "tessel/base/event.h"
#include "tessel/platform/input.h"
#include "tessel/ui/pointer.h"
#include "tessel/ui/text.h"

namespace tessel {

class InputField : public Selectable {
public:
    InputField() : Selectable(Steps::lateUpdate) {}

    Event<const std::string&> changed;    // by the user, not by a write
    Event<const std::string&> confirmed;  // with the enter key; the field is no longer selected after it
    Event<> typingStarted;                // the field was selected
    Event<> typingEnded;

    std::string text() const;
    void setText(std::string_view text);

    // A field that isn't interactable is a plain text, which others may write.
    bool interactable() const { return interactable_; }
    void setInteractable(bool interactable);
    // Can be selected and copied, not changed.
    bool readOnly() const { return readOnly_; }
    void setReadOnly(bool readOnly) { readOnly_ = readOnly; }
    void setCaretWidth(float width) { caretWidth_ = width; }
    // How long a typed text may become; 0 is no limit.
    size_t characterLimit() const { return characterLimit_; }
    void setCharacterLimit(size_t limit) { characterLimit_ = limit; }

    // Sees each character before it enters the text at this place, and returns it, another one, or 0 for
    // none.
    using Check = std::function<char32_t(std::string_view text, size_t place, char32_t character)>;
    void setCheck(Check check) { check_ = std::move(check); }

    // What lies between the two is selected.
    size_t caret() const { return caret_; }
    size_t selectionAnchor() const { return anchor_; }
    void setCaret(size_t place) { caret_ = std::min(place, text_.size()); }
    void setSelectionAnchor(size_t place) { anchor_ = std::min(place, text_.size()); }

    bool isSelected() const;
    void select();
    void deselect();

    std::shared_ptr<Component> copy() const override { return std::make_shared<InputField>(*this); }

protected:
    // Each of these may be replaced by a field that types in another way.
    void lateUpdate(float frameTime) override;
    virtual void appendText(std::string_view text);         // pasted, or composed as a whole
    virtual void appendCharacter(char32_t character);       // typed
    virtual void insert(size_t place, char32_t character);  // replaces the selection
    virtual void deleteSelection();
    virtual void raiseChanged();
    virtual void redraw();  // shows the text, the caret and the selection
    // What the label shows for the text, and where the caret and the selection stand in that.
    struct Shown {
        std::string text;
        size_t caret = 0;
        size_t selectionBegin = 0;
        size_t selectionEnd = 0;
    };
    virtual Shown shown() const;

    void added() override;
    void copied(const Copies& copies) override;
    void selected() override;
    void deselected() override;
    void pointerPressed(const Vec2& pointer) override;
    void pointerReleased(const Vec2& pointer) override { dragging_ = false; }

private:
    size_t selectionBegin() const { return std::min(caret_, anchor_); }
    size_t selectionEnd() const { return std::max(caret_, anchor_); }

    void type(const Typed& typed);
    void enter(char32_t character);
    void useClipboard(Key key);
    void erase(size_t to);
    void confirm();
    void moveCaret(const Typed& typed);
    size_t target(const Typed& typed) const;
    size_t besideLine(Key key) const;
    size_t placeUnder(const Vec2& pointer) const;
    void selectMore();

    Text& label() const { return object().getOrAdd<Text>(); }
    Text::View viewOf(const Text& label, const Shown& shown) const;

    std::u16string text_;
    size_t caret_ = 0;
    size_t anchor_ = 0;
    bool interactable_ = true;
    bool readOnly_ = false;
    float caretWidth_ = 1;
    size_t characterLimit_ = 0;
    Check check_;

    bool edited_ = false;  // since "changed" was raised
    bool dragging_ = false;
    int presses_ = 0;  // in quick succession at one place
    double pressedAt_ = -1;
    Vec2 pressedWhere_ = Vec2(0);
    double caretShownAt_ = 0;  // it blinks from then on
};

}  // namespace tessel
