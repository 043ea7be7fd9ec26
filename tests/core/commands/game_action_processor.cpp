#include "core/commands/game_action_processor.h"

#include <gtest/gtest.h>
#include <numeric>
#include <thread>

#include "bad_network.h"
#include "core/config/dynamic_config.h"
#include "core/config/static_config.h"
#include "core/data/log_keeper.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game.h"
#include "core/startup/game_event_manager.h"
#include "core/time/random_manager.h"
#include "ledger.h"
#include "platform/login/api_manager.h"
#include "platform/users/user_manager.h"
#include "server/client_time.h"
#include "support/frames.h"
#include "support/temporary_folder.h"
#include "tessel/data/coding.h"
#include "tessel/net/web_request.h"

namespace wrenholt {
namespace {

using namespace tessel;

class Platform : public PlatformApiWrapper {
    std::string deviceID() const override { return "device"; }
    std::string systemLanguage() const override { return "en_US"; }
};

// The client, as far as it talks to the server. A new one is the program started anew.
class Client : public Trackable {
public:
    Client(const std::string& host, std::vector<int>& entries) : entries_(entries) {
        GameContext::eventManager = &GameEventManager::instance();
        GameContext::text = &LocalizationManager::instance();
        GameContext::dynamicConfig = &DynamicConfig::instance();
        GameContext::apiManager = &api_;
        StaticConfig::instance().LOADER_PARAMS.useOwnServer(host);
        tellTime(*this, "http://" + host);
        addLedger([this](int entry) { entries_.push_back(entry); });
        logIn("http://" + host);
    }

    void run(int frames = 1) {
        for (int i = 0; i < frames; i++) {
            frames_.run(0.05);
            Web::instance().update();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    void start() {
        bool isLoaded = false;
        GameContext::eventManager->onGetUserDataLoadUpdate.addOnce(this, [&] { isLoaded = true; });
        Game::instance().startGame();
        for (int i = 0; i < 5000 && !isLoaded; i++)
            run();
        ASSERT_TRUE(isLoaded);
    }
    void enter(const char* command, int entry) {
        GameActionProcessor::actionsQueue().enqueueAction(command, {{"entry", entry}});
    }

private:
    void logIn(const std::string& server) {
        auto request = Web::instance().start(
            {.address = server + "/auth/login", .body = "method=device_id&uid=me&secret=mine"});
        while (!request->done())
            run();
        const Json login = Json::parse(request->answer().body);
        api_.platform = &platform_;
        api_.loginInfo = LoginInfo{login["farm_id"].asText(), login["auth_key"].asText()};
        UserManager::instance().setupSocialUserPlayer(GameUser::get(api_.loginInfo->farmID));
    }

    Frames frames_;
    Web web_;
    Platform platform_;
    ApiManager api_;
    std::vector<int>& entries_;
};

TEST(GameActionProcessor, losesAndDoublesNothingWhateverHappensOnTheWay) {
    TemporaryFolder data;
    std::vector<int> entries;
    for (unsigned round = 0; round < 3; round++) {
        BadNetwork network(data.path(), round);
        Client client(network.host(), entries);
        std::mt19937 random(round);
        const size_t end = entries.size() + 100;
        for (int i = 0; entries.size() < end; i++) {
            if (i == 0) client.start();
            network.weather = i % 100 > 80 ? BadNetwork::down : BadNetwork::stormy;
            client.enter(random() % 4 ? ENTER : ENTER_AT_ONCE, static_cast<int>(random() % 1000));
            if (random() % 8 == 0) GameActionProcessor::instance().onAplicationQuit();
            if (random() % 50 == 0) Game::instance().reloadGame();
            client.run(random() % 5);
        }
        network.weather = BadNetwork::stormy;
        GameActionProcessor::instance().sendBeforeQuit(20);
        EXPECT_GT(network.lostRequests, 0);
        EXPECT_GT(network.lostAnswers, 0);
    }

    // What the server remembers is all that was ever entered.
    BadNetwork network(data.path(), 0);
    Client client(network.host(), entries);
    client.start();
    const int64_t coins = std::accumulate(entries.begin(), entries.end(), int64_t(0), entered);
    EXPECT_EQ(UserManager::instance().player()->game_coins, coins);
    EXPECT_EQ(RandomManager::instance().roll, entries.size());
}

}  // namespace
}  // namespace wrenholt
