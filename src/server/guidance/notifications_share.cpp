// Which reminders the player has switched off, and whom he may ask again when.

#include "guidance/notifications/notifications_manager.h"
#include "guidance/notifications/notify_manager.h"
#include "server/state_writers.h"

namespace wrenholt {

void addNotificationsShare(StateWriters& writers) {
    writers.push_back({"notifications_data", savedBy<NotificationsManager>});
    writers.push_back({"rgIDS", savedBy<NotifyManager>});
}

}  // namespace wrenholt
