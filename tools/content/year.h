// Reckons the year of somebody who plays half an hour a day, by the tasks and without paying, from the feast
// that ends the story on: when he reaches each level, what he earns, and what there is to save for. All of it
// follows from the definitions, but for what half an hour holds: that is measured by the plays `half_hour_*`.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "json.h"

namespace wrenholt {

struct Month {
    int day = 0, level = 0;  // at its end
    // On a day: experience, what the goods are worth that he delivers, and all coins.
    double experience = 0, goods = 0, coins = 0;
    double diamonds = 0;           // in a week
    double earned = 0, asked = 0;  // coins since the feast, and the prices of all that he could buy by now
    double dearest = 0;            // of these, in days
};

struct Year {
    std::vector<Month> months;
    std::map<int, int> days;  // on which he reaches the levels
};

// Empty while there are no levels and orders to reckon with.
Year reckonYear(const Json& config);
// For people.
std::string tableOf(const Year& year);

// Levels that come too early or too late, and months with nothing to save for.
std::vector<std::string> faultsOfYear(const Json& config);

}  // namespace wrenholt
