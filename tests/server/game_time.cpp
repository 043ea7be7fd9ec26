/*
 * Checks how GameTime::follow turns the times that a client claims into times of the game. Each
 * send() builds one request from a clock 3653 days behind, passes it through follow() and collects
 * the times and flags that come out. The fixture carries gameTime and lastCommand from one request
 * to the next, so a test's sends form one history and their order matters; between them the tests
 * move now, leap or lastCommand. The last test asks a running game instead, with a tick that comes
 * too early.
 */
#include "server/game_time.h"

#include <gmock/gmock.h>

#include "core/commands/messages_manager.h"
#include "server/game_request.h"
#include "support/two_players.h"
#include "tessel/net/http_listener.h"

namespace wrenholt {
namespace {

// The player's clock is ten years behind that of the server's machine.
struct GameTimes : testing::Test {
    static constexpr int64_t second = 1000, minute = 60 * second, hour = 60 * minute, day = 24 * hour;

    // Gives the times in the game of these commands, which were so long ago, and last that of the waiting
    // one.
    std::vector<int64_t> send(std::string_view waiting, const std::vector<int64_t>& ago = {}) {
        const int64_t clientTime = now - 3653 * day;
        URLVariables form{{"command", waiting}, {"client_time", clientTime}};
        // A negative entry claims a moment after the request itself: -hour is one hour ahead of
        // the waiting command.
        for (size_t i = 0; i < ago.size(); i++)
            form.set(fmt::format("data_cmd[{}][client_time]", i), clientTime - ago[i]);
        GameRequest request({.method = "POST",
                             .path = "/process",
                             .headers = {{"Client-Time", std::to_string(clientTime)}},
                             .body = form.toString()});
        request.progress.latest = now + leap;
        gameTime = GameTime::follow(gameTime, request, lastCommand);
        isHeld = request.progress.isHeld;
        isLeftBehind = request.progress.isLeftBehind;
        std::vector<int64_t> times;
        for (const SentCommand& command : request.batch)
            times.push_back(command.time);
        times.push_back(request.waiting->time);
        lastCommand = times.back();
        return times;
    }

    int64_t now = 1'800'000'000'000;
    int64_t leap = 0;  // of the server's time, as its machine's clock was put right
    int64_t lastCommand = 0;
    std::optional<GameTime> gameTime;
    bool isHeld = false, isLeftBehind = false;
};

TEST_F(GameTimes, goOnFromTheLoginUntilTheServersTimeHasLeapt) {
    const int64_t login = send(Command::GET_USER_DATA).back(), start = now;
    EXPECT_NEAR(login, now, minute);
    // In the second round the server's time has leapt by five minutes. Still, two minutes after
    // the login a command of five seconds ago stands at login + 115 s, so the leap is not passed
    // on to the player.
    for (const int64_t length : {int64_t{0}, 5 * minute}) {
        leap = length;
        now += minute;
        const int64_t played = now - start;
        EXPECT_EQ(send(Command::SAVE_GAME, {5 * second, 1}),
                  (std::vector{login + played - 5 * second, login + played - 1, login + played}));
        EXPECT_FALSE(isHeld || isLeftBehind);
    }
    // What he did before the next login is still of the old time.
    now += minute;
    const std::vector<int64_t> times = send(Command::GET_USER_DATA, {30 * second});
    // Three minutes have gone by since the login, so 30 seconds ago is login + 2:30 by the old
    // count, while the new login itself takes up the time that has leapt.
    EXPECT_EQ(times.front(), login + 2 * minute + 30 * second);
    EXPECT_NEAR(times.back(), now + leap, minute);

    // The login has just absorbed five minutes. One hour more without a login is too much to go on
    // from.
    leap += hour;
    send(Command::SAVE_GAME);
    EXPECT_TRUE(isLeftBehind);
}

TEST_F(GameTimes, neverGoBackWithALogin) {
    for (const auto& ago : {std::vector<int64_t>{}, {0, minute}, {-hour, minute}, {}}) {
        // The time now stands still throughout, so even a command that claims to be an hour ahead
        // must not push the login, or the next one, past it.
        const int64_t before = lastCommand;
        const std::vector<int64_t> times = send(Command::GET_USER_DATA, ago);
        EXPECT_EQ(times.back(), std::ranges::max(times));
        EXPECT_GE(times.back(), before);
    }
    EXPECT_EQ(lastCommand, now);
}

TEST_F(GameTimes, areNeverTomorrowNorAmidALongAbsence) {
    const int64_t login = send(Command::GET_USER_DATA).back();
    EXPECT_LE(send(Command::SAVE_GAME, {-hour}).front(), now);
    EXPECT_TRUE(isHeld);

    lastCommand = login;
    now += 8 * day;
    const int64_t wait = 15 * minute;
    // Nine days ago is before the login and is raised to it. Two and six days into the gap of
    // eight come out at its edges, 15 minutes after the last command and 15 minutes before now.
    // What lies within 15 minutes of either end keeps its own time.
    EXPECT_THAT(send(Command::SAVE_GAME, {9 * day, 8 * day - minute, 6 * day, 2 * day, minute}),
                testing::ElementsAre(login, login + minute, login + wait, now - wait,
                                     login + 8 * day - minute, login + 8 * day));
    // This claims login + 2 minutes, just one minute after the last command, yet it lands 15
    // minutes before now.
    lastCommand = login + minute;
    EXPECT_EQ(send(Command::SAVE_GAME, {8 * day - 2 * minute}).front(), now - wait)
        << "nor can he go on in the past, step by step";
}

// A moment too soon is no fault. Else the client, which is sure of it, has to read everything anew.
TEST_F(GameTimes, letATickThatIsEarlyWaitOrBringTheStateAnew) {
    RunningGame game;
    game.start();
    const tessel::Trackable here;
    // The machine's time is taken from the test's own clock, so that the jump below moves both
    // together.
    tellMachineTime(here, [] {
        const int64_t time = tessel::Clock::instance().utc();
        return MachineTime{time, time};
    });
    const int wheat = 20001, bed = 6;
    const auto bedIn = [&](const XmlDocument& state) {
        const std::vector<XmlElement> beds = state.findElement("field").getChildsByName("garden_bed");
        return *std::ranges::find(beds, bed, [](const XmlElement& it) { return it.get("id", 0); });
    };
    // Three seconds early is let through and the bed is done. Twenty seconds early is no error
    // either, but the answer says that the state is old and the bed goes on growing. Each round
    // has a player of its own, and so a bed not yet planted.
    for (const int64_t early : {3 * second, minute / 3}) {
        PlayerByHand player(game, std::to_string(early));
        player.send(Command::PICK, {{"itemID", bed}, {"plantID", wheat}});
        const auto left = bedIn(player.send(Command::GET_USER_DATA)).get<int64_t>("next_tick_time");
        ASSERT_GT(left, early);
        // next_tick_time is what is left in milliseconds, the jump is in seconds. With 120,000
        // left and 3,000 early it would be 117.
        tessel::Clock::instance().jump(static_cast<double>(left - early) / 1000);

        const XmlDocument answer = player.send(Command::TICK, {{"itemID", bed}});
        EXPECT_FALSE(answer.findElement("error"));
        const bool isDone = early < 10 * second;
        EXPECT_EQ(MessagesManager::tells(answer, MessagesManager::STATE_IS_OLD), !isDone);
        EXPECT_EQ(bedIn(player.send(Command::GET_USER_DATA)).get<int64_t>("next_tick_time") == 0, isDone);
    }
}

}  // namespace
}  // namespace wrenholt
