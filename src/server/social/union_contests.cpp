/*
 * Adds up what unions earn in each rate's running contest and, once a contest is over, gives the
 * cup and lays the prizes aside. open() writes a contest's row when it is first needed, and
 * close() later finds that row by its end. Players' points come in through add() as differences,
 * while residents' scores are worked out anew from the time gone by, and once more at the close,
 * before places are counted. A contest marked closed takes no more points.
 */
#include "server/social/union_contests.h"

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "server/players.h"
#include "server/social/residents.h"
#include "social/unions/union_manager.h"
#include "tessel/data/dates.h"

namespace wrenholt {

using namespace tessel;

static int64_t residentPace() {
    return GameContext::dynamicConfig->gameSettingsData["unions"]["resident_pace"].asLong();
}

// Names the contest in all three uses here: its own row, its scores and its closing. The rate_key
// keeps two rates apart whose periods happen to have the same number.
std::string UnionContests::nameOf(const Json& rate, const Period& period) {
    return fmt::format("{}_{}", rate["rate_key"].asText(), period.number);
}

Period UnionContests::periodOf(const Json& rate, int64_t second) const {
    return Period::runningAt(second, rate["days"].asInt());
}

Json UnionContests::running() const {
    Json contests = Json::object();
    for (const Json& rate : UnionTops::ratesData()) {
        const Period period = periodOf(rate, now_);
        Json& told = contests.child(rate["rate_key"].asText()) = Json::array();
        // Periods count in seconds and the dates are made from milliseconds, hence the factor.
        for (const Period& each : {period, period.next()})
            told.add(Json::object({{"contest_id", each.number},
                                   {"time_start", dateText(toUtcDate(each.start * 1000))},
                                   {"time_end", dateText(toUtcDate(each.end * 1000))}}));
    }
    return contests;
}

// The row has to be there before anybody scores, as close() looks for ended contests in this table
// alone. Later calls leave the row as it is and only ask whether it is closed.
bool UnionContests::open(const Json& rate, const Period& period) {
    const std::string contest = nameOf(rate, period);
    players_.run("INSERT OR IGNORE INTO union_contests (contest, rate_key, ends_at) VALUES (?, ?, ?)",
                 {contest, rate["rate_key"], period.end});
    return players_.run("SELECT 1 FROM union_contests WHERE contest = ? AND is_closed", {contest}).empty();
}

// Takes what was gained, not a total: with 40 in the table, 15 more make 55. Zero or less is
// dropped before open() is asked, so it can't start a contest's row.
void UnionContests::add(const Json& unionId, std::string_view farmID, int64_t points) {
    for (const Json& rate : UnionTops::ratesData())
        if (const Period period = periodOf(rate, now_); points > 0 && open(rate, period))
            players_.run(R"(INSERT INTO union_scores VALUES (?1, ?2, ?3, ?4)
                            ON CONFLICT DO UPDATE SET score = score + ?4)",
                         {nameOf(rate, period), unionId, farmID, points});
}

// ---- Residents ----

void UnionContests::letResidentsPlay() {
    // Worked out from the level, not added up, so calling it twice gives the same score unless
    // level or pace has changed. At a pace of 2, farm 20 on level 10 has 2 * 10 * (30 + 10) + 20 %
    // 17 = 803.
    players_.run(
        R"(REPLACE INTO scores SELECT farm_id, 'union_score', ? * level * (30 + level) + farm_id % 17, ?
           FROM cards WHERE farm_id <= ?)",
        {residentPace(), now_, Residents::LAST_FARM_ID});
    // Has to come after the statement above, whose results it copies to the members.
    players_.run(R"(UPDATE union_members SET score = (SELECT score FROM scores
                        WHERE scores.farm_id = union_members.farm_id AND top = 'union_score')
                    WHERE farm_id <= ?)",
                 {Residents::LAST_FARM_ID});
    for (const Json& rate : UnionTops::ratesData())
        if (const Period period = periodOf(rate, now_); open(rate, period))
            scoreResidents(nameOf(rate, period), period);
}

