// What a client sends to the game server, read from its form, and how far the server has come with it.
#pragma once

#include <cstdint>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "core/data/url_variables.h"
#include "server/client_time.h"

namespace tessel {
struct HttpRequest;
}

namespace wrenholt {

// Times are in milliseconds since 1970: by the client's clock, until GameTime turns them into those of the
// game.
struct SentCommand {
    URLVariables variables;
    int64_t time;

    const std::string& name() const { return variables["command"]; }
    // Else the client gives it up when its request fails.
    bool isSentAgain() const;
};

// How far the server has come with a request. One with very many commands takes several turns.
struct RequestProgress {
    // The first turn finds out when it all happens in the player's game
    bool isDated = false;       // the times of the request are those of the game
    int64_t latest = 0;         // the ServerTime. Nothing in it is later
    int64_t date = 0;           // what the calendar shows meanwhile, which may be another day
    bool isBelieved = false;    // whatever it tells of the time, as in tests and plays
    bool isHeld = false;        // some of its times could not be believed
    bool isLeftBehind = false;  // the ServerTime has leapt since his login

    // What each turn leaves to the next one
    std::optional<int64_t> lastKnownItem = {};  // of a belated request
    bool hasOverruled = false;
};

struct GameRequest {
    explicit GameRequest(const tessel::HttpRequest& request);

    int64_t time;
    bool isClientTime;                       // else it has told none, and that is the system's
    MachineTime arrival;                     // as the server's machine showed it,
    std::optional<MachineTime> toldArrival;  // or as a play wants it
    bool asItStands;                         // nothing new is dealt with a login or a save
    std::string host;                        // this server, as the client calls it
    std::string farmID, authKey, sessionKey;
    std::vector<SentCommand> batch;            // what the player has done since the last answer, in its order
    std::optional<SentCommand> waiting;        // comes after them; the client waits for its answer
    std::set<std::string, std::less<>> names;  // of all these commands
    std::string lookUp;                        // a question that is no command,
    URLVariables question = {};                // with its variables

    RequestProgress progress = {};

    // The name of the one that waits. Empty without one.
    std::string command() const { return waiting ? waiting->name() : ""; }
    // Whether one of this name is among them.
    bool has(std::string_view name) const { return names.contains(name); }
};

}  // namespace wrenholt
