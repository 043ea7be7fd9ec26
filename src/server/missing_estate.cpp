/*
 * Finds out from the data folder whether the estates or the key of someone who played there are
 * gone, and words the notice for it. Both checks gather what the client has stored in a
 * KnownPlayer. The one for the file goes by traces of earlier play or serving. The one for the key
 * opens the estates and tries the player's own login on them, then weighs the answer against a
 * lost login and where he is going to play.
 */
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
        // An empty secrets stands for a missing or unusable key in all that follows.
        if (Secrets::isKey(keyFile)) secrets.emplace(keyFile);
    }
    // As it will log in.
    Credentials login() const {
        // Stored credentials win. Without them the last device ID, or else one made from this
        // device, serves as both id and secret.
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
    // The answer is JSON text, and "[]" is that of a login which leads nowhere.
    return pages.check(players, {.body = form.toString()}) != "[]";
}

// Here others means that there are logins, but none shown to be his; none also covers a file that
// can't be read.
enum class Estates { none, his, others };

Estates estatesIn(const std::filesystem::path& data, const KnownPlayer& player) {
    if (!std::filesystem::exists(data / Players::fileName)) return Estates::none;
    try {
        Players players(data);
        if (players.run("SELECT 1 FROM logins LIMIT 1").empty()) return Estates::none;
        // Without a key his login isn't even tried, and whatever estates there are count as those
        // of others.
        return player.secrets && leadsToAnEstate(player.login(), players) ? Estates::his : Estates::others;
    } catch (const ApplicationError& error) {
        logWarning("{}", error.what());  // the game will tell him what is wrong with the file
        return Estates::none;
    }
}

}  // namespace

std::string missingFileIn(const std::filesystem::path& data) {
    const std::filesystem::path file = data / Players::fileName;
    if (std::filesystem::exists(file)) return "";
    const KnownPlayer player(data);
    // Having played counts only with a usable key. If key and file are both gone, only the port
    // file still gives a notice here.
    const bool hasPlayed = player.secrets && player.storage.hasPlayedHere();
    const bool hasServed = std::filesystem::exists(data / friendsPortFile);
    return hasPlayed || hasServed ? "missing_file:" + file.native() : "";
}

std::string missingKeyIn(const std::filesystem::path& data, Plays plays) {
    const KnownPlayer player(data);
    // Where he plays elsewhere, or the folder has served friends, estates of others are normal and
    // no sign of a lost key. This excuse doesn't hold after a lost login: then anything but his
    // own estate, even none, gives the notice.
    const bool mayHaveNone = plays == Plays::elsewhere || std::filesystem::exists(data / friendsPortFile);
    // Who brings his estate to where he has begun another one loses the login to that, and misses nothing.
    const bool isMissing = player.storage.hasLostLogin()
                               ? estatesIn(data, player) != Estates::his
                               : !mayHaveNone && estatesIn(data, player) == Estates::others;
    return isMissing ? "missing_key:" + player.keyFile.native() : "";
}

}  // namespace wrenholt
