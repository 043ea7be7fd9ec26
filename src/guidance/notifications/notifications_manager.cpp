/*
 * Plans reminders by type in a pool, passes them to the device through NotificationsWrapper, and
 * holds the player's choices of what may remind. addNotification() changes the plan;
 * createAllNotifications() puts it on the device and cancelAllNotification() takes it off again
 * without emptying the pool, so the two can alternate. What an earlier run left on the device
 * becomes the pool once, during loadState(). The settings are read from the dynamic config at each
 * use, and a switch in the settings takes effect through a queued command.
 */
#include "guidance/notifications/notifications_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "guidance/notifications/notifications_wrapper.h"
#include "tessel/base/clock.h"
#include "tessel/data/unicode.h"

namespace wrenholt {

using tessel::Json;

namespace {

Json reminderSettings() {
    return GameContext::dynamicConfig ? GameContext::dynamicConfig->NotificationsSettings() : Json();
}

// For an unknown type the data doesn't exist, which processLocalSetNotificationEnabled() uses to
// tell such keys.
NotificationConfig configOf(std::string_view type) {
    return {std::string(type), reminderSettings()["notifications_types"][type]};
}

// None while the whole feature is off.
std::vector<NotificationConfig> typesInUse() {
    std::vector<NotificationConfig> types;
    if (!NotificationsManager::isEnabledNotifications()) return types;
    for (const auto& [type, data] : reminderSettings()["notifications_types"].members())
        if (const NotificationConfig config{type, data}; config.enabled()) types.push_back(config);
    return types;
}

// The server keeps the player's choices, and reminds nobody.
bool hasDevice() {
    return GameContext::localStorageProvider != nullptr;
}

// The clock counts milliseconds, reminders count whole seconds: 12,900 becomes 12.
int64_t deviceSeconds() {
    return tessel::Clock::instance().utc() / 1000;
}

void logReminders(std::string_view line) {
    Log::i(fmt::format("NotificationsManager->{}", line), LogTag::SYSTEM);
}

void logReminder(std::string_view what, const NotificationParameters& reminder) {
    logReminders(fmt::format(" {} notification: {} {} #{}", what, reminder.type, reminder.time,
                             reminder.id ? std::to_string(*reminder.id) : ""));
}

}  // namespace

// The texts are looked up when the reminder is planned, so it keeps the language of that moment.
// It has no id and isn't scheduled until the wrapper has stored it.
NotificationParameters NotificationConfig::createNotificationsParameters(int64_t time) const {
    return {.type = type,
            .title = GameContext::text->get(data["title_key"].asText()),
            .description = GameContext::text->get(data["description_key"].asText()),
            .smallIconId = data["small_icon_id"].asText(),
            .largeIconId = data["large_icon_id"].asText(),
            .time = time};
}

void NotificationsManager::loadState(const GameAction& action) {
    const Json choices = action.xml.findElement("notifications_data").get<Json>("value");
    // Choices are merged into those already held: a key that the answer doesn't name keeps its
    // value.
    if (choices.isObject() && isEnabledNotifications()) {
        for (const auto& [key, isOn] : choices.members())
            choices_.set(key, isOn.asBool());
        // Must come before the reminders below are added, since it replaces the whole pool.
        takeOverFromDevice();
    }
    if (tessel::lowerCase(action.urlVars["first_request"]) != "true") return;
    // Each start moves these on by their full delay. A type without "time_delay_sec" has -1, which
    // takes its reminder back.
    for (const NotificationConfig& config : typesInUse())
        if (config.notificationTag() == BACK_IN_GAME_TYPE)
            addNotification(config.type, config.timeDelaySec());
}

void NotificationsManager::saveState(XmlElement& element) const {
    if (isEnabledNotifications()) element.setAttribute("value", choices_);
}

// What the last run has left there.
void NotificationsManager::takeOverFromDevice() {
    // Without a device the flag stays unset. With one, the first call sets it, so later loads
    // don't overwrite what has been planned since.
    if (hasDevice() && !std::exchange(hasTakenOver_, true)) pool_ = NotificationsWrapper::loadNotifications();
}

// ---- Reminders ----

// One that is switched off is still kept true, for the case that the player switches it on again.
void NotificationsManager::addNotification(std::string_view type, int64_t timeDelaySec) {
    if (!hasDevice()) return;
    const int64_t time = deviceSeconds() + timeDelaySec;
    if (NotificationParameters* planned = pool_.find(type)) {
        // The device's entry has the old time, so it goes first. That also resets "scheduled", and
        // the next createAllNotifications() stores the reminder again. With the clock at 1,000 a
        // delay of 600 gives 1,600; a delay of 0 removes it.
        NotificationsWrapper::CancelNotification(*planned);
        if (timeDelaySec > 0) planned->time = time;
        logReminder(timeDelaySec > 0 ? "update" : "remove untime", *planned);
        // At the end, as "planned" points into the pool and is still needed for the log.
        if (timeDelaySec <= 0) pool_.remove(type);
    } else if (timeDelaySec > 0 && getNotificationEnabledByType(type)) {
        const NotificationParameters reminder = configOf(type).createNotificationsParameters(time);
        pool_.set(reminder.type, reminder);
        logReminder("add new", reminder);
    }
}

void NotificationsManager::createAllNotifications() {
    logReminders("createAllNotifications");
    if (pool_.empty()) return logReminders(" notificationsPool is empty");
    for (auto& [type, reminder] : pool_) {
        // Skipping the scheduled ones allows repeated calls without doubles. Those that are
        // switched off stay in the pool, unscheduled, and are looked at again next time.
        if (reminder.scheduled || !getNotificationEnabledByType(type)) continue;
        if (reminder.time < deviceSeconds()) {
            // Marked without an id, so that later passes leave it alone although the device never
            // got it.
            reminder.scheduled = true;
            logReminders(" The time has come. Skip");
        } else {
            logReminders(fmt::format(" Add notification: {} .", type));
            NotificationsWrapper::createNotification(reminder);
        }
    }
}

// Those of the last run stay on the device until they are taken over.
void NotificationsManager::cancelAllNotification() {
    logReminders("cancelAllNotification");
    if (hasTakenOver_) NotificationsWrapper::cancelAllNotifications();
    // Resets the ids and marks in the pool. Without that, createAllNotifications() would take them
    // all for scheduled and store none.
    for (auto& [type, reminder] : pool_)
        NotificationsWrapper::CancelNotification(reminder);
}

// ---- Choices ----

bool NotificationsManager::isEnabledNotifications() {
    return reminderSettings()["enabled"].asBool();
}

bool NotificationsManager::getNotificationEnabledByType(std::string_view type) const {
    const NotificationConfig config = configOf(type);
    // All three must agree: the whole feature, the type and the player. The choice is looked up by
    // the tag if there is one, so a "false" for a tag silences all types that share it. A key
    // without a choice counts as on.
    return isEnabledNotifications() && config.enabled() && isChosen(config.tagOrType());
}

std::vector<NotificationSettingsData> NotificationsManager::getNotificationsSettingsData() const {
    std::vector<NotificationSettingsData> rows;
    const auto add = [&](const std::string& key) {
        const NotificationSettingsData row{key, isChosen(key)};
        // Types with a common tag give the same row, and it is listed once.
        if (std::ranges::find(rows, row) == rows.end()) rows.push_back(row);
    };
    const std::vector<NotificationConfig> types = typesInUse();
    for (const NotificationConfig& config : types)
        if (!config.dontShowInSettingsWindow()) add(config.tagOrType());
    // Adds the tags of types that are hidden themselves. With a visible type a, a hidden b of tag
    // t and a hidden c without a tag, the rows are a and t.
    for (const NotificationConfig& config : types)
        if (!config.notificationTag().empty()) add(config.notificationTag());
    return rows;
}

void NotificationsManager::setEnabledNotificationByType(std::string_view key, bool isEnabled) {
    GameActionProcessor::actionsQueue().enqueueAction(Command::SET_NOTIFICATION_ENABLED,
                                                      {{"notificationType", key}, {"isEnabled", isEnabled}});
}

void NotificationsManager::processLocalSetNotificationEnabled(GameAction& action) {
    const std::string key = action.urlVars["notificationType"];
    const bool isTag = std::ranges::count(typesInUse(), key, &NotificationConfig::notificationTag) > 0;
    // The empty key needs its own check, as it would match the types without a tag. A tag must
    // belong to a type in use, while a type's name just has to be in the config. Other keys are
    // skipped, so they don't pile up in the choices.
    if (key.empty() || (!isTag && !configOf(key).data.exists())) return action.skip();
    choices_.set(key, tessel::lowerCase(action.urlVars["isEnabled"]) == "true");
}

}  // namespace wrenholt
