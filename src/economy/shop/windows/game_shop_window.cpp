/*
 * Turns the choice of two rows of tabs into one row of cards, and keeps the counters, the limit
 * and the VIP progress around it up to date. The opening parameters are read in initBeforeShow,
 * which as a rule just selects tabs; the cards are filled by updateShopPanel, reached from a
 * refresh, from a tapped tab or from changeTabs. Both tab handlers stay silent while
 * isSelectingTabs_ is set, so choosing a department and a sub-department fills the row once. An
 * item to point at waits in itemToAccent_ until the window is on the scene.
 */
#include "economy/shop/windows/game_shop_window.h"

#include "core/config/dynamic_config.h"
#include "core/data/number_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world_objects_manager.h"
#include "economy/payments/payments_set_manager.h"
#include "economy/shop/transaction_manager.h"
#include "economy/shop/windows/shop_shelves.h"
#include "economy/vip/vip_manager.h"
#include "economy/vip/windows/vip_progress.h"
#include "guidance/tutorial/tutor_manager.h"
#include "platform/login/api_manager.h"
#include "platform/users/user_manager.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "tessel/data/format.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

using namespace tessel;

namespace {

// The label of a sub-department "coins" is looked up under "subDep_coins".
constexpr std::string_view SUB_DEPARTMENT_NAME_PREFIX = "subDep_";
constexpr float VIP_PROGRESS_MOVIE_MAX_WIDTH = 264;
constexpr int LIMIT_PICTURES = 6;

std::vector<WindowTabData> departmentTabs() {
    using Shop = GameShopDepartments;
    return {{localized("NewShopCategory"), Shop::NEW_ITEMS, "icon_new"},
            {localized("DollarShopCategory"), Shop::PREMIUM, "icon_coins_and_diamonds"},
            {localized("FarmShopCategory"), Shop::FARM, "icon_farm"},
            {localized("HousesShopCategory"), Shop::BUILDINGS, "icon_building"},
            {localized("DecorShopCategory"), Shop::DECOR, "icon_decor"},
            {localized("SpecialShopCategory"), Shop::OTHER, "icon_box"}};
}

// A sub-department without a localized text shows its bare name, so a new one gets a readable tab
// before it is translated.
std::vector<WindowSubTabData> subTabsOf(std::string_view department) {
    std::vector<WindowSubTabData> tabs;
    for (const std::string& name : subDepartmentsOf(department)) {
        const std::string& text = localized(std::string(SUB_DEPARTMENT_NAME_PREFIX) + name);
        tabs.push_back({text.empty() ? name : text, name});
    }
    return tabs;
}

// The id is captured by value, so the predicate may be kept after the caller has returned. Null
// handles and entries without meta are passed over before meta() is read.
auto isEntryOf(int itemId) {
    return [itemId](const Handle<IShopItem>& entry) {
        return entry && entry->hasMeta() && entry->meta().id == itemId;
    };
}

}  // namespace

// ---- Once ----

void GameShopWindow::preinitWindowResources() {
    tabs_.attachPanel(getChild("TabsAnchor"));
    subTabs_.attachPanel(getChild("tab_bar_brown_stamping"));
    subTabs_.attachArrows(getChild("ArrowSmallLeft"), getChild("ArrowSmallRight"));
    items_.attachPanel(getChild("ItemsAnchor"));
    items_.attachArrows(getChild("ArrowLeft"), getChild("ArrowRight"));
    items_.attachPaginator(getChild("PaginatorAnchor"), {.maxPaginatorCount = 6});
    discountTimer_.attach(getChild("DiscountTimer"));
}

void GameShopWindow::initWindowResources() {
    getTextField("WindowTitle")->setText(localized("shop"));
    getTextField("EmptySearchText")->setText(localized("empty_shop_text"));
    getChild("win_white_paper_indicator_bg")
        ->getChild<TesselTextFieldJXObject>("TextField")
        ->setText(localized("uiShopLimited"));
    setTooltip(getChild("DiscountTimer"), localized("uiShopDiscountDescription"), {Align::LowerLeft});

    setupButton("CloseButton", &GameShopWindow::closeWindowHandler);
    setupButton("dp_add_friend_icon", &GameShopWindow::showGoldWindow);
    setupButton("store_history_button_blue", &GameShopWindow::showHistory, localized("btnHistory"));
    ButtonHelper::setupButton(getChild("vip_purple_button"), this, [] { VipManager::openHelpWindow(); });
    // The button and the piece of wood behind it go together: both are there on the Japanese
    // mobile network and hidden elsewhere.
    const bool hasPublisher = GameContext::apiManager->isJapanMobileNetwork();
    setupButton("PublisherButton", &GameShopWindow::showPublisher, localized("btnPublisher"))
        ->setActive(hasPublisher);
    getChild("paginator_window_wood_bg_left")->setActive(hasPublisher);

    // Filled before the handlers are added, so nothing that happens here can reach them.
    tabs_.show(departmentTabs());
    // The empty sub-department makes selectTabs take the first sub-tab. Without the check, the
    // selecting done inside selectTabs would lead back here.
    tabs_.onTabChanged.add(this, [this] {
        if (!isSelectingTabs_) changeTabs(tabs_.selected(), {});
    });
    // The department stays as it is, so the sub-tabs needn't be listed again. The arrow goes
    // because its card belongs to the shelf being left.
    subTabs_.onTabChanged.add(this, [this] {
        if (isSelectingTabs_) return;
        accentArrow_.hide();
        items_.resetPage();
        updateShopPanel();
    });
}

