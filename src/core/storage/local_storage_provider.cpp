/*
 * Keeps small values as entries of named sections, each section being one JSON object under one
 * key of tessel's Preferences. Reading ends in section(), which parses a section at its first use
 * and holds it in sections_ from then on. Writing ends in setSection(), which changes that cache
 * and hands Preferences the new text, while save() makes it last. The credentials section is
 * encrypted on its way out and decrypted on its way in. The two long JSON texts bypass the cache:
 * longText() and setLongText() work on the raw string without parsing it.
 */
#include "core/storage/local_storage_provider.h"

#include "core/data/log.h"
#include "tessel/base/errors.h"
#include "tessel/storage/preferences.h"
#include "tessel/storage/secrets.h"

namespace wrenholt {

using tessel::Json;

namespace {

constexpr std::string_view GAME_SETTINGS = "game_settings";
constexpr std::string_view ASSET_SETTINGS = "asset_settings";
// readSection() and setSection() compare with this name to decide on encryption, so an entry is
// kept secret just by being placed in this section.
constexpr std::string_view CREDENTIALS_SETTINGS = "credential_settings";
constexpr std::string_view USER_PROFILE_DATA = "user_profile";

}  // namespace

// Both are views and own nothing, so an entry has to be made from text that outlives it, as the
// literals below do.
struct LocalStorageProvider::Entry {
    std::string_view section, name;
};

namespace {

using Entry = LocalStorageProvider::Entry;

constexpr Entry LAST_ANALYTICS_ID{GAME_SETTINGS, "last_analytics_id"};
constexpr Entry ADV_MARKER{GAME_SETTINGS, "adv_marker"};
constexpr Entry SEASON_NEWS{GAME_SETTINGS, "season_news"};
constexpr Entry LAST_RECEIPT{GAME_SETTINGS, "last_receipt"};
constexpr Entry BOAT_TO_UNLOAD{GAME_SETTINGS, "boat_to_unload"};
constexpr Entry OWED_FAREWELL{GAME_SETTINGS, "owed_farewell"};
constexpr Entry SILENCED_WINDOWS{GAME_SETTINGS, "silenced_windows"};
constexpr Entry ENABLED_NOTIFICATIONS{GAME_SETTINGS, "enabled_notifications"};
constexpr Entry USER_LOCALE{GAME_SETTINGS, "usr_locale"};
// The key says "enabled", but the value is a volume, a float. Another key would lose what players
// have stored.
constexpr Entry SOUND_VOLUME{GAME_SETTINGS, "sound_enabled"};
constexpr Entry MUSIC_VOLUME{GAME_SETTINGS, "music_enabled"};

constexpr Entry BUNDLE_ASSET_FORCE_REV{ASSET_SETTINGS, "asset_bundle_force_rev"};
constexpr Entry CONFIG_REV{ASSET_SETTINGS, "config_rev"};
constexpr Entry CLIENT_CONFIG_REV{ASSET_SETTINGS, "client_conf_rev"};
constexpr Entry LOCALIZATION_REV{ASSET_SETTINGS, "localization_rev"};

// Long texts need a section of their own: longText() finds them by the very first characters of
// the section and takes all up to the last brace.
constexpr Entry CONFIG_DATA{"game_config_settings", "config_data"};
constexpr Entry LOCALIZATION_DATA{"localization_config_settings", "localization_data"};
constexpr Entry CREDENTIALS_DATA{CREDENTIALS_SETTINGS, "credential_data"};
constexpr Entry LAST_DEVICE_ID{CREDENTIALS_SETTINGS, "last_device_id"};
constexpr Entry HAS_PLAYED_HERE{CREDENTIALS_SETTINGS, "has_played_here"};

// Older versions stored the login as it is.
bool isPlain(std::string_view text) {
    // The text of a JSON object starts with a brace; whatever doesn't is taken as encrypted, even
    // an empty text.
    return text.starts_with('{');
}

// The result is an object in any case, so set() can add to it: a missing text, a login that can't
// be decrypted and JSON of another kind all give an empty one.
Json readSection(std::string_view name) {
    std::optional<std::string> text = tessel::Preferences::instance().get(name);
    if (text && name == CREDENTIALS_SETTINGS && !isPlain(*text)) {
        text = tessel::Secrets::instance().decrypt(*text);
        if (!text) Log::w("The stored login can't be decrypted", LogTag::STORAGE);
    }
    const Json data = text ? Json::parse(*text) : Json();
    return data.isObject() ? data : Json::object();
}

}  // namespace

// Though const, it fills the cache. The reference stays valid while other sections are added,
// since a map doesn't move its nodes, but setSection() on the same name changes what it shows.
const Json& LocalStorageProvider::section(std::string_view name) const {
    auto known = sections_.find(name);
    if (known == sections_.end()) known = sections_.emplace(name, readSection(name)).first;
    return known->second;
}

void LocalStorageProvider::setSection(std::string_view name, const Json& data) {
    sections_.insert_or_assign(std::string(name), data);
    std::string text = data.write();
    // Only the text for Preferences is encrypted; the cache keeps the readable data. A login that
    // was still stored plain becomes encrypted with the first write to its section.
    if (name == CREDENTIALS_SETTINGS) text = tessel::Secrets::instance().encrypt(text);
    tessel::Preferences::instance().set(name, std::move(text));
}

Json LocalStorageProvider::get(const Entry& entry) const {
    return section(entry.section)[entry.name];
}

LocalStorageProvider::Text LocalStorageProvider::text(const Entry& entry) const {
    const Json value = get(entry);
    return value.exists() ? Text(value.asText()) : std::nullopt;
}

void LocalStorageProvider::set(const Entry& entry, const Json& value) {
    // A copy, as the cached section is const. The whole section is written again, so setting one
    // volume carries the other game settings along unchanged.
    Json data = section(entry.section);
    data.set(entry.name, value);
    setSection(entry.section, data);
}

// A long text is the only entry of its section, so nothing needs to be read to find it.
static std::string opening(const Entry& entry) {
    return fmt::format("{{\"{}\":", entry.name);
}

LocalStorageProvider::Text LocalStorageProvider::longText(const Entry& entry) {
    const Text section = tessel::Preferences::instance().get(entry.section);
    const std::string start = opening(entry);
    // The opening must match to the character, so a space after the brace already means nothing
    // found. It doesn't end with a closing brace itself, so the text is at least one longer and
    // the length below can't fall under zero.
    if (!section || !section->starts_with(start) || !section->ends_with('}')) return std::nullopt;
    // With {"config_data":{"a":1}} the opening has 15 characters of 23, which leaves 23 - 15 - 1 =
    // 7: {"a":1}.
    return section->substr(start.size(), section->size() - start.size() - 1);
}

void LocalStorageProvider::setLongText(const Entry& entry, std::string_view json) {
    // The json goes in unchecked and must be a complete JSON value. In the format a doubled brace
    // prints a single one, here the one that closes the section.
    tessel::Preferences::instance().set(entry.section, fmt::format("{}{}}}", opening(entry), json));
}

bool LocalStorageProvider::save() {
    return tessel::Preferences::instance().save();
}

LocalStorageProvider::Text LocalStorageProvider::analyticsID() const {
    return text(LAST_ANALYTICS_ID);
}
void LocalStorageProvider::setAnalyticsID(const std::string& id) {
    set(LAST_ANALYTICS_ID, id);
}

LocalStorageProvider::Text LocalStorageProvider::lastDeviceID() const {
    return text(LAST_DEVICE_ID);
}
void LocalStorageProvider::setLastDeviceID(const std::string& id) {
    set(LAST_DEVICE_ID, id);
}

LocalStorageProvider::Text LocalStorageProvider::storedAdvMarker() const {
    return text(ADV_MARKER);
}
void LocalStorageProvider::setStoredAdvMarker(const std::string& marker) {
    set(ADV_MARKER, marker);
}

LocalStorageProvider::Text LocalStorageProvider::lastReceipt() const {
    return text(LAST_RECEIPT);
}
void LocalStorageProvider::setLastReceipt(const std::string& receipt) {
    set(LAST_RECEIPT, receipt);
}

Json LocalStorageProvider::seasonNews() const {
    return get(SEASON_NEWS);
}
void LocalStorageProvider::setSeasonNews(const Json& news) {
    set(SEASON_NEWS, news);
}

LocalStorageProvider::Text LocalStorageProvider::boatToUnload() const {
    return text(BOAT_TO_UNLOAD);
}
void LocalStorageProvider::setBoatToUnload(const std::string& boat) {
    set(BOAT_TO_UNLOAD, boat);
}

LocalStorageProvider::Text LocalStorageProvider::owedFarewell() const {
    return text(OWED_FAREWELL);
}
void LocalStorageProvider::setOwedFarewell(const std::string& guest) {
    set(OWED_FAREWELL, guest);
}

Json LocalStorageProvider::silencedWindows() const {
    return get(SILENCED_WINDOWS);
}
void LocalStorageProvider::setSilencedWindows(const Json& endsByName) {
    set(SILENCED_WINDOWS, endsByName);
}

LocalStorageProvider::Text LocalStorageProvider::userLocale() const {
    return text(USER_LOCALE);
}
void LocalStorageProvider::setUserLocale(const std::string& locale) {
    set(USER_LOCALE, locale);
}

float LocalStorageProvider::soundVolume() const {
    return get(SOUND_VOLUME).orElse(1).asFloat();
}
void LocalStorageProvider::setSoundVolume(float volume) {
    set(SOUND_VOLUME, volume);
}

float LocalStorageProvider::musicVolume() const {
    return get(MUSIC_VOLUME).orElse(0.32f).asFloat();
}
void LocalStorageProvider::setMusicVolume(float volume) {
    set(MUSIC_VOLUME, volume);
}

MessageTopic LocalStorageProvider::enabledNotifications() const {
    const Json topics = get(ENABLED_NOTIFICATIONS);
    // A stored 0 is a number and stays none, so a player who turned everything off isn't given
    // NEWS again. Only a missing or unusable entry falls back to it.
    return topics.isNumber() ? static_cast<MessageTopic>(topics.asInt()) : MessageTopic::NEWS;
}
void LocalStorageProvider::setEnabledNotifications(MessageTopic topics) {
    set(ENABLED_NOTIFICATIONS, static_cast<int>(topics));
}

std::optional<Credentials> LocalStorageProvider::socialPlatformCredentials() const {
    const Json data = get(CREDENTIALS_DATA);
    if (!data.exists()) {
        Log::i("No credentials were stored in local storage", LogTag::STORAGE);
        return std::nullopt;
    }
    // Null is what setSocialPlatformCredentials() writes when it is given no credentials, in
    // contrast to an entry that was never set.
    if (data.isNull()) {
        Log::i("Credentials cant be loaded", LogTag::STORAGE);
        return std::nullopt;
    }
    try {
        const Credentials credentials = Credentials::fromJSON(data);
        Log::i(fmt::format("Credentials {0} were loaded from local storage", credentials.text()),
               LogTag::STORAGE);
        return credentials;
    } catch (const tessel::ApplicationError& error) {
        Log::i(fmt::format("Credentials cant be loaded: {}", error.what()), LogTag::STORAGE);
        return std::nullopt;
    }
}

void LocalStorageProvider::setSocialPlatformCredentials(const std::optional<Credentials>& credentials) {
    Log::i(fmt::format("Saving player credentials '{0}'.", credentials ? credentials->text() : ""),
           LogTag::AUTH);
    set(CREDENTIALS_DATA, credentials ? credentials->toJSON() : Json(nullptr));
    // The other setters leave this to the caller.
    save();
}

// Asks Preferences directly, because section() shows an undecryptable login as an empty object,
// just like one that was never stored. Nothing stored or a plain text gives false. An encrypted
// text counts as lost if Secrets isn't running, in which case its instance isn't touched, or if
// decrypting fails.
bool LocalStorageProvider::hasLostLogin() const {
    const Text stored = tessel::Preferences::instance().get(CREDENTIALS_SETTINGS);
    return stored && !isPlain(*stored) &&
           !(tessel::Secrets::running() && tessel::Secrets::instance().decrypt(*stored));
}

bool LocalStorageProvider::hasPlayedHere() const {
    return get(HAS_PLAYED_HERE).asBool();
}
void LocalStorageProvider::setHasPlayedHere() {
    set(HAS_PLAYED_HERE, true);
}

// The profile is the section itself, not an entry in it. One never stored comes back as an empty
// object, and one to be stored must be an object to survive readSection() at the next start.
Json LocalStorageProvider::userProfile() const {
    return section(USER_PROFILE_DATA);
}
void LocalStorageProvider::setUserProfile(const Json& profile) {
    setSection(USER_PROFILE_DATA, profile);
}

LocalStorageProvider::Text LocalStorageProvider::configData() const {
    return longText(CONFIG_DATA);
}
// The revision lies in another section and isn't touched here, so the caller has to set it with
// setLastConfigRev().
void LocalStorageProvider::setConfigData(std::string_view json) {
    setLongText(CONFIG_DATA, json);
}

LocalStorageProvider::Text LocalStorageProvider::lastConfigRev() const {
    return text(CONFIG_REV);
}
void LocalStorageProvider::setLastConfigRev(const std::string& revision) {
    set(CONFIG_REV, revision);
}

LocalStorageProvider::Text LocalStorageProvider::lastClientConfRev() const {
    return text(CLIENT_CONFIG_REV);
}
void LocalStorageProvider::setLastClientConfRev(const std::string& revision) {
    set(CLIENT_CONFIG_REV, revision);
}

LocalStorageProvider::Text LocalStorageProvider::localizationData() const {
    return longText(LOCALIZATION_DATA);
}
void LocalStorageProvider::setLocalizationData(std::string_view json) {
    setLongText(LOCALIZATION_DATA, json);
}

LocalStorageProvider::Text LocalStorageProvider::lastLocalizationRev() const {
    return text(LOCALIZATION_REV);
}
void LocalStorageProvider::setLastLocalizationRev(const std::string& revision) {
    set(LOCALIZATION_REV, revision);
}

LocalStorageProvider::Text LocalStorageProvider::lastAssetBundleForceRev() const {
    return text(BUNDLE_ASSET_FORCE_REV);
}
void LocalStorageProvider::setLastAssetBundleForceRev(const std::string& revision) {
    set(BUNDLE_ASSET_FORCE_REV, revision);
}

}  // namespace wrenholt
