// Tells which ratings there are, and how their contests stand. One contest follows the other without a pause.
// A player hears of contests once he has completed the "start_task"; his prizes wait for him for good.

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "quests/tasks/task_manager.h"
#include "server/shared_elements.h"
#include "server/social/residents.h"
#include "server/social/scores.h"
#include "server/state_writers.h"
#include "server/turn.h"
#include "social/ratings/contest_key_item.h"
#include "social/ratings/rate_manager.h"
#include "tessel/base/clock.h"

namespace wrenholt {

using namespace tessel;

namespace {

using Contest = ContestKeyItem;

// A prize without a row in "prize_places" still comes along, because of the LEFT JOIN. The order
// by id puts the oldest first, and prizeOf() counts on that when it takes the first match.
std::vector<Json> waitingPrizes() {
    Turn& turn = Turn::current();
    return turn.players.run(
        "SELECT * FROM prizes LEFT JOIN prize_places USING (id) WHERE farm_id = ? ORDER BY id",
        {turn.farmID()});
}

// The oldest that waits, or one that is taken.
Json prizeOf(const ContestSeries& series, const std::vector<Json>& waiting) {
    for (const Json& prize : waiting)
        if (prize["rating"].asText() == series.rating && prize["kind"].asText() == series.kind) {
            // Scores::addPrize() stores the items as JSON text. They are parsed here so that they
            // travel as an object and not as a string within a string.
            Json told = Json::object({{"id", prize["id"]},
                                      {"items", Json::parse(prize["items"].asText())},
                                      {"reward_receive", false}});
            if (prize.has("place")) told.set("place", prize["place"]);
            return told;
        }
    // With nothing waiting, the contest is told as one whose reward has been received. There is no
    // third state.
    return Json::object({{"reward_receive", true}});
}

// Both writeRates() and bringPrizes() reach a contest by this path, so the client's data and the
// rules' data have one shape. The result points into data and must not outlive it.
Json& contestIn(Json& data, const ContestSeries& series) {
    return data.child(RateManager::INFO_RATES_ATTR)
        .child(series.rating)
        .child(RateItem::INFO_CONTEST_CLIENT_DATA_ATTR)
        .child(series.kind);
}

void describeContest(Json& contest, const ContestSeries& series, const Period& period) {
    contest.set("is_" + series.kind, true);
    contest.set("active_title_key", "contest_running_" + series.kind);
    contest.set("previous_title_key", "contest_previous_" + series.kind);
    contest.set(Contest::INFO_CONTEST_STATE_ATTR, Contest::CONTEST_ACTIVE_STATUS);
    contest.set(Contest::INFO_CONTEST_DATE_ATTR, period.end);
    // Key and number together name a top, as ContestSeries::top() does:
    // "contest_earned_game_coins" and 2997 make "contest_earned_game_coins_2997". The number less
    // one names the contest before.
    contest.set(Contest::INFO_CONTEST_KEY_ATTR, series.key());
    contest.set(Contest::INFO_CONTEST_CLIENT_ID_ATTR, period.number);
    contest.set(Contest::INFO_CONTEST_CLIENT_PREV_ID_ATTR, period.number - 1);
    contest.set(Contest::INFO_CONTEST_REWARDS_ATTR, series.prizes());
}

void writeRates(XmlElement& element) {
    // The clock counts milliseconds, but Scores and the periods count seconds.
    const int64_t now = Clock::instance().utc() / 1000;
    // This comes before waitingPrizes(), so that a contest which has just ended shows its prize in
    // the same answer.
    Scores(Turn::current().players, now).closeContests();
    const bool takesPart = TaskManager::instance().isTaskCompleted(Scores::settings()["start_task"].asInt());
    const std::vector<Json> waiting = waitingPrizes();
    Json data = Json::object();
    for (const auto& [rating, entry] : Scores::settings()["tops"].members()) {
        const bool hasOnlyContests = entry["without_general_top"].asBool();
        // For a player who takes no part yet, a rating with nothing but contests is left out
        // whole. One with a general top stays, only without its contests.
        if (hasOnlyContests && !takesPart) continue;
        Json& rate = data.child(RateManager::INFO_RATES_ATTR).child(rating);
        if (hasOnlyContests) rate.set(RateItem::INFO_WITHOUT_GENERAL_TOP_ATTR, 1);
        if (entry.has("special_top")) rate.set(RateItem::INFO_SPECIAL_TOP_ATTR, entry["special_top"]);
        if (!takesPart) continue;
        if (entry["prizes"].has("season")) rate.set(RateItem::INFO_BEST_RESULT_ATTR, 1);
        for (const ContestSeries& series : ContestSeries::of(rating)) {
            Json& contest = contestIn(data, series);
            describeContest(contest, series, series.periodAt(now));
            // The contest described is the one that runs, while the prize comes from an earlier,
            // closed one of the same series.
            contest.set(Contest::INFO_CONTEST_REWARD_DATA_ATTR, prizeOf(series, waiting));
        }
    }
    element.setAttribute("value", data);
}

// The rules need nothing but the prizes.
void bringPrizes() {
    const std::vector<Json> waiting = waitingPrizes();
    Json data;
    // The start task isn't asked for here. Each series gets an entry, and one with nothing waiting
    // says that its reward is received.
    for (const auto& [rating, entry] : Scores::settings()["tops"].members())
        for (const ContestSeries& series : ContestSeries::of(rating))
            contestIn(data, series).set(Contest::INFO_CONTEST_REWARD_DATA_ATTR, prizeOf(series, waiting));
    RateManager::instance().forgetRewards();
    RateManager::instance().loadRates(data);
}

void removePrize(GameAction& action) {
    Turn& turn = Turn::current();
    // Takes the oldest, the same one that prizeOf() has shown. The farm id comes from the turn and
    // not from the request. If no prize matches, min(id) is NULL and nothing is deleted.
    turn.players.run(
        "DELETE FROM prizes WHERE id = (SELECT min(id) FROM prizes WHERE farm_id = ? AND rating = ? AND kind "
        "= ?)",
        {turn.farmID(), action.urlVars["rate_key"], action.urlVars["contest_key"]});
    // The rules must learn of the change: the next oldest prize of the series, if there is one,
    // now takes the place of the deleted one.
    bringPrizes();
}

// They are seen each day, and not only by whoever comes.
void moveResidentsOn(GameAction& action) {
    Players& players = Turn::current().players;
    const int64_t now = Clock::instance().utc() / 1000;
    if (action.name() == Command::REFRESH_DAY_DATA) Residents::settle(players, now);
    // The scores are worked out anew from the time and not added to, so it does no harm that this
    // runs at many commands.
    Scores(players, now).letResidentsPlay();
}

}  // namespace

void bookScores(const GameAction& action) {
    const Turn& turn = Turn::current();
    Scores(turn.players, Clock::instance().utc() / 1000).book(turn.farmID(), action);
}

void addRatingsShare(StateWriters& writers) {
    writers.push_back(decider({Command::RECEIVE_CONTEST_REWARD}, removePrize));
    writers.push_back(decider({Command::GET_USER_DATA, Command::SAVE_GAME}, moveResidentsOn));
}

void addRatingsElements(SharedElements& elements) {
    elements.push_back({"rate_data",
                        writeRates,
                        {Command::SAVE_GAME, Command::REFRESH_DAY_DATA, Command::TASK_COMPLETE},
                        bringPrizes});
}

}  // namespace wrenholt
