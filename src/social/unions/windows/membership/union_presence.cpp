/*
 * Looks for the member's farm ID among the users of the union chat room; the player himself skips
 * that search.
 */
#include "social/unions/windows/membership/union_presence.h"

#include "platform/users/game_user.h"
#include "social/chat/chat_manager.h"

namespace wrenholt {

bool isUnionMemberOnline(const GameUser& member) {
    return member.isPlayer() ||
           std::ranges::count(ChatManager::instance().unionRoom().usersInRoom, member.farmID()) > 0;
}

}  // namespace wrenholt