// ---- Coming and going ----

void GameShopWindow::initBeforeShow() {
    // A "department" wins over an item, and an "itemID" over an "itemName". The item of an earlier
    // opening is forgotten first, or the window could point at it now.
    itemToAccent_ = nullptr;
    if (parameters().contains("department"))
        return selectTabs(parameters().get("department"), parameters().get("sub_department"));
    // With -1 standing for no id, 0 is still looked up as an id.
    const int id = parameters().get("itemID", -1);
    const ItemMeta* item = id >= 0 ? itemWithId(id) : itemNamed(parameters().get("itemName"));
    if (!item) return selectTabs({}, {});
    // A window that is already on the scene gets no onWindowAddToScene for this call, so it has to
    // fill the shelf and point at once.
    if (isOnScene_) return accentOnItem(*item);
    itemToAccent_ = item;
    selectTabs(item->shopDepartment(), item->shopSubDepartment());
}

void GameShopWindow::onWindowAddToScene() {
    isOnScene_ = true;
    // The pointer is cleared before it is used, so coming onto the scene again doesn't point at
    // the same item twice.
    if (itemToAccent_) pointAt(*std::exchange(itemToAccent_, nullptr));
}

// The countdown stopped here is started again by onRefreshWindow.
void GameShopWindow::onWindowRemoveFromScene() {
    isOnScene_ = false;
    itemToAccent_ = nullptr;
    accentArrow_.hide();
    discountTimer_.stop();
}

// ---- Tabs ----

void GameShopWindow::changeTabs(std::string_view department, std::string_view subDepartment) {
    // The order matters: updateShopPanel reads what is selected in both rows.
    selectTabs(department, subDepartment);
    updateShopPanel();
}

// The sub-tabs are listed anew in any case: what is sold changes while the shop is closed.
void GameShopWindow::selectTabs(std::string_view department, std::string_view subDepartment) {
    // Held until both rows have their final choice; the caller fills the cards afterwards.
    isSelectingTabs_ = true;
    tabs_.select(department);
    // An unknown name leaves the old tab selected, which shows as a difference here. That is why
    // the sub-tabs below are listed for the selected tab and not for the name asked for.
    const bool isFound = tabs_.selected() == department;
    subTabs_.show(subTabsOf(tabs_.selected()));
    // For "premium" with "coins", the first sub-tab is taken and then "coins". If the second name
    // isn't there, the first sub-tab remains.
    if (isFound) subTabs_.selectFirst();
    if (!subDepartment.empty()) subTabs_.select(subDepartment);
    isSelectingTabs_ = false;
    accentArrow_.hide();
    // Neither name led anywhere, so the player keeps his shelf and the page he was on.
    if (!isFound && subDepartment.empty()) return;
    items_.show({});  // or the first cards of the old shelf would be filled in, and never seen
    items_.resetPage();
}

// ---- Finding an item ----

void GameShopWindow::accentOnItem(const ItemMeta& item) {
    // The cards must be those of the item's shelf before pointAt searches among them.
    changeTabs(item.shopDepartment(), item.shopSubDepartment());
    pointAt(item);
}

void GameShopWindow::pointAt(const ItemMeta& item) {
    // The card arrives through the callback, as null if no entry has this id.
    items_.scrollAtData(isEntryOf(item.id), [this](GameShopIcon* icon) {
        if (!icon) return;
        // A card without a button, as one that is locked may be, gets the arrow at its picture
        // instead.
        const Ref<IJXObject> button = icon->buyButton();
        accentArrow_.showOnToDisplayElement(button ? button : icon->imageHolder(), AlignPointArrow::Bottom,
                                            {.shift = {0, -50}, .untilTap = true, .parent = loadedView()});
    });
}

GameShopIcon* GameShopWindow::getIconByMetaId(int id) const {
    return items_.findIconWithData(isEntryOf(id));
}

// ---- What may have changed ----

