/*
 * Follows ratings and their contests from a score in the server's data to the places, prizes and
 * windows that a player sees. Some tests write rows through Players and let the running game read
 * them, others feed hand-made answers straight into RateManager or a RateItem. Time is moved by
 * the game's clock, so that a contest ends or begins within a test. What is written for the server
 * needs a commit, and the client sees it after a restart or a load.
 */
#include <gmock/gmock.h>

#include "core/config/dynamic_config.h"
#include "guidance/cheats/cheat_manager.h"
#include "server/players.h"
#include "server/social/scores.h"
#include "social/ratings/contest_key_item.h"
#include "social/ratings/rate_manager.h"
#include "support/two_players.h"
#include "tessel/font/markup.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

using tessel::Json;

struct Contests : TwoPlayers {
    static RateItem& coins() { return *RateManager::instance().findRate("earned_game_coins"); }
    // The week is the first series of the rating and the season the second, which a test below
    // takes by index 1.
    static ContestKeyItem& weeks() { return *coins().contests().at(0); }
    static bool showsPrize() {
        return WindowsManager::instance().hasOpenedWindow(Windows::VisitFriendBonusWindow);
    }

    // Adds a finished task to the state that the server keeps for the player. The game that is
    // running has its own copy, so the test starts anew as Ann afterwards to have it read.
    void enter() {
        Players players(game.data());
        Player row = *players.get(player().farmID());
        const XmlDocument state = XmlDocument::fromText(row.state);
        // The element belongs to the document, so the task is part of what state.toString() gives
        // below.
        XmlElement task = state.findElement("tasks").addChild("task");
        task.setAttribute("id", 391);
        task.setAttribute("completed_at", 1);
        row.state = state.toString();
        players.put(row);
        players.commit();
    }
    void score(const std::string& farmID, const std::string& top, int64_t points) {
        Players players(game.data());
        // REPLACE lets a test set a score whether or not the player has a row already.
        players.run("REPLACE INTO scores VALUES (?, ?, ?, 0)", {farmID, top, points});
        players.commit();
    }
    void load(RateItem& top) {
        top.startLoadRate();
        // Waits for the loading to end, which isn't the same as success. Whoever needs the rows
        // has to check them.
        game.runUntil([&] { return !top.rateIsLoading(); });
    }
};

TEST_F(Contests, oneEndsPaysItsPlacesOnceAndTheNextBegins) {
    PlayerByHand eve(game, "Eve");
    enter();
    playAs("Ann");
    // The name is kept because after the end the same contest has to be found again as the
    // previous one.
    const std::string first = weeks().currentContest()->rateName();
    score(eve.farmID, first, 2'000'000);
    score(player().farmID(), first, 1'000'000);
    const int64_t diamonds = player().premium;
    const URLVariables claim{{"rate_key", "earned_game_coins"}, {"contest_key", "week"}};
    // The contest is still running, so the same claim that is paid further down gets an error
    // here.
    EXPECT_TRUE(eve.send(Command::RECEIVE_CONTEST_REWARD, claim).findElement("error"));

    // The status time is what is left of the contest, so this lands three seconds after its end.
    tessel::Clock::instance().jump(static_cast<double>(weeks().finishStatusTime() + 3));
    game.runUntil(showsPrize);
    game.save();  // which offers it again
    EXPECT_TRUE(weeks().isActive());
    EXPECT_EQ(weeks().previousContest()->rateName(), first);
    WindowsManager::instance().closeAll();
    // The reward is booked once the window is closed. Second place brings five, although the save
    // above offered the prize a second time.
    game.runUntil([&] { return player().premium == diamonds + 5; });
    game.run(2);
    EXPECT_FALSE(showsPrize());

    playAs("Ann");
    // After a restart these values come from the server, which must agree that the prize is gone,
    // paid once, and that the new week starts from zero.
    EXPECT_FALSE(weeks().hasCustomerReward());
    EXPECT_EQ(player().premium, diamonds + 5);
    EXPECT_EQ(player().contestEarnedGameCoins, 0);
    load(*weeks().previousContest());
    // Compares addresses: the row has to refer to the player himself and not to another user with
    // his id.
    EXPECT_EQ(weeks().previousContest()->rateTopUsers().at(1).user, &player());
    EXPECT_EQ(weeks().previousContest()->getTopUserScore(player()), 1'000'000);

    // Eve has no game running and claims by command. It pays her once, and the repeat below is an
    // error again.
    EXPECT_EQ(eve.send(Command::RECEIVE_CONTEST_REWARD, claim).findElement("game_data").get("gold", 0),
              20 + 10);
    EXPECT_TRUE(eve.send(Command::RECEIVE_CONTEST_REWARD, claim).findElement("error"));
}

