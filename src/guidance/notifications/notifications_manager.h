// Reminders for the time when the player is away, one of each type at most. A feature says when its own is
// due, whenever that changes:
//
//     NotificationsManager::instance().addNotification(NotificationsManager::MAX_ENERGY_TYPE, secondsToFull);
//
// The device gets them when the game is paused or ends, and gives them back when it goes on. Which types the
// player has switched off, the server remembers.
#pragma once

#include <vector>

#include "core/startup/singleton.h"
#include "guidance/notifications/notifications_config.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

class GameAction;
class XmlElement;

// A row of the settings. The key is that of its text, too.
struct NotificationSettingsData {
    std::string notificationKey;
    bool isEnabled;

    bool operator==(const NotificationSettingsData&) const = default;
};

class NotificationsManager : public Singleton<NotificationsManager> {
public:
    using Pool = tessel::OrderedMap<std::string, NotificationParameters>;

    static constexpr std::string_view MAX_ENERGY_TYPE = "max_energy_notification";
    static constexpr std::string_view BACK_IN_GAME_TYPE = "back_in_game_notification";  // a tag

    // Reads "notifications_data".
    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;

    // ---- Reminders ----
    // Plans it, or moves it. Without a delay it is taken back.
    void addNotification(std::string_view type, int64_t timeDelaySec);
    const Pool& notificationsPool() const { return pool_; }
    void createAllNotifications();
    void cancelAllNotification();

    // ---- What the settings and the player allow ----
    static bool isEnabledNotifications();
    bool getNotificationEnabledByType(std::string_view type) const;
    std::vector<NotificationSettingsData> getNotificationsSettingsData() const;
    // With the key of a row.
    static void setEnabledNotificationByType(std::string_view key, bool isEnabled);
    void processLocalSetNotificationEnabled(GameAction& action);

private:
    bool isChosen(std::string_view key) const { return choices_[key].orElse(true).asBool(); }
    void takeOverFromDevice();

    Pool pool_;
    tessel::Json choices_ = tessel::Json::object();
    bool hasTakenOver_ = false;
};

}  // namespace wrenholt
