// When something happens in a player's game. This is the one place that decides it:
//
//     session.gameTime = GameTime::follow(session.gameTime, request, lastCommand);
//
// A client's clock can't be set while the client runs, but it may have been wrong from the start, by seconds
// or by years. So only what goes by on it counts: a login is now, by the ServerTime, and each command comes
// as long after it as it did on the client.
//
// Nobody plays tomorrow, nor the days that he was away. What has waited on its way keeps its time, but of a
// long silence only a quarter of an hour at each end can have been played, and nobody goes back behind what
// he was heard to do. The server's time may leap, when its machine's clock is put right. Whoever is left
// behind by more than that reads his whole state anew, which brings him to now.
#pragma once

#include <cstdint>
#include <optional>

namespace wrenholt {

struct GameRequest;

// In milliseconds. A session keeps it from its login on.
struct GameTime {
    // So far a game is behind the server at its login. Else all that comes after a login which was slow on
    // its way would come from the future. What comes a moment early has as long to wait for.
    static constexpr int64_t delay = 10'000;

    int64_t clientLead = 0;  // of the client's clock before the time of the game
    int64_t heardAt = 0;     // the last request, in whichever of his sessions
    int64_t date = 0;        // of the login, by the calendar. It stays the season of that day

    // Turns the times of the request, which are the client's, into those of his game. The last command is 0
    // for whoever has never played.
    static GameTime follow(std::optional<GameTime> known, GameRequest& request, int64_t lastCommand);
};

}  // namespace wrenholt
