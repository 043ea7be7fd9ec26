/*
 * Fills in a MessageWindowDescriptor for each kind of box and opens the message window with it.
 * The public methods choose the type and the texts of the buttons, and show() adds a title where
 * none was given. Texts are looked up in steps, from the caller's own to the player's language to
 * what is built in, so a box can be shown before the localization has loaded. The actions travel
 * in the descriptor and are not called here.
 */
#include "ui/windows/message_box_util.h"

#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "ui/windows/message_window_descriptor.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// Before the player's texts are there, only what is built in can be said.
std::string firstOf(const std::string& text, const char* key, const std::string& builtIn) {
    // With an empty text and the key "btnNo", the player's word for it is taken, and if that is
    // empty too, the built-in one.
    if (!text.empty()) return text;
    const std::string& usual = GameContext::text->get(key);
    return usual.empty() ? builtIn : usual;
}
std::string okay(const std::string& text) {
    return firstOf(text, "btnOk", GameContext::text->getBtnOkText());
}

// Only where something may be lost the player is called to attention: most messages bring good news.
std::string usualTitle(MessageWindowType type) {
    // The text is checked first, because a warning without it would have no proper title; it then
    // gets the same one as other messages.
    const bool isWarning =
        type == MessageWindowType::WARNING && !GameContext::text->get("uiNotification").empty();
    return isWarning ? localized("uiNotification", '!') : GameContext::text->getMessageString();
}

void show(MessageWindowDescriptor message) {
    if (message.titleText.empty()) message.titleText = usualTitle(message.type);
    // MessageWindow reads its parameter under this same key and as this same type, so both places
    // have to change together.
    WindowProvider::showWindow(Windows::MessageWindow, {{"wndDescriptor", std::move(message)}});
}

}  // namespace

void MessageBoxUtil::showMessage(const std::string& descriptionText, const std::string& button1Text,
                                 Action button1Action, const std::string& titleText) {
    show({.type = MessageWindowType::Confirmation,
          .titleText = titleText,
          .descriptionText = descriptionText,
          .button1Text = okay(button1Text),
          .button1Action = std::move(button1Action)});
}

void MessageBoxUtil::showAsk(const std::string& descriptionText, const std::string& button1Text,
                             Action button1Action, const std::string& button2Text, Action button2Action) {
    // No title is passed, so show() puts in the usual one. The second button's text goes through
    // as it is, without a word to stand in for an empty one.
    show({.type = MessageWindowType::ASK,
          .descriptionText = descriptionText,
          .button1Text = okay(button1Text),
          .button1Action = std::move(button1Action),
          .button2Text = button2Text,
          .button2Action = std::move(button2Action)});
}

void MessageBoxUtil::showWarning(const std::string& descriptionText, const std::string& button1Text,
                                 Action button1Action, const std::string& button2Text, Action button2Action,
                                 const std::string& titleText) {
    // Here too only the first button has a text to fall back on; askAreYouSure() brings its own
    // for both.
    show({.type = MessageWindowType::WARNING,
          .titleText = titleText,
          .descriptionText = descriptionText,
          .button1Text = okay(button1Text),
          .button1Action = std::move(button1Action),
          .button2Text = button2Text,
          .button2Action = std::move(button2Action)});
}

void MessageBoxUtil::askAreYouSure(const std::string& text, Action onOK, Action onNo,
                                   const std::string& okText, const std::string& noText,
                                   const std::string& titleText) {
    // The words are settled before showWarning() sees them. Left to it, an empty okText would
    // become "OK" by way of okay(); as it is, "Yes" arrives there filled in and stays.
    showWarning(text, firstOf(okText, "btnYes", GameContext::text->getBtnOkText()), std::move(onOK),
                firstOf(noText, "btnNo", GameContext::text->getBtnNoText()), std::move(onNo), titleText);
}

void MessageBoxUtil::showBuySelectionMessage(const std::string& descriptionText,
                                             const RewardItem& button1Cost, Action button1Action,
                                             const RewardItem& button2Cost, Action button2Action,
                                             const std::string& titleText) {
    // The buttons get no texts, since the window writes the prices on them. The descriptor carries
    // both costs, and the action of each belongs to the cost with the same number.
    show({.type = MessageWindowType::BuySelection,
          .titleText = titleText,
          .descriptionText = descriptionText,
          .button1Action = std::move(button1Action),
          .button2Action = std::move(button2Action),
          .button1Cost = button1Cost,
          .button2Cost = button2Cost});
}

void MessageBoxUtil::showText(const std::string& descriptionText) {
    // No action is given either: the window lets a click beside the box close it.
    show({.type = MessageWindowType::TEXT, .descriptionText = descriptionText});
}

}  // namespace wrenholt
