// Where the player talks and whom he doesn't want to hear. What is said passes through the chat's own server.

#include "core/commands/command.h"
#include "server/state_writers.h"
#include "social/chat/chat_manager.h"

namespace wrenholt {

void addChatShare(StateWriters& writers) {
    // After these he may have the chat for the first time, or another union's room.
    writers.push_back({"chat_manager_data",
                       savedBy<ChatManager>,
                       {Command::LEVEL_UP, Command::CREATE_UNION, Command::CONNECT_UNION, Command::LEAVE_UNION,
                        Command::UPDATE_UNION_INFO}});
}

}  // namespace wrenholt
