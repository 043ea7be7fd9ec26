/*
 * Runs a window with three pages, of which the selected one is active, and two buttons for the
 * friends' club. A change of tab drives it: showSelectedTab switches the pages and refreshes the
 * one that shows, and askForNews queues a save. The pages have to be built before the tab row gets
 * its handler, since the handler dereferences all three. initBeforeShow asks for news as well and
 * then lets the parameters choose the page.
 */
#include "social/neighbours/windows/neighbours_window.h"

#include "core/commands/done_at_home.h"
#include "core/commands/game_action_processor.h"
#include "core/startup/shortcuts.h"
#include "objects/specials/friends_club.h"
#include "quests/help/task_helper.h"
#include "social/neighbours/neighbors_manager.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// Null both when there is no such building and when it is of another class, so callers test the
// result.
static FriendsClub* friendsClub() {
    return dynamic_cast<FriendsClub*>(NeighborsManager::friendsClubBuilding());
}

// The badge of the requests: 3 of them give "3", none gives an empty text instead of "0".
static std::string countOfRequests() {
    const size_t count = NeighborsManager::instance().incomingRequests().size();
    return count < 1 ? "" : std::to_string(count);
}

void NeighboursWindow::initWindowResources() {
    using enum NeighboursWindowTabs;
    getTextField("TitleText")->setText(localized("nw_title"));
    setupButton("CloseButton", &NeighboursWindow::closeWindowHandler);
    setupButton("UpgradeButton", &NeighboursWindow::onUpgradeButtonClickHandler, localized("btnImprove"));
    setupButton("RepaintButton", &NeighboursWindow::onRepaintButtonClickHandler, localized("btnBrush"));

    search_.emplace(*this, getChild("SearchContainerAnchor")).init();
    requests_.emplace(*this, getChild("RequestsContainerAnchor")).init();
    neighbours_.emplace(*this, getChild("NeighboursContainerAnchor")).init();
    tabs_.attachPanel(getChild("TabsAnchor"));
    tabs_.onTabChanged.add(this, &NeighboursWindow::showSelectedTab);
    // The requests tab gets the function itself and not its result, so the badge can be counted
    // anew when the tabs refresh.
    tabs_.show(
        {{localized("nw_tab_neighbours"), TAB_NEIGHBOURS, "tab_bar_icon_neighbor"},
         {localized("nw_tab_requests"), TAB_REQUESTS, "tab_bar_icon_neighbor_notification", countOfRequests},
         {localized("nw_tab_search"), TAB_SEARCH, "tab_bar_icon_search_neighbor"}});
    // Added after show(), so that no change raised by the setup itself queues a save;
    // initBeforeShow asks once for the opening.
    tabs_.onTabChanged.add(this, &NeighboursWindow::askForNews);
}

void NeighboursWindow::initBeforeShow() {
    using enum NeighboursWindowTabs;
    askForNews();
    getChild("RepaintButtonPanel")->setActive(friendsClub() && friendsClub()->meta().customizeEnabled);
    if (parameters().empty()) return;
    // Any parameter is enough to get here: with "socialUID" alone the search opens and points at
    // that player.
    const auto tab = parameters().get("tab", TAB_SEARCH);
    tabs_.select(tab);
    if (tab == TAB_SEARCH) search_->accentOnItem(parameters().get("socialUID"));
}

// Whoever looks at his neighbours wants to see what they have done meanwhile, and the answer tells.
void NeighboursWindow::askForNews() {
    GameActionProcessor::actionsQueue().enqueueAction(Command::SAVE_GAME);
}

void NeighboursWindow::showSelectedTab() {
    const auto show = [this](WindowPart& page, NeighboursWindowTabs tab) {
        // Activity is set first, as the next line reads it. A page that stays hidden isn't
        // refreshed, which spares the search page from looking for suggestions that nobody sees.
        page.setActive(tab == tabs_.selected<NeighboursWindowTabs>());
        if (page.isActive()) page.refresh();
    };
    show(*neighbours_, NeighboursWindowTabs::TAB_NEIGHBOURS);
    show(*requests_, NeighboursWindowTabs::TAB_REQUESTS);
    show(*search_, NeighboursWindowTabs::TAB_SEARCH);
}

// The first case that fits wins: a club that stands here is improved, a building site runs its own
// action, and a club that only the manager knows of gets a message. Only when all three fail is
// the player led to create one.
void NeighboursWindow::onUpgradeButtonClickHandler() {
    if (isOnlyDoneAtHome(Command::UPGRADE_BUILD)) return;
    if (FriendsClub* club = friendsClub()) return club->improve();
    if (auto* site = dynamic_cast<BuildingBase*>(NeighborsManager::getFriendsClubBuildsite()))
        return static_cast<ObjectBase*>(site)->executeSmartAction();
    if (NeighborsManager::instance().friendsClub())
        return WindowProvider::showVuzuvuDialogWindow(localized("friendsClubIsAtHome"));
    closeWindow();  // he will have to place it
    if (const ItemMeta* plan = itemNamed("friends_club_building1"))
        TaskHelper::handleCreate(plan->itemName, {plan->description + "\n" + plan->descriptionText});
}

void NeighboursWindow::onRepaintButtonClickHandler() {
    if (isOnlyDoneAtHome(Command::CHANGE_CUSTOMIZE_SKIN)) return;
    if (FriendsClub* club = friendsClub()) club->openCustomizeWindow();
}

}  // namespace wrenholt
