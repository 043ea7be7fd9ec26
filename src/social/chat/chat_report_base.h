// What somebody has to say against a user of the chat.
// TODO(social/chat): everything but what the developer console asks
#pragma once

#include <string>

namespace wrenholt {

enum class ChatReportType {
    None = 0,
    Spam = 1,
    IndecentBehavior = 2,
    OffensiveLanguage = 4,
    SeriousViolation = 8,
    Moderation = 16
};

struct ChatReportBase {
    std::string userId;  // the farm id of whom it is about
    std::string roomId;
    ChatReportType reportType = ChatReportType::None;

    std::string messages() const { return {}; }
};

}  // namespace wrenholt
