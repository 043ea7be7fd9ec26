/*
 * Shows one of two film pages, picked by a parameter each time the window opens. Both pages are
 * built once with the window's resources and stay inactive; opening resets the chosen one,
 * activates it and starts its first animation. The pointer to the current page is null whenever no
 * film is shown, and hidePage is the one way back to that state.
 */
#include "guidance/tutorial/windows/tools_help_window.h"

#include "core/startup/shortcuts.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

ToolsHelpWindow::ToolsHelpWindow()
    : UIWindow({.resourcePath = "windows/ToolsHelpWindow.json",
                .windowDisplayPriority = WindowsPriorities::ToolsHelpWindow,
                .needForcedDisplay = true,
                .needPlaySoundClose = false}) {}

void ToolsHelpWindow::initWindowResources() {
    // init() notes the page's starting positions, so it has to come before any reset().
    helpMovePart_.emplace(*this, getChild("HelpMoveContainer")).init();
    helpChopsPart_.emplace(*this, getChild("HelpChopsContainer")).init();
    helpMovePart_->setActive(false);
    helpChopsPart_->setActive(false);
    setupButton("ButtonContinue", &ToolsHelpWindow::closeWindowHandler,
                localized("HelpToolWindowButtonClear"));
}

void ToolsHelpWindow::initBeforeShow() {
    // Without this, an unknown type would leave the previous page in place: -1 matches neither
    // type, and the pointer must then be null.
    hidePage();
    alignWindowPosition();
    const int type = parameters().get("type", -1);
    if (type == ToolsHelpWindowType::MOVE_OBJECTS_TYPE) currentWindowPart_ = &*helpMovePart_;
    if (type == ToolsHelpWindowType::CHOP_OBJECTS_TYPE) currentWindowPart_ = &*helpChopsPart_;
    if (!currentWindowPart_) return;
    currentWindowPart_->reset();
    currentWindowPart_->setActive(true);
    currentWindowPart_->startNextAnimation();
}

void ToolsHelpWindow::hidePage() {
    // The pointer is cleared first, so a second call does nothing. That matters as both opening
    // and removal call this.
    if (HelpWindowPartBase* page = std::exchange(currentWindowPart_, nullptr)) {
        page->setActive(false);
        page->reset();
    }
}

void ToolsHelpWindow::alignWindowPosition() {
    // Until the resources are set up there are no corners to align; the page serves as the sign of
    // that.
    if (!helpMovePart_) return;
    using X = ElementHorizontalPosition;
    using Y = ElementVerticalPosition;
    const auto align = [this](std::string_view corner, X x, Y y) {
        UiLayoutHelper::alignElementPosition(getChild(corner), x, y);
        UiLayoutHelper::stretchHorizontallyToParentCenter(getChild(corner));
    };
    align("left_up_frame", X::LeftCorner, Y::TopCorner);
    align("right_up_frame", X::RightCorner, Y::TopCorner);
    align("left_down_frame", X::LeftCorner, Y::BottomCorner);
    align("right_down_frame", X::RightCorner, Y::BottomCorner);
    UIWindow::alignWindowPosition();
}

}  // namespace wrenholt
