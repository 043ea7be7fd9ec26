/*
 * Ties the tabs of the window to the managers that know what waits behind them. The tab's data
 * carries a key, which chooses the text for a locked tab when the data is made and the source of
 * the count when the icon is refreshed. A new kind of tab therefore needs its key handled in both
 * places.
 */
#include "quests/deeds/windows/window_daily_tasks_tab_icon.h"

#include "core/resources/resource_paths.h"
#include "minigames/hidden_decor/hidden_decor_game_manager.h"
#include "quests/deeds/daily_deeds_manager.h"

namespace wrenholt {

// The weekly and the hidden tab have a text for when they are locked; another key, the daily one
// included, gets an empty text key. An iconName of "deeds" would give the path
// "gui_textures_pack_hud/deeds.png".
WindowDailyTasksTabData::WindowDailyTasksTabData(std::string text, std::string_view iconName,
                                                 std::string_view key)
    : WindowTabData{
          .tabText = std::move(text),
          .data = key,
          .lockedTextKey = key == WEEKLY_TASKS_TAB   ? "weeklyTabLock"
                           : key == HIDDEN_TASKS_TAB ? "hiddenTabLock"
                                                     : "",
          .otherIconUrl = ResourcePaths::getGuiUrl(fmt::format("gui_textures_pack_hud/{0}.png", iconName))} {}

WindowDailyTasksTabIcon::WindowDailyTasksTabIcon()
    : WrenholtWindowSimpleTabIcon("windows/QZWindowDailyTasksTabIcon.json", "WindowDailyTasksTabIcon",
                                  {.resize = false,
                                   .select = "TabOn",
                                   .selectText = "TabOnText",
                                   .off = "TabOff",
                                   .offText = "TabOffText"}) {}

void WindowDailyTasksTabIcon::initResourcesIcon() {
    WrenholtWindowSimpleTabIcon::initResourcesIcon();
    setImageHolder(getChild("AnchorImage"));
    counter_ = {getChild("Counter"), "CountLabel"};
}

void WindowDailyTasksTabIcon::onRefresh() {
    WrenholtWindowSimpleTabIcon::onRefresh();
    loadImage(data().tabIconUrl(), {90, 90});
    // Counted anew at each refresh and not kept, so the badge is as old as the last refresh.
    counter_.show(countCanCompleteTasks());
}

// Reads back the key that the constructor of the data stored. An unknown key counts as 0.
int64_t WindowDailyTasksTabIcon::countCanCompleteTasks() const {
    const DailyDeedsManager& deeds = DailyDeedsManager::instance();
    const std::string key = data().data.as();
    if (key == WindowDailyTasksTabData::DAILY_TASKS_TAB) return deeds.getNotificationsCount();
    if (key == WindowDailyTasksTabData::WEEKLY_TASKS_TAB) return deeds.getNotificationsWeeklyTaskCount();
    if (key == WindowDailyTasksTabData::HIDDEN_TASKS_TAB)
        return HiddenDecorGameManager::instance().countWaitingTasks();
    return 0;
}

}  // namespace wrenholt
