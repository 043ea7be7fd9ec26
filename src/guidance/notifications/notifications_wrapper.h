// The device's list of reminders. It is on the disk after every change, as those come when the game ends.
#pragma once

#include "guidance/notifications/notifications_config.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

struct NotificationsWrapper {
    // Those that are still to come, by their types. The device has none afterwards.
    static tessel::OrderedMap<std::string, NotificationParameters> loadNotifications();
    // Gives it its id.
    static void createNotification(NotificationParameters& reminder);
    static void CancelNotification(NotificationParameters& reminder);
    static void cancelAllNotifications();
};

}  // namespace wrenholt
