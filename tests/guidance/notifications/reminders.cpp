/*
 * Follows the reminders from the game to the device in a running game. Tests drive the
 * notifications manager and compare two places: its own pool, which is asked for the energy
 * reminder, and the JSON text in the preferences, which createAllNotifications fills. The fixture
 * starts the game before a test begins, and some tests end and start it again.
 */
#include <gmock/gmock.h>

#include "economy/rewards/energy_manager.h"
#include "guidance/notifications/notifications_manager.h"
#include "support/running_game.h"
#include "tessel/storage/preferences.h"

namespace wrenholt {
namespace {

using testing::ElementsAre;

struct Reminders : testing::Test {
    Reminders() { game.start(); }

    static NotificationsManager& reminders() { return NotificationsManager::instance(); }
    static tessel::Json onDevice() {
        return tessel::Json::parse(
            tessel::Preferences::instance().get("pending_notifications").value_or("{}"));
    }
    static const NotificationParameters* energy() {
        return reminders().notificationsPool().find(NotificationsManager::MAX_ENERGY_TYPE);
    }

    RunningGame game;
};

TEST_F(Reminders, followTheEnergyAndOutliveARestart) {
    EnergyManager::instance().addEnergy(-4);
    ASSERT_TRUE(energy());
    // Copied out, since a pointer into the pool may not outlive the restart below.
    const int64_t due = energy()->time;
    // The clock gives milliseconds and the reminder seconds. Four points are missing, so it falls
    // due four refill intervals from now.
    EXPECT_EQ(due - tessel::Clock::instance().utc() / 1000,
              4 * EnergyManager::instance().updateSecondsInteval());
    game.end();
    game.start();
    ASSERT_TRUE(energy());
    EXPECT_EQ(energy()->time, due);
    EXPECT_TRUE(onDevice().empty());
    EnergyManager::instance().addEnergy(4);
    EXPECT_FALSE(energy());
}

TEST_F(Reminders, goToTheDeviceOnceEachUnlessTheyAreOver) {
    reminders().createAllNotifications();
    reminders().addNotification(NotificationsManager::MAX_ENERGY_TYPE, 60);
    reminders().createAllNotifications();
    // The second call adds the new reminder without doubling those already there.
    EXPECT_EQ(onDevice().size(), 4u);
    reminders().cancelAllNotification();
    EXPECT_TRUE(onDevice().empty());
    // This passes the reminder that was added with 60, so three of the four are left.
    tessel::Clock::instance().jump(100);
    reminders().createAllNotifications();
    EXPECT_EQ(onDevice().size(), 3u);
}

TEST_F(Reminders, thatAreSwitchedOffStayAwayAndTheServerRemembersIt) {
    game.run(1);
    NotificationsManager::setEnabledNotificationByType("back_in_game_notification", false);
    // An unknown type leaves no trace: the list below holds only the two real ones.
    NotificationsManager::setEnabledNotificationByType("nonsense", false);
    game.run(1);
    reminders().createAllNotifications();
    EXPECT_TRUE(onDevice().empty());
    game.end();
    game.start();
    EXPECT_THAT(reminders().getNotificationsSettingsData(),
                ElementsAre(NotificationSettingsData{"max_energy_notification", true},
                            NotificationSettingsData{"back_in_game_notification", false}));
}

}  // namespace
}  // namespace wrenholt
