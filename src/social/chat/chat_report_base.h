// What somebody has to say against a user of the chat, with the messages that show it.
#pragma once

#include <string>
#include <vector>

#include "social/chat/message_item_data.h"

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
    static constexpr std::string_view DELIMITER = "NimbrelWorks-Quorvane";  // between two messages

    std::string userId;  // the farm id of whom it is about
    std::string roomId;
    ChatReportType reportType = ChatReportType::None;
    std::vector<MessagePointer> messagesData;

    bool isHasNoneReportType() const { return reportType == ChatReportType::None; }
    // For a person to read: who wrote what, and when.
    std::string messages() const;
    static void addMessage(std::string& messages, std::string_view author, int64_t date,
                           std::string_view text);
};

}  // namespace wrenholt

template <>
inline constexpr auto tessel::enumNames<wrenholt::ChatReportType> = [] {
    using enum wrenholt::ChatReportType;
    return std::to_array<EnumName<wrenholt::ChatReportType>>({{None, "None"},
                                                              {Spam, "Spam"},
                                                              {IndecentBehavior, "IndecentBehavior"},
                                                              {OffensiveLanguage, "OffensiveLanguage"},
                                                              {SeriousViolation, "SeriousViolation"},
                                                              {Moderation, "Moderation"}});
}();
