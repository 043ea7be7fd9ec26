#include "ui/windows/message_window.h"

#include "core/resources/resource_paths.h"
#include "objects/model/item_meta.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

MessageWindow::MessageWindow()
    : UIWindow({.resourcePath = "windows/QZMessageWindow.json",
                .needForcedDisplay = true,
                .cacheable = false,
                .needPlaySoundClose = false}) {}

void MessageWindow::initWindowResources() {
    title_ = getTextField("TitleText");
    description_ = getTextField("DescriptionText");
    okay_ = setupButton("OkayButton", &MessageWindow::accept);
    warningAccept_ = setupButton("WarningAcceptButton", &MessageWindow::accept);
    warningCancel_ = setupButton("WarningCancelButton", &MessageWindow::cancel);
    askAccept_ = setupButton("AskAcceptButton", &MessageWindow::accept);
    askCancel_ = setupButton("AskCancelButton", &MessageWindow::cancel);
    firstCost_ = setupButton("FirstCostButton", &MessageWindow::accept);
    secondCost_ = setupButton("SecondCostButton", &MessageWindow::cancel);
}

void MessageWindow::initBeforeShow() {
    for (const auto& button :
         {okay_, warningAccept_, warningCancel_, askAccept_, askCancel_, firstCost_, secondCost_})
        button->setActive(false);
    wndDescriptor_ = parameters().get<MessageWindowDescriptor>("wndDescriptor");
    const auto& [type, title, description, label1, action1, label2, action2, cost1, cost2] = wndDescriptor_;
    title_->setWrapAndFitText(title);
    description_->setWrapAndFitText(description);
    switch (type) {
        case MessageWindowType::TEXT:
            break;
        case MessageWindowType::WARNING:
            showButton(warningAccept_, label1);
            showButton(warningCancel_, label2);
            break;
        case MessageWindowType::ASK:
            showButton(askAccept_, label1);
            showButton(askCancel_, label2);
            break;
        case MessageWindowType::Confirmation:
            showButton(okay_, label1);
            break;
        case MessageWindowType::BuySelection:
            showPrice(firstCost_, cost1);
            showPrice(secondCost_, cost2);
            break;
    }
}

void MessageWindow::showButton(const Ref<IJXObject>& button, const std::string& label) {
    ButtonHelper::setupButtonLabel(button, label);
    button->setActive(true);
}

void MessageWindow::showPrice(const Ref<IJXObject>& button, const RewardItem& cost) {
    showButton(button, tessel::numberText(std::abs(cost.requiredQuantity)));
    if (cost.meta)
        ButtonHelper::setupButtonImage(button, ResourcePaths::getItemBundleSpecificUrl(cost.meta->iconName));
}

// The action may ask for the next message, which comes in a box of its own.
void MessageWindow::answer(std::function<void()> action) {
    if (action) action();
    closeWindow();
}

}  // namespace wrenholt
