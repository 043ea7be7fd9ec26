/*
 * Keeps two ledgers per door: how much of each kind came in on a day, and who is refused until
 * when. Each writing call first clears out rows that have run their course, so no separate cleanup
 * is needed.
 */
#include "server/social/doorstep.h"

#include "server/limits.h"
#include "server/players.h"

namespace wrenholt {

using tessel::Json;

// Who comes after midnight with what he did before it counts for the new day.
bool Doorstep::takes(std::string_view what, int64_t amount, int64_t most) const {
    players_.run("DELETE FROM received WHERE day < ?", {day_ - 1});
    const auto had = players_.run(
        "SELECT day, amount FROM received WHERE whose = ? AND what = ? AND day >= ?", {whose_, what, day_});
    const int64_t sum = amount + (had.empty() ? 0 : had.front()["amount"].asLong());
    // Leaves before the write, so a refused amount uses up nothing: with 4 of 5 taken, 2 more fail
    // but 1 still fits.
    if (sum > most) return false;
    // An existing row keeps its day, which may be later than day_; writing day_ instead would move
    // the new day's count back.
    players_.run("REPLACE INTO received VALUES (?, ?, ?, ?)",
                 {whose_, what, had.empty() ? Json(day_) : had.front()["day"], sum});
    return true;
}

void Doorstep::turnAway(std::string_view other, std::string_view what) const {
    players_.run("DELETE FROM refusals WHERE until_day <= ?", {day_});
    // The end day itself is free again: refused on day 10 for 3 days gives 13, which holds through
    // day 12.
    players_.run("REPLACE INTO refusals VALUES (?, ?, ?, ?)",
                 {whose_, other, what, day_ + limits::daysAfterRefusal});
}

bool Doorstep::hasTurnedAway(std::string_view other, std::string_view what) const {
    return !players_
                .run("SELECT 1 FROM refusals WHERE whose = ? AND other_id = ? AND what = ? AND until_day > ?",
                     {whose_, other, what, day_})
                .empty();
}

void Doorstep::welcome(std::string_view other, std::string_view what) const {
    players_.run("DELETE FROM refusals WHERE whose = ? AND other_id = ? AND what = ?", {whose_, other, what});
}

}  // namespace wrenholt
