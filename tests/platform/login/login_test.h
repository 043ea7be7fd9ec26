// A device on which the game starts again and again, with an auth server and a network of the test:
//
//     struct Login : LoginTest {};
//     TEST_F(Login, ...) {
//         EXPECT_EQ(logIn(), "1001");
//         startAgain();
#pragma once

#include "core/config/config_test.h"
#include "core/data/log_keeper.h"
#include "platform/users/user_manager.h"
#include "platform/wrappers/local_social_api_wrapper.h"
#include "server/estate_server.h"
#include "tessel/platform/input.h"
#include "tessel/storage/secrets.h"

namespace wrenholt {

// The folder, the storage and the server outlast startAgain(), while the manager, the desktop and
// the log are new each time, as after a real restart.
struct LoginTest : ConfigTest {
    // A network that can be out of order.
    struct Network : LocalSocialApiWrapper {
        explicit Network(std::string error) : error(std::move(error)) {}

        void initInternal(PlatformApiWrapper&, std::function<void(Credentials)> onComplete,
                          OnError onError) override {
            // Calls exactly one of the two callbacks, and does so before returning, so callers
            // must cope with an answer during the call.
            if (!error.empty()) return onError(error);
            onComplete({"player 5", "network secret", AuthMethod::local_auth, SocialPlatform::LOCAL});
        }

        std::string error;
    };
    struct Desktop : Platform {
        Desktop() { device = "device-secret"; }
        // Only counts. The test itself has to call startAgain() to play the restart.
        void restartApplication() override { restarts++; }
        void setFullScreen(bool) override {}
        std::shared_ptr<SocialApiWrapper> getSocialApiWrapper(SocialPlatform network) const override {
            // The wrapper copies the error when it is made, so changing networkError affects only
            // wrappers made later.
            if (network == SocialPlatform::LOCAL) return std::make_shared<Network>(networkError);
            return TesselLocalPlatformWrapper::getSocialApiWrapper(network);
        }

        std::string networkError;
        int restarts = 0;
    };

    LoginTest() { startAgain(); }
    ~LoginTest() override {
        // The singletons end while the members they may use still exist. The global pointer to the
        // log is cleared, as the log goes with this object.
        endSingletons();
        GameContext::logKeeper = nullptr;
    }

    void startAgain() {
        start();
        // The old manager goes before the old desktop that it points to. The globals are then set
        // to the new objects, and the server's address comes last.
        api.emplace();
        desktop.emplace();
        api->platform = &*desktop;
        GameContext::apiManager = &*api;
        GameContext::logKeeper = &log.emplace();
        setAuthServers({"//" + estate->host() + "/auth/"});
    }
    static void setAuthServers(std::vector<std::string> servers) {
        StaticConfig::instance().LOADER_PARAMS.authServers = ServerSelector(std::move(servers));
    }

    // The farm, or nothing after a failure.
    std::string logIn() {
        std::string farm;
        api->initPayments();
        api->initSocialStuff([&](GameUser& player) {
            UserManager::instance().setupSocialUserPlayer(player);
            farm = player.farmID();
        });
        // Ends on a failure as well, so that a refused login returns an empty string instead of
        // waiting on.
        runUntil([&] { return !farm.empty() || hasFailed(); });
        return farm;
    }
    // Sees only the current start, since each one gets a new log.
    bool hasFailed() const { return log->getStoredLog().find("Login failed") != std::string::npos; }

    tessel::Input input;
    tessel::Secrets secrets{folder / "key"};
    // Optional so that a test can replace the server in the middle, on the same folders.
    std::optional<EstateServer> estate{std::in_place, folder / "served", folder / "players"};
    std::optional<LogKeeper> log;
    std::optional<Desktop> desktop;
    // Declared last and so destroyed first, before the desktop that its platform pointer refers
    // to.
    std::optional<ApiManager> api;
};

}  // namespace wrenholt
