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
    const Ref<IJXObject> dots = getChild("CollectionsListPaginatorAnchor"),
                         buttons = getChild("RightTopPanel");
    collectionsItemPanel_.attachPaginator(dots,
                                          {.resourcePath = "windows/QZCollectionsListPaginatorIcon.json",
                                           .resourceClass = "CollectionsListPaginatorIcon"});

    titlePadding_ =
        UiLayoutHelper::calculateElementTopPadding(getChild("WindowTitleBackground"), loadedView());
    paginatorPadding_ = UiLayoutHelper::calculateElementBottomPadding(dots, loadedView());
    buttonsPadding_ = {UiLayoutHelper::calculateElementRightPadding(buttons, loadedView()),
                       UiLayoutHelper::calculateElementTopPadding(buttons, loadedView())};
}

void CollectionsWindow::onRefreshWindow() {
    collectionsItemPanel_.show(CollectionManager::instance().collections());
}

void CollectionsWindow::onWindowAddToScene() {
    TaskManager::instance().generateFakeEventAction("open_window", windowName());
}

void CollectionsWindow::alignWindowPosition() {
    using X = ElementHorizontalPosition;
    using Y = ElementVerticalPosition;
    const auto place = [this](std::string_view name, X x, Y y, const Vec2& padding) {
        UiLayoutHelper::alignInSafeArea(getChild(name), x, y, padding);
    };
    if (loadedView()) {
        place("WindowTitleBackground", X::NotChange, Y::TopCorner, {0, titlePadding_});
        place("RightTopPanel", X::RightCorner, Y::TopCorner, buttonsPadding_);
        place("CollectionsListLeftArrow", X::LeftCorner, Y::NotChange, {36, 0});
        place("CollectionsListRightArrow", X::RightCorner, Y::NotChange, {36, 0});
        place("CollectionsListPaginatorAnchor", X::NotChange, Y::BottomCorner, {0, paginatorPadding_});
    }
    UIWindow::alignWindowPosition();
}

void CollectionsWindow::helpButtonClick() {
    MessageBoxUtil::showMessage(localized("msgCollectionsWindowHelp"), {}, {}, localized("UIHelpTitle"));
}

}  // namespace wrenholt
