// Boxes with a text and a button or two:
//
//     MessageBoxUtil::showMessage(GameContext::text->get("storage_is_full"));
//     MessageBoxUtil::askAreYouSure(text, [this] { sell(); });
//
// A button closes the box after its action. Whatever is left out says "OK", "Yes", "No" or, as the title,
// "Message" or over a warning "Attention!", in the player's language. Several boxes stand one over the other.
#pragma once

#include <functional>
#include <string>

namespace wrenholt {

struct RewardItem;

struct MessageBoxUtil {
    using Action = std::function<void()>;

    static void showMessage(const std::string& descriptionText, const std::string& button1Text = {},
                            Action button1Action = {}, const std::string& titleText = {});
    // A choice of which the first one is right, and one in which something may be lost.
    static void showAsk(const std::string& descriptionText, const std::string& button1Text,
                        Action button1Action, const std::string& button2Text, Action button2Action = {});
    static void showWarning(const std::string& descriptionText, const std::string& button1Text,
                            Action button1Action, const std::string& button2Text, Action button2Action = {},
                            const std::string& titleText = {});
    static void askAreYouSure(const std::string& text, Action onOK, Action onNo = {},
                              const std::string& okText = {}, const std::string& noText = {},
                              const std::string& titleText = {});
    // Two ways to pay.
    static void showBuySelectionMessage(const std::string& descriptionText, const RewardItem& button1Cost,
                                        Action button1Action, const RewardItem& button2Cost,
                                        Action button2Action, const std::string& titleText = {});
    // Without any button.
    static void showText(const std::string& descriptionText);
};

}  // namespace wrenholt
