// The server keeps a player's game in mind from one of his requests to the next, whoever plays meanwhile.

#include "server/players.h"
#include "servers.h"
#include "support/two_players.h"

namespace wrenholt {
namespace {

// Two players whose requests the server answers in turns, with helpers that read an answer or
// reach into the database behind the server's back.
struct Turns : TwoPlayers {
    static constexpr int bed = 6;

    static int64_t coinsIn(const XmlDocument& answer) {
        return answer.findElement("game_data").get<int64_t>("game_coins");
    }
    static bool hasBed(PlayerByHand& player) {
        const std::vector<XmlElement> beds =
            player.send(Command::GET_USER_DATA).findElement("field").getChildsByName("garden_bed");
        return std::ranges::count(beds, bed, [](const XmlElement& it) { return it.get("id", 0); }) > 0;
    }
    void change(const char* table) {
        Players players(game.data());
        players.run(table);
        players.commit();
    }
};

TEST_F(Turns, leaveEachPlayerWithHisOwnEstateOnAnyServer) {
    const ServerProcess other(game.data(), clientProgram());
    PlayerByHand eve(game, "Eve"), dan(game, "Dan");
    const int64_t coins = coinsIn(eve.send(Command::SAVE_GAME));
    const int64_t paid = coinsIn(eve.send(Command::SELL, {{"itemID", bed}})) - coins;
    EXPECT_GT(paid, 0);
    // Both begin with equal coins, so Dan's unchanged sum shows that Eve's sale didn't reach his
    // estate.
    EXPECT_EQ(coinsIn(dan.send(Command::SAVE_GAME)), coins);
    EXPECT_TRUE(hasBed(dan));
    EXPECT_FALSE(hasBed(eve));

    // This one still remembers how her estate was before she went to the other.
    eve.moveTo(other.host());
    // The other server must have read the first sale from the shared folder, or there would be
    // only one payment on top.
    EXPECT_EQ(coinsIn(eve.send(Command::SELL, {{"itemID", bed + 1}})), coins + 2 * paid);
    eve.moveTo(game.host());
    // The first server last saw her with one sale. Had it gone on from that memory, this would
    // come to two payments instead of three.
    EXPECT_EQ(coinsIn(eve.send(Command::SELL, {{"itemID", bed + 2}})), coins + 3 * paid);
}

TEST_F(Turns, areForgottenWhenTheyFail) {
    PlayerByHand eve(game, "Eve");
    const int64_t coins = coinsIn(eve.send(Command::SAVE_GAME));
    // With a column renamed the request can't be completed, and its answer holds no game data.
    // Once the name is back, coins and bed must be as before, so nothing of the failed sale may
    // stay in memory.
    change("ALTER TABLE cards RENAME wish_items TO mislaid");
    EXPECT_FALSE(eve.send(Command::SELL, {{"itemID", bed}}).findElement("game_data"));
    change("ALTER TABLE cards RENAME mislaid TO wish_items");
    EXPECT_EQ(coinsIn(eve.send(Command::SAVE_GAME)), coins);
    EXPECT_TRUE(hasBed(eve));
}

// What she sows at the beginning is ripe at the end, though others have their turns in between.
TEST_F(Turns, keepTheTimesOfCommandsThatTakeSeveral) {
    PlayerByHand eve(game, "Eve");
    const int64_t hour = 3'600'000, coins = coinsIn(eve.send(Command::SAVE_GAME));
    RunningGame::setClock(tessel::Clock::instance().utc() + hour);
    // The batch begins half an hour before the clock and ends a quarter of an hour before it, so
    // all its times are already past.
    const int64_t start = tessel::Clock::instance().utc() - hour / 2;
    URLVariables batch;
    int count = 0;
    const auto add = [&](std::string_view command, const URLVariables& variables, int64_t time) {
        batch.set(fmt::format("data_cmd[{}][command]", count), command);
        batch.set(fmt::format("data_cmd[{}][client_time]", count), time);
        for (const auto& [name, value] : variables)
            batch.set(fmt::format("data_cmd[{}][{}]", count, name), value);
        count++;
    };
    // Three thousand saves at a single time change nothing but make the batch long. Three such
    // stretches and four real commands come to 9,004.
    const auto wait = [&](int64_t time) {
        for (int i = 0; i < 3000; i++)
            add(Command::SAVE_GAME, {}, time);
    };
    wait(start);
    add(Command::PICK, {{"itemID", bed}, {"plantID", 20001}}, start);
    wait(start + 1);
    // A quarter of an hour after sowing the wheat counts as ripe. If the commands lost their own
    // times between turns, this harvest could be refused.
    add(Command::TICK, {{"itemID", bed}}, start + hour / 4);
    add(Command::PICK, {{"itemID", bed}}, start + hour / 4);
    wait(start + hour / 4);
    // Sells the neighbouring bed, so the coins rise while the harvested one must still be there.
    add(Command::SELL, {{"itemID", bed + 1}}, start + hour / 4);

    const XmlDocument answer = eve.send(Command::SAVE_GAME, batch);
    EXPECT_EQ(answer.findElement("error").text(), "");
    EXPECT_GT(coinsIn(answer), coins);
    EXPECT_TRUE(hasBed(eve));
}

}  // namespace
}  // namespace wrenholt
