/*
 * Checks the ways between written dates, calendar fields and milliseconds since 1970, both in UTC
 * and in the local zone. The local zone comes from the TZ variable of the process, so the fixture
 * sets it to UTC before and after each test, and tests that need summer time move elsewhere first.
 */
#include "tessel/data/dates.h"

#include <cstdlib>
#include <ctime>
#include <gtest/gtest.h>

using namespace tessel;

// Runs each test in a zone of its own choice.
class Dates : public testing::Test {
protected:
    void SetUp() override { moveTo("UTC"); }
    void TearDown() override { moveTo("UTC"); }
    static void moveTo(const char* zone) {
        setenv("TZ", zone, 1);
        // Makes the C library take over the changed variable at once.
        tzset();
    }
};

TEST_F(Dates, readsTheUsualForms) {
    struct Case {
        const char* text;
        const char* inUtc;
        bool hasZone;
    };
    moveTo("EST5EDT,M3.2.0,M11.1.0");  // five hours behind UTC, in summer four
    // A zone in the text wins over the local one: 01:00 at -0530 is 06:30 in UTC. Without one the
    // time is local, so 13:05 in January becomes 18:05, while midnight on 1 July becomes 04:00. In
    // forms with slashes that begin with a small number, the month comes first.
    const Case cases[] = {
        {"2024-01-31T13:05:09.5Z", "2024-01-31 13:05:09.500", true},
        {"2024-01-31T13:05:09.1234567+03:00", "2024-01-31 10:05:09.123", true},
        {"2024-01-31 01:00 -0530", "2024-01-31 06:30:00.000", true},
        {"2024-01-31 13:05", "2024-01-31 18:05:00.000", false},
        {"2024/7/1", "2024-07-01 04:00:00.000", false},
        {"01/31/2024 13:05:09", "2024-01-31 18:05:09.000", false},
        {" 1/2/2024 12:30 AM ", "2024-01-02 05:30:00.000", false},
        {"31 Jan 2024 1:05 pm", "2024-01-31 18:05:00.000", false},
        {"January 31, 2024", "2024-01-31 05:00:00.000", false},
        {"2024 Feb 29", "2024-02-29 05:00:00.000", false},
        {"Wed, 31 Jan 2024 13:05:09 GMT", "2024-01-31 13:05:09.000", true},
    };
    for (const Case& expected : cases) {
        SCOPED_TRACE(expected.text);
        auto written = readDate(expected.text);
        ASSERT_TRUE(written);
        EXPECT_EQ(dateText(toUtcDate(written->time()), "yyyy-MM-dd HH:mm:ss.fff"), expected.inUtc);
        EXPECT_EQ(written->minutesAhead.has_value(), expected.hasZone);
    }
}

TEST_F(Dates, goThroughTheLocalZone) {
    moveTo("EST5EDT,M3.2.0,M11.1.0");
    int64_t noon = fromLocalDate({2024, 7, 31, 12});
    EXPECT_EQ(toUtcDate(noon).hour, 16);
    EXPECT_EQ(toLocalDate(noon), (DateTime{2024, 7, 31, 12}));
    // The day on which the clocks are put forward has 23 hours.
    EXPECT_EQ(fromLocalDate({2024, 3, 11}) - fromLocalDate({2024, 3, 10}), 23 * 3600000);
    // A day beyond the end of its month runs on into the next one.
    EXPECT_EQ(fromLocalDate({2024, 1, 32}), fromLocalDate({2024, 2, 1}));
}

TEST_F(Dates, reachBefore1970) {
    // Times before 1970 are negative and must be rounded down to their day; rounding toward zero
    // would put -1 into 1970.
    EXPECT_EQ(toUtcDate(-1), (DateTime{1969, 12, 31, 23, 59, 59, 999}));
    EXPECT_EQ(fromUtcDate({1969, 12, 31, 23, 59, 59, 999}), -1);
    // Weekdays count from Sunday as 0, so Wednesday is 3.
    EXPECT_EQ(weekdayOf({1969, 12, 28}), 0);
    EXPECT_EQ(weekdayOf({2024, 1, 31, 23}), 3);
}

TEST_F(Dates, areWrittenInAnyForm) {
    DateTime date{2024, 1, 31, 9, 5, 3, 45};
    EXPECT_EQ(dateText(date), "01/31/2024 09:05:03");
    EXPECT_EQ(dateText(date, "yyyy'-'MM'-'dd'T'HH':'mm':'ss'.'fff"), "2024-01-31T09:05:03.045");
    // A quote that is never closed takes all that follows literally, and a quote alone gives
    // nothing.
    EXPECT_EQ(dateText(date, "d.M.yyyy 'ends"), "31.1.2024 ends");
    EXPECT_EQ(dateText(date, "'"), "");
}
