// The kinds of reminders, as the setting "notifications_settings" describes them. Kinds with the same tag
// have one switch in the player's settings.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "tessel/data/json.h"

namespace wrenholt {

// A reminder that is planned.
struct NotificationParameters {
    std::string type, title, description, smallIconId, largeIconId;
    int64_t time = 0;            // in seconds, by the device's clock
    std::optional<int> id = {};  // the device's
    bool scheduled = false;      // the device has it, or it was too late for that
};

struct NotificationConfig {
    std::string type;
    tessel::Json data;

    bool enabled() const { return data["enabled"].asBool(); }
    std::string notificationTag() const { return data["notification_tag"].asText(); }
    int timeDelaySec() const { return data["time_delay_sec"].orElse(-1).asInt(); }
    bool dontShowInSettingsWindow() const { return data["dont_show_in_settings_window"].asBool(); }
    // What the player's choice is kept under.
    std::string tagOrType() const { return notificationTag().empty() ? type : notificationTag(); }

    NotificationParameters createNotificationsParameters(int64_t time) const;
};

}  // namespace wrenholt
