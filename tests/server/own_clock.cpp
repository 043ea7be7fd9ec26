/*
 * Checks that a server keeping its own clock is not moved by the times its clients send. The
 * fixture sets that option before it starts the game, since the start has to find it. Each test
 * then sends a false client_time and reads from later answers what the server made of it.
 */
#include "core/commands/controller.h"
#include "support/two_players.h"

namespace wrenholt {
namespace {

// In seconds, so it is multiplied by 1000 beside now().
constexpr int64_t day = 24 * 60 * 60;

struct OwnClock : testing::Test {
    OwnClock() {
        game.serverOptions.ownClock = true;
        game.startTime.reset();
        game.start();
    }
    static int64_t now() { return tessel::Clock::instance().utc(); }

    RunningGame game;
};

TEST_F(OwnClock, letsNoRequestSetTheTimeAhead) {
    PlayerByHand hasty(game, "Hasty");
    tessel::Clock::instance().jump(30 * day);

    const XmlDocument answer = hasty.send(Command::GET_USER_DATA, {{"client_time", now()}});

    EXPECT_NEAR(answer.findElement("game_data").get<int64_t>("server_time"), tessel::systemUtc() / 1000, day);
    const XmlDocument unions = hasty.send(
        Command::SAVE_GAME, {{"assync_invoke", Controller::GET_PREFERRED_UNIONS}, {"union_level", 99}});
    EXPECT_FALSE(unions.findElement("invoked_unions_data").get<tessel::Json>("value").empty())
        << "their members would have been away for a month";
}

TEST_F(OwnClock, letsNothingGrowInThePast) {
    PlayerByHand sly(game, "Sly");
    const int wheat = 20001, bed = 6;

    sly.send(Command::PICK, {{"itemID", bed}, {"plantID", wheat}, {"client_time", now() - day * 1000}});

    // Stays 0 if the bed isn't found, which fails the check below as ripe wheat would.
    int64_t timeToGrow = 0;
    for (const XmlElement& object : sly.send(Command::GET_USER_DATA).findElement("field").childrens())
        if (object.get("id", 0) == bed) timeToGrow = object.get<int64_t>("next_tick_time");
    EXPECT_GT(timeToGrow, 10'000);
}

}  // namespace
}  // namespace wrenholt
