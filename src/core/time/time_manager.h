// The game server's clock, as its answers tell it, and the way from its time to the client's:
//
//     const int64_t ends = TimeManager::instance().toClientTime(data["end_time"].asLong());
//
// Servers tell times in seconds; the client's are milliseconds, as Clock::instance().utc() gives them.
//
// An answer's "server_time" is taken for the moment at which it arrives, unless its "client_time" tells what
// the client's clock showed then. With that, deadlines are the same on both sides however slow the way is.
#pragma once

#include <cstdint>
#include <optional>

#include "core/startup/singleton.h"

namespace wrenholt {

class GameAction;

class TimeManager : public Singleton<TimeManager> {
public:
    static constexpr double DAYS_SECONDS = 86400;
    static constexpr double WEEKS_SECONDS = 604800;

    void loadState(const GameAction& action);
    // All managers have read it.
    void endAnswer() { toldAt_.reset(); }

    // Without a client's time, now.
    int64_t currentServerTimeInMilliseconds(std::optional<int64_t> clientTime = {}) const;
    int64_t currentServerTimeInSeconds(std::optional<int64_t> clientTime = {}) const;
    // The server's second that rules go by. A command has the same one on both sides.
    int64_t gameTime() const { return currentServerTimeInSeconds(); }
    // True on the server. Between two commands no frame goes by there, so what goes by gameTime() is looked
    // up when somebody asks.
    bool goesByCommands = false;
    // -1 for a time below 1, which means none.
    int64_t toClientTime(int64_t serverSeconds) const;
    // What is left now of a span that the answer which is being read tells. One that ran out on the way ends
    // in the next frame; below 1 stays as it is.
    int64_t leftOf(int64_t toldMilliseconds) const;

private:
    std::optional<int64_t> toldAt_;
    int64_t clientServerTimeDiffMilliseconds_ = 0;
};

}  // namespace wrenholt
