/*
 * Keeps the scores of players and residents in one table, where a top's name tells apart all-time
 * ratings, single contests, best seasons and debts. book() turns a command's rewards into points,
 * but first lets the coins pay off what the player owes for goods or time he didn't earn. add()
 * then puts the points into the rating and its running contests. Residents' scores are computed
 * from their cards instead. closeContests() ranks both together once a contest is over, stores the
 * prizes, and marks it closed so that it can't pay twice.
 */
#include "server/social/scores.h"

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/resource_names.h"
#include "objects/model/item_meta.h"
#include "server/players.h"
#include "server/quests/order_goods.h"
#include "server/social/residents.h"
#include "social/ratings/rate_manager.h"

namespace wrenholt {

using namespace tessel;

namespace {

Json ratingSettings(const std::string& rating) {
    return Scores::settings()["tops"][rating];
}

// Costs are rewards with a negative quantity, so they are subtracted to give a positive sum: -5
// and -3 make 8. Diamonds won don't lower it.
int64_t diamondsPaid(const GameAction& action) {
    int64_t paid = 0;
    for (const RewardItem& reward : action.rewards)
        if (reward.requiredQuantity < 0 && reward.meta->itemName == ResourceNames::PREMIUM_CURRENCY)
            paid -= wholePieces(reward.requiredQuantity);
    return paid;
}

// What is bought or won isn't earned.
bool earnsNothing(const GameAction& action) {
    const Json unearned = Scores::settings()["not_earned_by"];
    return diamondsPaid(action) > 0 ||
           std::find(unearned.begin(), unearned.end(), Json(action.name())) != unearned.end();
}

// What the player can deliver, or needs for it.
bool isSupply(const RewardItem& gain) {
    return gain.requiredQuantity > 0 && (gain.meta->itemName == ResourceNames::ENERGY ||
                                         (gain.meta->itemType() == "inventory" && gain.meta->pseudoItem));
}

// In coins: the goods, the energy and the time that a command has brought which earns nothing. Decorations,
// the help in a small game and people to get to know never become coins.
int64_t worthOfSupplies(const GameAction& action) {
    // With diamonds paid, the price sets the worth and not the goods: 3 diamonds at a
    // "worth_of_diamond" of 100 make 300, if the command saves time or brings at least one supply,
    // and otherwise 0. Without diamonds, the supplies are summed at their own worth.
    const bool savesTime =
        (action.name().starts_with("speed_up") && action.name() != Command::SPEED_UP_INVITABLE_REFRESH) ||
        action.name() == Command::TASK_UNLOCK_COUNTER || action.name() == Command::HIDDEN_RESET_TASKS;
    if (const int64_t diamonds = diamondsPaid(action); diamonds > 0)
        return savesTime || std::ranges::any_of(action.rewards, isSupply)
                   ? diamonds * Scores::settings()["worth_of_diamond"].asInt()
                   : 0;
    int64_t worth = 0;
    for (const RewardItem& reward : action.rewards)
        if (isSupply(reward)) worth += worthOf(*reward.meta) * wholePieces(reward.requiredQuantity);
    return worth;
}

// From lines such as "coins 500", as the client's table of prizes has them.
Json prizeCounts(const Json& lines) {
    Json counts = Json::object();
    for (const Json& line : lines) {
        const std::string text = line.asText();
        // Cuts at the first blank, so "coins 500" becomes "coins" with the number 500.
        counts.set(text.substr(0, text.find(' ')), Json(text.substr(text.find(' ') + 1)).asInt());
    }
    return counts;
}

}  // namespace

std::vector<ContestSeries> ContestSeries::of(const std::string& rating) {
    std::vector<ContestSeries> all;
    for (const auto& [kind, prizes] : ratingSettings(rating)["prizes"].members())
        all.push_back({rating, kind});
    return all;
}

// Contests share a column with the plain rating names, so the "contest_" in front or the "_season"
// behind keeps their rows apart from the all-time score.
std::string ContestSeries::key() const {
    const std::string name = RateManager::contestName(rating);
    return isSeason() ? name + "_season" : "contest_" + name;
}

Period ContestSeries::periodAt(int64_t second) const {
    return Period::runningAt(second, Scores::settings()["days"][kind].asInt());
}

Json ContestSeries::prizes() const {
    return ratingSettings(rating)["prizes"][kind];
}

Json Scores::settings() {
    return GameContext::dynamicConfig->gameSettingsData["ratings"];
}

// A score whose farm has no card is left out and takes no place. The farm id settles what score
// and time leave equal, so the order is the same at each call. Residents have 0 as their time in
// the all-time ratings and so come before players with an equal score there.
std::vector<Json> Scores::top(Players& players, std::string_view name, int length) {
    return players.run(R"(SELECT cards.*, score FROM scores JOIN cards USING (farm_id)
                          WHERE top = ? AND score > 0 ORDER BY score DESC, reached_at, farm_id LIMIT ?)",
                       {name, length});
}

// ---- Players ----

