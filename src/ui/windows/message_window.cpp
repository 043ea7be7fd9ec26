/*
 * Shows one message in a layout that holds the buttons for all kinds of message.
 * initWindowResources() finds and wires them, and initBeforeShow() hides them all and brings back
 * those that the descriptor's type needs. An answer runs its action and closes the window; if the
 * window leaves the scene without one, the descriptor's unansweredAction runs instead. The
 * descriptor is kept in wndDescriptor_ for that purpose after the box has been filled.
 */
#include "ui/windows/message_window.h"

#include "core/resources/resource_paths.h"
#include "objects/model/item_meta.h"
#include "tessel/data/numbers.h"
#include "tessel/ui/pointer.h"

namespace wrenholt {

MessageWindow::MessageWindow()
    : UIWindow({.resourcePath = "windows/QZMessageWindow.json",
                .needForcedDisplay = true,
                .cacheable = false,
                .needPlaySoundClose = false,
                .canHideOnEsp = false}) {}

void MessageWindow::initWindowResources() {
    title_ = getTextField("TitleText");
    description_ = getTextField("DescriptionText");
    // The seven buttons share two handlers: the first of each kind goes to accept(), the second to
    // cancel(). The second price is therefore wired like a refusal, which matters to whoever
    // changes cancel().
    okay_ = setupButton("OkayButton", &MessageWindow::accept);
    warningAccept_ = setupButton("WarningAcceptButton", &MessageWindow::accept);
    warningCancel_ = setupButton("WarningCancelButton", &MessageWindow::cancel);
    askAccept_ = setupButton("AskAcceptButton", &MessageWindow::accept);
    askCancel_ = setupButton("AskCancelButton", &MessageWindow::cancel);
    firstCost_ = setupButton("FirstCostButton", &MessageWindow::accept);
    secondCost_ = setupButton("SecondCostButton", &MessageWindow::cancel);
    constexpr float secondsToRead = 3;
    // Only the buttons that agree to a warning or a question get this patience; OK, the prices and
    // the refusals go without.
    for (const auto& yes : {warningAccept_, askAccept_})
        yes->object().getOrAdd<tessel::SlowTaps>().patience = secondsToRead;
}

void MessageWindow::initBeforeShow() {
    // All are hidden first, so each case below only names what it shows, and a TEXT message is
    // left with none. A new button has to join this list.
    for (const auto& button :
         {okay_, warningAccept_, warningCancel_, askAccept_, askCancel_, firstCost_, secondCost_})
        button->setActive(false);
    wndDescriptor_ = parameters().get<MessageWindowDescriptor>("wndDescriptor");
    const MessageWindowDescriptor& message = wndDescriptor_;
    title_->setWrapAndFitText(message.titleText);
    description_->setWrapAndFitText(message.descriptionText);
    // Without a button, a click beside it is the way out.
    settings_.needCloseWindowOnShadowClick = message.type == MessageWindowType::TEXT;
    switch (message.type) {
        case MessageWindowType::TEXT:
            break;
        case MessageWindowType::WARNING:
            showButton(warningAccept_, message.button1Text);
            showButton(warningCancel_, message.button2Text);
            break;
        case MessageWindowType::ASK:
            showButton(askAccept_, message.button1Text);
            showButton(askCancel_, message.button2Text);
            break;
        case MessageWindowType::Confirmation:
            showButton(okay_, message.button1Text);
            break;
        case MessageWindowType::BuySelection:
            showPrice(firstCost_, message.button1Cost);
            showPrice(secondCost_, message.button2Cost);
            break;
    }
}

void MessageWindow::showButton(const Ref<IJXObject>& button, const std::string& label) {
    ButtonHelper::setupButtonLabel(button, label);
    button->setActive(true);
}

void MessageWindow::showPrice(const Ref<IJXObject>& button, const RewardItem& cost) {
    // A cost may come as a negative quantity: -50 is written as 50.
    showButton(button, tessel::numberText(std::abs(cost.requiredQuantity)));
    // Without meta there is no icon to look up, and the button keeps the picture it has.
    if (cost.meta)
        ButtonHelper::setupButtonImage(button, ResourcePaths::getItemBundleSpecificUrl(cost.meta->iconName));
}

// The action may ask for the next message, which comes in a box of its own.
void MessageWindow::answer(std::function<void()> action) {
    // This has to be cleared before closeWindow(), or onWindowRemoveFromScene() would take the
    // message for unanswered and run a second action.
    wndDescriptor_.unansweredAction = nullptr;
    if (action) action();
    closeWindow();
}

void MessageWindow::onWindowRemoveFromScene() {
    // The member is emptied before the action runs, so a further call finds nothing and the action
    // runs once at most. An empty one is skipped.
    if (const auto action = std::exchange(wndDescriptor_.unansweredAction, nullptr)) action();
}

}  // namespace wrenholt
