#include "server/newcomers.h"

#include "server/limits.h"
#include "server/players.h"
#include "server/social/unions.h"

namespace wrenholt {

using namespace tessel;

void Newcomers::add(Players& players, std::string_view farmID) {
    players.run(R"(INSERT INTO newcomers (farm_id, heard_at)
        VALUES (?, coalesce((SELECT now FROM server_time), 0)))",
                {farmID});
    const auto leaving = players.run(
        R"(SELECT farm_id FROM newcomers ORDER BY farm_id > ? - ? DESC, minutes DESC, heard_at DESC
           LIMIT -1 OFFSET ?)",
        {farmID, limits::latestNewcomers, limits::mostNewcomers});
    for (const Json& farm : leaving)
        players.remove(farm["farm_id"].asText());
    if (!leaving.empty()) Unions::tidy(players);
}

// Not by the clock of his client, which goes as fast as he likes.
void Newcomers::hear(Players& players, std::string_view farmID, bool hasCommands) {
    constexpr int minute = 60'000;
    const auto known = players.run(
        R"(UPDATE newcomers SET heard_at = now, minutes = minutes + (?1 AND heard_at / ?2 < now / ?2)
           FROM server_time WHERE farm_id = ?3 RETURNING minutes)",
        {hasCommands ? 1 : 0, minute, farmID});
    const bool isAtHome = !known.empty() && known[0]["minutes"].asInt() >= limits::minutesToStay;
    if (isAtHome && mayStay()) players.run("DELETE FROM newcomers WHERE farm_id = ?", {farmID});
}

// A hundred at once, and then one a minute: more than ever come to play, and too few to fill a disk.
bool Newcomers::mayStay() {
    using namespace std::chrono;
    const auto now = steady_clock::now();
    const auto next = std::max(stayedUntil_, now) + minutes(1);
    if (next > now + minutes(100)) return false;
    stayedUntil_ = next;
    return true;
}

}  // namespace wrenholt
