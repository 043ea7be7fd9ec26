// The deeds of the day and of the week: the goals of two tasks that have a window of their own. All that is
// known of them, the tasks know; which deeds there are, the server says at the tick of those two.
//
//     if (const auto week = deeds.getActiveWeeklyDeedsTask()) list_.show(week->getDeedsData());
#pragma once

#include <optional>

#include "core/startup/singleton.h"
#include "quests/deeds/daily_deeds_task.h"
#include "ui/controls/image_item.h"

namespace wrenholt {

class DailyDeedsManager : public Singleton<DailyDeedsManager> {
public:
    static constexpr std::string_view DAILY_DEEDS_WINDOW_NAME = "DailyDeedsWindow";
    static constexpr std::string_view WEEKLY_DEEDS_NAME = "WeeklyDeeds";

    // ---- Settings ----
    static tessel::Json config();
    static std::string hudIcon() { return config()["hud_icon"].asText(); }
    static int hudIconWidth() { return config()["hud_icon_width"].asInt(); }
    static int hudIconHeight() { return config()["hud_icon_height"].asInt(); }
    static bool isEnabled() { return config()["enabled"].orElse(true).asBool(); }
    static bool isVideoEnable();
    // The first deeds come with the answer to its completion.
    static bool waitsForTask(int taskId) { return config()["after_task"].asInt() == taskId; }

    // ---- The two tasks ----
    static bool isDailyDeedsTask(const TaskBase& task) {
        return task.taskData().window == DAILY_DEEDS_WINDOW_NAME;
    }
    static bool isWeeklyDeedsTask(const TaskBase& task) {
        return task.taskData().window == WEEKLY_DEEDS_NAME;
    }
    static bool isDeedsTask(const TaskBase& task) {
        return isDailyDeedsTask(task) || isWeeklyDeedsTask(task);
    }
    std::optional<DailyDeedsTask> getActiveDailyDeedsTask() const;
    std::optional<DailyDeedsTask> getActiveWeeklyDeedsTask() const;
    bool hasActiveDailyDeedsTask() const { return getActiveDailyDeedsTask().has_value(); }
    bool hasActiveWeeklyDeedsTask() const { return getActiveWeeklyDeedsTask().has_value(); }

    // Of the deeds whose rewards wait: the day's, and the week's.
    int64_t getNotificationsCount() const;
    int64_t getNotificationsWeeklyTaskCount() const;
    void setCompletedDeedsAsTracked() const;
    void setCompletedWeeklyDeedsAsTracked() const;
    void setAllDeedsAsNew() const;

    // ---- On the screen ----
    // Only while there are deeds of the day.
    void openDailyDeedsWindow() const;
    static bool canShowIcon() { return isEnabled(); }
    // Into the button's "ImageAnchor".
    void loadDailyIcon(const Ref<IJXObject>& parent);
    void onHUDUpdated(const Ref<IJXObject>& parent) { loadDailyIcon(parent); }

private:
    ImageItem guiIcon_;
};

}  // namespace wrenholt
