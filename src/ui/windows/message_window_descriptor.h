// What a message box says and offers. The window takes it under "wndDescriptor"; MessageBoxUtil writes it.
#pragma once

#include <functional>
#include <string>

#include "economy/rewards/reward_item.h"

namespace wrenholt {

enum class MessageWindowType {
    TEXT,          // no button: it is closed by whoever opened it
    WARNING,       // something may be lost
    ASK,           // either is fine
    Confirmation,  // one button
    BuySelection   // two prices to choose from
};

struct MessageWindowDescriptor {
    MessageWindowType type = MessageWindowType::TEXT;
    std::string titleText;
    std::string descriptionText;
    std::string button1Text = {};
    std::function<void()> button1Action = {};
    std::string button2Text = {};
    std::function<void()> button2Action = {};
    RewardItem button1Cost = {};
    RewardItem button2Cost = {};
    std::function<void()> unansweredAction = {};  // it has gone without a click on either button
};

}  // namespace wrenholt
