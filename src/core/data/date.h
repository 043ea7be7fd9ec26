// Dates and lengths of time as the game reads and shows them. Points in time are milliseconds since 1970 in
// UTC, and now is Clock::instance().utc(); the calendar is in tessel/data/dates.h.
//
//     timer_->setText(Date::getFormattedTimeTickString(secondsLeft, DateFormattedTimeType::COLON));
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "tessel/data/dates.h"

namespace wrenholt {

// What the longer of these texts leave out, so that they stay short.
enum class DateFormattedTimeType {
    DEFAULT,                       // 1d 1h 1m 1s
    MISS_SEC,                      // seconds, always
    MISS_MIN_AND_SEC_IF_MORE_DAY,  // from a day on minutes and seconds, from an hour on seconds
    WITHOUT_MIN_AND_SEC,           // both, always
    WITHOUT_SEC_IF_MORE_MIN,       // seconds, from a minute on
    WITHOUT_SEC_IF_MORE_DAY,       // seconds, from an hour on
    COLON,                         // 0:59, 1:00:00, 1:00:00:00
};

class Date {
public:
    // A date without a zone is one in UTC, as the servers' clocks go. Nothing for any other text.
    static std::optional<int64_t> parse(std::string_view text);
    // The last second of this day, where the player lives.
    static int64_t EndOfDay();
    // "Monday" in the player's language, for a day in UTC.
    static std::string DayOfWeek(int64_t time);
    // "9 June", as the player's language writes it.
    static std::string dayAndMonth(const tessel::DateTime& date);
    // "Wednesday, 9 June"
    static std::string weekdayAndDay(const tessel::DateTime& date);

    // Empty if all that is left of the time is left out.
    static std::string getFormattedTimeTickString(
        int64_t secondsToTick, DateFormattedTimeType type = DateFormattedTimeType::DEFAULT);
    // The largest units of the time between two points in seconds: "1h 2m". Empty if the end comes first.
    static std::string getDurationString(int64_t begin, int64_t end, int timeUnitsNumber);
};

}  // namespace wrenholt
