// When something happens in a player's game. This is the one place that decides it:
//
//     session.gameTime = GameTime::follow(session.gameTime, request, machine, lastCommand);
//
// A client's clock can't be set while the client runs, but it may have been wrong from the start, by seconds
// or by years. So only what goes by on it counts. A login is now, by the clock of the server's machine, and
// each command comes as long after it as it did on the client. That clock may be set meanwhile, too, so
// nobody looks at it again before the next login: until then the machine tells how much time has gone by.
//
// Nobody plays tomorrow, nor the days that he was away. What has waited on its way keeps its time, but of a
// long silence only a quarter of an hour at each end can have been played, and nobody goes back behind what
// he was heard to do.
#pragma once

#include <cstdint>
#include <optional>

namespace wrenholt {

struct GameRequest;
struct MachineTime;

// In milliseconds. A session keeps it from its login on.
struct GameTime {
    int64_t clientLead = 0;    // of the client's clock before the time of the game
    int64_t machineStart = 0;  // when the server's machine was started, by its clock at the login
    int64_t heardAt = 0;       // the last request

    // Turns the times of the request, which are the client's, into those of his game. The last command is 0
    // for whoever has never played.
    static GameTime follow(std::optional<GameTime> known, GameRequest& request, const MachineTime& machine,
                           int64_t lastCommand);

private:
    static GameTime ofLogin(int64_t clientTime, const MachineTime& machine, int64_t lastCommand);
};

}  // namespace wrenholt
