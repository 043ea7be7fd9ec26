/*
 * Fills the task book and moves between its two pages. The window makes both parts from its loaded
 * movie, and the tab row decides which one is active: a change of tab ends in onTabChanged, which
 * shows one part, hides the other and refreshes the one that comes up. Cards come from TaskManager
 * whenever the tasks page refreshes.
 */
#include "quests/tasks/windows/tasks_list_window.h"

#include "core/startup/shortcuts.h"
#include "guidance/tutorial/tutor_manager.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

// ---- Its page ----

void TasksWindowPart::initResources() {
    getTextField("HeaderTitleLabel")->setText(localized("tsakListWindowTitle"));
    getTextField("NewQuestsText")->setText(localized("new_quests_soon"));
    ButtonHelper::setupButton(getChild("CloseButton"), &parent(), &UIWindow::closeWindowHandler, {},
                              {.sound = Sounds::none});
    tasksList_.attachPanel(getChild("TasksAnchor"));
    tasksList_.attachArrows(getChild("LeftArrow"), getChild("RightArrow"));
    frame_.attach(movie());
    arrows_.pinArrows(getChild("LeftArrow"), getChild("RightArrow"), movie());
}

void TasksWindowPart::onRefresh() {
    tasksList_.show(TaskManager::instance().getTasksListWindowData());
    // The promise of new quests shows only while there are no cards. It asks the panel for them,
    // so show() has to come first.
    getChild("NewQuestsText")->setActive(tasksList_.itemsData().empty());
}

void TasksWindowPart::align() const {
    frame_.alignInSafeArea();
    arrows_.align();
}

// ---- The window ----

void TasksListWindow::initWindowResources() {
    tasksWindowPart_.emplace(*this, getChild("TasksContainerView")).init();
    achievementsWindowPart_.emplace(*this, getChild("AchievementsContainerView")).init();
    tabs_.attachPanel(getChild("TabsAnchor"));
    // The handler reaches into both parts, so they are made before it is connected.
    tabs_.onTabChanged.add(this, &TasksListWindow::onTabChanged);
}

void TasksListWindow::initBeforeShow() {
    // Until the base tutorial is completed, a click beside the window doesn't close it.
    settings_.needCloseWindowOnShadowClick = TutorManager::instance().isCompletedBaseTutor();
    tabs_.select(WindowTasksTabData::TASKS_TAB_NAME);
    tasksWindowPart_->tasksList().resetPage();  // where what is ready stands
}

void TasksListWindow::onRefreshWindow() {
    tabs_.show({WindowTasksTabData(localized("tsakListWindowTitle"), "hud_quest_icon_wren",
                                   WindowTasksTabData::TASKS_TAB_NAME),
                WindowTasksTabData(localized("achievement"), "hud_achievements_icon",
                                   WindowTasksTabData::ACHIEVEMENTS_TAB_NAME)});
    // The achievements page can wait while it is hidden, since onTabChanged refreshes it when its
    // tab is chosen.
    if (achievementsWindowPart_->isActive()) achievementsWindowPart_->refresh();
}

void TasksListWindow::onTabChanged() {
    const bool showsTasks = tabs_.selected() == WindowTasksTabData::TASKS_TAB_NAME;
    tasksWindowPart_->setActive(showsTasks);
    achievementsWindowPart_->setActive(!showsTasks);
    if (showsTasks) return tasksWindowPart_->refresh();
    achievementsWindowPart_->refresh();
    // Only the achievements tab gets this far, because the tasks tab has returned above.
    TaskManager::instance().generateFakeEventAction("open_tab", tabs_.selected());
}

void TasksListWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    // Without the parts there is nothing to align, and the optionals must not be read while they
    // are empty.
    if (!tasksWindowPart_) return;
    UiLayoutHelper::alignElementPosition(getChild("TabsAnchor"), ElementHorizontalPosition::LeftCorner,
                                         ElementVerticalPosition::TopCorner);
    tasksWindowPart_->align();
    achievementsWindowPart_->align();
}

}  // namespace wrenholt
