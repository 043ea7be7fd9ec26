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
    leftArrowPadding_ = UiLayoutHelper::calculateElementLeftPadding(getChild("LeftArrow"), movie());
    rightArrowPadding_ = UiLayoutHelper::calculateElementRightPadding(getChild("RightArrow"), movie());
}

void TasksWindowPart::onRefresh() {
    tasksList_.show(TaskManager::instance().getTasksListWindowData());
    getChild("NewQuestsText")->setActive(tasksList_.itemsData().empty());
}

void TasksWindowPart::align() const {
    using X = ElementHorizontalPosition;
    constexpr auto sameHeight = ElementVerticalPosition::NotChange;
    frame_.align();
    const Ref<IJXObject> close = getChild("CloseButton");
    close->setX(close->x() - static_cast<float>(UiLayoutHelper::rightSafeScreenShift()));
    UiLayoutHelper::alignElementPosition(getChild("LeftArrow"), X::LeftCorner, sameHeight, leftArrowPadding_);
    UiLayoutHelper::alignElementPosition(getChild("RightArrow"), X::RightCorner, sameHeight,
                                         rightArrowPadding_);
}

// ---- The window ----

void TasksListWindow::initWindowResources() {
    tasksWindowPart_.emplace(*this, getChild("TasksContainerView")).init();
    tasksWindowPart_->setActive(true);
    tabs_.attachPanel(getChild("TabsAnchor"));
}

void TasksListWindow::initBeforeShow() {
    settings_.needCloseWindowOnShadowClick = TutorManager::instance().isCompletedBaseTutor();
}

void TasksListWindow::onRefreshWindow() {
    tabs_.show({WindowTasksTabData(localized("tsakListWindowTitle"), "hud_quest_icon_wren",
                                   WindowTasksTabData::TASKS_TAB_NAME)});
}

void TasksListWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    if (!tasksWindowPart_) return;
    UiLayoutHelper::alignElementPosition(getChild("TabsAnchor"), ElementHorizontalPosition::LeftCorner,
                                         ElementVerticalPosition::TopCorner);
    tasksWindowPart_->align();
}

}  // namespace wrenholt
