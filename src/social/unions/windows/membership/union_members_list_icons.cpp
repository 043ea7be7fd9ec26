/*
 * Builds the rows for the members of a union and handles the clicks on them. The classes form a
 * chain: each initResourcesIcon() and onRefresh() calls that of its base first and then adds to it
 * or overrules it. The last class, for the player's own union, turns on the removal and replaces
 * the explanation of a role by a choice of roles. Removal goes to the UnionManager after a
 * question, the choice of a role to the page that holds the list.
 */
#include "social/unions/windows/membership/union_members_list_icons.h"

#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "social/unions/union_manager.h"
#include "social/unions/windows/membership/union_info_window_part.h"
#include "social/unions/windows/membership/union_presence.h"
#include "social/unions/windows/union_looks.h"
#include "ui/panels/scroll_list_base.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// Needs a union, and keeps the order of its active users. If none are listed the result is empty,
// even if the union's count of members is greater.
std::vector<UnionMembersListItemData> UnionMembersListItemData::allOf(const UnionPointer& unionModel) {
    std::vector<UnionMembersListItemData> members;
    for (GameUser* member : unionModel->unionActiveUsers())
        members.push_back({member, unionModel});
    return members;
}

void UnionMemberIcon::initResourcesIcon() {
    portrait_.attach(loadedView(), {"MemberPhotoAnchor", "MemberLevelText", "MemberNameText"});
    explainOnClick(getChild("MemberPlaceContainer"), this, [] { return localized("unionMemberPlaceText"); });
    explainOnClick(getChild("MemberUnionPointsContainer"), this,
                   [] { return localized("memberUnionPointsText"); });
    // The lambda makes a virtual call, so a derived row gets its own handler on the same button
    // without setting it up again.
    ButtonHelper::setupButton(getChild("MemberRoleAnchor"), this, [this] { memberRoleButtonClickHandler(); });
}

void UnionMemberIcon::onRefresh() {
    portrait_.show(member());
    showUnionPlace(loadedView(), "TopPlaceText", member().topUnionMembersPlace);
    // Of other unions nobody knows.
    const bool isOnline = isUnionMemberOnline(member());
    // For the player's union one of the two icons is on, for another union neither.
    getChild("OnlineMemberStatusIcon")->setActive(isOfPlayersUnion() && isOnline);
    getChild("OfflineMemberStatusIcon")->setActive(isOfPlayersUnion() && !isOnline);
    memberRole_.show(unionRoleUrl(member().unionStatus), getChild("MemberRoleAnchor"));
    getTextField("MemberUnionPointsText")->setText(std::to_string(member().unionScore));
}

bool UnionMemberIcon::isOfPlayersUnion() const {
    // Asks first whether he has a union, so the keys are compared only when he does.
    return player().hasUnion() && player().uniqUnionID() == data().unionModel->uniqUnionID();
}

void UnionMemberIcon::memberRoleButtonClickHandler() {
    WindowProvider::showVuzuvuDialogWindow(getRoleDescription(member().unionStatus, RoleText::full));
}

// ---- In the list of a union ----

void UnionMembersListItemIcon::initResourcesIcon() {
    UnionMemberIcon::initResourcesIcon();
    setupButton("OpenMemberInfoWindowButton",
                &UnionMembersListItemIcon::openMemberInfoWindowButtonClickHandler);
}

void UnionMembersListItemIcon::onRefresh() {
    UnionMemberIcon::onRefresh();
    // Off for everyone by default. The row for the player's own union turns it on again after this
    // call, so its own line must come later.
    getChild("DeleteMemberFromUnionButton")->setActive(false);
}

void UnionMembersListItemIcon::openMemberInfoWindowButtonClickHandler() {
    UnionManager::instance().openUserInfoWindow(member());
}

// ---- In the player's own union ----

void PlayerUnionMembersListItemIcon::initResourcesIcon() {
    UnionMembersListItemIcon::initResourcesIcon();
    setupButton("DeleteMemberFromUnionButton",
                &PlayerUnionMembersListItemIcon::deleteMemberFromUnionButtonClickHandler);
}

void PlayerUnionMembersListItemIcon::onRefresh() {
    UnionMembersListItemIcon::onRefresh();
    getChild("DeleteMemberFromUnionButton")->setActive(mayRemoveMember());
    // The player can't open the choice of roles on his own row.
    getChild("MemberRoleAnchor")->setEnable(!member().isPlayer());
}

// An owner may remove anyone but himself, a CEO only beginners, and others nobody. A CEO thus gets
// no button on the row of another CEO or of a USER.
bool PlayerUnionMembersListItemIcon::mayRemoveMember() const {
    if (!isOfPlayersUnion() || member().isPlayer()) return false;
    return player().isUnionOwner() || (player().isUnionCeo() && member().isUnionBeginner());
}

void PlayerUnionMembersListItemIcon::memberRoleButtonClickHandler() {
    // The same ranks as for removal. It doesn't ask about the player himself, because onRefresh()
    // disables the anchor on his row.
    const bool mayChange = player().isUnionOwner() || (player().isUnionCeo() && member().isUnionBeginner());
    if (!mayChange) return MessageBoxUtil::showMessage(localized("unionNotEnoughRights"));
    // A position in the world is handed over, since the container with the roles isn't a child of
    // this row.
    if (auto* page = dynamic_cast<UnionInfoWindowPart*>(infiniteScroll()->parent()))
        page->showChangeUnionRoleContainer(getChild("MemberRoleAnchor")->getWorldPosition(),
                                           member().farmID(), member().unionStatus);
}

void PlayerUnionMembersListItemIcon::deleteMemberFromUnionButtonClickHandler() {
    // Captures the user and not the row, so the answer concerns him even if the row shows another
    // member by then.
    MessageBoxUtil::askAreYouSure(localized("unionRemoveUserAskSure"), [&removed = member()] {
        UnionManager::instance().removeUserFromUnion(removed);
    });
}

}  // namespace wrenholt
