/*
 * Draws the help window of the bubbles game: one tab turns through pages of rules, the other
 * scrolls through the figures, each drawn on a small board with its bonus. The window builds both
 * parts from children of its loaded layout, then sets up the tabs, and a change of tab shows one
 * part, hides the other and refreshes just the one shown. A figure is turned into a flat list of
 * cells, which a nested panel draws icon by icon. A locked figure also shows either the level it
 * asks for or a button that buys it or opens the unlock window.
 */
#include "minigames/bubbles/windows/bubbles_help_and_comb_window.h"

#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "economy/shop/game_shop_utils.h"
#include "minigames/bubbles/bubbles_game_manager.h"
#include "minigames/bubbles/windows/unlock_costs.h"
#include "objects/model/item_meta.h"
#include "platform/users/game_user.h"
#include "tessel/data/format.h"
#include "ui/windows/season_decorations.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// ---- How to play ----

void BubblesHelpWindPart::initResources() {
    getTextField("CountText")->setText(localized("BubblesHelpPage0Time"));
    setupButton("RightArrow", &BubblesHelpWindPart::turnOn, {}, {.quickTaps = true});
    setupButton("LeftArrow", &BubblesHelpWindPart::turnBack, {}, {.quickTaps = true});
}

// Has no upper check of its own: onRefresh hides the right arrow on the last page and the left one
// on the first, and that keeps page_ in range.
void BubblesHelpWindPart::turnOn() {
    page_++;
    refresh();
}

void BubblesHelpWindPart::turnBack() {
    page_--;
    refresh();
}

void BubblesHelpWindPart::onRefresh() {
    constexpr int pages = 2;
    // Children are counted from 1 and page_ from 0, so page_ 0 shows Page1; the text keys below
    // use page_ as it is.
    for (int page = 0; page < pages; page++)
        getChild(fmt::format("Page{}", page + 1))->setActive(page == page_);
    getChild("LeftArrow")->setActive(page_ > 0);
    getChild("RightArrow")->setActive(page_ < pages - 1);
    getTextField("HelpWindowText")->setText(localized(fmt::format("BubblesHelpPage{}Desc", page_)));
}

// ---- A figure ----

void BubblesObjectIcon::onRefresh() {
    const ItemMeta* bubble =
        itemNamed(data().isOfFigure ? "bubbles_red_bubble_cell" : "bubbles_yellow_bubble_cell");
    loadImage(ResourcePaths::getGuiUrl(bubble->iconName), {67, 66});
    if (data().isLocked)
        imageItem().view()->applyGreyFilter();
    else
        imageItem().view()->deleteGreyFilter();
}

void BubblesCombIcon::initResourcesIcon() {
    setupButton("ButtonUnlock", &BubblesCombIcon::unlock, localized("btnOpen"));
    bubblesField_.attachPanel(getChild("BubblesObjectAnchor"));
}

// Needs at least one row in the matrix, since the width is read from the first.
std::vector<BubblesCell> BubblesCombIcon::cellsCombination(const BubblesFigure& figure) {
    // Both halves are rounded down. A figure of 3 rows and 2 columns gets top 2 - 1 = 1 and left 3
    // - 1 = 2, so it fills rows 1 to 3 and columns 2 and 3, and its first cell has index 1 * 7 + 2
    // = 9.
    const int top = Y_PANEL / 2 - static_cast<int>(figure.matrix.size()) / 2;
    const int left = X_PANEL / 2 - static_cast<int>(figure.matrix[0].size()) / 2;
    // Cells outside the figure carry the lock too, so the whole board turns grey.
    std::vector<BubblesCell> cells(X_PANEL * Y_PANEL, {.isLocked = figure.isLocked()});
    for (int y = 0; y < std::ssize(figure.matrix); y++)
        for (int x = 0; x < std::ssize(figure.matrix[y]); x++)
            if (const int row = top + y, column = left + x;
                row >= 0 && row < Y_PANEL && column >= 0 && column < X_PANEL)
                cells[row * X_PANEL + column].isOfFigure = figure.matrix[y][x] == '1';
    return cells;
}

