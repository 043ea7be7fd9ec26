// Points in time are milliseconds since 1970 in UTC, as Clock gives them. These functions turn them into
// dates of the calendar, in UTC or in the zone of this computer, and back; and dates to and from text.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace tessel {

struct DateTime {
    int year = 1, month = 1, day = 1;
    int hour = 0, minute = 0, second = 0, millisecond = 0;

    auto operator<=>(const DateTime&) const = default;
};

DateTime toUtcDate(int64_t time);
DateTime toLocalDate(int64_t time);
// Fields may run over: the 32nd of January is the 1st of February.
int64_t fromUtcDate(const DateTime& date);
int64_t fromLocalDate(const DateTime& date);

int weekdayOf(const DateTime& date);  // 0 is Sunday

// A date as somebody wrote it.
struct WrittenDate {
    DateTime date;
    std::optional<int> minutesAhead;  // of UTC, if a zone was given

    // Without a zone, it is taken as the time of this computer.
    int64_t time() const;
};

// Reads dates in the usual forms: 2024-01-31T13:05:09.5+03:00, 2024-01-31 13:05, 01/31/2024 1:05 PM (the
// month comes first), 31 Jan 2024, Wed, 31 Jan 2024 13:05:09 GMT. Nothing for any other text.
std::optional<WrittenDate> readDate(std::string_view text);

// Letters of the form stand for parts of the date, repeated for the least number of digits: y, M, d, H, m, s;
// f is the fraction of the second. Everything else stays, also letters in single quotes.
std::string dateText(const DateTime& date, std::string_view form = "MM/dd/yyyy HH:mm:ss");

}  // namespace tessel