TEST_F(Contests, stayClosedForWhoeverComesLate) {
    Players players(game.data());
    // Gives the scores as they'd be handled some weeks after the start. The start is taken once,
    // in seconds, so that all calls share it: two weeks later is start + 1,209,600.
    const auto after = [&, start = tessel::Clock::instance().utc() / 1000](int weeks) {
        return Scores(players, start + weeks * 7 * 86400);
    };
    const auto prizes = [&] { return players.run("SELECT * FROM prizes").size(); };
    // Each round closes what has ended by then and scores in the week that is running. After the
    // last one the weeks 0 and 1 are closed and week 2 is open.
    for (const int weeks : {0, 1, 2}) {
        after(weeks).closeContests();
        after(weeks).add(player().farmID(), "earned_game_coins", 1'000'000);
    }
    const size_t before = prizes();
    // This score comes with the time of week 0, which is closed. It mustn't open that contest
    // again, or the next closing would hand out more prizes.
    after(0).add(player().farmID(), "earned_game_coins", 1'000'000);
    after(2).closeContests();
    EXPECT_EQ(prizes(), before);
}

TEST_F(Contests, theServerCountsWhatACommandGaveAndNothingThatItIsTold) {
    PlayerByHand eve(game, "Eve", {{"earned_game_coins", 999}});
    const XmlElement told =
        eve.send(Command::SAVE_GAME, {{"earned_game_coins", 999}, {"contest_earned_game_coins", 999}})
            .findElement("game_data");
    // The default of -1 tells a counter that is missing from one that is zero.
    EXPECT_EQ(told.get("earned_game_coins", -1), 0);
    EXPECT_EQ(told.get("contest_earned_game_coins", -1), 0);

    // The exchange below uses up these items. Each is settled before the next is added.
    for (const char* name : {"brimstone", "meadow_blue", "admiral", "emperor", "painted_lady"}) {
        CheatManager::instance().performCustomCommand("addItem", {name, "1"});
        settle();
    }
    GameActionProcessor::actionsQueue().enqueueAction(Command::EXCHANGE_COLLECTION,
                                                      {{"collection_id", 71000}, {"quantity", 1}});
    game.save();
    // One exchange gives 200 coins, and they have to arrive alike in the total, the week, the
    // season and the best season.
    EXPECT_THAT((std::array{player().earnedGameCoins, player().contestEarnedGameCoins,
                            player().earnedGameCoinsSeason, player().earnedGameCoinsSeasonBest}),
                testing::Each(200));
    load(coins());
    ASSERT_EQ(coins().rateTopUsers().size(), 9u);  // with the residents
    // With 200 coins the player comes after all the residents.
    EXPECT_EQ(coins().rateTopUsers().back().user, &player());
}

