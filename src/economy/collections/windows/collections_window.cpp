/*
 * Sets up the window of collections and keeps its edges in place. The panel, its arrows and its
 * paginator are attached once, and a refresh then hands the panel the current ids, from which the
 * cards fill themselves. The pins are also registered once, but take effect whenever the window is
 * aligned.
 */
#include "economy/collections/windows/collections_window.h"

#include "core/startup/shortcuts.h"
#include "economy/collections/collection_manager.h"
#include "quests/tasks/task_manager.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

void CollectionsWindow::initWindowResources() {
    getTextField("WindowTitleText")->setText(localized("collectionsTitle"));
    setupButton("HelpButton", &CollectionsWindow::helpButtonClick);
    setupButton("CloseButton", &CollectionsWindow::closeWindowHandler);
    collectionsItemPanel_.attachPanel(getChild("CollectionsListAnchor"));
    collectionsItemPanel_.attachArrows(getChild("CollectionsListLeftArrow"),
                                       getChild("CollectionsListRightArrow"));
    collectionsItemPanel_.attachPaginator(getChild("CollectionsListPaginatorAnchor"),
                                          {.resourcePath = "windows/QZCollectionsListPaginatorIcon.json",
                                           .resourceClass = "CollectionsListPaginatorIcon"});

    using X = ElementHorizontalPosition;
    using Y = ElementVerticalPosition;
    // NotChange leaves an element where the layout has it along that axis, so the title moves up
    // and the paginator down without shifting sideways.
    pins_.pin(getChild("WindowTitleBackground"), loadedView(), X::NotChange, Y::TopCorner);
    pins_.pin(getChild("RightTopPanel"), loadedView(), X::RightCorner, Y::TopCorner);
    pins_.pin(getChild("CollectionsListPaginatorAnchor"), loadedView(), X::NotChange, Y::BottomCorner);
    pins_.pinArrows(getChild("CollectionsListLeftArrow"), getChild("CollectionsListRightArrow"),
                    loadedView());
}

void CollectionsWindow::onRefreshWindow() {
    // The ids are asked for at each refresh, so a collection that has become hidden or visible
    // since is taken into account.
    collectionsItemPanel_.show(CollectionManager::instance().collections());
}

void CollectionsWindow::onWindowAddToScene() {
    // Opening the window counts as an event for the tasks, told apart by the window's name.
    TaskManager::instance().generateFakeEventAction("open_window", windowName());
}

void CollectionsWindow::alignWindowPosition() {
    // The base class places the window first and the pins come last, so that their places are the
    // ones that remain.
    UIWindow::alignWindowPosition();
    pins_.alignInSafeArea();
}

void CollectionsWindow::helpButtonClick() {
    MessageBoxUtil::showMessage(localized("msgCollectionsWindowHelp"), {}, {}, localized("UIHelpTitle"));
}

}  // namespace wrenholt
