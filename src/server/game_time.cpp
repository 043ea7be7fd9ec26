#include "server/game_time.h"

#include "core/commands/command.h"
#include "server/game_request.h"

namespace wrenholt {
namespace {

// A client gives up a server that doesn't answer much sooner. Only a tutorial's step may take longer.
constexpr int64_t mostBelated = 15 * 60'000;

struct Limits {
    int64_t lastCommand, heardAt, now;

    int64_t hold(int64_t time) const {
        const int64_t soonAfter = lastCommand + mostBelated, shortlyBefore = now - mostBelated;
        if (time > soonAfter && time < shortlyBefore)
            time = time - soonAfter < shortlyBefore - time ? soonAfter : shortlyBefore;
        const int64_t earliest = std::max(lastCommand, heardAt - mostBelated);
        return std::clamp(time, std::min(earliest, now), now);
    }
};

// Whoever comes back at once goes on where he was.
GameTime ofLogin(const GameRequest& request, int64_t lastCommand) {
    int64_t time = lastCommand;
    if (request.progress.isBelieved)
        time = std::max(request.progress.latest, time);
    else if (!request.asItStands)
        time = std::max(request.progress.latest - GameTime::delay, time);
    return {request.time - time, request.progress.latest, request.progress.date};
}

}  // namespace

GameTime GameTime::follow(std::optional<GameTime> known, GameRequest& request, int64_t lastCommand) {
    GameTime time = known ? *known : ofLogin(request, lastCommand);
    const int64_t now = request.progress.latest;
    // Whoever begins with a new session has nothing that waited on its way.
    const Limits limits{lastCommand, known ? known->heardAt : now, now};
    const auto translate = [&](int64_t& told) {
        const int64_t inGame = told - time.clientLead;
        told = request.progress.isBelieved ? inGame : limits.hold(inGame);
        request.progress.isHeld |= told != inGame;
    };
    for (SentCommand& command : request.batch) {
        translate(command.time);
        lastCommand = std::max(lastCommand, command.time);
    }
    if (request.command() == Command::GET_USER_DATA) {
        time = ofLogin(request, lastCommand);
        request.time = request.waiting->time = request.time - time.clientLead;
        return time;
    }
    request.progress.isLeftBehind =
        !request.progress.isBelieved && request.time - time.clientLead < now - mostBelated;
    translate(request.time);
    if (request.waiting) translate(request.waiting->time);
    time.heardAt = now;
    return time;
}

}  // namespace wrenholt
