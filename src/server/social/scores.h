// What the players have scored, in the tables "scores", "contests" and "prizes". A score is only ever what
// the server's own play of a command has given: no request can tell one. The setting "ratings" says which
// item each rating counts, and what its contests pay.
//
// A top has the name of its file: "earned_game_coins" for all time, "contest_earned_game_coins_2997" for a
// week, "earned_game_coins_season_749" for a season, and "earned_game_coins_season_best".
#pragma once

#include <string>
#include <vector>

#include "core/time/period.h"
#include "tessel/data/json.h"

namespace wrenholt {

class GameAction;
class Players;
class XmlElement;

// The weeks or the seasons of a rating.
struct ContestSeries {
    std::string rating;
    std::string kind;  // "week" or "season"

    // Those that the settings have prizes for.
    static std::vector<ContestSeries> of(const std::string& rating);

    bool isSeason() const { return kind == "season"; }
    std::string key() const;
    std::string top(const Period& period) const { return key() + "_" + std::to_string(period.number); }
    Period periodAt(int64_t second) const;
    tessel::Json prizes() const;
};

class Scores {
public:
    // The time is in seconds since 1970.
    Scores(Players& players, int64_t now) : players_(players), now_(now) {}

    static tessel::Json settings();
    // The cards of its players with their "score", the best first. Of equal ones, who had it first.
    static std::vector<tessel::Json> top(Players& players, std::string_view name, int length);

    // What a command has earned him.
    void book(const std::string& farmID, const GameAction& action);
    // He has come by goods or time of such a worth in coins without earning them, as for diamonds. They win
    // him nothing: whatever he earns next pays for them first.
    void owe(const std::string& farmID, int64_t worth);
    // Nor do they win anything for whom he sends them to. Of a sender who is gone nobody knows what he owed.
    void passOn(const std::string& sender, const std::string& receiver, int64_t worth);
    // His own counters, as GameUser::loadXml() reads them.
    void describe(XmlElement& user, const std::string& farmID);
    // Brings the residents' scores up to now.
    void letResidentsPlay();
    // Fixes the places of the contests that are over, and lays their prizes aside. What comes later for one
    // of them doesn't count there.
    void closeContests();

    // For a rating that counts no item.
    void add(const std::string& farmID, const std::string& rating, int64_t points);

private:
    int64_t takeDebt(const std::string& farmID, int64_t most);
    // How much of what a command pays still counts.
    double shareAfterDebt(const std::string& farmID, const GameAction& action);
    void addTo(const std::string& top, const std::string& farmID, int64_t points);
    void keepBestSeason(const ContestSeries& seasons, const Period& period, int64_t fromID, int64_t toID);
    // False once it is closed.
    bool open(const ContestSeries& series, const Period& period);
    void scoreResidents(const ContestSeries& series, const Period& period);
    void addPrize(const ContestSeries& series, const tessel::Json& winner, int place,
                  const tessel::Json& items);
    void forgetBefore(const ContestSeries& series, const Period& last);

    Players& players_;
    int64_t now_;
};

}  // namespace wrenholt
