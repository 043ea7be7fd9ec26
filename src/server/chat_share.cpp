// Where the player talks and whom he doesn't want to hear. What is said passes through the chat's own server.

#include "core/commands/command.h"
#include "server/state_writers.h"
#include "social/chat/chat_manager.h"

namespace wrenholt {

void addChatShare(StateWriters& writers) {
    writers.push_back(
        {"chat_manager_data", savedBy<ChatManager>, {Command::LEVEL_UP}});  // it may open the chat
}

}  // namespace wrenholt
