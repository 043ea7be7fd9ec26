#include "core/commands/game_actions.h"

namespace wrenholt {

void addPaymentsCommands(GameActions& commands) {
    commands.add(Command::REFRESH_GAME_BALANCE,
                 {.needServerSyncRequest = true, .isAllowedOnFriendFarm = true, .timeoutProgress = 1500});
}

}  // namespace wrenholt
