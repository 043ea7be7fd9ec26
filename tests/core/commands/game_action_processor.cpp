#include "core/commands/game_action_processor.h"

#include <gtest/gtest.h>
#include <numeric>
#include <thread>

#include "bad_network.h"
#include "core/config/dynamic_config.h"
#include "core/config/static_config.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game.h"
#include "core/startup/game_event_manager.h"
#include "core/storage/local_storage_provider.h"
#include "core/time/random_manager.h"
#include "ledger.h"
#include "platform/login/api_manager.h"
#include "platform/users/user_manager.h"
#include "platform/wrappers/tessel_local_platform_wrapper.h"
#include "server/client_time.h"
#include "support/frames.h"
#include "support/temporary_folder.h"
#include "tessel/net/web_request.h"
#include "tessel/storage/preferences.h"
#include "tessel/storage/secrets.h"

namespace wrenholt {
namespace {

using namespace tessel;

struct Platform : TesselLocalPlatformWrapper {
    std::string deviceID() const override { return "device"; }
    std::string systemLanguage() const override { return "en_US"; }
};

// The client, as far as it talks to the server. A new one is the program started anew.
class Client : public Trackable {
public:
    Client(const std::string& host, std::vector<int>& entries) {
        GameContext::eventManager = &GameEventManager::instance();
        GameContext::text = &LocalizationManager::instance();
        GameContext::dynamicConfig = &DynamicConfig::instance();
        GameContext::localStorageProvider = &storage_;
        GameContext::apiManager = &api_;
        api_.platform = &platform_;
        StaticConfig::instance().LOADER_PARAMS.useOwnServer(host);
        tellTime(*this, "http://" + host);
        addLedger([&](int entry) { entries.push_back(entry); });

        api_.initSocialStuff([](GameUser& player) { UserManager::instance().setupSocialUserPlayer(player); });
        while (!UserManager::instance().player())
            run();
    }
    ~Client() override {
        GameContext::eventManager = nullptr;
        GameContext::text = nullptr;
        GameContext::dynamicConfig = nullptr;
        GameContext::localStorageProvider = nullptr;
        GameContext::apiManager = nullptr;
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
    TemporaryFolder folder_;
    Preferences preferences_{folder_.path()};
    Secrets secrets_{folder_ / "key"};
    LocalStorageProvider storage_;
    Platform platform_;
    ApiManager api_;
    Web web_;
    Frames frames_;
};

TEST(GameActionProcessor, losesAndDoublesNothingWhateverHappensOnTheWay) {
    TemporaryFolder data;
    std::vector<int> entries;
    for (unsigned round = 0; round < 2; round++) {
        BadNetwork network(data.path(), round);
        Client client(network.host(), entries);
        std::mt19937 random(round);
        const size_t end = entries.size() + 60;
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
    const int64_t coins = std::accumulate(entries.begin(), entries.end(), int64_t(GameUser::UNINITIALIZED), entered);
    EXPECT_EQ(UserManager::instance().player()->game_coins, coins);
    EXPECT_EQ(RandomManager::instance().roll, entries.size());
}

}  // namespace
}  // namespace wrenholt