// In a player's union they leave the contests to the players, or it would win them by itself.
void UnionContests::scoreResidents(const std::string& contest, const Period& period) {
    // The larger of the two ids is a resident's only if both are, so this takes residents in
    // unions that a resident founded. The three values in the middle fill CONTEST_SCORE, which
    // stands between the other two placeholders. Time stops at the period's end, so closing late
    // adds nothing.
    players_.run(fmt::format(R"(REPLACE INTO union_scores SELECT ?, union_id, farm_id, {}
                                FROM union_members JOIN cards USING (farm_id) JOIN unions USING (union_id)
                                WHERE max(farm_id, union_creator_id) <= ?)",
                             Residents::CONTEST_SCORE)
                     .c_str(),
                 {contest, residentPace(), std::min(now_, period.end) - period.start,
                  Residents::luckOf(period.number), Residents::LAST_FARM_ID});
}

// ---- The end ----

bool UnionContests::close() {
    // Oldest first: if two contests of one rate are overdue, the earlier one is already closed
    // when the later one clears away the scores before it.
    const std::vector<Json> ended = players_.run(
        "SELECT * FROM union_contests WHERE NOT is_closed AND ends_at <= ? ORDER BY ends_at", {now_});
    for (const Json& contest : ended) {
        // The last one is still shown. Those before it stay closed, for whoever comes late.
        players_.run(R"(DELETE FROM union_scores WHERE contest IN
                        (SELECT contest FROM union_contests WHERE is_closed AND rate_key = ? AND ends_at < ?))",
                     {contest["rate_key"], contest["ends_at"]});
        // The second before the end still lies in this contest, while the end itself would pick
        // the next one. Residents have to be brought up to the full period before payPrizes()
        // counts places.
        if (const Json rate = UnionTops::rate(contest["rate_key"].asText()); rate.exists())
            scoreResidents(contest["contest"].asText(), periodOf(rate, contest["ends_at"].asLong() - 1));
        payPrizes(contest);
        players_.run("UPDATE union_contests SET is_closed = 1 WHERE contest = ?", {contest["contest"]});
    }
    return !ended.empty();
}

// Whoever has helped and is still there has his share.
void UnionContests::payPrizes(const Json& contest) {
    const Json prizes = UnionTops::rate(contest["rate_key"].asText())["prizes"];
    int place = 0;
    // Unions with equal scores are placed by the lower id, so the order is the same each time.
    // Residents' unions take places and cups, too.
    for (const Json& row : players_.run(R"(SELECT union_id FROM union_scores WHERE contest = ?
                                           GROUP BY union_id HAVING sum(score) > 0 ORDER BY sum(score) DESC, union_id)",
                                        {contest["contest"]})) {
        if (++place == 1)
            players_.run("UPDATE unions SET total_win_cup = total_win_cup + 1 WHERE union_id = ?",
                         {row["union_id"]});
        // Takes the first step that reaches this place, so the steps must be in rising order. With
        // steps for 1, 3 and 10, place 2 gets the second step and place 4 the third.
        const auto prize = std::ranges::find_if(
            prizes, [place](const Json& step) { return step["places"].asInt() >= place; });
        // Places only grow from here on, so nobody further down can have a prize either.
        if (prize == prizes.end()) return;
        // Joined by union as well as by farm, so whoever has moved to another union gets nothing
        // here. The items are stored as text, which sharesOfPrizes() parses again.
        players_.run(
            R"(INSERT INTO union_prizes (farm_id, place, items)
                        SELECT farm_id, ?, ? FROM union_scores JOIN union_members USING (farm_id, union_id)
                        WHERE contest = ? AND union_id = ? AND union_scores.score > 0 AND farm_id > ?)",
            {place, (*prize)["items"].write(), contest["contest"], row["union_id"], Residents::LAST_FARM_ID});
    }
}

}  // namespace wrenholt
