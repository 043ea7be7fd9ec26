#include "server/game_time.h"

#include "core/commands/command.h"
#include "server/game_request.h"

namespace wrenholt {
namespace {

// So far a game is behind the machine's clock. Else all that comes after a login which was slow on its way
// would come from the future.
constexpr int64_t delay = 10'000;

// A client gives up a server that doesn't answer much sooner. Only a tutorial's step may take longer.
constexpr int64_t mostBelated = 15 * 60'000;

struct Limits {
    int64_t lastCommand, heardAt;
    int64_t now;     // by what has gone by since the login
    int64_t latest;  // the machine may have been started anew since, and know only its clock

    int64_t hold(int64_t time) const {
        const int64_t soonAfter = lastCommand + mostBelated, shortlyBefore = now - mostBelated;
        if (time > soonAfter && time < shortlyBefore)
            time = time - soonAfter < shortlyBefore - time ? soonAfter : shortlyBefore;
        const int64_t earliest = std::max(lastCommand, heardAt - mostBelated);
        return std::clamp(time, std::min(earliest, latest), latest);
    }
};

}  // namespace

// Whoever comes back at once goes on where he was.
GameTime GameTime::ofLogin(int64_t clientTime, const MachineTime& machine, int64_t lastCommand) {
    const int64_t behind = machine.utc - delay;
    const int64_t now = lastCommand > behind && lastCommand <= machine.utc ? lastCommand : behind;
    return {clientTime - now, machine.utc - machine.sinceStart, machine.utc};
}

GameTime GameTime::follow(std::optional<GameTime> known, GameRequest& request, const MachineTime& machine,
                          int64_t lastCommand) {
    GameTime time = known ? *known : ofLogin(request.time, machine, lastCommand);
    const int64_t now = time.machineStart + machine.sinceStart;
    const Limits limits{lastCommand, known ? known->heardAt : 0, now, std::max(machine.utc, now)};
    request.latest = limits.latest;
    const auto translate = [&](int64_t& told) {
        const int64_t inGame = told - time.clientLead;
        told = limits.hold(inGame);
        request.isHeld |= told != inGame;
    };
    for (SentCommand& command : request.batch)
        translate(command.time);

    if (request.command() == Command::GET_USER_DATA) {
        if (!request.batch.empty()) lastCommand = std::max(lastCommand, request.batch.back().time);
        time = ofLogin(request.time, machine, lastCommand);
        request.time = request.waiting->time = request.time - time.clientLead;
        return time;
    }
    translate(request.time);
    if (request.waiting) translate(request.waiting->time);
    time.heardAt = now;
    return time;
}

}  // namespace wrenholt
