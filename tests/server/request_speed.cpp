// What one request takes the estate server: the processor's time for its whole process.

#include "servers.h"
#include "support/speed.h"
#include "support/two_players.h"
#include "troublemaker.h"

namespace wrenholt {
namespace {

// Each test gets a game of its own with developer commands switched on, which wealthyPlayer needs
// for its two cheats. The tests are named DISABLED_, so googletest skips them unless it is told to
// run disabled tests too.
class RequestSpeed : public testing::Test {
protected:
    static constexpr int rounds = 100, WHEAT = 20001;

    RequestSpeed() {
        game.serverOptions.developer = true;
        game.start();
        game.save();
        // The process to measure exists only once the game has started, so speed is made empty at
        // first and assigned here. With no server found for the folder, at(0) throws and the test
        // fails before it measures anything.
        speed = Speed(serversOf(game.data()).at(0));
    }

    // On level 10, with a hundred of everything in store.
    PlayerByHand wealthyPlayer(const std::string& name) const {
        PlayerByHand player(game, name);
        player.send(Command::DEVELOPER_CHEAT_ACTION, {{"cheat_cmd", "set_user_level"}, {"level", 10}});
        player.send(Command::DEVELOPER_CHEAT_ACTION, {{"cheat_cmd", Command::ADD_ALL_ITEMS_TO_STORAGE}});
        return player;
    }

    // She sows so many beds at once. In between they ripen and are harvested.
    void measureSowing(size_t count) {
        PlayerByHand eve = wealthyPlayer("Eve");
        std::vector<XmlElement> beds =
            eve.send(Command::GET_USER_DATA).findElement("field").getChildsByName("garden_bed");
        // Only beds in state 0 are kept, and a bed without the attribute counts as 0. The others
        // could not be sown in the first round.
        std::erase_if(beds, [](const XmlElement& bed) { return bed.get("state", 0) != 0; });
        // The loops below index beds up to count without looking again, so too few beds must end
        // the helper here.
        ASSERT_GE(beds.size(), count);
        URLVariables sowing, harvest;
        int sent = 0;
        const auto add = [&](URLVariables& batch, int number, std::string_view command, size_t bed) {
            batch.set(fmt::format("data_cmd[{}][command]", number), command);
            batch.set(fmt::format("data_cmd[{}][itemID]", number), beds[bed].get("id"));
        };
        // Sowing takes one command for a bed, harvesting two, hence the separate counter. With
        // eight beds sowing holds the numbers 0 to 7 and harvest 0 to 15, where each bed's TICK
        // comes directly before its PICK.
        for (size_t bed = 0; bed < count; bed++) {
            add(sowing, static_cast<int>(bed), Command::PICK, bed);
            // The same PICK sows when it names a plant and harvests when it doesn't.
            sowing.set(fmt::format("data_cmd[{}][plantID]", bed), WHEAT);
            add(harvest, sent++, Command::TICK, bed);
            add(harvest, sent++, Command::PICK, bed);
        }
        const auto refusal = [&](const URLVariables& batch) {
            return eve.send(Command::SAVE_GAME, batch).findElement("error").text();
        };
        for (int round = 0; round < rounds; round++) {
            speed.measure([&] { ASSERT_EQ(refusal(sowing), ""); });
            // An hour is added to the clock each round, 3'600'000 milliseconds, so that the wheat
            // is ripe. The harvest is sent outside measure: it has to empty the beds for the next
            // round but must not count.
            RunningGame::setClock(tessel::Clock::instance().utc() + 3'600'000);
            ASSERT_EQ(refusal(harvest), "");
        }
        speed.print();
    }

