#include "server/missing_estate.h"

#include "core/config/static_config.h"
#include "core/data/url_variables.h"
#include "core/storage/local_storage_provider.h"
#include "platform/login/login_proof.h"
#include "server/pages/login_pages.h"
#include "server/players.h"
#include "tessel/base/log.h"
#include "tessel/net/http_listener.h"
#include "tessel/platform/device.h"
#include "tessel/storage/preferences.h"
#include "tessel/storage/secrets.h"

namespace wrenholt {

using namespace tessel;

namespace {

// What the client knows of the player before it runs.
struct KnownPlayer {
    explicit KnownPlayer(const std::filesystem::path& data)
        : keyFile(data / "key"), preferences(data / "preferences") {
        if (Secrets::isKey(keyFile)) secrets.emplace(keyFile);
    }
    // As it will log in.
    Credentials login() const {
        if (const auto stored = storage.socialPlatformCredentials()) return *stored;
        const std::string device = StaticConfig::instance().additionalDeviceKey + Device("").id();
        const std::string id = storage.lastDeviceID().value_or(device);
        return {id, id};
    }

    std::filesystem::path keyFile;
    Preferences preferences;
    std::optional<Secrets> secrets;  // without a key there are none
    LocalStorageProvider storage;
};

bool leadsToAnEstate(const Credentials& login, Players& players) {
    const LoginProof proof(login, "");
    const URLVariables form{
        {"method", enumText(login.method)}, {"uid", proof.keyName()}, {"secret", proof.text()}};
    const LoginPages pages([](std::string_view) { return true; });
    return pages.check(players, {.body = form.toString()}) != "[]";
}

// Nothing if there are no estates.
std::optional<bool> hasOneOfTheEstates(const KnownPlayer& player, const std::filesystem::path& data) {
    if (!std::filesystem::exists(data / Players::fileName)) return {};
    try {
        Players players(data);
        if (players.run("SELECT 1 FROM logins LIMIT 1").empty()) return {};
        return player.secrets && leadsToAnEstate(player.login(), players);
    } catch (const ApplicationError& error) {
        logWarning("{}", error.what());  // the game will tell him what is wrong with the file
        return {};
    }
}

}  // namespace

std::string missingFileIn(const std::filesystem::path& data) {
    const std::filesystem::path file = data / Players::fileName;
    if (std::filesystem::exists(file)) return "";
    const KnownPlayer player(data);
    const bool hasPlayed = player.secrets && player.storage.hasPlayedHere();
    const bool hasServed = std::filesystem::exists(data / friendsPortFile);
    return hasPlayed || hasServed ? "missing_file:" + file.native() : "";
}

std::string missingKeyIn(const std::filesystem::path& data, Plays plays) {
    const KnownPlayer player(data);
    const bool hasLostLogin = player.storage.hasLostLogin();
    const bool mayHaveNone = plays == Plays::elsewhere || std::filesystem::exists(data / friendsPortFile);
    // Whoever brought his estate here with its key has lost only the login of before.
    const bool isMissing =
        (hasLostLogin || !mayHaveNone) && !hasOneOfTheEstates(player, data).value_or(!hasLostLogin);
    return isMissing ? "missing_key:" + player.keyFile.native() : "";
}

}  // namespace wrenholt
