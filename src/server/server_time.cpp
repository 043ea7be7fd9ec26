#include "server/server_time.h"

#include "server/players.h"

namespace wrenholt {

using tessel::Json;

namespace {

constexpr int64_t day = 24 * 3'600'000;
// The year in which this was written. A clock that shows less knows nothing.
constexpr int64_t earliest = 1'767'225'600'000;
constexpr int64_t longestAbsence = 30;  // in days. Who comes after a longer one finds things as he left them

// On the first use, time goes on from whoever has played last.
ServerTime keptTime(Players& players, const MachineTime& machine) {
    for (const Json& row : players.run("SELECT * FROM server_time")) {
        ServerTime time{row["now"].asLong(),
                        {.sinceStart = row["since_start"].asLong(), .start = row["machine_start"].asText()},
                        {}};
        for (const Json& days : Json::parse(row["days_ahead"].asText()))
            time.daysAhead.push_back(days.asLong());
        return time;
    }
    const Json last =
        players.run("SELECT coalesce(max(saved_at), 0) AS time FROM players WHERE state != ''")[0];
    return {last["time"].asLong() * 1000, machine};
}

}  // namespace

void ServerTime::follow(const MachineTime& machine) {
    if (machine.start != shown.start) shown = machine;
    const int64_t clock = std::max(machine.utc, earliest);
    // Requests may overtake each other.
    const int64_t least = now + std::max<int64_t>(machine.sinceStart - shown.sinceStart, 0);
    const int64_t daysBehind = std::max<int64_t>((least - clock) / day, 0);
    const auto known = std::ranges::lower_bound(daysAhead, daysBehind);
    const bool fits = known != daysAhead.end() && *known <= daysBehind + longestAbsence;
    const int64_t days = fits ? *known : daysBehind;
    daysAhead.erase(known, daysAhead.end());
    daysAhead.push_back(days);
    now = std::max(least, clock + days * day);
    shown.sinceStart = std::max(shown.sinceStart, machine.sinceStart);
}

int64_t ServerTime::follow(Players& players, const MachineTime& machine) {
    ServerTime time = keptTime(players, machine);
    time.follow(machine);
    players.run(
        "REPLACE INTO server_time (rowid, now, since_start, machine_start, days_ahead) "
        "VALUES (1, ?, ?, ?, ?)",
        {time.now, time.shown.sinceStart, time.shown.start, Json::array(time.daysAhead).write()});
    return time.now;
}

}  // namespace wrenholt
