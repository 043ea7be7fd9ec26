#include "server/calendar.h"

#include <gtest/gtest.h>

#include "tessel/data/dates.h"
#include "tessel/data/gzip.h"

namespace wrenholt {
namespace {

using namespace tessel;

TEST(Calendar, hasASeasonForEachDayAndFeastsOnTop) {
    const struct {
        DateTime date;
        const char* seasons;
    } cases[] = {
        {{2026, 12, 1}, R"({"is_winter":true})"},
        {{2027, 2, 28, 23, 59}, R"({"is_winter":true})"},
        {{2027, 2, 14}, R"({"is_winter":true,"is_valentines_season":true})"},
        {{2027, 3, 1}, R"({"is_spring":true})"},
        {{2027, 6, 9}, R"({"is_summer":true})"},
        {{2027, 9, 1}, R"({"is_autumn":true})"},
        {{2027, 10, 31}, R"({"is_autumn":true,"is_halloween_season":true})"},
        {{2027, 11, 3}, R"({"is_autumn":true})"},
    };
    for (const auto& [date, seasons] : cases)
        EXPECT_EQ(seasonsAt(fromUtcDate(date)).write(), seasons) << dateText(date);
}

// A client that has kept last season's copy finds out by the revisions, and refuses a file of another one.
TEST(Calendar, servesEachSeasonARevisionOfItsOwn) {
    const std::string config = "/assets/tilvane/config/client.qzgp.prod.gz",
                      revisions = "/assets/tilvane/config/revisions.qzgp.prod.json";
    const std::string summer = gzip(
        R"({"game_settings":{"seasons_settings":{"is_summer":true,"disabled_on_networks":"hz"}},"config_file_revision":"a"})");
    const std::string list = R"({"config":"b","clientConfig":"a"})";
    const int64_t june = fromUtcDate({2027, 6, 9}), january = fromUtcDate({2027, 1, 9});
    const auto revisionAt = [&](int64_t time) {
        return Json::parse(inSeason(revisions, list, time))["clientConfig"].asText();
    };
    EXPECT_EQ(revisionAt(june), revisionAt(june + 7 * 86'400'000));

    const Json winter = Json::parse(gunzip(inSeason(config, summer, january)).value_or(""));
    EXPECT_EQ(winter["game_settings"]["seasons_settings"].write(),
              R"({"is_winter":true,"disabled_on_networks":"hz"})");
    const Json winterList = Json::parse(inSeason(revisions, list, january));
    EXPECT_EQ(winter["config_file_revision"].asText(), winterList["clientConfig"].asText());
    EXPECT_NE(winterList["clientConfig"].asText(), "a");
    EXPECT_NE(winterList["config"].asText(), "b");
}

}  // namespace
}  // namespace wrenholt
