/*
 * Parses small promotion tables and checks which games come out for one platform. Each table
 * begins with the same two sections, and a case adds its own lines behind them. A game whose link
 * or picture is refused is left out quietly, while a line that can't be read leaves an error in
 * the result.
 */
#include "economy/offers/promotions/promo_table.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace wrenholt {
namespace {

std::string gameLine(int id, const char* link = "https://example.org", const char* picture = "games/a.png") {
    return fmt::format(",{},Game,true,2,,{},{},False,10,2027-01-01,\r\n", id, picture, link);
}

TEST(PromoTable, hasTheGamesOfItsPlatformAsFarAsTheyCanBeReadAndTrusted) {
    const std::string head =
        "_IP_\n" + gameLine(9) + "_AN_,,,,,,,,,,,, title ,True,2027-07-01\n" + gameLine(1);
    // The asked section already holds game 1, so a count of 1 means that the added lines brought
    // nothing. A refused link costs just its own line, and game 3 after it still counts; after an
    // unreadable line it doesn't.
    const struct {
        std::string rest;
        size_t games;
        bool isBroken = false;
    } cases[] = {
        {gameLine(2), 2},
        {gameLine(2, "market://details?id=a"), 2},
        {",,\n" + gameLine(2), 1},
        {"_FB_\n" + gameLine(2), 1},
        {gameLine(2, "file:///etc/passwd") + gameLine(3), 2},
        {gameLine(2, "$(reboot)"), 1},
        {gameLine(2, "https://example.org", "file:///a.png"), 1},
        {gameLine(2, "https://example.org", "../../a.png"), 1},
        {",2,Game,True\n" + gameLine(3), 1, true},
        {",2,Game,maybe,1,,,https://example.org,False,1,,\n", 1, true},
        {",2,Game,True,1,,,https://example.org,False,1,someday,\n", 1, true},
    };
    for (const auto& [rest, games, isBroken] : cases) {
        SCOPED_TRACE(rest);
        const PromoTable table = PromoTable::parse(head + rest, "_AN_");
        ASSERT_EQ(table.games.value().size(), games);
        EXPECT_EQ(!table.error.empty(), isBroken);
        EXPECT_EQ(table.games->front().id, 1);
        EXPECT_EQ(table.games->front().level, 10);
        EXPECT_EQ(table.title, "title");
        EXPECT_TRUE(table.updateNotificationEnabled && table.updateDate);
    }
    // A platform without a section has no list at all, rather than an empty one.
    EXPECT_FALSE(PromoTable::parse(head, "_VK_").games);
}

}  // namespace
}  // namespace wrenholt
