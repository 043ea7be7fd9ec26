/*
 * Types three passages in turn, one character for each tick of a timer. A tick writes its
 * character and sets the timer for the next, until no text is left or the player skips; both end
 * in offerContinue(true), which swaps the buttons. The pending timer must be cleared before the
 * texts are reset or completed by other means.
 */
#include "guidance/tutorial/windows/letter_window.h"

#include "core/startup/shortcuts.h"
#include "core/time/timer_helper.h"

namespace wrenholt {
namespace {

// The text is UTF-8, and a cut must not fall inside a character. Further bytes look like 10xxxxxx:
// for "é" (C3 A9) from 0, A9 & C0 is 80, so the end is 2.
size_t endOfCharacter(const std::string& text, size_t start) {
    size_t end = start + 1;
    while (end < text.size() && (text[end] & 0xC0) == 0x80)
        end++;
    return end;
}

}  // namespace

void LetterWindow::initWindowResources() {
    passages_ = {{{getTextField("TextHeader"), localized("tutorArchieHeaderText")},
                  {getTextField("TextLetter"), localized("tutorArchieLetterText")},
                  {getTextField("TextSignature"), localized("tutorArchieSignatureText")}}};
    setupButton("ButtonContinue", &LetterWindow::onComplete, localized("btnContinue"));
    setupButton("ButtonSkip", &LetterWindow::onSkip, localized("btnSkip"));
}

void LetterWindow::initBeforeShow() {
    stopTyping();
    offerContinue(false);
    for (Passage& passage : passages_) {
        passage.typed = 0;
        passage.field->setText("");
    }
    typeNextCharacter();
}

void LetterWindow::typeNextCharacter() {
    const auto passage =
        std::ranges::find_if(passages_, [](const Passage& one) { return one.typed < one.text.size(); });
    if (passage == passages_.end()) return offerContinue(true);
    // The header is typed without the arrow; from the letter on it points at the skip button.
    if (passage != passages_.begin())
        pointArrow_.showOnToDisplayElement(getChild("ButtonSkip"), AlignPointArrow::Left);
    passage->typed = endOfCharacter(passage->text, passage->typed);
    passage->field->setText(passage->text.substr(0, passage->typed));
    timeoutID_ = TimerHelper::setTimeout(whileAlive(this, [this] { typeNextCharacter(); }), TYPING_SPEED);
}

void LetterWindow::stopTyping() {
    TimerHelper::clearTimeout(timeoutID_);
    pointArrow_.hide();
}

void LetterWindow::offerContinue(bool isTyped) {
    getChild("ButtonSkip")->setActive(!isTyped);
    getChild("ButtonContinue")->setActive(isTyped);
    getChild("buttonBack")->setActive(isTyped);
    // The arrow moves on only if it was up already: a skip during the header leaves it hidden.
    if (!isTyped || !pointArrow_.visible()) return;
    pointArrow_.hide();
    pointArrow_.showOnToDisplayElement(getChild("ButtonContinue"), AlignPointArrow::Left);
}

void LetterWindow::onSkip() {
    // A tick still pending would write a shortened passage over the full one, as the typed counts
    // stay where they were.
    TimerHelper::clearTimeout(timeoutID_);
    for (const Passage& passage : passages_)
        passage.field->setText(passage.text);
    offerContinue(true);
}

void LetterWindow::onComplete(IJXObject& button) {
    pointArrow_.hide();
    if (const auto goOn = parameters().get<std::function<void()>>("onComplete")) goOn();
    closeWindowHandler(button);
}

}  // namespace wrenholt
