// What a client sent after another one had logged in. It is told so, and brings these commands again when it
// comes back; but the player may just as well close it. So they are kept here, and played the next time that
// any client asks for the whole state, as only then nobody plays on a state that they would change.
// Whichever way they come first, they count once.
#pragma once

#include <cstdint>
#include <deque>
#include <optional>
#include <string_view>

#include "server/game_request.h"

namespace wrenholt {

class Players;
class Session;

struct RefusedCommands {
    std::deque<SentCommand> commands;
    int64_t lastItemId;  // of the objects that their client knew of

    // From the session in which the player was last heard.
    static void keep(Players& players, const Session& session, const GameRequest& request);
    // Those of the oldest of the player's sessions that has any. From now on they count as played.
    static std::optional<RefusedCommands> take(Players& players, std::string_view farmID);
    // What is left of them.
    void putBack(Players& players) const;

    tessel::Json row;  // as they were kept
};

}  // namespace wrenholt