void GameShopWindow::onRefreshWindow() {
    getTextField("TextFieldCoins")->setText(NumberHelper::formatToShortForm(player().game_coins));
    getTextField("TextFieldDiamonds")->setText(NumberHelper::formatToShortForm(player().premium));
    // Until the base tutorial is completed the row can't be moved by hand.
    items_.setScrollEnabled(TutorManager::instance().isCompletedBaseTutor());
    updateShopPanel();
    // The timer gets a function and not a number, so it can ask for the time left again while it
    // runs.
    discountTimer_.start([] { return PaymentsSetManager::instance().getTimeToFinishSale(); },
                         DateFormattedTimeType::MISS_MIN_AND_SEC_IF_MORE_DAY);
}

bool GameShopWindow::hasDiscount() {
    return PaymentsSetManager::instance().getTimeToFinishSale() > 0;
}

void GameShopWindow::updateShopPanel() {
    // A department with nothing to sell has no sub-tab to select. It gets an empty listing, which
    // hides the sub-tabs and the paginator and shows the text for an empty shop.
    const bool hasShelf = !subTabs_.selectedTab().isEmpty();
    const GameShopManager::Listing entries =
        hasShelf ? shelfOf(tabs_.selected(), subTabs_.selected()) : GameShopManager::Listing();
    items_.show({entries.begin(), entries.end()});
    getChild("tab_bar_brown_stamping")->setActive(hasShelf);
    getChild("PaginatorAnchor")->setActive(!entries.empty());
    getChild("EmptyShop")->setActive(entries.empty());
    updateLimit();

    // In the premium department the VIP progress appears and the button that leads to this very
    // department goes.
    const bool isPremium = tabs_.selected() == GameShopDepartments::PREMIUM;
    getChild("dp_add_friend_icon")->setActive(!isPremium);
    getChild("progress_panel")->setActive(isPremium);
    if (isPremium) updateVipProgress();
}

// The counter starts hidden and appears when a rule for the open sub-tab names an item limited by
// its object type. The loop doesn't stop at the first match, so with several the last one is what
// is seen.
void GameShopWindow::updateLimit() {
    const Ref<IJXObject> counter = getChild("win_white_paper_indicator_bg");
    counter->setActive(false);
    for (const Json& limits : GameContext::dynamicConfig->ShopSettings()["sub_department_limits"]) {
        const Json rule = limits[subTabs_.selected()];
        const ItemMeta* item = itemNamed(rule["itemName"].asText());
        if (!item || !GameShopUtils::isLimitedByObjectType(*item)) continue;
        // The count goes by the "name" of the rule, the limit by the item under "itemName"; a rule
        // needs both to agree.
        const int count = WorldObjectsManager::instance().getWorldObjectsCountByTypeId(rule["name"].asText());
        const int limit = GameShopUtils::limitCountByObjectType(*item);
        const bool isFull = count >= limit;
        counter->setActive(true);
        // Both fields get the same text and one is shown: at 3 of 3 it is TextField1, at 2 of 3
        // TextField2.
        for (const auto& [name, isShown] : {std::pair{"TextField1", isFull}, {"TextField2", !isFull}}) {
            const auto field = counter->getChild<TesselTextFieldJXObject>(name);
            field->setText(fmt::format("{}/{}", count, limit));
            field->setActive(isShown);
        }
        // A full limit adds one to the index: with a movieIndex of 2, icon_02 is shown while there
        // is room and icon_03 when it is full. A sum outside 1 to 6 leaves no picture.
        for (int picture = 1; picture <= LIMIT_PICTURES; picture++)
            counter->getChild(fmt::format("icon_0{}", picture))
                ->setActive(picture == rule["movieIndex"].asInt() + isFull);
    }
}

void GameShopWindow::updateVipProgress() {
    const VipManager& vip = VipManager::instance();
    const VipLevelItem level = vip.currentLevelEntity();
    showVipProgress(loadedView(), VIP_PROGRESS_MOVIE_MAX_WIDTH, getTextField("vip_progress_text"));
    // Set anew with each update, as both the wording and the title of the level depend on the
    // progress.
    setTooltip(getChild("progress_panel"),
               formatText(localized(vip.isLevelReached() ? "vipReadyTooltip" : "vipProgressTooltip"),
                          level.titleText()));
    vipIcon_.show(level.iconPath(), getChild("vip_icon_anchor"));
}

// ---- Buttons ----

void GameShopWindow::showGoldWindow() {
    // "department" is the parameter that initBeforeShow looks at first, so no item is searched
    // for.
    GameShopManager::openShopWindow({{"department", GameShopDepartments::PREMIUM}});
}

void GameShopWindow::showHistory() {
    TransactionManager::instance().openTransactionWindow();
}

void GameShopWindow::showPublisher() {
    GameContext::apiManager->social()->openPublisherDocument("legal");
}

}  // namespace wrenholt
