// The server never ticks a buff by itself: its effect ends with its second on both sides, and the client's
// "buff_tick" leads to the next state whenever the player is there again.

#include "core/commands/command.h"
#include "economy/buffs/buff_manager.h"
#include "server/state_writers.h"
#include "server/turn.h"

namespace wrenholt {

void addBuffsShare(StateWriters& writers) {
    writers.push_back({"premium_buff_data", savedBy<BuffManager>, {Command::GET_USER_DATA}, [](GameAction&) {
                           if (Turn::current().options().undisturbed)
                               BuffManager::instance().setBuffsEnabled(false);
                       }});
}

}  // namespace wrenholt
