/*
 * Makes one random chat call at a time and notes the chat's state as named counts. seeToChat
 * changes that state through the ChatManager singleton and noteChat reads it back from there, so
 * the two functions share nothing else.
 */
#include "core/startup/shortcuts.h"
#include "mix.h"
#include "platform/users/game_user.h"
#include "social/chat/chat_manager.h"
#include "social/chat/chat_report_base.h"

namespace wrenholt {
namespace {

void seeToChat(std::mt19937& random) {
    ChatManager& chat = ChatManager::instance();
    // The ids run from 101 to 108. A remainder of 1 gives 102, and case 1 then passes "102,102".
    const std::string somebody = std::to_string(101 + random() % 8);
    switch (random() % 4) {
        case 0:
            return chat.blockUser(somebody);
        case 1:
            return chat.unblockUsers(somebody + ",102");
        case 2:
            return chat.changeDefaultChatSettings(random() % 2 ? "German" : "French", "Meadow");
        default:
            return chat.reportUser({.userId = somebody, .reportType = ChatReportType::Spam});
    }
}

void noteChat(std::map<std::string, int64_t>& has) {
    const ChatManager& chat = ChatManager::instance();
    // Counted up instead of set, so an id listed twice shows as 2.
    for (const std::string& farmID : chat.blockedUsers())
        has["blocked " + farmID]++;
    has["talks in " + chat.generalRoomId()]++;
}

const Mix chatInMix(seeToChat, noteChat);

}  // namespace
}  // namespace wrenholt
