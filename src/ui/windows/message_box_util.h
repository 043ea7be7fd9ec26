// Boxes with a text and a button or two.
// TODO(ui/windows): show them. Until then the first button is pressed after a while.
#pragma once

#include <functional>
#include <string>

namespace wrenholt {

struct MessageBoxUtil {
    // Without an action the button only closes the box.
    static void showMessage(const std::string& descriptionText, const std::string& button1Text,
                            std::function<void()> button1Action, const std::string& titleText);
    static void showAsk(const std::string& descriptionText, const std::string& button1Text,
                        std::function<void()> button1Action, const std::string& button2Text,
                        std::function<void()> button2Action);
};

}  // namespace wrenholt
