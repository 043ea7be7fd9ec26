/*
 * Shows a text through a Text label on the same object, which turns into an input field on first
 * need. The text as written stays in text_, while the label may hold a shortened or reordered form
 * of it, so reading goes by text_ or the input field and not by the label. A new format restyles
 * the label and then shows the text again, because shortening and Persian lines are measured with
 * the label's style. LinesKeeper does the same when the width changes.
 */
#include "display/views/tessel_text_field_jx_object.h"

#include "core/localization/localization_manager.h"
#include "core/localization/utilities.h"
#include "core/startup/game_context.h"
#include "display/views/tessel_input_field.h"
#include "display/views/text_gradient.h"
#include "platform/login/api_manager.h"
#include "tessel/data/html_color.h"
#include "tessel/font/fonts.h"
#include "tessel/ui/effects.h"

namespace wrenholt {

using namespace tessel;

// Sets a Persian or a shortened text anew when its field has got another width.
class LinesKeeper final : public Component {
public:
    LinesKeeper() : Component(Steps::lateUpdate) {}
    std::shared_ptr<Component> copy() const override { return std::make_shared<LinesKeeper>(*this); }

private:
    void lateUpdate(float) override {
        const float width = Element::of(object()).width();
        auto& field = *object().get<TesselTextFieldJXObject>();
        // The width starts at 0, so the first update with a real width shows the text again. The
        // stored text is passed on, not the label's, which may already be cut or reordered.
        if (std::exchange(width_, width) != width) field.show(field.text());
    }

