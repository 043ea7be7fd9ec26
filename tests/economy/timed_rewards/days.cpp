// The days as the server renews them.

#include "core/startup/shortcuts.h"
#include "economy/timed_rewards/every_daily_gift_manager.h"
#include "economy/timed_rewards/time_reward_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "platform/users/game_user.h"
#include "quests/locations/location_manager.h"
#include "support/two_players.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

struct Days : testing::Test {
    static constexpr int day = 86400;

    Days() {
        // The developer option must be set before the start, or the server would refuse the level
        // cheat further down. At level 1 neither the gifts nor the chests exist yet, which is
        // checked before level 3 brings them.
        game.serverOptions = {.developer = true};
        game.start();
        EXPECT_FALSE(gifts().canShowIcon());
        EXPECT_TRUE(chests().checkpoints().empty());
        CheatManager::instance().performCustomCommand("setUserLevel", {"3"});
        pass(0);
    }

    static EveryDailyGiftManager& gifts() { return EveryDailyGiftManager::instance(); }
    static TimeRewardManager& chests() { return TimeRewardManager::instance(); }
    // Jumps the clock in one leap and then gives the game a few frames to notice it. With 0 it
    // just lets what was queued go through.
    void pass(double seconds) {
        tessel::Clock::instance().jump(seconds);
        game.run(0.03);
        game.settle();
    }
    void send(std::string_view command, URLVariables variables = {}) {
        variables.set("no_drop", "true");
        GameActionProcessor::actionsQueue().enqueueAction(command, std::move(variables));
        pass(0);
    }
    void stayAway(int seconds) { game.restartAfter(seconds); }
    // Goes minute by minute because one long leap brings a single ping, however much time it
    // covers.
    void playMinutes(int minutes) {
        while (minutes-- > 0)
            pass(60);
    }
    // Waits for the loader to appear and then to vanish. Waiting for its absence alone would
    // succeed at once, before the journey has begun.
    void waitForArrival() {
        for (const bool isLoading : {true, false})
            game.runUntil([=] {
                return WindowsManager::instance().hasOpenedWindow(Windows::FarmFriendLoaderWindow) ==
                       isLoading;
            });
    }

    RunningGame game;
};

TEST_F(Days, ofTheCalendarWaitForThePlayerAndBeginAnewAfterTheMainGift) {
    const int64_t diamonds = player().premium;
    for (int number = 1; number <= gifts().giftDaysCount(); number++) {
        ASSERT_EQ(gifts().getDailyGiftStatus(number), DailyGiftIconStatus::CAN_TAKE_REWARD) << number;
        // The main gift is asked for too early each day and the daily one twice. Neither extra
        // request may pay, or the sum of 14 after the loop would be exceeded.
        send(Command::TRY_TAKE_MAIN_DAILY_GIFT);
        send(Command::TRY_TAKE_DAILY_GIFT);
        send(Command::TRY_TAKE_DAILY_GIFT);
        // Nine days away after the fourth gift, and the next round still expects number 5: a
        // missed day costs nothing.
        number == 4 ? stayAway(9 * day) : pass(day);
    }
    EXPECT_EQ(player().premium, diamonds + 14);
    EXPECT_TRUE(gifts().canShowIcon()) << "the main gift waits too";
    send(Command::TRY_TAKE_MAIN_DAILY_GIFT);
    // The second request must add nothing: 34 - 14 = 20 diamonds is the main gift once.
    send(Command::TRY_TAKE_MAIN_DAILY_GIFT);
    stayAway(60);
    EXPECT_EQ(player().premium, diamonds + 34);
    EXPECT_FALSE(gifts().canShowIcon());
    pass(day);
    EXPECT_EQ(gifts().getDailyGiftStatus(1), DailyGiftIconStatus::CAN_TAKE_REWARD);
}

TEST_F(Days, ofTheChestsEndOnceNoneThatWasReachedIsClosed) {
    playMinutes(4);
    // The first chest was reached but not opened, so the four minutes outlast two days away. With
    // the 36 that follow they make the 40 that reach all four chests.
    stayAway(2 * day);
    EXPECT_TRUE(chests().isWaiting("first"));
    playMinutes(36);
    chests().openTimeRewardWindow();
    for (const char* name : {"first", "second", "third", "main"}) {
        EXPECT_TRUE(chests().isWaiting(name)) << name;
        send(Command::TIME_REWARD_GET_REWARD, {{"checkpoint_name", name}});
    }
    pass(10);
    // With the last reached chest opened the count is back at zero, and the window closes without
    // being told to.
    EXPECT_EQ(chests().timeInGame(), 0);
    game.runUntil([] { return !WindowsManager::instance().hasOpenedWindow(Windows::TimeRewardWindow); });

    playMinutes(2);
    // 2 * 60 + 40 = 160 seconds; the last 40 come after the latest ping and are kept by the save.
    // The minute away isn't counted.
    pass(40);
    game.save();
    stayAway(60);
    EXPECT_NEAR(static_cast<double>(chests().timeInGame()), 160, 1) << "also what was played after the ping";
    // This time no chest was reached, so a day away does end the count, unlike the two days above.
    stayAway(day);
    EXPECT_EQ(chests().timeInGame(), 0);
}

TEST_F(Days, countNoPingsThatComeFasterThanTime) {
    PlayerByHand eve(game, "Eve");
    eve.send(Command::DEVELOPER_CHEAT_ACTION, {{"cheat_cmd", "set_user_level"}, {"level", "3"}});
    // At a minute each, five pings would make 300 seconds, but hardly any time passes between them
    // and the server grants 120. The figure is read from the server's own state.
    for (int pings = 0; pings < 5; pings++)
        eve.send(Command::TIME_REWARD_PING);
    const XmlDocument state = eve.send(Command::GET_USER_DATA);
    EXPECT_EQ(state.findElement("time_reward_manager_data").get<tessel::Json>("value")["itig"].asInt(), 120);
}

TEST_F(Days, goOnDuringAVisit) {
    send(Command::TRY_TAKE_DAILY_GIFT);
    LocationManager::instance().viewFriendLocation(GameUser::get("101"));
    waitForArrival();
    ASSERT_FALSE(player().isSceneOwner());
    // The day turns while the player is elsewhere. The leap counts as one ping of about 60
    // seconds, and the second gift must be ready after the return.
    pass(day);
    game.run(1.1);
    EXPECT_NEAR(static_cast<double>(chests().timeInGame()), 60, 2) << "a ping, and what was before the visit";
    LocationManager::instance().returnOnPlayerCurrentLocation();
    waitForArrival();
    EXPECT_EQ(gifts().getDailyGiftStatus(2), DailyGiftIconStatus::CAN_TAKE_REWARD);
}

}  // namespace
}  // namespace wrenholt
