// What unions play for: who earns most in a week and in a season. Each rate of "unions_contest_rate_settings"
// has a contest after the other. One is called by its rate and its number, as "union_week_score_2997".
#pragma once

#include <cstdint>
#include <string>

#include "core/time/period.h"
#include "tessel/data/json.h"

namespace wrenholt {

class Players;

class UnionContests {
public:
    // The time is in the server's seconds.
    UnionContests(Players& players, int64_t now) : players_(players), now_(now) {}

    // By their rates, as the client's UnionTops reads them: what runs, and what comes next.
    tessel::Json running() const;
    void add(const tessel::Json& unionId, std::string_view farmID, int64_t points);
    // Brings the residents' scores up to now.
    void letResidentsPlay();
    // Gives the cups of those that are over, and lays the prizes aside. False if there was none.
    bool close();

private:
    static std::string nameOf(const tessel::Json& rate, const Period& period);
    Period periodOf(const tessel::Json& rate, int64_t second) const;
    // False once it is closed.
    bool open(const tessel::Json& rate, const Period& period);
    void scoreResidents(const std::string& contest, const Period& period);
    void payPrizes(const tessel::Json& contest);

    Players& players_;
    int64_t now_;
};

}  // namespace wrenholt
