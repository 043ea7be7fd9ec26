/*
 * Checks that settings, login and profile pass from one run of the game to the next, and that
 * damaged entries read as defaults. Each start() ends the current Run and opens a new one over the
 * same temporary folder, so a read after it shows what was kept there. A reference from an earlier
 * start() dangles after the next, so tests take a new one or go through run->storage.
 */
#include "core/storage/local_storage_provider.h"

#include <gtest/gtest.h>

#include "support/temporary_folder.h"
#include "tessel/storage/files.h"
#include "tessel/storage/preferences.h"
#include "tessel/storage/secrets.h"

namespace wrenholt {
namespace {

using tessel::Json;

// One run of the game after another, on the same device.
struct LocalStorage : testing::Test {
    struct Run {
        explicit Run(const tessel::TemporaryFolder& folder)
            : preferences(folder / "preferences"), secrets(folder / "key") {}

        // Declared before storage, so both exist when it is built and are destroyed after it;
        // storage is handed neither of them.
        tessel::Preferences preferences;
        tessel::Secrets secrets;
        LocalStorageProvider storage;
    };

    LocalStorageProvider& start() {
        run.reset();
        run.emplace(folder);
        return run->storage;
    }

    // Declared before run and therefore destroyed after it, so the folder is still there when the
    // last run closes.
    tessel::TemporaryFolder folder;
    std::optional<Run> run;
    const Credentials login{"user 7", "secret 8", AuthMethod::fb_token, SocialPlatform::FB};
};

TEST_F(LocalStorage, startsWithDefaults) {
    LocalStorageProvider& storage = start();
    EXPECT_TRUE(storage.isFirstAppOpen());
    EXPECT_FALSE(storage.lastDeviceID());
    EXPECT_FALSE(storage.userLocale());
    EXPECT_EQ(storage.soundVolume(), 1);
    EXPECT_EQ(storage.musicVolume(), 0.32f);
    EXPECT_EQ(storage.enabledNotifications(), MessageTopic::NEWS);
    EXPECT_FALSE(storage.socialPlatformCredentials());
    EXPECT_EQ(storage.userProfile(), Json::object());
    EXPECT_FALSE(storage.configData());
}

TEST_F(LocalStorage, remembersWhatWasSaved) {
    LocalStorageProvider& first = start();
    first.setAnalyticsID("id");
    // Zero and none differ from the defaults 0.32 and NEWS, so taking a stored zero for a missing
    // entry would show in the second run.
    first.setMusicVolume(0);
    first.setEnabledNotifications(MessageTopic::none);
    first.setConfigData(R"({"items":[1,2]})");
    first.setLastConfigRev("17");
    first.setUserProfile(Json::object({{"name", "Tom"}}));
    EXPECT_TRUE(first.save());

    LocalStorageProvider& second = start();
    EXPECT_FALSE(second.isFirstAppOpen());
    EXPECT_FALSE(second.lastDeviceID()) << "the analytics id is known to others";
    EXPECT_EQ(second.musicVolume(), 0);
    EXPECT_EQ(second.enabledNotifications(), MessageTopic::none);
    EXPECT_EQ(second.configData(), R"({"items":[1,2]})");
    EXPECT_EQ(second.lastConfigRev(), "17");
    EXPECT_EQ(second.userProfile()["name"].asText(), "Tom");
}

TEST_F(LocalStorage, keepsTheLoginSecretOnTheDisk) {
    start().setLastDeviceID("secret 9");
    run->storage.setSocialPlatformCredentials(login);
    // The device ID and the login both contain "secret", so one search per file covers both. The
    // key lies beside this folder, not in it.
    for (const auto& file : std::filesystem::directory_iterator(folder / "preferences"))
        EXPECT_EQ(tessel::readFile(file)->find("secret"), std::string::npos) << file;
    EXPECT_EQ(start().socialPlatformCredentials(), login);

    // Removing the login must leave the device ID alone, though both are kept secret.
    run->storage.setSocialPlatformCredentials(std::nullopt);
    EXPECT_FALSE(start().socialPlatformCredentials());
    EXPECT_EQ(run->storage.lastDeviceID(), "secret 9");
}

TEST_F(LocalStorage, readsALoginThatWasStoredAsItIsAndEncryptsItNextTime) {
    start();
    // Writes the login as plain JSON past the provider. Reading must accept it, and the next set
    // must replace it with a text in which "secret" no longer occurs.
    run->preferences.set("credential_settings", Json::object({{"credential_data", login.toJSON()}}).write());
    EXPECT_EQ(run->storage.socialPlatformCredentials(), login);
    run->storage.setSocialPlatformCredentials(login);
    EXPECT_EQ(run->preferences.get("credential_settings")->find("secret"), std::string::npos);
}

TEST_F(LocalStorage, survivesDamagedEntries) {
    for (const char* damaged : {"", "{", "[1]", "nonsense", R"({"credential_data":{"method":"magic"}})"}) {
        start();
        for (const char* key : {"game_settings", "credential_settings", "user_profile"})
            run->preferences.set(key, damaged);
        EXPECT_TRUE(run->storage.isFirstAppOpen());
        EXPECT_FALSE(run->storage.socialPlatformCredentials());
        run->storage.setAnalyticsID("id");
        EXPECT_EQ(run->storage.analyticsID(), "id");
    }
    start();
    run->preferences.set("game_settings", R"({"enabled_notifications":"0"})");
    EXPECT_EQ(run->storage.enabledNotifications(), MessageTopic::NEWS) << "a text is no set of topics";
}

}  // namespace
}  // namespace wrenholt
