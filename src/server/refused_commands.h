// What a client sent after another one had logged in. It is told so, and brings these commands again when it
// comes back; but the player may just as well close it. So they are kept here, and played the next time that
// any client asks for the whole state, as only then nobody plays on a state that they would change.
// Whichever way they come first, they count once.
#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "server/game_request.h"

namespace wrenholt {

class Players;

struct RefusedCommands {
    std::vector<SentCommand> commands;
    int64_t lastItemId = 0;  // of the objects that their client knew of

    // Nothing is kept for a stranger.
    static void keep(Players& players, const GameRequest& request);
    // Those of each of the player's sessions, the oldest first. From now on they count as played.
    static std::vector<RefusedCommands> take(Players& players, std::string_view farmID);
};

}  // namespace wrenholt
