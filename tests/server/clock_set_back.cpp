#include "server/clock_set_back.h"

#include "support/two_players.h"

namespace wrenholt {
namespace {

constexpr int64_t oneDay = 24 * 60 * 60;

TEST(ClockSetBack, movesTheTimesOfAStateAndNothingElse) {
    const std::string state =
        R"(<a coins="1900000100" t='{"ends": 2000000010, "ms":2000000010500}' id="x2000000010" was="1899999999"/>)";
    EXPECT_EQ(
        withEarlierTimes(state, 1'950'000'000, 50'000'000),
        R"(<a coins="1900000100" t='{"ends": 1950000010, "ms":1950000010500}' id="x2000000010" was="1899999999"/>)");
}

// Whatever he did while his clock was ahead, nothing waits longer than it would have.
TEST(ClockSetBack, costsNothingMoreThanItsOwnTime) {
    RunningGame game;
    game.serverOptions = {};
    game.start();
    const int wheat = 20001, bed = 6;
    for (const int64_t lead : {oneDay, 3653 * oneDay}) {
        SCOPED_TRACE(lead);
        PlayerByHand player(game, "Ahead " + std::to_string(lead));
        const auto now = [] { return tessel::Clock::instance().utc() / 1000; };
        tessel::Clock::instance().jump(static_cast<double>(lead));
        player.send(Command::GET_USER_DATA);
        player.send(Command::PICK, {{"itemID", bed}, {"plantID", wheat}});
        tessel::Clock::instance().jump(static_cast<double>(-lead));

        const XmlDocument answer = player.send(Command::GET_USER_DATA);
        int64_t timeToGrow = 0;
        for (const XmlElement& object : answer.findElement("field").childrens())
            if (object.get("id", 0) == bed) timeToGrow = object.get<int64_t>("next_tick_time");
        EXPECT_GT(timeToGrow, 0);
        EXPECT_LT(timeToGrow, 60'000);
        // No deadline is further away than the longest season.
        const std::string text = answer.toString();
        EXPECT_EQ(text, withEarlierTimes(text, now() + 60 * oneDay, 1));
    }
}

}  // namespace
}  // namespace wrenholt
