/*
 * Keeps an editable text with a caret and an anchor, and shows it through the label on the same
 * object. Presses and drags set the two places; in lateUpdate() each typed event goes through
 * type(), which either moves them or edits the text by way of enter(), insert() and
 * deleteSelection(). Those edits only set a flag, from which lateUpdate() raises the change once
 * per event. Drawing comes last: redraw() gives the label its text first and then a view with the
 * shift, the selection bars and the caret, measured on the layout of that text.
 */
#include "tessel/ui/input_field.h"

#include "tessel/base/clock.h"
#include "tessel/data/unicode.h"
#include "tessel/platform/device.h"

namespace tessel {
namespace {

// More than anybody types. No more of a paste is looked at, whatever the field takes of it.
constexpr size_t mostCharacters = 16381;
constexpr double quickPress = 0.4;  // seconds between the presses of a double click
constexpr float samePlace = 6;      // pixels between them
constexpr double blink = 1;         // seconds from one showing of the caret to the next

// Neighbours of one kind form a stretch that is passed, erased or selected as one: "a.b" has three
// of them.
enum class Kind { blank, word, mark };

// `place` must be below text.size(); the callers test that before they ask.
Kind kindAt(const std::u16string& text, size_t place) {
    const char16_t unit = text[place];
    if (isWhiteSpace(unit)) return Kind::blank;
    return isPunctuation(unit) ? Kind::mark : Kind::word;
}

// The edges of the stretch of like characters before and after a place.
size_t stretchBegin(const std::u16string& text, size_t place) {
    // Looks at the characters before `place`, so `place` is an edge, not a character: in "ab cd",
    // 5 gives 3. At 0 the answer is 0.
    while (place > 1 && kindAt(text, place - 1) == kindAt(text, place - 2))
        place--;
    return place > 0 ? place - 1 : 0;
}
size_t stretchEnd(const std::u16string& text, size_t place) {
    // Here `place` is the first character of the stretch: in "ab cd", 0 gives 2. The bound
    // afterwards keeps an empty text, or a place at its end, at text.size().
    while (place + 1 < text.size() && kindAt(text, place) == kindAt(text, place + 1))
        place++;
    return std::min(place + 1, text.size());
}

// Skips blanks first and then the stretch before them: in "ab cd ", 6 goes to 5 and then to 3.
size_t wordBefore(const std::u16string& text, size_t place) {
    if (place > 0 && kindAt(text, place - 1) == Kind::blank) place = stretchBegin(text, place);
    return stretchBegin(text, place);
}
// Skips the rest of the stretch and then the blanks behind it, so the result is the start of the
// next word: in "ab cd", 0 goes to 2 and then to 3.
size_t wordAfter(const std::u16string& text, size_t place) {
    if (place < text.size() && kindAt(text, place) != Kind::blank) place = stretchEnd(text, place);
    return place < text.size() && kindAt(text, place) == Kind::blank ? stretchEnd(text, place) : place;
}

// Half a surrogate pair is no place for a caret.
bool splitsPair(const std::u16string& text, size_t place) {
    return place > 0 && place < text.size() && (text[place] & 0xFC00) == 0xDC00 &&
           (text[place - 1] & 0xFC00) == 0xD800;
}
size_t characterBefore(const std::u16string& text, size_t place) {
    if (place == 0) return 0;
    // If one step back would land between the halves of a pair, both units are passed. Erasing
    // relies on this too, or half a character would stay in the text.
    return splitsPair(text, place - 1) ? place - 2 : place - 1;
}
size_t characterAfter(const std::u16string& text, size_t place) {
    if (place >= text.size()) return text.size();
    return splitsPair(text, place + 1) ? place + 2 : place + 1;
}

// A shift on one axis. What has room stays where it is; the rest moves no further than the caret asks.
float follow(float shift, const Vec2& content, const Vec2& caret, const Vec2& room) {
    // Each pair holds the lower and the upper end of a span. This early return also makes sure
    // that the bounds of the next clamp are in order, as std::clamp needs them.
    if (content.y - content.x <= room.y - room.x) return 0;
    shift = std::clamp(shift, room.y - content.y, room.x - content.x);
    const float least = room.x - caret.x;
    // With content from 0 to 300, room from 0 to 100, a caret from 250 to 251 and no shift so far,
    // the bounds are -250 and -151, so the text moves by -151 and the caret ends at the right
    // edge. The std::max keeps the bounds in order when the caret is larger than the room; its
    // near end then wins.
    return std::clamp(shift, least, std::max(room.y - caret.y, least));
}

// Works from the upper left corner of the box with y pointing up, so the vertical room runs from
// -box.y to 0. Lines are widened by the caret, which otherwise would have no room behind the last
// letter. The layout must have at least one line; a single line is never moved vertically.
Vec2 follow(const Vec2& shift, const Rect& caret, const TextLayout& layout, const Vec2& box) {
    const std::vector<TextLine>& lines = layout.lines();
    Vec2 wide(lines.front().rect.position.x, 0);
    for (const TextLine& line : lines)
        wide = {std::min(wide.x, line.rect.position.x), std::max(wide.y, line.rect.end().x + caret.size.x)};
    const Vec2 high(lines.back().rect.position.y, lines.front().rect.end().y);
    return {follow(shift.x, wide, {caret.position.x, caret.end().x}, {0, box.x}),
            lines.size() < 2 ? 0 : follow(shift.y, high, {caret.position.y, caret.end().y}, {-box.y, 0})};
}

// What lies between two places of the text.
Rect markedIn(const TextLayout& layout, const TextLine& line, size_t begin, size_t end) {
    // The width stays 0 until a glyph from `begin` up to, but not including, `end` is met. That
    // glyph sets the left edge, and later ones stretch the bar to their own end. A width of 0
    // tells viewOf() that this line needs no bar.
    Rect marked = {line.rect.position, Vec2(0, line.rect.size.y)};
    for (size_t i = line.firstGlyph; i < line.endGlyph; i++) {
        const TextGlyph& glyph = layout.glyphs()[i];
        if (glyph.index < begin || glyph.index >= end) continue;
        if (marked.size.x == 0) marked.position.x = glyph.place.x;
        marked.size.x = glyph.place.x + glyph.advance - marked.position.x;
    }
    return marked;
}

}  // namespace

// ---- Text and state ----

std::string InputField::text() const {
    return toUtf8(text_);
}

// The new text must be in place before the caret and the anchor are set, because their setters
// limit them to its length. A field that isn't interactable leaves the label alone, as others may
// write there.
void InputField::setText(std::string_view text) {
    text_ = toUtf16(text);
    // Whoever corrects a text while it is typed leaves the caret where it was.
    setCaret(isSelected() ? caret_ : text_.size());
    setSelectionAnchor(isSelected() ? anchor_ : text_.size());
    if (interactable_) redraw();
}

// Switching on takes over what the label says by then; the flag is set before that, or setText()
// would not redraw. Switching off empties the view last, after the field has been deselected, so
// that no shift, bar or caret remains.
void InputField::setInteractable(bool interactable) {
    if (interactable == interactable_) return;
    interactable_ = interactable;
    if (interactable) return setText(label().text());
    deselect();
    label().setView({});
}

void InputField::added() {
    setText(label().text());
}

// A check or a handler made for one field should not act on another, so these have to be set again
// here.
void InputField::copied(const Copies& copies) {
    changed.clear();
    confirmed.clear();
    typingStarted.clear();
    typingEnded.clear();
    check_ = nullptr;
}

// The pointer alone knows what is selected; the field keeps no flag of its own. Asking is possible
// while no pointer is running, whereas select() needs one.
bool InputField::isSelected() const {
    return Pointer::running() && Pointer::instance().selected() == this;
}

void InputField::select() {
    Pointer::instance().select(this);
}

void InputField::deselect() {
    if (isSelected()) Pointer::instance().select(nullptr);
}

void InputField::selected() {
    // Restarts the blinking before the redraw, so that the caret is visible at once.
    caretShownAt_ = Clock::instance().seconds();
    redraw();
    typingStarted.raise();
}

void InputField::deselected() {
    dragging_ = false;
    redraw();
    typingEnded.raise();
}

// ---- The pointer ----

size_t InputField::placeUnder(const Vec2& pointer) const {
    const Element& element = Element::of(object());
    // Moves the origin to the upper left corner, from which the layout counts: in an element of
    // 200 by 40, the local point (-100, 20) becomes (0, 0). The view's shift is then taken off,
    // since the text is drawn moved by it.
    const Vec2 fromCorner = Vec2(element.toLocal(Vec3(pointer, 0))) + element.size() * Vec2(0.5f, -0.5f);
    const Vec2 shift = label().view() ? label().view()->shift : Vec2(0);
    return std::min(label().layout().characterAt(fromCorner - shift), text_.size());
}

void InputField::pointerPressed(const Vec2& pointer) {
    if (!interactable_ || !Element::of(object()).interactable()) return;
    const double now = Clock::instance().seconds();
    // Compared with the press before, not with the first of the series, and so before the time and
    // the place are overwritten.
    const bool again = now - pressedAt_ < quickPress && glm::distance(pointer, pressedWhere_) < samePlace;
    presses_ = again ? presses_ + 1 : 1;
    pressedAt_ = caretShownAt_ = now;
    pressedWhere_ = pointer;

    select();
    caret_ = anchor_ = placeUnder(pointer);
    // Only a single press starts a drag. After a double one, lateUpdate() would put the caret back
    // under the pointer and spoil the selected word.
    dragging_ = presses_ == 1;
    if (presses_ > 1) selectMore();
    redraw();
}

// The word under the pointer, then everything.
void InputField::selectMore() {
    const bool all = presses_ > 2;
    // stretchBegin() looks backwards, so it starts behind the character at the caret: in "ab cd",
    // a press at 3 gives 4, and 3 to 5 is selected. At the end of the text, the last stretch is
    // taken.
    const size_t inside = std::min(caret_ + 1, text_.size());
    anchor_ = all ? 0 : stretchBegin(text_, inside);
    caret_ = all ? text_.size() : stretchEnd(text_, anchor_);
}

// ---- Keys ----

void InputField::lateUpdate(float frameTime) {
    if (!isSelected()) return;
    if (!interactable_ || !Element::of(object()).interactable()) return deselect();
    if (dragging_) caret_ = placeUnder(Input::instance().pointer());
    for (const Typed& typed : Input::instance().typed()) {
        // Enter, escape or a handler may have ended the selection; the remaining events of this
        // frame are then dropped.
        if (!isSelected()) return;
        caretShownAt_ = Clock::instance().seconds();
        type(typed);
        // The flag is cleared before the handlers run. A paste of many characters raises one
        // change, and one that alters nothing raises none.
        if (std::exchange(edited_, false)) raiseChanged();
    }
    // Needed in every frame, even without a key, because the caret blinks and a drag may have
    // moved it.
    if (isSelected()) redraw();
}

void InputField::type(const Typed& typed) {
    if (!typed.text.empty()) {
        size_t place = 0;
        const char32_t first = nextCharacter(typed.text, place);
        // One character counts as typed, however many bytes it has; several at once take the way
        // of a paste.
        return place == typed.text.size() ? appendCharacter(first) : appendText(typed.text);
    }
    switch (typed.key) {
        case Key::none:
        case Key::tab:
            return;
        case Key::escape:
            return deselect();
        case Key::enter:
            return confirm();
        case Key::backspace:
            return erase(typed.control ? wordBefore(text_, caret_) : characterBefore(text_, caret_));
        case Key::remove:
            return erase(typed.control ? wordAfter(text_, caret_) : characterAfter(text_, caret_));
        case Key::a:
        case Key::c:
        case Key::v:
        case Key::x:
            if (typed.control) useClipboard(typed.key);
            return;
        default:
            return moveCaret(typed);
    }
}

void InputField::useClipboard(Key key) {
    if (key == Key::a) {
        anchor_ = 0;
        caret_ = text_.size();
    } else if (key == Key::v) {
        appendText(Device::instance().clipboard());
    } else if (caret_ != anchor_) {
        const size_t length = selectionEnd() - selectionBegin();
        // Copied before a cut deletes it. In a read-only field a cut only copies, since
        // deleteSelection() refuses there.
        Device::instance().setClipboard(toUtf8(std::u16string_view(text_).substr(selectionBegin(), length)));
        if (key == Key::x) deleteSelection();
    }
}

// The selection, or what lies between the caret and another place.
void InputField::erase(size_t to) {
    if (readOnly_) return;
    // Without a selection, the stretch up to `to` is made one, in either direction. At the start
    // of the text backspace passes the caret's own place, so nothing is selected or deleted.
    if (caret_ == anchor_) anchor_ = to;
    deleteSelection();
}

void InputField::confirm() {
    // Raised while the field is still selected, with the text as it stands.
    confirmed.raise(text());
    deselect();
}

void InputField::moveCaret(const Typed& typed) {
    // The target depends on the old caret and anchor, so the anchor may only follow afterwards.
    caret_ = target(typed);
    if (!typed.shift) anchor_ = caret_;
}

size_t InputField::target(const Typed& typed) const {
    // Without shift, an arrow ends the selection at its own side.
    const bool leaves = caret_ != anchor_ && !typed.shift && !typed.control;
    // With 2 to 5 selected, left alone gives 2 and right alone gives 5, not a place one further
    // on.
    switch (typed.key) {
        case Key::left:
            if (leaves) return selectionBegin();
            return typed.control ? wordBefore(text_, caret_) : characterBefore(text_, caret_);
        case Key::right:
            if (leaves) return selectionEnd();
            return typed.control ? wordAfter(text_, caret_) : characterAfter(text_, caret_);
        case Key::home:
            if (typed.control) return 0;
            break;
        case Key::end:
            if (typed.control) return text_.size();
            break;
        default:
            break;
    }
    return besideLine(typed.key);
}

// The ends of the caret's line, and the places above and below it.
size_t InputField::besideLine(Key key) const {
    constexpr float farOut = 1e6f;
    const TextLayout& layout = label().layout();
    const Rect caret = layout.caret(caret_);
    const float x = key == Key::home ? -farOut : key == Key::end ? farOut : caret.position.x;
    // In heights of the caret, from its lower edge: 0.5 is the middle of its own line, 1.5 that of
    // the line above and -0.5 that of the line below. Past the first line the result is the start
    // of the text, past the last one its end; in a single line, up and down therefore act that
    // way.
    const float line = key == Key::up ? 1.5f : key == Key::down ? -0.5f : 0.5f;
    const float y = caret.position.y + caret.size.y * line;
    const Rect& first = layout.lines().front().rect;
    if (y > first.end().y) return 0;
    if (y < layout.lines().back().rect.position.y) return text_.size();
    return std::min(layout.characterAt({x, y}), text_.size());
}

// ---- What a subclass may replace ----

// There is one line: a blank stands for the breaks within the text, and nothing for those around it.
void InputField::appendText(std::string_view text) {
    size_t place = 0;
    bool hasBegun = false, isBroken = false;
    for (size_t count = 0; count < mostCharacters && place < text.size(); count++) {
        const char32_t character = nextCharacter(text, place);
        isBroken |= character == '\t' || character == '\n' || character == '\r';
        if (isControl(character)) continue;
        // The exchange has to come first: a break at the very start must be forgotten even though
        // it gives no blank, or "\nab" would become "a b". Several breaks in a row, such as
        // "\r\n", give one blank.
        if (std::exchange(isBroken, false) && hasBegun) enter(' ');
        enter(character);
        hasBegun = true;
    }
}

void InputField::appendCharacter(char32_t character) {
    if (!isControl(character)) enter(character);
}

void InputField::enter(char32_t character) {
    if (readOnly_) return;
    // The check sees the text with the selection still in it. If it returns 0, insert() isn't
    // reached and the selection stays.
    if (check_) character = check_(text(), selectionBegin(), character);
    if (character) insert(selectionBegin(), character);
}

void InputField::insert(size_t place, char32_t character) {
    if (readOnly_) return;
    // Goes first, so that the limit is measured without the text that is being replaced.
    deleteSelection();
    std::string utf8;
    appendUtf8(utf8, character);
    const std::u16string units = toUtf16(utf8);
    const size_t limit = characterLimit_ ? std::min(characterLimit_, mostCharacters) : mostCharacters;
    // A surrogate pair enters whole or not at all. With a limit of 0, or one above mostCharacters,
    // mostCharacters holds.
    if (text_.size() + units.size() > limit) return;
    place = std::min(place, text_.size());
    text_.insert(place, units);
    caret_ = anchor_ = place + units.size();
    edited_ = true;
}

void InputField::deleteSelection() {
    if (readOnly_ || caret_ == anchor_) return;
    // Needs both ends, so the caret and the anchor may only be joined after it.
    text_.erase(selectionBegin(), selectionEnd() - selectionBegin());
    caret_ = anchor_ = selectionBegin();
    edited_ = true;
}

void InputField::raiseChanged() {
    changed.raise(text());
}

void InputField::redraw() {
    const Shown shown = this->shown();
    Text& label = this->label();
    // The order matters: viewOf() measures the label's layout, which has to be that of the new
    // text.
    label.setText(shown.text);
    label.setView(viewOf(label, shown));
}

// While nobody types, the beginning is to be seen.
InputField::Shown InputField::shown() const {
    return {text(), isSelected() ? caret_ : 0, selectionBegin(), selectionEnd()};
}

// ---- The look ----

Text::View InputField::viewOf(const Text& label, const Shown& shown) const {
    const TextLayout& layout = label.layout();
    Rect caret = layout.caret(shown.caret);
    caret.size.x = caretWidth_;

    Text::View view;
    // Starts from the shift of the last view, so the text stays still as long as the caret is in
    // sight.
    if (label.view()) view.shift = label.view()->shift;
    view.shift = follow(view.shift, caret, layout, Element::of(object()).size());
    if (!isSelected()) return view;

    Color faint = label.color();
    faint.a *= 0.3f;
    for (const TextLine& line : layout.lines())
        if (const Rect marked = markedIn(layout, line, shown.selectionBegin, shown.selectionEnd);
            marked.size.x > 0)
            view.bars.push_back({marked, faint});
    const double blinking = std::fmod(Clock::instance().seconds() - caretShownAt_, blink);
    // It stands between two letters, but within the rectangle.
    caret.position.x -= std::clamp(caret.position.x + view.shift.x, 0.0f, caretWidth_ / 2);
    // Visible in the first half of each period, so for half a second after a key or a press. A
    // read-only field shows its selection but no caret.
    if (!readOnly_ && blinking < blink / 2) view.bars.push_back({caret, label.color()});
    return view;
}

}  // namespace tessel
