#include "core/commands/game_action_processor.h"

#include <gmock/gmock.h>
#include <numeric>

#include "bad_network.h"
#include "core/data/log_keeper.h"
#include "core/time/random_manager.h"
#include "ledger.h"
#include "platform/users/user_manager.h"
#include "server/client_time.h"
#include "support/running_game.h"
#include "tessel/data/coding.h"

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

TEST(GameActionProcessor, losesAndDoublesNothingWhateverHappensOnTheWay) {
    TemporaryFolder data;
    BadNetwork network(data.path(), 7);
    RunningGame game(network.host());
    Trackable here;
    std::vector<int> entries;
    int64_t firstCoins = 0;
    for (unsigned round = 0;; round++) {
        network.weather = BadNetwork::fine;
        game.start();
        tellTime(here, "http://" + network.host());
        if (round == 0) firstCoins = coins();
        // What the server remembers is all that was ever entered.
        ASSERT_EQ(coins(), std::accumulate(entries.begin(), entries.end(), firstCoins, entered));
        ASSERT_EQ(RandomManager::instance().roll, entries.size());
        if (round == 2) break;

        addLedger([&](int entry) { entries.push_back(entry); });
        std::mt19937 random(round);
        const size_t end = entries.size() + 60;
        for (int i = 0; entries.size() < end; i++) {
            network.weather = i % 100 > 90 ? BadNetwork::down : BadNetwork::stormy;
            if (!GameActionProcessor::instance().actionInSync())
                enter(random() % 4 ? ENTER : ENTER_AT_ONCE, static_cast<int>(random() % 1000));
            if (random() % 8 == 0) GameActionProcessor::instance().onAplicationQuit();
            if (random() % 50 == 0) Game::instance().reloadGame();
            game.run(random() % 5 / 60.0);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        network.weather = BadNetwork::stormy;
        GameActionProcessor::instance().sendBeforeQuit(20);

        const std::string log = GameContext::logKeeper->getStoredLog();
        for (const std::string& key : keysIn(network.requests()))
            EXPECT_EQ(log.find(key), log.npos);
        game.end();
    }
}

}  // namespace
}  // namespace wrenholt
