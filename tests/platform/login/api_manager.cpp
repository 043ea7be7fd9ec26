/*
 * Follows a device through logging in, switching to a network and starting again. Each test logs
 * in by logIn(), may ask for another network, and then waits for the restart that a switch brings
 * before it logs in anew. Farms are compared by their ids, and the storage folder and server carry
 * them from one start to the next. Other tests search files and logs for secrets.
 */
#include "platform/login/api_manager.h"

#include "core/startup/window_event_args.h"
#include "platform/login/login_test.h"
#include "platform/users/social_profile.h"
#include "support/running_game.h"
#include "tessel/storage/files.h"

namespace wrenholt {
namespace {

struct ApiManagerTest : LoginTest {
    // Waits for the callback and returns its answer as a word, so that an empty string can mean
    // "no answer yet".
    std::string switchTo(SocialPlatform network) {
        std::string end;
        api->trySwitchSocialPlatform(network, [&](bool worked) { end = worked ? "yes" : "no"; });
        runUntil([&] { return !end.empty(); });
        return end;
    }
    void waitForRestart() {
        // One is enough to wait for after any switch, since startAgain() makes a new desktop whose
        // count is 0.
        runUntil([&] { return desktop->restarts == 1; });
        startAgain();
    }
};

TEST_F(ApiManagerTest, leadsTheDeviceToItsFarmAtEveryStart) {
    const std::string farm = logIn();
    EXPECT_NE(farm, "");
    EXPECT_TRUE(api->loginInfo->isNewRegistration);
    EXPECT_EQ(UserManager::instance().player()->fullName().substr(0, 7), "Farmer_");

    storage->save();
    // A new server on the same folders, so the farm must come from its files and not its memory.
    // It has to exist before startAgain(), which passes its host on.
    estate.emplace(folder / "served", folder / "players");
    startAgain();
    EXPECT_EQ(logIn(), farm);
    EXPECT_FALSE(api->loginInfo->isNewRegistration);
}

TEST_F(ApiManagerTest, leavesNoSecretOnTheDisk) {
    ASSERT_NE(logIn(), "");
    // Written out first, or the search would miss what is still in memory. The folder holds the
    // files of the device and those of the server, and both are searched.
    storage->save();
    for (const std::string& secret : {std::string("device-secret"), api->loginInfo->authKey})
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder.path())) {
            const std::string content = file.is_regular_file() ? *tessel::readFile(file) : "";
            EXPECT_EQ(content.find(secret), std::string::npos) << file;
        }
}

TEST(ApiManager, tellsNobodyASecret) {
    RunningGame game;
    game.startLoading();
    const ApiManager& api = *GameContext::apiManager;
    game.runUntil([&] { return api.loginInfo.has_value(); });
    game.run(2);
    const std::string told = GameContext::logKeeper->getStoredLog() + api.platform->readableUserData() +
                             api.platform->analyticsID() +
                             UserManager::instance().player()->profile().socialUID;
    // Proves that the collected text has content, so that finding no secret in it means something.
    EXPECT_NE(told.find(api.loginInfo->farmID), std::string::npos);
    for (const std::string& secret :
         {tessel::Device::instance().id(), api.loginInfo->authKey, api.currentCredentials->token})
        EXPECT_EQ(told.find(secret), std::string::npos) << told;
}

TEST_F(ApiManagerTest, doesNotForgetANetworkThatFailsToday) {
    const std::string farmOfDevice = logIn();
    EXPECT_EQ(switchTo(SocialPlatform::LOCAL), "yes");
    waitForRestart();
    EXPECT_EQ(logIn(), farmOfDevice) << "now by the network";
    EXPECT_EQ(api->socialPlatform(), SocialPlatform::LOCAL);

    startAgain();
    // Set after startAgain(), which replaces the desktop, and before logIn(), when the wrapper
    // takes it over. The player gets the farm by the device for now, but the stored credentials
    // still name LOCAL for the next start.
    desktop->networkError = "out of order";
    EXPECT_EQ(logIn(), farmOfDevice);
    EXPECT_EQ(api->socialPlatform(), SocialPlatform::NONE);
    EXPECT_EQ(storage->socialPlatformCredentials()->socialPlatform, SocialPlatform::LOCAL);
}

TEST_F(ApiManagerTest, letsThePlayerChooseIfTheNetworkHasAFarmToo) {
    // Stored before the first login, so that goes by the network and makes a farm there. After the
    // switch to NONE the device gets a farm of its own, and now the two differ.
    storage->setSocialPlatformCredentials(
        Credentials{"player 5", "network secret", AuthMethod::local_auth, SocialPlatform::LOCAL});
    const std::string farmOfNetwork = logIn();
    api->trySwitchSocialPlatform(SocialPlatform::NONE, {});
    waitForRestart();
    const std::string farmOfDevice = logIn();
    EXPECT_NE(farmOfDevice, farmOfNetwork);

    std::vector<FarmInfo> farms;
    GameContext::eventManager->OnOpenWindow.add(this, [&](const WindowEventArgs& window) {
        EXPECT_EQ(window.windowName, "SelectFarmWindow");
        farms = window.parameters.get<std::vector<FarmInfo>>("farms");
    });
    api->trySwitchSocialPlatform(SocialPlatform::LOCAL, [](bool worked) { EXPECT_TRUE(worked); });
    // Both sides have a farm, so the window must offer them, the current one first. Only the
    // choice leads to the restart.
    runUntil([&] { return !farms.empty(); });
    ASSERT_EQ(farms.size(), 2u);
    EXPECT_EQ(farms[0].farmID, farmOfDevice);
    EXPECT_EQ(farms[1].farmID, farmOfNetwork);

    farms[1].onSelect();
    EXPECT_TRUE(api->loginInfo) << "the last commands still need it";
    waitForRestart();
    EXPECT_EQ(logIn(), farmOfNetwork);
}

TEST_F(ApiManagerTest, refusesToSwitchWhereItCannot) {
    const std::string farm = logIn();
    EXPECT_EQ(switchTo(SocialPlatform::FB), "no");
    desktop->networkError = "out of order";
    EXPECT_EQ(switchTo(SocialPlatform::LOCAL), "no");
    EXPECT_FALSE(desktop->authWindowOpened());
    // After both refusals the player is still logged in to the same farm.
    EXPECT_EQ(api->loginInfo->farmID, farm);
}

}  // namespace
}  // namespace wrenholt
