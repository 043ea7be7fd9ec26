/*
 * Checks how times and dates are written and read: the time left in several styles, durations cut
 * to their largest units, dates parsed as UTC, and the end of the local day. The words come from
 * the localization manager, which the fixture fills with bare letters, so the expected texts stay
 * short.
 */
#include "core/data/date.h"

#include <gtest/gtest.h>

#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "tessel/base/clock.h"
#include "tessel/data/dates.h"

using namespace wrenholt;
using enum DateFormattedTimeType;

struct DateTest : testing::Test {
    DateTest() {
        GameContext::text = &LocalizationManager::instance();
        for (const char* unit : {"d", "h", "m", "s"})
            GameContext::text->addItemToText(unit, unit);
        GameContext::text->addItemToText("wednesday", "Wed");
    }
    ~DateTest() override {
        GameContext::text = nullptr;
        endSingletons();
    }

    tessel::Clock clock;
};

TEST_F(DateTest, writesTimeLeftInUnits) {
    // 90061 is 86400 + 3600 + 60 + 1, one of each unit. Zero units in the middle are dropped, but
    // the seconds stay, hence "1h 0s". A style without seconds leaves nothing of 45. With colons,
    // only the first number isn't padded: 93785 gives "1:02:03:05".
    const struct {
        int64_t seconds;
        DateFormattedTimeType type;
        const char* text;
    } cases[] = {
        {90061, DEFAULT, "1d 1h 1m 1s"},
        {90061, MISS_SEC, "1d 1h 1m"},
        {90061, WITHOUT_MIN_AND_SEC, "1d 1h"},
        {90061, MISS_MIN_AND_SEC_IF_MORE_DAY, "1d 1h"},
        {3725, MISS_MIN_AND_SEC_IF_MORE_DAY, "1h 2m"},
        {3600, DEFAULT, "1h 0s"},
        {3600, WITHOUT_SEC_IF_MORE_DAY, "1h"},
        {125, WITHOUT_SEC_IF_MORE_DAY, "2m 5s"},
        {125, WITHOUT_SEC_IF_MORE_MIN, "2m"},
        {86405, WITHOUT_SEC_IF_MORE_MIN, "1d"},
        {45, WITHOUT_SEC_IF_MORE_MIN, "45s"},
        {45, MISS_SEC, ""},
        {-5, DEFAULT, "0s"},
        {59, COLON, "0:59"},
        {3600, COLON, "1:00:00"},
        {93785, COLON, "1:02:03:05"},
    };
    for (const auto& [seconds, type, text] : cases)
        EXPECT_EQ(Date::getFormattedTimeTickString(seconds, type), text)
            << seconds << " " << static_cast<int>(type);
}

TEST_F(DateTest, writesTheLargestUnitsOfATime) {
    EXPECT_EQ(Date::getDurationString(10, 5, 2), "");
    EXPECT_EQ(Date::getDurationString(0, 45, 2), "45s");
    // 3825 - 100 = 3725 seconds, or 1h 2m 5s, of which two units are written. Unlike above, zeros
    // after the largest unit are kept. An end before the start gives an empty text.
    EXPECT_EQ(Date::getDurationString(100, 3825, 2), "1h 2m");
    EXPECT_EQ(Date::getDurationString(0, 3600, 3), "1h 0m 0s");
    EXPECT_EQ(Date::getDurationString(0, 86400, 9), "1d 0h 0m 0s");
}

TEST_F(DateTest, takesDatesWithoutAZoneAsUtc) {
    EXPECT_EQ(Date::parse("2024-01-31 13:05"), 1'706'706'300'000);
    // An hour ahead of UTC, so the same clock time comes 3,600,000 milliseconds earlier.
    EXPECT_EQ(Date::parse("2024-01-31T13:05+01:00"), 1'706'702'700'000);
    EXPECT_EQ(Date::parse("soon"), std::nullopt);
    EXPECT_EQ(Date::DayOfWeek(1'706'706'300'000), "Wed");

    const tessel::DateTime end = tessel::toLocalDate(Date::EndOfDay());
    EXPECT_EQ(std::tuple(end.hour, end.minute, end.second), std::tuple(23, 59, 59));
    // The end is a whole second. During the day's last second the clock may already be past it, by
    // less than 1000 milliseconds.
    EXPECT_GE(Date::EndOfDay() + 1000, clock.utc());
}
