/*
 * Switches between two lists by the chosen sub-tab: the other members with their wishes, and the
 * gifts. Each refresh shows one container, hides the other and fills just the visible list from
 * the managers. The member cards turn wish IDs into items and lead to the member's farm, while the
 * gift cards reuse the free gift card and change its text and its choice of receivers. Both lists
 * share the "not found" notice, so each of them has to set it.
 */
#include "social/unions/windows/union_assistance_page.h"

#include "core/startup/shortcuts.h"
#include "economy/gifts/gift_manager.h"
#include "platform/users/game_user.h"
#include "social/unions/union_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// ---- A member, and his wishes ----

void UnionWishListItemIcon::onRefresh() {
    loadImage(GameItemIconBaseDataEntity(*data()).iconBundleUrl(), {60, 60}, WithShadow::yes);
    setItemTooltip(imageHolder(), *data());
}

void UnionAssistanceMembersListItemIcon::initResourcesIcon() {
    UnionMemberIcon::initResourcesIcon();
    wishes_.attachPanel(getChild("WishListAnchor"));
    setupButton("SendHelpButton", &UnionAssistanceMembersListItemIcon::visit);
}

// Wishes are stored as IDs. Those of 0 or less are skipped without a lookup, and IDs that no item
// answers to are dropped, so the panel gets no null items and leaves no gaps: 12, 0, 15 shows two
// icons side by side, if both items exist.
void UnionAssistanceMembersListItemIcon::onRefresh() {
    UnionMemberIcon::onRefresh();
    std::vector<const ItemMeta*> wishes;
    for (const int id : member().wishItems())
        if (const ItemMeta* item = id > 0 ? itemWithId(id) : nullptr) wishes.push_back(item);
    wishes_.show(std::move(wishes));
}

void UnionAssistanceMembersListItemIcon::visit() {
    WindowProvider::showWindow(Windows::PreloaderFarmFriendWindow,
                               {{"friend", &member()}, {"isOpenFromUnion", true}});
}

// ---- A gift ----

std::string UnionAssistanceGiftsListItemIcon::leftText(int quantity) const {
    return tessel::formatText(localized("giftsLeftText"), quantity);
}

// Whoever is to get it is picked among the members.
void UnionAssistanceGiftsListItemIcon::sendGiftButtonHandler() {
    // Set before the base handler runs, so that the choice is already in place when the sending
    // starts.
    GiftManager::instance().shouldShowUnionPlayers = true;
    GiftFreeWindowIcon::sendGiftButtonHandler();
}

// ---- The page ----

void UnionAssistanceWindowPart::initResources() {
    getTextField("UnionGiftsHelpText")->setText(localized("unionGiftsHelpText"));
    getTextField("NotFoundText")->setWrapAndFitText(localized("noOtherMembersFoundText"));
    members_.attachPanel(getChild("UnionMembersListAnchor"));
    members_.attachArrows(getChild("UnionMembersListLeftArrow"), getChild("UnionMembersListRightArrow"));
    gifts_.attach(getChild("UnionGiftsListAnchor"), getChild("UnionGiftsListLeftArrow"),
                  getChild("UnionGiftsListRightArrow"));
    subTabs_.attachPanel(getChild("TabAnchor"));
    subTabs_.show({{localized("unionRequiredResourcesTabText"), SubTab::REQUIRED_RESOURCES},
                   {localized("unionGiftsTabText"), SubTab::GIFTS}});
    // Added after the tabs are filled, so filling them can't call refresh() while the page is
    // still being set up.
    subTabs_.onTabChanged.add(this, &UnionAssistanceWindowPart::refresh);
}

void UnionAssistanceWindowPart::onRefresh() {
    const bool areGifts = subTabs_.selected<SubTab>() == SubTab::GIFTS;
    getChild("UnionMembersContainer")->setActive(!areGifts);
    getChild("UnionGiftsContainer")->setActive(areGifts);
    areGifts ? showGifts() : showMembers();
}

void UnionAssistanceWindowPart::showMembers() {
    std::vector<UnionMembersListItemData> others;
    if (const UnionPointer own = UnionManager::instance().playerUnion())
        others = UnionMembersListItemData::allOf(own);
    // The player's own row goes before the count is taken, so a union of one shows the notice
    // instead of a list.
    std::erase_if(others, [](const UnionMembersListItemData& row) { return row.unionMember->isPlayer(); });
    getChild("NotFoundContainer")->setActive(others.empty());
    // A few stand larger in the middle.
    const float rows = std::clamp<float>(others.size(), 1, MEMBERS.tableSize.row);
    // With 2 members in a table of 6 rows, 4 are missing and the scale is 6 / 2 = 3, cut to 1.5;
    // the view then moves by -4 * 120 / 2 * 1.5 = -360. With 5 the scale is 1.2 and the shift -72.
    // From 6 upwards the scale is 1 and the shift 0. The lower bound of 1 row keeps an empty list
    // from dividing by zero.
    const float missing = MEMBERS.tableSize.row - rows, scale = std::min(MEMBERS.tableSize.row / rows, 1.5f);
    members_.view()->setScale(Vec3(scale));
    members_.view()->setY(-missing * MEMBERS.itemsCellSize.y / 2 * scale);
    // The list is moved away here, so whatever needs its size has to come before.
    members_.show(std::move(others));
}

void UnionAssistanceWindowPart::showGifts() {
    // The members' list may have left the notice on, and it would stay over the gifts.
    getChild("NotFoundContainer")->setActive(false);
    gifts_.show(GiftItemData::pool(true));
}

}  // namespace wrenholt
