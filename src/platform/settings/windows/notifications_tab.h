// The page of the settings with a switch for each kind of reminder.
#pragma once

#include "guidance/notifications/notifications_manager.h"
#include "platform/settings/windows/list_tab.h"
#include "ui/controls/switch_control.h"

namespace wrenholt {

class SettingsWindowNotificationIcon : public GameItemIcon<NotificationSettingsData> {
public:
    static constexpr Vec2 CELL_SIZE{1382, 83};

    SettingsWindowNotificationIcon()
        : GameItemIcon("windows/QZSettingsWindowNotificationIcon.json", "SettingsWindowNotificationIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;

    std::optional<SwitchControl> notificationControl_;
    bool isRefreshing_ = false;  // only the player's own taps are sent
};

class NotificationsTab : public ListTab<SettingsWindowNotificationIcon> {
public:
    using ListTab::ListTab;

private:
    void onRefresh() override { showRows(NotificationsManager::instance().getNotificationsSettingsData()); }
};

}  // namespace wrenholt
