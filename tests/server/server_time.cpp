/*
 * Checks how the server's time follows a machine whose clock is wrong or gets set. The first test
 * drives ServerTime alone through made-up machines, and the rest run a whole game whose clock they
 * move. Throughout, time may not go back for an estate, and a wrong clock may win a player only so
 * much.
 */
#include "server/server_time.h"

#include <gmock/gmock.h>

#include "core/time/time_manager.h"
#include "support/two_players.h"

namespace wrenholt {
namespace {

// Each start of the machine may show several clocks, one after the other: how far each is ahead. An empty one
// begins in 1970, as if it were far behind.
TEST(ServerTime, neverGoesBackNorWinsAnythingWhateverTheClockShows) {
    constexpr int64_t second = 1000, minute = 60 * second, hour = 60 * minute, year = 365 * 24 * hour;
    // Taken from the 1'800'000'000'000 milliseconds below, which is January 2027, 57 years of 365
    // days lead to late January 1970.
    constexpr int64_t empty = -57 * year;
    struct Machine {
        const char* name;
        std::vector<std::vector<int64_t>> starts;  // which come again and again
        // How far the server's time may run ahead of the true time on this machine, not counting
        // the one leap that the test adds.
        int64_t mostAhead;
    };
    const Machine machines[] = {
        {"a right clock", {{0}}, 0},
        {"ahead at each second start", {{0}, {2 * hour}}, 2 * hour},
        {"behind at each second start", {{0}, {-2 * hour}}, 0},
        {"ahead at first", {{2 * hour, 0}}, 2 * hour},
        {"set back while it runs", {{0, -30 * second, -5 * minute, -2 * hour}}, 0},
        {"an empty battery, until it is put right", {{empty, 0}}, 0},
        {"an empty battery, and seldom put right", {{empty}, {empty}, {empty, 0}}, 0},
    };
    for (const Machine& machine : machines)
        for (const int64_t leap : {int64_t{0}, 30 * hour, 10 * year}) {
            SCOPED_TRACE(fmt::format("{}, and once {} hours ahead", machine.name, leap / hour));
            // This is the true time, which the machine's clocks only claim to show. Ten hours pass
            // before each start.
            int64_t now = 1'800'000'000'000;
            ServerTime time{now};
            for (int start = 0; start < 21; start++) {
                now += 10 * hour;
                std::vector<int64_t> clocks = machine.starts[start % machine.starts.size()];
                // The sixth start shows nothing but the leap. Until then the upper bound below
                // grants nothing for it.
                if (leap && start == 5) clocks = {leap};
                int64_t sinceStart = 0;
                for (const int64_t ahead : clocks)
                    for (int i = 0; i < 3; i++, now += minute, sinceStart += minute) {
                        const int64_t before = time.now;
                        time.follow({now + ahead, sinceStart, std::to_string(start)});
                        // At the first reading after a start the time must merely not go back. At
                        // later ones a minute has passed since the last reading, so it must have
                        // gone on by at least that, even if the clock was set back in between.
                        EXPECT_GE(time.now, before + (sinceStart ? minute : 0));
                        EXPECT_LE(time.now - now, machine.mostAhead + (start < 5 ? 0 : leap));
                    }
            }
            // With no leap or one of 30 hours the bound is minus one minute, so the time has
            // practically caught up. After ten years ahead it may have fallen back towards the
            // truth by at most 72 hours.
            EXPECT_GE(time.now - now, std::max(leap - 72 * hour, -minute)) << "nobody waits";
        }
}

// On a machine whose clock is set while they play.
struct SetClock : testing::Test {
    SetClock() {
        game.serverOptions = {};
        game.startTime = tessel::readDate("2027-06-10 00:00:20Z")->time();
        game.start();
        // Only the clock's reading is shifted by ahead, while the second value, the time since the
        // start, runs on unshifted. A test thus sets the clock of a running machine by changing
        // one number.
        tellMachineTime(here, [this] {
            const int64_t time = tessel::Clock::instance().utc();
            return MachineTime{time + ahead * 1000, time};
        });
    }

    RunningGame game;
    const tessel::Trackable here;
    int64_t ahead = 0;  // in seconds
};

TEST_F(SetClock, leavesAnEstateAsItIsWhenItGoesBack) {
    PlayerByHand eve(game, "Eve");
    const int wheat = 20001, bed = 6;
    const auto state = [&] {
        const XmlDocument answer = eve.send(Command::GET_USER_DATA);
        // The session key is no part of the estate and is taken out before the answers are
        // compared.
        answer.findElement("game_data").removeAttribute("session_key");
        return answer.toString();
    };
    eve.send(Command::PICK, {{"itemID", bed}, {"plantID", wheat}});
    for (const int64_t seconds : {30, 300, 7200, 10 * 365 * 86400}) {
        SCOPED_TRACE(seconds);
        ahead = seconds;
        state();  // what is new then has come
        const std::string before = state();
        ahead = 0;
        EXPECT_EQ(state(), before);
    }
}

TEST_F(SetClock, takesAlongWhoPlaysWhenItLeaps) {
    PlayerByHand eve(game, "Eve");
    ahead = 3 * 3600;
    const XmlDocument state = eve.send(Command::GET_USER_DATA);
    GameActionProcessor::actionsQueue().enqueueAction(Command::SAVE_GAME);
    game.waitForEstate();
    // The leap is 10,800 seconds, so a client that had stayed behind would miss these 30 by far.
    EXPECT_NEAR(TimeManager::instance().gameTime(), state.findElement("game_data").get("server_time", 0), 30);
    EXPECT_FALSE(RunningGame::wasRefused());
}

// With one session after the other he would play the whole night in a moment.
TEST_F(SetClock, letsNobodyGoOnInThePastWithHisEarlierSessions) {
    constexpr int64_t minute = 60'000, night = 8 * 60 * minute;
    std::vector<PlayerByHand> sessions;
    for (int i = 0; i < 2; i++)
        sessions.emplace_back(game, "Eve");
    const int64_t evening = tessel::Clock::instance().utc();
    RunningGame::setClock(evening + night);
    // Logs the session in again, claims that the command was given at this time, and returns the
    // time at which the server then has the estate, from seconds into milliseconds.
    const auto playAt = [](PlayerByHand& session, int64_t time) {
        session.logIn();
        const XmlDocument answer = session.send(Command::SAVE_GAME, {{"client_time", time}});
        return answer.findElement("game_data").get<int64_t>("server_time") * 1000;
    };
    EXPECT_NEAR(playAt(sessions[0], evening + 5 * minute), evening + 5 * minute, minute) << "it has waited";
    // The first session could go on from the evening. The second claims ten minutes past it as
    // well, but must find itself at least 7 hours and 40 minutes on.
    EXPECT_GT(playAt(sessions[1], evening + 10 * minute), evening + night - 20 * minute);

    PlayerByHand newcomer(game, "Dan");
    RunningGame::setClock(evening + 2 * night);
    // Without a session from before, even a time that lies after the founding of the farm is no
    // longer accepted.
    newcomer.forgetSession();
    EXPECT_GT(playAt(newcomer, evening + night + minute), evening + 2 * night - 20 * minute);
}

}  // namespace
}  // namespace wrenholt
