// What unions play for, and how they are ranked.

#include "core/config/dynamic_config.h"
#include "server/players.h"
#include "server/social/union_contests.h"
#include "social/unions/union_manager.h"
#include "support/two_players.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

using tessel::Json;

// Plays contests through both the server's tables and the client's tops. The fixture enters the
// player in union 1, score() writes points to the tables, and load() has the client ask for a top
// and runs the game until its rows arrive. A contest's key is its rate key joined to the id of the
// contest that runs now, so it changes when the clock passes the contest's end.
struct UnionContests : TwoPlayers {
    static inline const std::string WEEK = "union_week_score";

    UnionContests() {
        Players players(game.data());
        players.run("INSERT INTO union_members VALUES (?, 1, 3, 0)", {player().farmID()});
        players.commit();
    }
    static UnionTops& tops() { return UnionManager::instance().tops; }
    static std::string running(const std::string& rateKey) {
        return fmt::format("{}_{}", rateKey, UnionTops::getCurrentContestIdByRateKey(rateKey));
    }
    // The points are the whole score to store, not an amount to add to an earlier one.
    void score(const std::string& contest, const std::string& farmID, int points) {
        Players players(game.data());
        players.run("REPLACE INTO union_scores VALUES (?, 1, ?, ?)", {contest, farmID, points});
        players.commit();
    }
    // Waits for a first row, so it suits only tops that have one; the empty German top below is
    // started by hand.
    const std::vector<TopUnionsListItemData>& load(const UnionTop& top) {
        tops().startLoad(top);
        game.runUntil([&] { return !tops().rows(top).empty(); });
        return tops().rows(top);
    }
};

TEST_F(UnionContests, payWhoeverHasHelpedAndBeginAnew) {
    playAs("Ann");
    // Kept before the clock moves, since the same call names another contest afterwards.
    const std::string first = running(WEEK);
    score(first, player().farmID(), 1'000'000);
    score(running("union_season_score"), "107", 1'000'000);
    EXPECT_EQ(load({WEEK}).front().unionModel->unionId, "1");
    EXPECT_GE(load({WEEK}).front().totalScoreByRateItem, 1'000'000);
    const int64_t ends = UnionTops::contestEnd(WEEK, UnionTops::getCurrentContestIdByRateKey(WEEK));
    const int64_t diamonds = player().premium, cups = UnionManager::instance().playerUnion()->totalWinCup;

    RunningGame::setClock(ends - 10'000);
    tops().tryCleanUnionsTop();
    // Loaded again just before the end, so that the next cleaning has a request of the old week to
    // drop.
    load({WEEK});
    RunningGame::setClock(ends + 1000);
    tops().tryCleanUnionsTop();
    EXPECT_FALSE(tops().isRequested({WEEK})) << "that was the last week's";
    EXPECT_NE(running(WEEK), first) << "the client knows the next one";
    game.save();
    EXPECT_LT(UnionManager::instance().playerUnion()->contestUnionLike, 1'000'000) << "the new week's";
    const auto isOffered = [] {
        return WindowsManager::instance().hasOpenedWindow(Windows::VisitFriendBonusWindow);
    };
    EXPECT_FALSE(isOffered()) << "he is at work";
    playAs("Ann");
    // The bonus window opens only after this new login, and the diamonds are counted once it has
    // been closed.
    game.runUntil(isOffered);
    WindowProvider::closeWindow(Windows::VisitFriendBonusWindow);
    game.runUntil([&] { return player().premium > diamonds; });
    EXPECT_EQ(player().premium, diamonds + 6);

    playAs("Ann");
    game.run(3);
    EXPECT_FALSE(isOffered()) << "it was taken";
    EXPECT_EQ(player().premium, diamonds + 6);
    EXPECT_GT(UnionManager::instance().playerUnion()->totalWinCup, cups) << "a season may have ended, too";
}

TEST_F(UnionContests, stayClosedForWhoeverComesLate) {
    Players players(game.data());
    const auto after = [&, start = tessel::Clock::instance().utc() / 1000](int weeks) {
        // The server's class needs its namespace here, because the plain name means the fixture
        // inside a test. One week is 7 * 86400 = 604800 seconds, counted from a start that is read
        // once for all calls.
        return wrenholt::UnionContests(players, start + weeks * 7 * 86400);
    };
    // Scores and prizes come in one list, so a single comparison notices a change in either.
    const auto kept = [&] {
        return players.run(R"(SELECT contest, score FROM union_scores WHERE contest LIKE 'union_week%'
                              UNION ALL SELECT 'prize', place FROM union_prizes)");
    };
    // Closing comes before adding, so the last round leaves week 2 running with a score in it,
    // while the earlier weeks are over.
    for (const int weeks : {0, 1, 2}) {
        after(weeks).close();
        after(weeks).add(1, player().farmID(), 1'000'000);
    }
    const std::vector<Json> before = kept();
    // A score for week 0 comes too late, and week 2 has had its closing already, so neither call
    // may change a row.
    after(0).add(1, player().farmID(), 1'000'000);
    after(2).close();
    EXPECT_EQ(kept(), before);
}

TEST_F(UnionContests, haveTopsForTheWorldAndForEachLanguage) {
    ASSERT_EQ(load({}).size(), 2);
    EXPECT_EQ(load({}).front().totalScoreByRateItem, -1) << "the row shows the union's total";
    EXPECT_GE(load({}).front().unionModel->totalScore, load({}).back().unionModel->totalScore);
    EXPECT_EQ(load({.language = "en"}).size(), 2);
    EXPECT_EQ(load({UnionTops::TOTAL_WIN_CUP}).front().totalScoreByRateItem, 3);
    // Places count from one: the last of two rows is 2.
    EXPECT_EQ(tops().place({.language = "en"}, *load({}).back().unionModel), 2);

    tops().startLoad({.language = "de"});
    game.run(1);
    EXPECT_TRUE(tops().rows({.language = "de"}).empty());
    // An empty answer still counts as requested, which tells it from a top that nobody asked for.
    // The cleaning after the jump forgets it.
    EXPECT_TRUE(tops().isRequested({.language = "de"}));
    tessel::Clock::instance().jump(3600);
    tops().tryCleanUnionsTop();
    EXPECT_FALSE(tops().isRequested({.language = "de"}));
}

}  // namespace
}  // namespace wrenholt
