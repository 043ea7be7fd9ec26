/*
 * Ties each row's switch to one notification type: a tap is sent to the manager, and a refresh
 * sets the switch from the row's data.
 */
#include "platform/settings/windows/notifications_tab.h"

#include "core/commands/done_at_home.h"
#include "core/startup/shortcuts.h"

namespace wrenholt {

void SettingsWindowNotificationIcon::initResourcesIcon() {
    notificationControl_.emplace(getChild("NotificationSwitch"), true)
        .onStateChanged.add(this, [this](bool isOn) {
            if (isRefreshing_ || !hasData()) return;
            // When the command is refused here, the refresh turns the switch back to the stored
            // state.
            if (isOnlyDoneAtHome(Command::SET_NOTIFICATION_ENABLED)) return onRefresh();
            NotificationsManager::setEnabledNotificationByType(data().notificationKey, isOn);
        });
}

void SettingsWindowNotificationIcon::onRefresh() {
    getTextField("DescriptionText")->setText(localized(data().notificationKey));
    isRefreshing_ = true;
    notificationControl_->setState(data().isEnabled);
    isRefreshing_ = false;
}

}  // namespace wrenholt
