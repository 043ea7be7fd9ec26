#include "social/unions/membership/union_presence.h"

#include "platform/users/game_user.h"

namespace wrenholt {

bool isUnionMemberOnline(const GameUser& member) {
    // TODO(social/chat): or is among the usersInRoom of ChatManager's unionRoom
    return member.isPlayer();
}

}  // namespace wrenholt