void Scores::book(const std::string& farmID, const GameAction& action) {
    if (action.rewards.empty()) return;
    if (earnsNothing(action)) return owe(farmID, worthOfSupplies(action));
    // Asked once, before the loop, because it also pays off the debt. A call for each rating would
    // take it several times.
    const double share = shareAfterDebt(farmID, action);
    for (const auto& [rating, entry] : settings()["tops"].members()) {
        int64_t points = 0;
        // Costs in the same item count against gains: 120 and -20 leave 100. With a share of 0.75
        // that gives 75 points. Fractions are cut off, and a sum of 0 or less books nothing.
        for (const RewardItem& reward : action.rewards)
            if (reward.meta->itemName == entry["item"].asText())
                points += wholePieces(reward.requiredQuantity);
        points = static_cast<int64_t>(static_cast<double>(points) * share);
        if (points > 0) add(farmID, rating, points);
    }
}

// The debt has a row beside the scores, so that it outlasts the contests.
static constexpr const char* OWED = "owed";

void Scores::owe(const std::string& farmID, int64_t worth) {
    if (worth > 0) addTo(OWED, farmID, worth);
}

int64_t Scores::takeDebt(const std::string& farmID, int64_t most) {
    const auto rows =
        players_.run("SELECT score FROM scores WHERE farm_id = ? AND top = ? AND score > 0", {farmID, OWED});
    if (rows.empty()) return 0;
    // Never takes more than is owed, so the debt can't fall below 0. Of 300 owed and at most 120
    // to take, 120 are taken and 180 stay.
    const int64_t taken = std::min(most, rows.front()["score"].asLong());
    addTo(OWED, farmID, -taken);
    return taken;
}

void Scores::passOn(const std::string& sender, const std::string& receiver, int64_t worth) {
    // The debt moves and doesn't double. A sender who owes 80 and sends goods worth 200 is rid of
    // his 80, and the receiver owes those 80. Without a sender, the receiver owes the whole 200.
    owe(receiver, sender.empty() ? worth : takeDebt(sender, worth));
}

// A buff makes more of the coins, but not of the goods.
double Scores::shareAfterDebt(const std::string& farmID, const GameAction& action) {
    double coins = 0;
    for (const RewardItem& reward : action.rewards)
        if (reward.meta->itemName == ResourceNames::GAME_COINS) coins += reward.requiredQuantity;
    // The debt is in coins without the buff. 150 coins at a "coinsMult" of 1.5 count as 100, and a
    // debt of 40 leaves a share of 0.6. Rounding up makes a whole number of coins, so the share
    // stays between 0 and 1.
    coins = std::ceil(coins / action.urlVars.get("coinsMult", 1.0));
    // A command that brings no coins on balance pays off nothing, and its other items count in
    // full.
    if (coins <= 0) return 1;
    return 1 - static_cast<double>(takeDebt(farmID, static_cast<int64_t>(coins))) / coins;
}

void Scores::add(const std::string& farmID, const std::string& rating, int64_t points) {
    addTo(rating, farmID, points);
    for (const ContestSeries& series : ContestSeries::of(rating)) {
        const Period period = series.periodAt(now_);
        // The all-time score above grows in any case, but a closed contest must keep the scores
        // its prizes were given for.
        if (!open(series, period)) continue;
        addTo(series.top(period), farmID, points);
        // Must follow addTo(), since it copies the season's score from the table. The range from
        // the player's id to the same id means him alone.
        keepBestSeason(series, period, Json(farmID).asLong(), Json(farmID).asLong());
    }
}

void Scores::addTo(const std::string& top, const std::string& farmID, int64_t points) {
    // The time moves with each change, so among equal scores the one who arrived there first stays
    // ahead.
    players_.run(R"(INSERT INTO scores VALUES (?1, ?2, ?3, ?4)
                    ON CONFLICT DO UPDATE SET score = score + ?3, reached_at = ?4)",
                 {farmID, top, points, now_});
}

void Scores::keepBestSeason(const ContestSeries& seasons, const Period& period, int64_t fromID,
                            int64_t toID) {
    if (!seasons.isSeason()) return;
    // Copies a season's score over the best one only if it is higher, so an equal one keeps its
    // earlier time. SQLite needs the WHERE of the SELECT to read ON CONFLICT rightly after it, so
    // it must not be dropped.
    players_.run(R"(INSERT INTO scores SELECT farm_id, ?, score, reached_at FROM scores
                    WHERE top = ? AND farm_id BETWEEN ? AND ? ON CONFLICT DO UPDATE
                    SET score = excluded.score, reached_at = excluded.reached_at WHERE excluded.score > score)",
                 {seasons.key() + "_best", seasons.top(period), fromID, toID});
}

// The player's own best season, as he reads it.
static std::string bestCounterOf(const ContestSeries& seasons) {
    return seasons.rating == "expedition_coins" ? "contest_expedition_coins_best" : seasons.key() + "_best";
}

