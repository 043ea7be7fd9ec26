/*
 * Plays the client's command queue against a real server behind a bad network and checks that both
 * end with the same state. The ledger commands make this visible: coins depend on each entry and
 * its order, and the shared roll counts the entries. The first test mixes storms, reloads and
 * quits at random, while those on the Commands fixture each take one rule, such as batching,
 * saving or undoing. Many of them kill the game and start it again, so that what they then read is
 * what the server kept.
 */
#include "core/commands/game_action_processor.h"

#include <gmock/gmock.h>
#include <numeric>

#include "bad_network.h"
#include "core/data/log_keeper.h"
#include "core/time/random_manager.h"
#include "economy/gifts/gift_manager.h"
#include "ledger.h"
#include "objects/model/item_meta.h"
#include "platform/users/user_manager.h"
#include "social/unions/union_manager.h"
#include "support/endless_tutorial.h"
#include "support/running_game.h"
#include "tessel/data/coding.h"
#include "ui/windows/scene_game_progress_manager.h"

namespace wrenholt {
namespace {

using namespace tessel;

void enter(std::string_view command, int entry) {
    GameActionProcessor::actionsQueue().enqueueAction(command, {{"entry", entry}});
}

int64_t coins() {
    return UserManager::instance().player()->game_coins;
}

// The keys with which the client proved who it is.
std::set<std::string> keysIn(const std::vector<HttpRequest>& requests) {
    std::set<std::string> keys;
    for (const HttpRequest& request : requests) {
        const URLVariables form = URLVariables::fromQuery(request.body);
        keys.insert({form["auth_key"], form["session_key"]});
    }
    keys.erase("");
    return keys;
}

// Rounds 0 and 1 each play at least 50 entries through the storm. Round 2 only starts the game, to
// check what round 1 left behind. The client's callback records the entries, and the coins are
// then worked out from that list and compared with those after a start.
TEST(GameActionProcessor, losesAndDoublesNothingWhateverHappensOnTheWay) {
    TemporaryFolder data;
    BadNetwork network(data.path(), 7);
    RunningGame game(network.host());
    game.awaitsAnswers = false;
    std::vector<int> entries;
    int64_t firstCoins = 0;
    for (unsigned round = 0;; round++) {
        network.weather = BadNetwork::fine;
        game.start();
        // Taken once, before any entry, since the sum in every round runs over all entries from
        // the first on.
        if (round == 0) firstCoins = coins();
        // What the server remembers is all that was ever entered.
        ASSERT_EQ(coins(), std::accumulate(entries.begin(), entries.end(), firstCoins, entered));
        // Each entry draws one random number, so a lost or doubled draw shows here.
        ASSERT_EQ(RandomManager::instance().roll, entries.size());
        if (round == 2) break;

        addLedger([&](int entry) { entries.push_back(entry); });
        std::mt19937 random(round);
        const size_t end = entries.size() + 50;
        size_t nextReload = 0;  // on a busy machine one would else follow the other, with no entry between
        for (int i = 0; entries.size() < end; i++) {
            // Passes 96 to 99 of every hundred have no network at all, the others a storm.
            network.weather = i % 100 > 95 ? BadNetwork::down : BadNetwork::stormy;
            // Nothing is entered while actionInSync() holds, so the loop counts entries and not
            // passes.
            if (!GameActionProcessor::instance().actionInSync())
                enter(random() % 4 ? ENTER : ENTER_AT_ONCE, static_cast<int>(random() % 1000));
            if (random() % 8 == 0) GameActionProcessor::instance().onAplicationQuit();
            if (random() % 40 == 0 && entries.size() >= nextReload) {
                // With 20 entries and a draw of 3, the next reload has to wait for the 23rd entry.
                // A draw of 0 allows one at once.
                nextReload = entries.size() + random() % 4;
                Game::instance().reloadGame({}, Game::Reload::ifPossible);
            }
            game.run(random() % 5 / 60.0);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        network.weather = BadNetwork::stormy;
        // Entries still unsent must get through here, as the next round expects every recorded one
        // from the server.
        GameActionProcessor::instance().sendBeforeQuit(20);

        const std::string log = GameContext::logKeeper->getStoredLog();
        for (const std::string& key : keysIn(network.requests()))
            EXPECT_EQ(log.find(key), log.npos);
        game.end();
    }
}

struct Commands : testing::Test, Trackable {
    Commands() {
        game.start();
        addLedger();
        game.save();
    }
    // Models and sounds come by the same network, whenever the estate needs one.
    std::vector<HttpRequest> sent() {
        std::vector<HttpRequest> requests = network.requests();
        std::erase_if(requests, [](const HttpRequest& request) { return request.method != "POST"; });
        return requests;
    }
    // There must have been a POST before, as back() needs one. Names are decoded so that tests can
    // ask for them with plain brackets, as in data_cmd[0][entry].
    URLVariables lastForm() {
        URLVariables form;
        for (const auto& [name, value] : URLVariables::fromQuery(sent().back().body))
            form.set(percentDecoded(name), value);
        return form;
    }

    // The order matters: the network serves from the folder and the game needs the network's
    // address. They are taken down in reverse, the game first.
    TemporaryFolder data;
    BadNetwork network{data.path(), 0};
    RunningGame game{network.host()};
};

TEST_F(Commands, waitForOneThatNeedsTheAnswer) {
    const size_t before = sent().size();
    enter(ENTER, 1);
    Clock::instance().jump(100);
    enter(ENTER, 2);
    // Entry 1 is now 100 + 25.9 = 125.9 seconds old and entry 2 is 25.9. The form gives whole
    // seconds, cut off and not rounded: 125 and 25.
    Clock::instance().jump(25.9);
    enter(ENTER_AT_ONCE, 3);
    enter(ENTER, 4);
    EXPECT_EQ(GameActionProcessor::actionsQueue().getObjectTotalCommands(nullptr), 2);
    game.settle();
    // Entries 1 and 2 travel as data_cmd[0] and data_cmd[1] in the one request of entry 3, whose
    // own fields have no index. Entry 4 came after it and must not be in that form.
    EXPECT_EQ(sent().size(), before + 1);
    const URLVariables form = lastForm();
    EXPECT_EQ(form["data_cmd[0][entry]"], "1");
    EXPECT_EQ(form["data_cmd[0][ago]"], "125");
    EXPECT_EQ(form["data_cmd[1][entry]"], "2");
    EXPECT_EQ(form["data_cmd[1][ago]"], "25");
    EXPECT_EQ(form["entry"], "3");
    EXPECT_FALSE(form.hasItem("data_cmd[2][entry]"));
}

// As those of one who has played for days without a network.
TEST_F(Commands, areBroughtInSeveralRequestsIfOneWouldBeTooLong) {
    const size_t before = sent().size();
    // Twenty such notes make 6,000,000 characters, more than the 4,000,000 that a request may have
    // here, so one request cannot carry them.
    const std::string note(300'000, 'x');
    for (int entry = 0; entry < 20; entry++)
        GameActionProcessor::actionsQueue().enqueueAction(ENTER, {{"entry", entry}, {"note", note}});
    game.save();
    EXPECT_GT(sent().size(), before + 2);
    for (const HttpRequest& request : sent())
        EXPECT_LT(request.body.size(), 4'000'000);
    game.kill();
    game.start();
    EXPECT_EQ(RandomManager::instance().roll, 20);
}

TEST_F(Commands, askOnceHoweverOftenSomethingHasChanged) {
    const size_t before = sent().size();
    const int64_t gifts = 100;
    // Two hundred calls may lead to no more than three requests, and the last of these may hold at
    // most one command besides its own.
    for (int id = 1; id <= gifts; id++) {
        UnionManager::instance().updateUnionInfo();
        GiftManager::instance().addGiftInfoFromChat(
            {.GiftName = "", .id = id, .quantity = 1, .itemID = 20001});
    }
    game.settle();
    EXPECT_LE(sent().size(), before + 3);
    EXPECT_FALSE(lastForm().hasItem("data_cmd[1][command]"));
}

TEST_F(Commands, showThatTheyWaitIfTheAnswerTakesLong) {
    const auto isShown = [] { return SceneGameProgressManager::instance().view()->active(); };
    game.awaitsAnswers = false;
    network.weather = BadNetwork::down;
    enter(ENTER_AT_ONCE, 1);
    // The sign must stay away for the first 3 seconds and be there after 4.
    game.run(3);
    EXPECT_FALSE(isShown());
    game.run(1);
    EXPECT_TRUE(isShown());
    network.weather = BadNetwork::fine;
    game.settle();
    game.run(0.1);
    EXPECT_FALSE(isShown());
}

TEST_F(Commands, areSavedThoughOthersKeepComing) {
    // Sixty commands come, one each quarter of a second, and at least 4 * (15 - 5) = 40 must
    // survive the kill. If each new command put off the save, nearly all would be lost.
    constexpr int aSecond = 4, seconds = 15;
    for (int i = 0; i < aSecond * seconds; i++) {
        enter(ENTER, 1);
        game.run(1.0 / aSecond);
    }
    game.kill();
    game.start();
    EXPECT_GE(RandomManager::instance().roll, aSecond * (seconds - 5));
}

// What came before a tutorial is none of its business.
TEST_F(Commands, waitForTheStepThatTheyAreGivenFor) {
    const int64_t before = coins();
    enter(ENTER, 1);
    const int64_t afterOne = coins();
    beginEndlessTutorial();
    enter(ENTER, 2);
    // If entries did not change the coins, the comparison at the end would prove nothing.
    ASSERT_NE(before, afterOne);
    ASSERT_NE(coins(), afterOne);
    // Long enough for entry 1 to be saved, while entry 2 must stay back because its tutorial step
    // never ends. The kill then loses entry 2 alone.
    game.run(5);
    game.kill();
    game.start();
    EXPECT_EQ(coins(), afterOne);
}

// Client and server go on alike after whatever a command does.
TEST_F(Commands, leaveNothingBehindWhenTheyFail) {
    GameActions& commands = GameActions::instance();
    const auto draw = [] { RandomManager::instance().getRandom(1, 6); };
    commands.add("skip", {}, [&](GameAction& action) { action.skip(); });
    commands.add("lack", {}, [&](GameAction&) {
        // The draw comes before the error on purpose: the roll must be back at 1 afterwards, or
        // client and server would draw different numbers from then on.
        draw();
        throw ResourceError(ResourceError::INSUFFICIENT_RESOURCE, ItemMeta::none(), 1, 0);
    });
    commands.add("break", {}, [&](GameAction&) {
        draw();
        throw ApplicationError("broken");
    });
    // Only the client knows this command, as the server is another process whose main() adds just
    // the ledger. The 7 coins must therefore vanish again.
    commands.add("unknown_to_the_server", {.needServerSyncRequest = true},
                 [&](GameAction&) { UserManager::instance().player()->game_coins = 7; });

    enter(ENTER, 1);
    const int64_t right = coins();
    for (const char* name : {"skip", "lack"}) {
        enter(name, 0);
        EXPECT_EQ(RandomManager::instance().roll, 1) << name;
        EXPECT_TRUE(Game::instance().isRunning()) << name;
    }
    for (const char* name : {"break", "unknown_to_the_server"}) {
        enter(name, 0);
        // The stop has to be awaited first. Otherwise the second wait would be met at once by the
        // game that has yet to restart.
        game.runUntil([] { return !Game::instance().isRunning(); });
        game.runUntil([] { return Game::instance().isRunning(); });
        game.settle();
        EXPECT_EQ(coins(), right) << name;
        EXPECT_EQ(RandomManager::instance().roll, 1) << name;
    }
}

}  // namespace
}  // namespace wrenholt
