// The deeds of the day and of the week, a tab each. DailyDeedsManager::openDailyDeedsWindow() opens it. Once
// the day is over its deeds are dimmed and take no input, until the server has sent the next ones.
#pragma once

#include "quests/deeds/windows/deeds_page.h"
#include "quests/deeds/windows/window_daily_tasks_tab_icon.h"
#include "ui/panels/tab_row.h"
#include "ui/windows/full_screen_frame.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class DailyDeedsWindow : public UIWindow {
public:
    DailyDeedsWindow();

    void alignWindowPosition() override;

private:
    static constexpr float AVAILABLE_CONTENT_OPACITY = 1, UNAVAILABLE_CONTENT_OPACITY = 0.5f;
    static constexpr std::string_view DAILY_TAB_NAME = "dailyTabName", WEEKLY_TAB_NAME = "weeklyTabName";

    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override;

    void onTabChanged();
    void showCurrentTab();
    void takeDailyBonus();
    void takeWeeklyBonus();

    std::optional<DailyDeedsTask> dailyDeedsTask_;
    DeedsPage daily_, weekly_;
    TabRow<WindowDailyTasksTabIcon> tabs_{*this, 3};
    FullScreenFrame frame_;
    EdgePins pins_;
};

}  // namespace wrenholt
