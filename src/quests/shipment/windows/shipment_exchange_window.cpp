/*
 * Lists the offers of an exchange post, narrowed to the department of the selected tab, and counts
 * down to the post's new day. The post is fetched through targetPost() at each use because it may
 * go away while the window is open: a refresh then closes the window, and the other methods just
 * do nothing. Both a refresh and a change of tab end in showOffers, which builds the list afresh.
 */
#include "quests/shipment/windows/shipment_exchange_window.h"

#include "core/startup/shortcuts.h"
#include "economy/shop/game_shop_departments.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void ShipmentExchangeWindow::initWindowResources() {
    setupButton("ButtonClose", &ShipmentExchangeWindow::closeWindowHandler);
    setupButton("ButtonUpgrade", &ShipmentExchangeWindow::upgrade, localized("btnImprove"));
    setupButton("BrushButton", &ShipmentExchangeWindow::customize, localized("btnBrush"));
    getTextField("ShopLevelDesc")->setText(localized("exchangePostLevelDesc"));
    getTextField("TimerDesc")->setText(localized("exchangeFactoryUpdateText"));
    setTooltip(getChild("ShopLevelDesc"), localized("exchangeFactorylevelTooltip"), {Align::UpperLeft, 0.5f});
    countdown_.attach(getChild("RefreshMessage"), "TextTimer");

    wndPanel_.attachPanel(getChild("ItemsAnchor"));
    wndPanel_.attachArrows(getChild("ArrowLeft"), getChild("ArrowRight"));
    wndPanel_.attachPaginator(getChild("PaginatorAnchor"), {.maxPaginatorCount = 6});
    tabs_.attachPanel(getChild("PanelTabsAnchor"));
    tabs_.attachArrows(getChild("ArrowLeftTabs"), getChild("ArrowRightTabs"));
    // The page is reset after the new list is in, or the place reached under one tab would be kept
    // for the list of another.
    tabs_.onTabChanged.add(this, [this] {
        showOffers();
        wndPanel_.resetPage();
    });
}

void ShipmentExchangeWindow::initBeforeShow() {
    tabs_.show({{localized("ExchangeAllTab"), "", "icon_box"},
                {localized("ExchangeResTab"), ExchangeDepartments::ENERGY, "icon_coins_and_diamonds"},
                {localized("ExchangeBoostTab"), ExchangeDepartments::BOOST, "icon_boost"},
                {localized("ExchangeDecorTab"), ExchangeDepartments::DECOR, "icon_decor"}});
}

void ShipmentExchangeWindow::onRefreshWindow() {
    const ExchangePostBase* post = targetPost();
    // A post that is still there but already being removed counts as gone.
    if (!post || post->inProcessRemoving) return closeWindow();
    getTextField("TextTitle")->setText(post->description());
    getChild("PlaqueShopLevelDesc")
        ->getChild<TesselTextFieldJXObject>("TextLevel")
        ->setText(std::to_string(post->meta().currentBuildStep()));
    getChild("BrushContainer")->setActive(post->meta().customizeEnabled);
    countdown_.start([this] { return secondsToNewDay(); }, DateFormattedTimeType::WITHOUT_SEC_IF_MORE_MIN);
    showOffers();
}

// Until the post has begun its new day, the last second stays.
int64_t ShipmentExchangeWindow::secondsToNewDay() {
    // Whole seconds, rounded down: 61500 ms give 61, while 900 ms give 0 and are raised to 1. Zero
    // is returned only when there is no post.
    return targetPost() ? std::max<int64_t>(targetPost()->millisecondsToFinish() / 1000, 1) : 0;
}

void ShipmentExchangeWindow::showOffers() {
    if (!targetPost()) return;
    // The window's own copy, so erasing from it leaves the post's offers alone.
    std::vector<ExchangeItem> offers = targetPost()->factoryCraftItemsData();
    // An empty department means no filter, and the list stays whole.
    if (const std::string department = tabs_.selected(); !department.empty())
        std::erase_if(offers, [&](const ExchangeItem& offer) {
            return offer.itemMeta->exchangeDepartment() != department;
        });
    wndPanel_.show(std::move(offers));
}

void ShipmentExchangeWindow::upgrade() {
    ExchangePostBase* post = targetPost();
    if (!post) return;
    // A post built to the end has nothing to upgrade to, so a message takes the place of the build
    // window.
    if (post->isBuildFinished()) return WindowProvider::showVuzuvuDialogWindow(localized("msgMaxLevel"));
    post->openBuildWindow();
}

void ShipmentExchangeWindow::customize() {
    if (targetPost()) targetPost()->openCustomizeWindow();
}

}  // namespace wrenholt
