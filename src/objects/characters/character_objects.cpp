// The classes of all who walk about, and their commands.

#include "core/commands/game_actions.h"
#include "objects/characters/game_avatar_base.h"
#include "objects/model/object_manager.h"

namespace wrenholt {
namespace {

// Only for the avatar: no server hears of it.
class AvatarMove final : public GameAction {
    bool shouldSkipRequest() const override { return true; }
};

}  // namespace

void addCharacterObjects(ObjectManager& kinds) {
    kinds.add<MobileObjectBase>("MobileObjectBase");
    kinds.add<CharacterObjectBase>("CharacterObjectBase");
    kinds.add<GameAvatarBase>("GameAvatarBase");
}

void addCharacterCommands(GameActions& commands) {
    commands.add<AvatarMove>(Command::AVATAR_MOVE, {.isAllowedOnFriendFarm = true});
}

}  // namespace wrenholt