    RunningGame game;
    Speed speed;
};

TEST_F(RequestSpeed, DISABLED_withNothingNew) {
    PlayerByHand eve = wealthyPlayer("Eve");
    for (int i = 0; i < rounds; i++)
        speed.measure([&] { eve.send(Command::SAVE_GAME); });
    speed.print();
}

TEST_F(RequestSpeed, DISABLED_ofOneSownBed) {
    measureSowing(1);
}

TEST_F(RequestSpeed, DISABLED_ofEightSownBeds) {
    measureSowing(8);
}

TEST_F(RequestSpeed, DISABLED_ofTheWholeState) {
    PlayerByHand eve = wealthyPlayer("Eve");
    for (int i = 0; i < rounds; i++)
        speed.measure([&] { eve.send(Command::GET_USER_DATA); });
    speed.print();
}

TEST_F(RequestSpeed, DISABLED_ofFivePlayersInTurns) {
    std::vector<PlayerByHand> players;
    for (const char* name : {"Dan", "Eve", "Fay", "Gus", "Hal"})
        players.push_back(wealthyPlayer(name));
    // The players take strict turns, 0 to 4 and again from 0, so no request follows one by the
    // same player, and each of the five sends 20 of the 100.
    for (int i = 0; i < rounds; i++)
        speed.measure([&] { players[i % players.size()].send(Command::SAVE_GAME); });
    speed.print();
}

// They save without a pause, send four megabytes of commands at a time, and found farms.
TEST_F(RequestSpeed, DISABLED_besideTroublemakers) {
    PlayerByHand eve = wealthyPlayer("Eve");
    std::vector<Troublemaker> others;
    for (int number = 0; number < 12; number++)
        others.emplace_back(game.host(), fmt::format("Mallory {}", number));
    // The twelve fall into three kinds by their number: 0, 3, 6 and 9 log in under a new name each
    // round, 1, 4, 7 and 10 send bare saves, and 2, 5, 8 and 11 send 90,000 commands with each
    // save.
    const auto ask = [&](int number, int round) {
        if (number % 3 == 0) return others[number].loginOf(fmt::format("{} {}", number, round));
        return others[number].send(Command::GET_USER_DATA, number % 3 == 1 ? 0 : 90'000);
    };
    std::vector<std::jthread> storm;
    for (int number = 0; number < 12; number++)
        storm.emplace_back([&ask, number](const std::stop_token& end) {
            for (int round = 0; !end.stop_requested(); round++)
                for (const auto question = ask(number, round);
                     !question.hasAnswer() && !end.stop_requested();)
                    std::this_thread::sleep_for(std::chrono::milliseconds(1));
        });
    std::this_thread::sleep_for(std::chrono::seconds(5));  // her riches have cost her some turns
    // The fixture's speed would count the work that the server does for the others as well, so
    // here Eve's waiting is measured instead.
    Speed waiting = Speed::ofWaiting();
    for (int i = 0; i < rounds; i++) {
        waiting.measure([&] { eve.send(Command::SAVE_GAME); });
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
    waiting.print();
}

// They were quiet for so long that they have had nothing of the server of late, and ask at the same moment.
TEST_F(RequestSpeed, DISABLED_besideACrowd) {
    std::vector<Troublemaker> crowd;
    for (int number = 0; number < 90; number++)
        crowd.emplace_back(game.host(), fmt::format("Mallory {}", number));
    PlayerByHand eve = wealthyPlayer("Eve");
    Speed waiting = Speed::ofWaiting();
    for (int round = 0; round < 5; round++) {
        // For at least twelve seconds only Eve asks, which gives the crowd its quiet time before
        // each storm.
        for (int second = 0; second < 12; second++) {
            eve.send(Command::SAVE_GAME);
            std::this_thread::sleep_for(std::chrono::seconds(1));
        }
        std::vector<tessel::HandMadeClient> storm;
        for (const Troublemaker& other : crowd)
            storm.push_back(other.send(Command::UPDATE_INVITABLE_LIST, 1));
        waiting.measure([&] { eve.send(Command::SAVE_GAME); });
        // All answers are fetched before the next round, so that no question of this storm is
        // still open during the next quiet time.
        for (const tessel::HandMadeClient& question : storm)
            question.answer();
    }
    waiting.print();
}

// All of their farms are older than hers.
TEST_F(RequestSpeed, DISABLED_besideManyWithoutEnd) {
    std::vector<Troublemaker> crowd;
    for (int number = 0; number < 450; number++)
        crowd.emplace_back(game.host(), fmt::format("Mallory {}", number));
    PlayerByHand eve(game, "Eve");
    const std::jthread storm([&](const std::stop_token& end) {
        // One place for each of the crowd, empty at first. The first pass therefore sends 450
        // questions, and later passes renew only those that have been answered, so nobody has more
        // than one open.
        std::vector<std::optional<tessel::HandMadeClient>> questions(crowd.size());
        while (!end.stop_requested()) {
            for (size_t number = 0; number < crowd.size(); number++)
                if (!questions[number] || questions[number]->hasAnswer())
                    questions[number].emplace(crowd[number].send(Command::SAVE_GAME, 0));
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    });
    Speed waiting = Speed::ofWaiting();
    for (int time = 0; time < 8; time++) {
        std::this_thread::sleep_for(std::chrono::seconds(5));
        waiting.measure([&] { eve.send(Command::SAVE_GAME); });
    }
    waiting.print();
}

}  // namespace
}  // namespace wrenholt
