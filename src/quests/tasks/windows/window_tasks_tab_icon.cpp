/*
 * Draws a tab as a picture with a count badge. The tab's payload is its name, and onRefresh goes
 * by that name to choose whose count the badge shows. Selecting and hovering both end in showOn,
 * which swaps the two backgrounds and gives the picture back the size that a press took from it.
 */
#include "quests/tasks/windows/window_tasks_tab_icon.h"

#include "core/resources/resource_paths.h"
#include "economy/rewards/achievements/achievement_manager.h"
#include "quests/campaigns/task_event_manager.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {

// A bare icon name becomes a file of the top panel's pack: "hud_achievements_icon" turns into
// "gui_textures_pack_hud/hud_achievements_icon.png".
WindowTasksTabData::WindowTasksTabData(std::string text, std::string_view iconName, TabPayload payload)
    : WindowTabData{
          .tabText = std::move(text),
          .data = std::move(payload),
          .otherIconUrl = ResourcePaths::getGuiUrl(fmt::format("gui_textures_pack_hud/{0}.png", iconName))} {}

WindowTasksTabIcon::WindowTasksTabIcon()
    : WrenholtWindowSimpleTabIcon("windows/WindowTasksTabIcon.json", "WindowTasksTabIcon",
                                  {.resize = false,
                                   .select = "TabOn",
                                   .selectText = "TabOnText",
                                   .off = "TabOff",
                                   .offText = "TabOffText"}) {}

void WindowTasksTabIcon::initResourcesIcon() {
    WrenholtWindowSimpleTabIcon::initResourcesIcon();
    setImageHolder(getChild("AnchorImage"));
    getChild("TabTexts")->setActive(false);
    counter_ = {getChild("Counter"), "CountLabel"};
}

void WindowTasksTabIcon::onRefresh() {
    WrenholtWindowSimpleTabIcon::onRefresh();
    loadImage(data().tabIconUrl(), {86, 86});
    // Campaigns have cards among the tasks, so their count is added to that of the tasks. Any
    // other payload counts achievements.
    if (data().data.equals(WindowTasksTabData::TASKS_TAB_NAME))
        counter_.show(TaskManager::instance().getTasksCountRequiredAttention() +
                      TaskEventManager::instance().getTaskEventsCountRequiredAttention());
    else
        counter_.show(AchievementManager::instance().getAchievementsCountRequiredAttention());
}

void WindowTasksTabIcon::onSelect() {
    showOn(true);
}

void WindowTasksTabIcon::onMouseDown() {
    // The picture shrinks while it is pressed, until showOn sets its scale back to 1.
    if (!isSelected()) imageHolder()->setScale(0.85f, 0.85f, 1);
}

void WindowTasksTabIcon::showOn(bool isOn) {
    getChild("TabOn")->setActive(isOn);
    getChild("TabOff")->setActive(!isOn);
    imageHolder()->setScale(1, 1, 1);
}

}  // namespace wrenholt
