/*
 * Fills the two pages of the player's circle from NeighborsManager. Each refresh reads the users
 * afresh into the list that both pages inherit, then sets the counted title and the text for an
 * empty list. initResources has to run before the first refresh, as it fetches the text fields and
 * attaches the list. On the neighbours' page a change of the search filter updates the empty text
 * without a full refresh, and a slot is bought through a question and the manager's command.
 */
#include "social/neighbours/windows/circle_tabs.h"

#include "core/startup/shortcuts.h"
#include "display/views/tessel_rich_text_builder.h"
#include "social/neighbours/neighbors_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {

static void showCountedTitle(const Ref<TesselTextFieldJXObject>& title, std::string_view key,
                             std::string_view count) {
    TesselRichTextBuilder()
        .appendColored(localized(key, ':') + " ", "#865222", 36)
        .appendPlain(count)
        .setTo(title);
}

const std::string& emptyCircleText(std::string_view key) {
    return localized(NeighborsManager::instance().isWaitServerData() ? "uiLoadingGameData" : key);
}

void CircleTabBase::attachList(std::string_view anchor) {
    list_.attachPanel(getChild(anchor));
    list_.attachPaginator(getChild("Paginator"), {.maxPaginatorCount = 5, .itemsPerPaginatorPage = 6});
}

void NeighboursTab::initResources() {
    title_ = getTextField("NeighboursTitleText");
    noNeighbours_ = getTextField("NoNeighboursText");
    setupButton("AddSlotButton", &NeighboursTab::onAddSlotButtonClickHandler);
    attachList("NeighboursListAnchor");
    getTextField("PlaceholderText")->setText(localized("find_neighbor"));
    // The search is built here and not with the tab, as its text field has to be fetched from the
    // view first.
    list_.applySearchMovie(
        search_.emplace(getTextField("InputText"), getChild("Placeholder"), getChild("ClearButton"), 0));
    list_.onSetFilterInvoked.add(this, &NeighboursTab::onChangeSearchTextHandler);
}

void NeighboursTab::onRefresh() {
    const NeighborsManager& manager = NeighborsManager::instance();
    list_.show(manager.gameNeighbours());
    // itemsData holds the whole list whatever the filter is, so 12 neighbours of 30 read "12/30"
    // during a search too.
    showCountedTitle(title_, "nw_tab_neighbours",
                     fmt::format("{}/{}", list_.itemsData().size(), manager.effectiveNeighbourLimit()));
    // Called by hand because a refresh can empty or fill the list without any typing.
    onChangeSearchTextHandler();
}

void NeighboursTab::onChangeSearchTextHandler() {
    // itemsQuantity counts what passes the filter. 0 of 12 means that nobody matches; 0 of 0 means
    // no neighbours or, during a wait, none yet.
    noNeighbours_->setActive(list_.itemsQuantity() == 0);
    noNeighbours_->setText(list_.itemsData().empty() ? emptyCircleText("have_no_neighbors")
                                                     : localized("cant_find_neigbour_with_that_name"));
}

void NeighboursTab::onAddSlotButtonClickHandler() {
    const NeighborsManager& manager = NeighborsManager::instance();
    // With limits 0, 2, 5, a club of level 1 and 2 slots bought, no more are for sale, and as 2 is
    // under 5 the message names the 3 that level 2 adds. With 5 bought nothing is left to sell.
    if (manager.canBuyNeighborsSlots())
        MessageBoxUtil::askAreYouSure(
            tessel::formatText(localized("buyNeighborsSlotAskText"), manager.priceNeighborsSlot()),
            [] { NeighborsManager::instance().buyNeighborsSlot(); });
    else if (manager.isLimitPurchasedSlots())
        MessageBoxUtil::showMessage(localized("featureWillBeLater"));
    else
        MessageBoxUtil::showMessage(
            tessel::formatText(localized("buyNeighborsSlotLimitText"), manager.nextNeighborsSlotsLimit()));
}

void RequestsTab::initResources() {
    title_ = getTextField("RequestsTitleText");
    noRequests_ = getTextField("NoRequestsText");
    attachList("RequestsListAnchor");
    subTabs_.attachPanel(getChild("SubTabsAnchor"));
    subTabs_.onTabChanged.add(this, &RequestsTab::onRefresh);
    subTabs_.show({{localized("nw_incoming"), Tab::IN}, {localized("nw_outgoing"), Tab::OUT}});
}

void RequestsTab::onRefresh() {
    const NeighborsManager& manager = NeighborsManager::instance();
    // Any choice but OUT, UNDEFINED included, shows the incoming requests.
    const bool areOwn = subTabs_.selected<Tab>() == Tab::OUT;
    list_.show(areOwn ? manager.outgoingRequests() : manager.incomingRequests());
    showCountedTitle(title_, areOwn ? "nw_outgoing_requests" : "nw_incoming_requests",
                     std::to_string(list_.itemsData().size()));
    noRequests_->setText(emptyCircleText("have_no_invitations"));
    noRequests_->setActive(list_.itemsData().empty());
}

}  // namespace wrenholt
