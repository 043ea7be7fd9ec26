/*
 * Shows the buffs as cards in a row that scrolls sideways, with arrows and a paginator. The
 * controls are attached when the window's resources are set up; each refresh then fills the row
 * anew from BuffManager and, if asked, goes to one card. The cards only point to the buffs, which
 * the manager owns and keeps until the game ends.
 */
#include "economy/buffs/windows/buff_list_window.h"

#include "core/startup/shortcuts.h"
#include "economy/buffs/buff_manager.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

void BuffListWindow::initWindowResources() {
    setupButton("CloseButton", &BuffListWindow::closeWindowHandler, {}, {.sound = Sounds::none});
    getTextField("WindowTitleText")->setText(localized("buffs"));
    buffs_.attachPanel(getChild("BuffsListAnchor"));
    buffs_.attachArrows(getChild("BuffsListLeftArrow"), getChild("BuffsListRightArrow"));
    // A page of the paginator is as long as the visible row, so 9 buffs make 3 pages.
    buffs_.attachPaginator(getChild("BuffsListPaginatorPanel"),
                           {.itemsPerPaginatorPage = BUFFS_PER_PAGE,
                            .resourcePath = "windows/QZBuffListPaginatorIcon.json",
                            .resourceClass = "BuffListPaginatorIcon"});
}

void BuffListWindow::onRefreshWindow() {
    std::vector<BuffItemIconData> cards;
    for (const auto& [type, buff] : BuffManager::instance().buffItems())
        cards.push_back({buff.get()});
    buffs_.show(std::move(cards));
    if (accentOnBuffType_.empty()) return;
    const auto isAccented = [this](const BuffItemIconData& card) {
        return card.buffItem->buffTypeName() == accentOnBuffType_;
    };
    // The search runs over the cards just shown, so it follows show(). Once found, the type is
    // forgotten, or each later refresh would pull the player back to it; if not found, it is kept
    // for the next refresh.
    if (buffs_.findDataAndSelect(isAccented)) accentOnBuffType_.clear();
}

void BuffListWindow::closeWindow(const Ref<IJXObject>& caller) {
    // Asked before the base class closes the window. Closing one that isn't open leaves the
    // notification alone.
    if (isOpened()) UIContext::instance().currentTopHUD->hideBuffsNotificationIcon();
    UIWindow::closeWindow(caller);
}

void BuffListWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    // The elements below can't be fetched before the layout is set up, and the window may be
    // aligned earlier than that.
    if (!isInitialized()) return;
    UiLayoutHelper::alignAtScreenEdges(getChild("CloseButton"), getChild("BuffsListLeftArrow"),
                                       getChild("BuffsListRightArrow"));
    constexpr auto middle = ElementHorizontalPosition::Center;
    UiLayoutHelper::alignInSafeArea(getChild("WindowTitleBackgroundImage"), middle,
                                    ElementVerticalPosition::TopCorner, {0, 6});
    UiLayoutHelper::alignInSafeArea(getChild("BuffsListPaginatorPanel"), middle,
                                    ElementVerticalPosition::BottomCorner, {0, 24});
}

}  // namespace wrenholt
