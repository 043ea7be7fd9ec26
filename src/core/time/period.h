// What comes round again, as contests, seasons and the goods of a pedlar, goes by periods: spans of so many
// days that follow each other without a gap or an end. They are the same for every player and on every
// machine, and nothing needs to be stored for them:
//
//     const Period season = Period::runningNow(28);
//     const Json& theme = themes[season.turnAmong(themes.size())];
//     if (told.number != season.number) beginSeason(theme, season.end);
//
// They count from a Monday at midnight UTC, so a period of 7 days is a week of the calendar.
#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>

#include "core/time/time_manager.h"

namespace wrenholt {

struct Period {
    int64_t number = 0;  // one more than that of the period before
    int64_t start = 0;   // in the server's seconds
    int64_t end = 0;     // the first second of the next

    // Less than a day counts as one.
    static constexpr Period runningAt(int64_t second, int days) {
        constexpr int64_t day = 86400;
        constexpr int64_t firstMonday = -3 * day;
        const int64_t length = std::max(days, 1) * day;
        const int64_t number = (second - firstMonday) / length;
        return {number, firstMonday + number * length, firstMonday + (number + 1) * length};
    }
    // Inside a command, at that command's second.
    static Period runningNow(int days) { return runningAt(TimeManager::instance().gameTime(), days); }

    constexpr Period next() const { return {number + 1, end, end + (end - start)}; }
    // Whose turn it is, of so many that take turns: from 0 on.
    constexpr size_t turnAmong(size_t count) const { return count ? size_t(number) % count : 0; }
};

}  // namespace wrenholt
