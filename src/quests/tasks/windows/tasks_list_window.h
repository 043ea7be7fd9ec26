// The task book: a card for everything that the player is working on. It opens on that tab, whatever
// "tab" it is given; the second one has his achievements.
#pragma once

#include "economy/rewards/achievements/windows/achievements_window_part.h"
#include "quests/tasks/windows/tasks_list_item_icon.h"
#include "quests/tasks/windows/window_tasks_tab_icon.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/panels/tab_row.h"
#include "ui/windows/full_screen_frame.h"
#include "ui/windows/ui_window.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

// The page with the cards. Its refresh hands the current tasks to the panel, and align() puts the
// frame and then the arrows in place again, so it has to be called whenever the window's position
// changes.
class TasksWindowPart : public WindowPart {
public:
    using WindowPart::WindowPart;

    void align() const;
    // For the tutorial
    InfiniteScrollablePanel<TasksListItemIcon>& tasksList() { return tasksList_; }

private:
    static constexpr Vec2 TASK_CELL_SIZE{356, 680}, TASKS_LIST_OFFSET{0, 20};

    void initResources() override;
    void onRefresh() override;

    // The panel is built with a reference to this part, which is why the window makes the part in
    // place inside an optional.
    InfiniteScrollablePanel<TasksListItemIcon> tasksList_{*this,
                                                          {.orientation = Orientation::Horizontal,
                                                           .tableSize = {1, 6},
                                                           .itemsCellSize = TASK_CELL_SIZE,
                                                           .deltaPosition = TASKS_LIST_OFFSET,
                                                           .centerByOrientation = true,
                                                           .masked = Clipped::no,
                                                           .fullScreen = {.x = 0}}};
    FullScreenFrame frame_;
    EdgePins arrows_;
};

// Owns both pages and the tabs above them. The tasks part is also open to the tutorial, which
// reaches the cards through it.
class TasksListWindow : public UIWindow {
public:
    TasksListWindow()
        : UIWindow({.resourcePath = "windows/QZTasksListWindow.json", .needPlaySoundClose = false}) {}

    // Valid only once initWindowResources has run; before that the optional is empty.
    TasksWindowPart& tasksWindowPart() { return *tasksWindowPart_; }
    void alignWindowPosition() override;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onTabChanged();

    // Optional because a part is built around a child of the window's movie, so it can't be made
    // in the constructor along with the window.
    std::optional<TasksWindowPart> tasksWindowPart_;
    std::optional<AchievementsWindowPart> achievementsWindowPart_;
    TabRow<WindowTasksTabIcon> tabs_{*this, 2, {140, 98}};
};

}  // namespace wrenholt
