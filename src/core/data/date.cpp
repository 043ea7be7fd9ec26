/*
 * Turns texts into points in time and back into words for the player. Counts of seconds are split
 * by the three constants below, and every unit, weekday and month name is looked up in
 * GameContext::text, so the text formatters other than the colon form need it to be set. Parsing
 * and weekdays go by UTC, while the end of the day goes by local time.
 */
#include "core/data/date.h"

#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "tessel/base/clock.h"
#include "tessel/data/format.h"

namespace wrenholt {
namespace {

constexpr int64_t minute = 60, hour = 60 * minute, day = 24 * hour;

std::string withUnit(int64_t count, std::string_view unit) {
    return std::to_string(count) + GameContext::text->get(unit);
}

// The largest unit is unpadded and the ones after it have two digits: 3600 gives "1:00:00", 59
// gives "0:59". Minutes are shown even when they are 0.
std::string withColons(int64_t seconds) {
    const int64_t days = seconds / day, hours = seconds % day / hour, minutes = seconds % hour / minute;
    const int64_t rest = seconds % minute;
    if (days > 0) return fmt::format("{}:{:02}:{:02}:{:02}", days, hours, minutes, rest);
    if (hours > 0) return fmt::format("{}:{:02}:{:02}", hours, minutes, rest);
    return fmt::format("{}:{:02}", minutes, rest);
}

bool showsMinutes(int64_t seconds, DateFormattedTimeType type) {
    using enum DateFormattedTimeType;
    return type != WITHOUT_MIN_AND_SEC && (type != MISS_MIN_AND_SEC_IF_MORE_DAY || seconds < day);
}

bool showsSeconds(int64_t seconds, DateFormattedTimeType type) {
    switch (type) {
        case DateFormattedTimeType::DEFAULT:
            return true;
        case DateFormattedTimeType::MISS_SEC:
        case DateFormattedTimeType::WITHOUT_MIN_AND_SEC:
            return false;
        case DateFormattedTimeType::WITHOUT_SEC_IF_MORE_MIN:
            return seconds < minute;
        // Both remaining text types that depend on length drop seconds from an hour on; COLON has
        // already returned before this is asked.
        default:
            return seconds < hour;
    }
}

}  // namespace

std::optional<int64_t> Date::parse(std::string_view text) {
    std::optional<tessel::WrittenDate> written = tessel::readDate(text);
    if (!written) return std::nullopt;
    // A given offset is kept; only a missing one becomes zero, before the time is computed.
    if (!written->minutesAhead) written->minutesAhead = 0;
    return written->time();
}

int64_t Date::EndOfDay() {
    tessel::DateTime date = tessel::toLocalDate(tessel::Clock::instance().utc());
    return tessel::fromLocalDate({date.year, date.month, date.day, 23, 59, 59});
}

std::string Date::DayOfWeek(int64_t time) {
    // Sunday comes first because weekdayOf() serves as the index; the entries are keys for the
    // text lookup, not words to show.
    constexpr std::string_view days[] = {"sunday",   "monday", "tuesday", "wednesday",
                                         "thursday", "friday", "saturday"};
    return GameContext::text->get(days[tessel::weekdayOf(tessel::toUtcDate(time))]);
}

std::string Date::dayAndMonth(const tessel::DateTime& date) {
    // The month keys count one lower than date.month: month 6 reads "month5_key".
    return std::to_string(date.day) + GameContext::text->get(fmt::format("month{}_key", date.month - 1));
}

std::string Date::weekdayAndDay(const tessel::DateTime& date) {
    // The date goes through UTC in both directions, here and in DayOfWeek(), so the weekday
    // belongs to the calendar day as written.
    return tessel::formatText(GameContext::text->get("weekdayAndDay"), DayOfWeek(tessel::fromUtcDate(date)),
                              dayAndMonth(date));
}

std::string Date::getFormattedTimeTickString(int64_t secondsToTick, DateFormattedTimeType type) {
    const int64_t seconds = std::max<int64_t>(secondsToTick, 0);
    if (type == DateFormattedTimeType::COLON) return withColons(seconds);

    std::string result;
    const auto add = [&](int64_t count, std::string_view unit) {
        result += (result.empty() ? "" : " ") + withUnit(count, unit);
    };
    if (seconds >= day) add(seconds / day, "d");
    // Hours and minutes of 0 are left out, but seconds of 0 are not: by default 3600 gives "1h
    // 0s", and 0 gives "0s".
    if (const int64_t hours = seconds % day / hour; hours > 0) add(hours, "h");
    if (const int64_t minutes = seconds % hour / minute; minutes > 0 && showsMinutes(seconds, type))
        add(minutes, "m");
    if (showsSeconds(seconds, type)) add(seconds % minute, "s");
    return result;
}

std::string Date::getDurationString(int64_t begin, int64_t end, int timeUnitsNumber) {
    const int64_t seconds = end - begin;
    if (seconds < 0) return {};

    constexpr std::pair<int64_t, std::string_view> units[] = {
        {day, "d"}, {hour, "h"}, {minute, "m"}, {1, "s"}};
    std::string result;
    int64_t rest = seconds;
    for (auto [length, unit] : units) {
        if (timeUnitsNumber <= 0) break;
        // Compares the whole length, not the rest, so only leading units are skipped and a zero in
        // between stays: 3605 with three units gives "1h 0m 5s". Seconds are exempt, so that equal
        // points give "0s".
        if (seconds < length && length > 1) continue;
        if (!result.empty()) result += ' ';
        result += withUnit(rest / length, unit);
        rest %= length;
        --timeUnitsNumber;
    }
    return result;
}

}  // namespace wrenholt