// Some contests and best seasons have other names than their ratings. Older files didn't know that.
TEST_F(Contests, countForHimByTheNamesThatHeReads) {
    // Empty lists of prizes are enough for both ratings to have a week and a season.
    for (const char* rating : {"mini_game_double_points", "expedition_coins"})
        GameContext::dynamicConfig->gameSettingsData.child("ratings").child("tops").child(rating).set(
            "prizes", Json::object({{"week", Json::array()}, {"season", Json::array()}}));
    const int64_t now = tessel::Clock::instance().utc() / 1000;
    {
        // The block ends this Players before the next one is opened, which then has to cope with
        // the aged rows as it would with an older file.
        Players players(game.data());
        Scores(players, now).add(player().farmID(), "mini_game_double_points", 25);
        Scores(players, now).add(player().farmID(), "expedition_coins", 20);
        // The first statement gives the scores their older names. The second adds a copy of the
        // contests under such names beside the rows that are there.
        for (const char* aged :
             {"UPDATE scores SET top = replace(top, 'game_points', 'game_double_points')",
              R"(INSERT INTO contests SELECT replace(top, 'game_points', 'game_double_points'), rating, kind,
                 ends_at, is_closed FROM contests WHERE rating = 'mini_game_double_points')"})
            players.run(aged);
        players.commit();
    }
    Players players(game.data());
    XmlElement told("user");
    Scores(players, now).describe(told, player().farmID());
    // The server describes the points and the client reads them from the same element, so a name
    // on which the two differ shows as a wrong number below.
    player().readPoints(told);
    EXPECT_THAT((std::array{player().miniGameDoublesPoints, player().contestMiniGamePoints,
                            player().miniGamesPointsSeason, player().miniGamesPointsSeasonBest}),
                testing::Each(25));
    EXPECT_THAT((std::array{player().contestExpeditionCoins, player().expeditionCoinsSeason,
                            player().contestExpeditionCoinsBest}),
                testing::Each(20));
    // A week and a season make two rows. The copies from above would make four if they were still
    // there.
    EXPECT_EQ(players.run("SELECT * FROM contests WHERE rating = 'mini_game_double_points'").size(), 2u);
}

TEST_F(Contests, aSeriesKeepsItsNamesAndItsOwnClock) {
    const int64_t now = tessel::Clock::instance().utc() / 1000;
    // Stands in for an answer of the server, with the week under w and the season under s.
    const auto tell = [](const Json& week, const Json& season) {
        Json data;
        data.child("r").child("earned_game_coins").set("ccd", Json::object({{"w", week}, {"s", season}}));
        RateManager::instance().loadRates(data);
    };
    tell(Json::parse(R"({"tid": 12, "tcpid": 11, "cka": "k"})"), Json::parse(R"({"its": 2, "cka": "s"})"));
    // This reference is used after the second tell(), so loadRates() has to update a series in
    // place and not put a new one there.
    const ContestKeyItem& seasons = *coins().contests().at(1);
    EXPECT_FALSE(seasons.isPreActive());  // nobody knows when it begins
    tell(Json::object({{"its", 3}, {"cka", "k"}, {"tda", now + 10}, {"cra", Json::parse(R"([
             {"place": {"min_quantity": 2, "max_quantity": 10}, "items": ["gold 5", "nothing 1", "coins 7"]}])")}}),
         Json::object({{"its", 2}, {"cka", "s"}, {"tda", now + 20}}));
    // The name is the key and the number told as tid. The second message has no tid, so the 12 of
    // the first stays. The season was never given one and ends with the underscore.
    EXPECT_EQ(weeks().currentContest()->rateName(), "k_12");
    EXPECT_TRUE(weeks().previousContest()->isCompleted());
    EXPECT_EQ(seasons.currentContest()->rateName(), "s_");
    EXPECT_TRUE(seasons.isPreActive());
    // The item called nothing is unknown and left out, while the others of the same place are
    // still listed.
    EXPECT_THAT(weeks().getCustomContentRewardsTooltip(),
                testing::EndsWith("\nPlace 2-10: 5 Diamonds, 7 Coins"));

    // The week was told to change in 10 seconds and the season in 20. After 30 both must have
    // moved on by themselves, with no further message.
    tessel::Clock::instance().jump(30);
    game.runUntil([&] { return weeks().isCompleted() && seasons.isActive(); });
}

TEST_F(Contests, aBrokenRowIsSkippedAndTheTopGoesOn) {
    // Two rows lack a farm id, absent or empty, and are dropped. The row of 7003 has an id, so it
    // stays in spite of its odd platform and level.
    coins().parseUserRatingData(XmlDocument::fromText(fmt::format(
        R"(<game_users>
            <u farm_id="7001" social_id="a" social_platform="VK" earned_game_coins="50" first_name="A"/>
            <u farm_id="7002" social_platform="VK"/> <u farm_id="" social_id="c" social_platform="VK"/>
            <u farm_id="7003" social_id="d" social_platform="?" earned_game_coins="many" level="x"
               user_photo_url="ZmlsZTovLy9ldGMvcGFzc3dk"/>
            <u farm_id="{}" social_id="e" social_platform="VK" earned_game_coins=" 40 " level="99"/>
        </game_users>)",
        player().farmID())));
    std::vector<std::pair<int64_t, int64_t>> rows;
    for (const RateUserItem& row : coins().rateTopUsers())
        rows.emplace_back(row.placeNumber, coins().getTopUserScore(*row.user));
    // Places are counted over the rows that are kept, in the order they came. Coins that are no
    // number count as 0, and the spaces around 40 do no harm.
    EXPECT_THAT(rows, testing::ElementsAre(std::pair(1, 50), std::pair(2, 0), std::pair(3, 40)));
    EXPECT_THAT(GameUser::get("7003").profile().photoUrl(), testing::Not(testing::StartsWith("file:")));
    // A row about the player himself doesn't change his level, though it says 99.
    EXPECT_EQ(player().level, 1);
}

TEST_F(Contests, aTopShowsMarkupAsText) {
    PlayerByHand eve(game, "<size=300>Eve</size>");
    // With two million Eve leads the top, so the first name found in the window is hers.
    score(eve.farmID, "earned_game_coins", 2'000'000);
    RateManager::openRateWindow(&coins());
    // Waits for success and not just for the end of loading, as the window has no names to show
    // without rows.
    game.runUntil([] { return coins().rateIsOk(); });
    game.run(1);
    const UIWindow* window = WindowsManager::instance().getOpenedWindowInstance(Windows::RateWindow);
    ASSERT_TRUE(window);
    const std::string name = window->loadedView()->getChild<TesselTextFieldJXObject>("UserNameText")->text();
    EXPECT_THAT(name, testing::HasSubstr("size=300>Eve"));
    for (const tessel::MarkedPart& part : tessel::readMarkup(name))
        EXPECT_FALSE(part.size);
}

// Prints times and expects nothing, so it can't fail for being slow. It runs only if disabled
// tests are asked for.
TEST_F(Contests, DISABLED_aTopOfAThousandComesQuickly) {
    {
        Players players(game.data());
        for (int i = 0; i < 1000; i++) {
            const Player other = players.add(0);
            players.run(
                "INSERT INTO cards (farm_id, first_name, photo, level) VALUES (?, 'Crowd', '/a.png', 3)",
                {other.farmID});
            // The scores go from 1 to 6994 in steps of 7, so no two of these players share one.
            players.run("INSERT INTO scores VALUES (?, 'earned_game_coins', ?, 0)",
                        {other.farmID, 1 + i * 7});
        }
        players.commit();
    }
    for (int round = 0; round < 5; round++) {
        game.run(4);  // until the file is forgotten
        // A steady clock, since the tests move the game's own.
        const auto start = std::chrono::steady_clock::now();
        load(coins());
        const std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
        fmt::print("{} rows asked for and read in {:.0f} ms\n", coins().rateTopUsers().size(), time.count());
    }
}

}  // namespace
}  // namespace wrenholt