void Scores::describe(XmlElement& user, const std::string& farmID) {
    Json scores;
    for (const Json& row : players_.run("SELECT top, score FROM scores WHERE farm_id = ?", {farmID}))
        scores.set(row["top"].asText(), row["score"]);
    for (const auto& [rating, entry] : settings()["tops"].members()) {
        if (!entry["without_general_top"].asBool()) user.setAttribute(rating, scores[rating].asLong());
        for (const ContestSeries& series : ContestSeries::of(rating)) {
            // The attribute has no number in its name, but the score is that of the running
            // period, so the counter starts afresh with each contest.
            user.setAttribute(series.key(), scores[series.top(series.periodAt(now_))].asLong());
            if (series.isSeason())
                user.setAttribute(bestCounterOf(series), scores[series.key() + "_best"].asLong());
        }
    }
}

// ---- Residents ----

void Scores::letResidentsPlay() {
    for (const auto& [rating, entry] : settings()["tops"].members()) {
        // Depends on the level and not on time: pace 2, level 10 and farm id 20 give 2 * 10 * 55 +
        // 3 = 1103.
        players_.run(R"(REPLACE INTO scores SELECT farm_id, ?, ? * level * (45 + level) + farm_id % 17, 0
                        FROM cards WHERE farm_id <= ?)",
                     {rating, entry["resident_pace"], Residents::LAST_FARM_ID});
        for (const ContestSeries& series : ContestSeries::of(rating)) {
            const Period running = series.periodAt(now_);
            // One second before the running contest's start lies in the one before it. That one is
            // brought to its end too, unless it is closed. open() also enters both in "contests",
            // so they get closed later even if no player scores in them.
            for (const Period& period : {series.periodAt(running.start - 1), running})
                if (open(series, period)) scoreResidents(series, period);
        }
    }
}

void Scores::scoreResidents(const ContestSeries& series, const Period& period) {
    // A contest that is over counts only up to its end. At pace 60 and level 10, a full day with a
    // middling luck of 100 gives 60 * 10 * 86400 * 100 / 8640000 = 600 points.
    const int64_t until = std::min(now_, period.end);
    players_.run(fmt::format("REPLACE INTO scores SELECT farm_id, ?, {}, ? FROM cards WHERE farm_id <= ?",
                             Residents::CONTEST_SCORE)
                     .c_str(),
                 {series.top(period), ratingSettings(series.rating)["resident_pace"], until - period.start,
                  Residents::luckOf(period.number), until, Residents::LAST_FARM_ID});
    keepBestSeason(series, period, 0, Residents::LAST_FARM_ID);
}

// ---- Contests ----

bool Scores::open(const ContestSeries& series, const Period& period) {
    const std::string top = series.top(period);
    // Asking also enters the contest, for closeContests() finds only what has a row here. A row
    // that exists is left alone, so a closed contest doesn't open again.
    players_.run("INSERT OR IGNORE INTO contests VALUES (?, ?, ?, ?, 0)",
                 {top, series.rating, series.kind, period.end});
    return players_.run("SELECT 1 FROM contests WHERE top = ? AND is_closed", {top}).empty();
}

void Scores::closeContests() {
    // The oldest come first, so their prizes get the lower ids and are shown first.
    for (const Json& contest : players_.run(
             "SELECT * FROM contests WHERE NOT is_closed AND ends_at <= ? ORDER BY ends_at", {now_})) {
        const ContestSeries series{contest["rating"].asText(), contest["kind"].asText()};
        // The residents must have their final scores before the places are read. The end itself
        // belongs to the next period, hence the second less.
        scoreResidents(series, series.periodAt(contest["ends_at"].asLong() - 1));
        for (const Json& prize : series.prizes()) {
            const auto best = top(players_, contest["top"].asText(), prize["place"]["max_quantity"].asInt());
            // Places count from 1. A prize for places 4 to 10 goes to 4 up to 7 if only seven have
            // scored, and to nobody if there are three. A resident keeps his place without a
            // prize, and nobody moves up for him.
            for (int place = prize["place"]["min_quantity"].asInt(); place <= std::ssize(best); place++)
                if (const Json winner = best.at(place - 1)["farm_id"]; !Residents::has(winner.asText()))
                    addPrize(series, winner, place, prizeCounts(prize["items"]));
        }
        players_.run("UPDATE contests SET is_closed = 1 WHERE top = ?", {contest["top"]});
        forgetBefore(series, series.periodAt(contest["ends_at"].asLong() - 1));
    }
}

void Scores::addPrize(const ContestSeries& series, const Json& winner, int place, const Json& items) {
    players_.run("INSERT INTO prizes (farm_id, rating, kind, items) VALUES (?, ?, ?, ?)",
                 {winner, series.rating, series.kind, items.write()});
    // Takes the id of the prize just inserted, so no other insert may come between the two.
    players_.run("INSERT INTO prize_places VALUES (last_insert_rowid(), ?)", {place});
}

// The tops show the contest that runs and the last one. Those before it stay closed, for whoever comes late.
void Scores::forgetBefore(const ContestSeries& series, const Period& last) {
    // Only scores go. The rows in "contests" stay, and so does the best season, whose top isn't
    // listed there. When week 10 closes, week 9 ended at its start and is cleared.
    players_.run(R"(DELETE FROM scores WHERE top IN
                    (SELECT top FROM contests WHERE rating = ? AND kind = ? AND is_closed AND ends_at <= ?))",
                 {series.rating, series.kind, last.start});
}

}  // namespace wrenholt