    float width_ = 0;
};

namespace {

// A string that can't be read as a colour gives a default Color.
Color colorOf(const std::string& html) {
    return readHtmlColor(html).value_or(Color());
}

// An outline or shadow without an offset counts as none, even if it has a colour.
bool isVisible(const EffectStyle& effect) {
    return effect.x != 0 || effect.y != 0;
}

// Markup is no part of TextFormat, so the caller hands it in. Ellipsis also truncates, as only
// Overflow lets a text run out at the bottom.
TextStyle styleOf(const TextFormat& format, bool markup) {
    return {
        .font = format.font.empty() ? nullptr : &Fonts::instance().find(format.font),
        .size = static_cast<float>(format.size),
        .style = format.style,
        .align = format.align,
        .markup = markup,
        .characterSpacing = format.characterSpacing,
        .wordSpacing = format.wordSpacing,
        .lineSpacing = format.lineSpacing,
        .paragraphSpacing = format.paragraphSpacing,
        .wrap = format.horizontalWrapMode == HorWrapMode::Wrap,
        .truncate = format.verticalWrapMode != VerWrapMode::Overflow,
        .bestFit = format.resizeTextForBestFit,
        .leastSize = format.resizeTextMinSize,
        .greatestSize = format.resizeTextMaxSize,
    };
}

bool isJapanese() {
    const ApiManager* api = GameContext::apiManager;
    return (GameContext::text && GameContext::text->isJapaneseLanguage()) ||
           (api && api->platform && api->isJapanNetwork());
}

Vec2 boxOf(const Text& label) {
    const Element& element = Element::of(label.object());
    return {element.width(), element.height()};
}

// As much of the text as there is room for, with "…" for the rest.
std::string shortened(std::string text, const Text& label) {
    TextStyle style = label.style();
    // With truncation on, the layout would measure the text already cut, and too long a text could
    // seem to fit.
    style.truncate = false;
    const Vec2 box = boxOf(label);
    const auto fits = [&](const std::string& part) {
        return glm::all(glm::lessThanEqual(TextLayout(part, style, box).size(), box + 0.01f));
    };
    if (fits(text)) return text;
    while (!text.empty()) {
        // UTF-8 letters may have several bytes, and those after the first look like 10xxxxxx. From
        // "aé" (61 C3 A9) the first round takes A9 and tests nothing, as half a letter is left;
        // the second takes C3 and tests "a…".
        const bool isWithinLetter = (text.back() & 0xC0) == 0x80;
        // A mark at the end goes as a whole: "<b>Hi</b>" becomes "<b>Hi" in one step. If nothing
        // fits, the loop runs until the text is empty and "…" alone remains.
        const size_t mark = style.markup && text.back() == '>' ? text.rfind('<') : text.npos;
        text.resize(std::min(mark, text.size() - 1));
        if (!isWithinLetter && fits(text + "…")) break;
    }
    return text + "…";
}

}  // namespace

// The label and the input field are not taken over, since they belong to the other's object. They
// stay null until added() looks them up on the new one.
TesselTextFieldJXObject::TesselTextFieldJXObject(const TesselTextFieldJXObject& other)
    : TesselUIJXObject(other),
      textFormat_(other.textFormat_),
      text_(other.text_),
      notTranslate_(other.notTranslate_) {}

void TesselTextFieldJXObject::added() {
    TesselUIJXObject::added();
    label_ = object().get<Text>();
    field_ = object().get<TesselInputField>();
    // A label that is already there keeps its look; only one made here gets the format. The other
    // methods use label_ without a check, so they need added() to have run.
    if (label_) return;
    label_ = &object().add<Text>();
    label_->setPointerTarget(false);
    applyFormat();
}

// ---- Look ----

void TesselTextFieldJXObject::setTextFormat(const TextFormat& format) {
    if (format == textFormat_) return;
    textFormat_ = format;
    applyFormat();
    show(text());
}

void TesselTextFieldJXObject::setColor(std::string_view htmlColor) {
    // The change is made in a copy, because setTextFormat() compares with textFormat_ and would
    // take a format changed in place for an equal one.
    TextFormat format = textFormat_;
    format.color = htmlColor;
    setTextFormat(format);
}

void TesselTextFieldJXObject::setOutlineColor(std::string_view htmlColor) {
    TextFormat format = textFormat_;
    format.outline.color = htmlColor;
    setTextFormat(format);
}

void TesselTextFieldJXObject::applyFormat() {
    // The label's markup setting is kept, or a new colour would turn marks on again in an input
    // field.
    label_->setStyle(styleOf(textFormat_, label_->style().markup));
    label_->setColor(colorOf(textFormat_.color));
    addEffects();
}

// Made anew each time, because their order counts: an outline is no part of the gradient.
void TesselTextFieldJXObject::addEffects() {
    // This takes away each MeshEffect of the object, even one that was added elsewhere.
    while (auto* effect = object().get<MeshEffect>())
        object().remove(*effect);

    const auto& [type, offset, startColor, endColor] = textFormat_.gradient;
    if (!startColor.empty() && !endColor.empty())
        object().add<TextGradient>(type, offset, colorOf(startColor), colorOf(endColor));
    if (const EffectStyle& outline = textFormat_.outline; isVisible(outline))
        object().add<Outline>(Vec2(outline.x, outline.y), colorOf(outline.color));
    if (const EffectStyle& shadow = textFormat_.shadow; isVisible(shadow))
        object().add<Shadow>(Vec2(shadow.x, shadow.y), colorOf(shadow.color));
}

Vec3 TesselTextFieldJXObject::boundsMaxSize() const {
    return {label_->preferredWidth(), label_->preferredHeight(), 0};
}

// ---- Text ----

std::string TesselTextFieldJXObject::text() const {
    // What the player types is only in the input field, so text_ may be behind while input is on.
    return input() ? field_->text() : text_;
}

void TesselTextFieldJXObject::setText(std::string_view text) {
    if (text != this->text()) show(std::string(text));
}

void TesselTextFieldJXObject::setWrapAndFitText(std::string_view text) {
    if (isJapanese()) {
        // The wrapping stays in the format for later texts too.
        TextFormat format = textFormat_;
        format.horizontalWrapMode = HorWrapMode::Wrap;
        setTextFormat(format);
    }
    setText(text);
}

void TesselTextFieldJXObject::setPreferredFontSize(std::string_view text) {
    if (!isJapanese()) return setText(text);
    if (text.empty()) return;
    TextStyle style = label_->style();
    // Wrapping is turned on for the measuring only; the format changes in nothing but its size,
    // and the text is not written.
    style.wrap = true;
    TextFormat format = textFormat_;
    format.size = static_cast<int>(std::lround(TextLayout(text, style, boxOf(*label_)).fontSize()));
    setTextFormat(format);
}

void TesselTextFieldJXObject::setNotTranslate(bool notTranslate) {
    notTranslate_ = notTranslate;
    show(text());
}

void TesselTextFieldJXObject::show(std::string text) {
    text_ = std::move(text);
    // An input field gets the text as typed, neither shortened nor reordered.
    if (input()) return field_->setText(text_);
    // In Persian, numbers have digits of their own.
    const bool persian =
        Utilities::HasRtl(text_) || (GameContext::text && GameContext::text->isPersianLanguage());
    const bool isReordered = persian && !notTranslate_;
    const bool isShortened = textFormat_.verticalWrapMode == VerWrapMode::Ellipsis;
    if (!isReordered && !isShortened) return label_->setText(text_);
    object().getOrAdd<LinesKeeper>();
    // Shortening comes first, because it cuts letters from the end of the text as typed, and
    // reordering may move that end elsewhere.
    const std::string shown = isShortened ? shortened(text_, *label_) : text_;
    label_->setText(isReordered ? Utilities::PersianLines(shown, *label_) : shown);
}

// ---- For the player to write in ----

TesselInputField& TesselTextFieldJXObject::field() {
    if (field_) return *field_;
    TextStyle style = label_->style();
    // Without markup, a "<" that the player types is shown as such. The label also has to take the
    // pointer now, which added() had turned off.
    style.markup = false;
    label_->setStyle(style);
    label_->setPointerTarget(true);
    field_ = &object().add<TesselInputField>();
    field_->setText(text_);
    return *field_;
}

bool TesselTextFieldJXObject::input() const {
    return field_ && field_->interactable();
}

void TesselTextFieldJXObject::setInput(bool enabled) {
    // The text is read before the switch. Once input is off, text() returns text_, and what the
    // player had typed would be lost.
    std::string text = this->text();
    field().setInteractable(enabled);
    show(std::move(text));
}

bool TesselTextFieldJXObject::readOnly() const {
    return field_ && field_->readOnly();
}
void TesselTextFieldJXObject::setReadOnly(bool readOnly) {
    field().setReadOnly(readOnly);
}

int TesselTextFieldJXObject::characterLimit() const {
    return field_ ? static_cast<int>(field_->characterLimit()) : 0;
}
void TesselTextFieldJXObject::setCharacterLimit(int limit) {
    // A negative limit becomes 0, or the cast to size_t would turn -1 into a huge one.
    field().setCharacterLimit(static_cast<size_t>(std::max(limit, 0)));
}

void TesselTextFieldJXObject::select() {
    field().select();
}

}  // namespace wrenholt
