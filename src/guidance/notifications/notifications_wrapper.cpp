/*
 * Stores the device's reminders as one JSON object in the preferences, under small numbers as ids.
 * Changes read the whole object, alter it and write it back through keepReminders(), so no second
 * copy has to be kept in step. The id and the "scheduled" mark in the caller's reminder tie it to
 * its entry. loadNotifications() passes the entries to the caller and leaves the list empty.
 */
#include "guidance/notifications/notifications_wrapper.h"

#include "platform/services/phone_system.h"
#include "tessel/base/clock.h"
#include "tessel/storage/preferences.h"

namespace wrenholt {

using tessel::Json;
using tessel::Preferences;

namespace {

constexpr std::string_view remindersKey = "pending_notifications";

// An object from ids to reminders.
Json pendingReminders() {
    return Json::parse(Preferences::instance().get(remindersKey).value_or("{}"));
}

void keepReminders(const Json& reminders) {
    // Spares the write to the disk when nothing has changed, as when an empty list is emptied.
    if (reminders == pendingReminders()) return;
    Preferences::instance().set(remindersKey, reminders.write());
    Preferences::instance().save();
}

}  // namespace

tessel::OrderedMap<std::string, NotificationParameters> NotificationsWrapper::loadNotifications() {
    tessel::OrderedMap<std::string, NotificationParameters> reminders;
    for (const auto& [id, data] : pendingReminders().members()) {
        const NotificationParameters reminder{.type = data["group"].asText(),
                                              .title = data["title"].asText(),
                                              .description = data["body"].asText(),
                                              .smallIconId = data["small_icon"].asText(),
                                              .largeIconId = data["large_icon"].asText(),
                                              .time = data["time"].asLong(),
                                              .id = Json(id).asInt()};
        // Overdue ones are dropped for good; one that is due in this very second is kept. Of two
        // with the same type the later stays. "scheduled" remains false, so the old id can't
        // remove a newer entry through CancelNotification().
        if (reminder.time >= tessel::Clock::instance().utc() / 1000) reminders.set(reminder.type, reminder);
    }
    // After the loop, because it wipes the stored list.
    cancelAllNotifications();
    return reminders;
}

void NotificationsWrapper::createNotification(NotificationParameters& reminder) {
    Json reminders = pendingReminders();
    // The lowest free number: with 1 and 3 taken it is 2.
    int id = 1;
    while (reminders.has(std::to_string(id)))
        id++;
    reminders.set(std::to_string(id), Json::object({{"group", reminder.type},
                                                    {"title", reminder.title},
                                                    {"body", reminder.description},
                                                    {"small_icon", reminder.smallIconId},
                                                    {"large_icon", reminder.largeIconId},
                                                    {"time", reminder.time}}));
    keepReminders(reminders);
    reminder.id = id;
    reminder.scheduled = true;
}

// Ids are used again, so a reminder loses its own with it.
void NotificationsWrapper::CancelNotification(NotificationParameters& reminder) {
    // Id and mark are cleared in any case, so a second call does nothing. A reminder that was
    // marked as too late has no id, and there is no entry to remove.
    const std::optional<int> id = std::exchange(reminder.id, {});
    if (!std::exchange(reminder.scheduled, false) || !id) return;
    Json reminders = pendingReminders();
    reminders.remove(std::to_string(*id));
    keepReminders(reminders);
}

void NotificationsWrapper::cancelAllNotifications() {
    if (PhoneSystem::exists()) PhoneSystem::instance().dismissAllNotifications();
    // The callers' reminders still have their ids and marks afterwards; NotificationsManager
    // resets those of its pool one by one.
    keepReminders(Json::object());
}

}  // namespace wrenholt
