#include "support/two_players.h"

namespace wrenholt {
namespace {

TEST(OwnClock, letsNoRequestSetTheTimeAhead) {
    constexpr int day = 24 * 60 * 60;
    RunningGame game;
    game.serverOptions.ownClock = true;
    game.start();
    PlayerByHand hasty(game, "Hasty");
    tessel::Clock::instance().jump(30 * day);

    const XmlDocument answer =
        hasty.send(Command::GET_USER_DATA, {{"client_time", tessel::Clock::instance().utc()}});

    EXPECT_NEAR(answer.findElement("game_data").get<int64_t>("client_time") / 1000,
                tessel::systemUtc() / 1000, day);
}

}  // namespace
}  // namespace wrenholt
