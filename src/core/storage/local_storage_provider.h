// What the game remembers on this device from one start to the next: ids, settings, the login, copies of the
// remote configuration. A change counts at once and is on the disk after save(), which the engine also calls
// on pause and quit. The login is stored encrypted.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/storage/message_topic.h"
#include "platform/login/credentials.h"
#include "tessel/data/json.h"

namespace wrenholt {

class LocalStorageProvider {
public:
    using Text = std::optional<std::string>;  // nothing until it was set
    struct Entry;

    // True until the analytics id is set for the first time.
    bool isFirstAppOpen() const { return !analyticsID(); }
    bool save();

    // This installation
    Text analyticsID() const;
    void setAnalyticsID(const std::string& id);
    // By which the device logs in. It is stored as secretly as the credentials.
    Text lastDeviceID() const;
    void setLastDeviceID(const std::string& id);
    Text storedAdvMarker() const;
    void setStoredAdvMarker(const std::string& marker);

    // What the desktop's store was last paid for.
    Text lastReceipt() const;
    void setLastReceipt(const std::string& receipt);

    // What the server has told of a season and the player hasn't seen yet, with his id.
    tessel::Json seasonNews() const;
    void setSeasonNews(const tessel::Json& news);

    // Whose boat came where with a cargo that he hasn't been asked about yet.
    Text boatToUnload() const;
    void setBoatToUnload(const std::string& boat);

    // Who has been welcomed where, and hasn't heard the last word yet.
    Text owedFarewell() const;
    void setOwedFarewell(const std::string& guest);

    // Which windows don't open by themselves any more, and until which second.
    tessel::Json silencedWindows() const;
    void setSilencedWindows(const tessel::Json& endsByName);

    // The player's settings
    Text userLocale() const;
    void setUserLocale(const std::string& locale);
    float soundVolume() const;
    void setSoundVolume(float volume);
    float musicVolume() const;
    void setMusicVolume(float volume);
    MessageTopic enabledNotifications() const;
    void setEnabledNotifications(MessageTopic topics);

    // The player. Setting the credentials also saves them.
    std::optional<Credentials> socialPlatformCredentials() const;
    void setSocialPlatformCredentials(const std::optional<Credentials>& credentials);
    // They are stored, and no key here opens them.
    bool hasLostLogin() const;
    // On the client's own server, which keeps his estate on this machine.
    bool hasPlayedHere() const;
    void setHasPlayedHere();
    tessel::Json userProfile() const;
    void setUserProfile(const tessel::Json& profile);

    // Copies of what the servers sent, and which revisions they are. The data are long texts in JSON, so they
    // are not read here but in the background, by who needs them.
    Text configData() const;
    void setConfigData(std::string_view json);
    Text lastConfigRev() const;
    void setLastConfigRev(const std::string& revision);
    Text lastClientConfRev() const;
    void setLastClientConfRev(const std::string& revision);
    Text localizationData() const;
    void setLocalizationData(std::string_view json);
    Text lastLocalizationRev() const;
    void setLastLocalizationRev(const std::string& revision);
    Text lastAssetBundleForceRev() const;
    void setLastAssetBundleForceRev(const std::string& revision);

private:
    // The entries of the store are JSON objects, read once.
    const tessel::Json& section(std::string_view name) const;
    void setSection(std::string_view name, const tessel::Json& data);
    tessel::Json get(const Entry& entry) const;
    Text text(const Entry& entry) const;
    void set(const Entry& entry, const tessel::Json& value);
    static Text longText(const Entry& entry);
    static void setLongText(const Entry& entry, std::string_view json);

    mutable std::map<std::string, tessel::Json, std::less<>> sections_;
};

}  // namespace wrenholt
