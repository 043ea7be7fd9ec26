// The server keeps the group's present until it is taken. It hands out none by itself: whoever runs it puts
// one into a player's state.

#include "economy/gifts/group_link_manager.h"
#include "server/state_writers.h"

namespace wrenholt {

void addGiftsShare(StateWriters& writers) {
    writers.push_back({"group_bonus_data", savedBy<GroupLinkManager>});
}

}  // namespace wrenholt
