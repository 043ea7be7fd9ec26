/*
 * Finds the running deeds tasks and passes requests on to them. Nothing is cached: a call walks
 * the hero's active tasks again and wraps the match in a DailyDeedsTask for as long as it is
 * needed. Without a match the counts are 0 and the marking calls do nothing. The HUD button is
 * drawn from the settings alone, whether or not such a task is running.
 */
#include "quests/deeds/daily_deeds_manager.h"

#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "quests/tasks/task_manager.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// The first match wins, so a second active task of the same kind would be ignored. The result
// keeps the task's id and not its pointer.
std::optional<DailyDeedsTask> firstActiveDeeds(bool (*isOfKind)(const TaskBase&)) {
    for (const TaskBase* task : TaskManager::instance().heroActiveTasks())
        if (isOfKind(*task)) return DailyDeedsTask(*task);
    return {};
}

}  // namespace

// Before the dynamic config exists this is an empty Json, so the readers in the header go by their
// fallbacks; isEnabled() names true as its own.
tessel::Json DailyDeedsManager::config() {
    return GameContext::dynamicConfig ? GameContext::dynamicConfig->DailyWeeklyGameSettings()
                                      : tessel::Json();
}

bool DailyDeedsManager::isVideoEnable() {
    return RewardedVideoManager::instance().adIsAvailableAndConfigAllows(config(), "video_enable");
}

// ---- The two tasks ----

std::optional<DailyDeedsTask> DailyDeedsManager::getActiveDailyDeedsTask() const {
    return firstActiveDeeds(isDailyDeedsTask);
}

std::optional<DailyDeedsTask> DailyDeedsManager::getActiveWeeklyDeedsTask() const {
    return firstActiveDeeds(isWeeklyDeedsTask);
}

int64_t DailyDeedsManager::getNotificationsCount() const {
    const auto day = getActiveDailyDeedsTask();
    return day ? day->getNotificationsCount() : 0;
}

int64_t DailyDeedsManager::getNotificationsWeeklyTaskCount() const {
    const auto week = getActiveWeeklyDeedsTask();
    return week ? week->getNotificationsCount() : 0;
}

void DailyDeedsManager::setCompletedDeedsAsTracked() const {
    if (const auto day = getActiveDailyDeedsTask()) day->setCompletedDeedsAsTracked();
}

void DailyDeedsManager::setCompletedWeeklyDeedsAsTracked() const {
    if (const auto week = getActiveWeeklyDeedsTask()) week->setCompletedDeedsAsTracked();
}

void DailyDeedsManager::setAllDeedsAsNew() const {
    if (const auto day = getActiveDailyDeedsTask()) day->setAllDeedsAsNew();
}

// ---- On the screen ----

void DailyDeedsManager::openDailyDeedsWindow() const {
    const auto day = getActiveDailyDeedsTask();
    if (!day) return Log::e("Unable to find any active daily deeds tasks.");
    // The optional itself is passed, not the task inside it, because the window reads the
    // parameter back as that type.
    WindowProvider::showWindow(Windows::DailyDeedsWindow, {{"dailyDeedsTask", day}});
}

void DailyDeedsManager::loadDailyIcon(const Ref<IJXObject>& parent) {
    if (!parent) return;
    // Set both ways, so a button that was visible disappears at the next HUD update once the
    // settings turn the deeds off.
    parent->setActive(isEnabled());
    if (!isEnabled() || hudIcon().empty()) return;
    guiIcon_.show(ResourcePaths::getItemBundleSpecificUrl(hudIcon()), parent->getChild("ImageAnchor"),
                  {static_cast<float>(hudIconWidth()), static_cast<float>(hudIconHeight())});
}

}  // namespace wrenholt
