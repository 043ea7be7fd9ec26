// A tab of the deeds window: a picture, a word, and how many rewards wait there.
#pragma once

#include "ui/controls/count_badge.h"
#include "ui/icons/window_simple_tab_icon.h"

namespace wrenholt {

struct WindowDailyTasksTabData : WindowTabData {
    static constexpr std::string_view DAILY_TASKS_TAB = "dailyTasks", WEEKLY_TASKS_TAB = "weeklyTasks",
                                      HIDDEN_TASKS_TAB = "hiddenTasks";

    // The icon is a picture of the top panel.
    WindowDailyTasksTabData(std::string text, std::string_view iconName, std::string_view key);
};

class WindowDailyTasksTabIcon : public WrenholtWindowSimpleTabIcon {
public:
    static constexpr Vec2 CELL_SIZE{157, 144};

    WindowDailyTasksTabIcon();

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void mouseOverGFX() override {}
    int64_t countCanCompleteTasks() const;

    CountBadge counter_;
};

}  // namespace wrenholt