void BubblesCombIcon::onRefresh() {
    getTextField("NameComb")->setText(localized(data().name));
    getTextField("PointCount")->setText(fmt::format("x{}", data().bonus));
    bubblesField_.show(cellsCombination(data()));
    // Hidden first, so that a figure which is open, or has just been unlocked, keeps nothing from
    // an earlier refresh.
    for (const char* name : {"Lock", "UnlockText", "ButtonUnlock"})
        getChild(name)->setActive(false);
    if (data().isLocked()) showWayToUnlock(*data().unlockItem);
}

void BubblesCombIcon::showWayToUnlock(const ItemMeta& unlockItem) {
    getChild("Lock")->setActive(true);
    // The helpers' results are negated before they are compared: -5 means that level 5 is
    // required.
    const int64_t vipLevel = -GameShopUtils::getRequiredVipLevel(unlockItem);
    const int64_t level = -GameShopUtils::getRequiredLevel(unlockItem);
    const bool lacksVipLevel = player().vipLevel < vipLevel, lacksLevel = player().level < level;
    getChild("ButtonUnlock")->setActive(!lacksVipLevel && !lacksLevel);
    getChild("UnlockText")->setActive(lacksVipLevel || lacksLevel);
    // If both levels are lacking, the VIP level is named first.
    getTextField("UnlockText")
        ->setText(lacksVipLevel ? tessel::formatText(localized("BubblesVipLevelUnlockText"), vipLevel)
                                : tessel::formatText(localized("BubblesLevelUnlockText"), level));
}

// What has no price but a VIP level is his at once.
void BubblesCombIcon::unlock() {
    const ItemMeta& unlockItem = *data().unlockItem;
    const std::vector<RewardItem> costs = unlockCosts(unlockItem);
    if (costs.empty() || (costs.size() == 1 && costs[0].meta->itemName == ResourceNames::VIP_LEVEL))
        if (GameShopUtils::buyPseudoItem(unlockItem)) return;
    WindowProvider::showWindow(Windows::BubblesBuildingUnlockWindow, {{"target", &unlockItem}});
}

void BubblesCombWindPart::initResources() {
    figures_.attachPanel(getChild("CombAnchor"));
    figures_.attachArrows(getChild("LeftArrowCombWin"), getChild("RightArrowCombWin"));
}

void BubblesCombWindPart::onRefresh() {
    figures_.show(BubblesGameManager::figures());
}

// ---- The window ----

namespace {

enum class HelpPage { howToPlay, figures };

}  // namespace

void BubblesHelpAndCombWindow::initWindowResources() {
    setupButton("CloseButton", &BubblesHelpAndCombWindow::closeWindowHandler);
    // Both parts must exist before the tabs can report a change, because showPage uses them
    // without a check.
    helpWindPart_.emplace(*this, getChild("HelpWindow")).init();
    combWindPart_.emplace(*this, getChild("CombinationWindow")).init();
    tabs_.attachPanel(getChild("TabsAnchor"));
    tabs_.onTabChanged.add(this, &BubblesHelpAndCombWindow::showPage);
    tabs_.show({{localized("BubblesHelpTabText"), HelpPage::howToPlay},
                {localized("BubblesCombBtnText"), HelpPage::figures}});
}

void BubblesHelpAndCombWindow::showPage() {
    const bool isHelp = tabs_.selected<HelpPage>() == HelpPage::howToPlay;
    helpWindPart_->setActive(isHelp);
    combWindPart_->setActive(!isHelp);
    isHelp ? helpWindPart_->refresh() : combWindPart_->refresh();
}

void BubblesHelpAndCombWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    if (isInitialized()) alignSeasonDecorations(loadedView());
}

}  // namespace wrenholt
