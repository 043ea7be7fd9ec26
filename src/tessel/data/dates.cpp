/*
 * Converts between a count of milliseconds and calendar fields by way of the C library's std::tm,
 * and writes such fields as text after a pattern. The count is split by a division that rounds
 * down, so times before 1970 also get milliseconds from 0 to 999. On the way back, timegm or
 * mktime carries fields that run over, and the milliseconds are added afterwards. WrittenDate
 * chooses between these two by whether a zone was given.
 */
#include "tessel/data/dates.h"

#include <algorithm>
#include <ctime>
#include <fmt/format.h>

namespace tessel {

namespace {

constexpr int64_t daySeconds = 86400;

// Needs a positive divisor. C++ division cuts toward zero, so a negative remainder takes off one
// more: -1 / 1000 is 0 and becomes -1, which leaves 999 milliseconds in fromSystem().
int64_t flooredDivision(int64_t value, int64_t divisor) {
    return value / divisor - (value % divisor < 0 ? 1 : 0);
}

DateTime fromSystem(const std::tm& date, int64_t time) {
    return {date.tm_year + 1900,
            date.tm_mon + 1,
            date.tm_mday,
            date.tm_hour,
            date.tm_min,
            date.tm_sec,
            static_cast<int>(time - flooredDivision(time, 1000) * 1000)};
}

std::tm toSystem(const DateTime& date) {
    std::tm result{};
    result.tm_year = date.year - 1900;
    result.tm_mon = date.month - 1;
    result.tm_mday = date.day;
    result.tm_hour = date.hour;
    result.tm_min = date.minute;
    result.tm_sec = date.second;
    // Lets mktime find out whether summer time holds on that date; 0 would claim standard time all
    // year round.
    result.tm_isdst = -1;
    return result;
}

}  // namespace

DateTime toUtcDate(int64_t time) {
    time_t seconds = flooredDivision(time, 1000);
    std::tm date{};
    gmtime_r(&seconds, &date);
    return fromSystem(date, time);
}

DateTime toLocalDate(int64_t time) {
    time_t seconds = flooredDivision(time, 1000);
    std::tm date{};
    localtime_r(&seconds, &date);
    return fromSystem(date, time);
}

int64_t fromUtcDate(const DateTime& date) {
    std::tm fields = toSystem(date);
    return static_cast<int64_t>(timegm(&fields)) * 1000 + date.millisecond;
}

int64_t fromLocalDate(const DateTime& date) {
    std::tm fields = toSystem(date);
    return static_cast<int64_t>(mktime(&fields)) * 1000 + date.millisecond;
}

int weekdayOf(const DateTime& date) {
    int64_t days = flooredDivision(fromUtcDate(date) / 1000, daySeconds);
    // The added 7 lifts the negative remainder of days before 1970: day -1 gives (-1 + 7 + 4) % 7
    // = 3, a Wednesday.
    return static_cast<int>((days % 7 + 7 + 4) % 7);  // 1970 began on a Thursday
}

int64_t WrittenDate::time() const {
    // A zone of 0 minutes is still a zone, so the optional is tested, not its number. 13:05 at 180
    // minutes ahead becomes 10:05 in UTC.
    return minutesAhead ? fromUtcDate(date) - *minutesAhead * 60000 : fromLocalDate(date);
}

static std::optional<int> partOf(const DateTime& date, char letter) {
    switch (letter) {
        case 'y':
            return date.year;
        case 'M':
            return date.month;
        case 'd':
            return date.day;
        case 'H':
            return date.hour;
        case 'm':
            return date.minute;
        case 's':
            return date.second;
        default:
            return std::nullopt;
    }
}

std::string dateText(const DateTime& date, std::string_view form) {
    std::string result;
    while (!form.empty()) {
        char letter = form[0];
        size_t count = std::min(form.find_first_not_of(letter), form.size());
        if (letter == '\'') {
            // Without a closing quote, the rest of the form counts as quoted.
            size_t end = std::min(form.find('\'', 1), form.size());
            result += form.substr(1, end - 1);
            count = std::min(end + 1, form.size());
        } else if (letter == 'f') {
            // Digits are cut, not rounded: 57 milliseconds make "0570000", of which "ff" takes
            // "05". There are seven digits at most.
            result += fmt::format("{:03}0000", date.millisecond).substr(0, count);
        } else if (auto part = partOf(date, letter)) {
            // The count is a least width, so "MM" writes March as "03", but "yy" still writes 2024
            // in full.
            result += fmt::format("{:0{}}", *part, count);
        } else {
            result += form.substr(0, count);
        }
        form.remove_prefix(count);
    }
    return result;
}

}  // namespace tessel
