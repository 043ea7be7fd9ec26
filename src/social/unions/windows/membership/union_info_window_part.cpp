/*
 * Shows the player's own union with its members, invites others by their short id, and changes the
 * roles of members. A click on the role in a member's row calls showChangeUnionRoleContainer(),
 * which remembers the member and his present role. A click on one of the offered roles then finds
 * the page through its list and calls changeUnionMemberRole(), which works on what was remembered,
 * so the first call must come before the second. Scrolling, a change of members or leaving the
 * scene hides the offered roles.
 */
#include "social/unions/windows/membership/union_info_window_part.h"

#include "core/startup/shortcuts.h"
#include "social/unions/union_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {

// ---- A role to choose ----

void UnionRolesListItemIcon::initResourcesIcon() {
    setImageHolder(getChild("RoleAnchor"));
    setMouseOverObject(loadedView());
}

void UnionRolesListItemIcon::onRefresh() {
    loadImage(unionRoleUrl(data()));
    setTooltip(loadedView(), getRoleDescription(data(), RoleText::brief));
}

void UnionRolesListItemIcon::onMouseClick() {
    // A CEO may give no role but USER. As his rows open this choice only for beginners, all he can
    // do is raise a beginner to USER.
    if (player().isUnionCeo() && data() != UnionUserStatus::UNION_USER_STATUS_USER)
        return MessageBoxUtil::showMessage(localized("unionNotEnoughRights"));
    // The icon knows only its list, and the list its parent. Under another parent the click does
    // nothing.
    if (auto* page = dynamic_cast<UnionInfoWindowPart*>(infiniteScroll()->parent()))
        page->changeUnionMemberRole(data());
}

// ---- The page ----

void UnionInfoWindowPart::initResources() {
    using enum UnionUserStatus;
    facts_.attach(movie(), {"UnionTopPlace", "UnionInfoNameText", "UnionInfoDescriptionText"});
    unionMembersList_.attachPanel(getChild("UnionMembersListAnchor"));
    unionMembersList_.attachArrows(getChild("UnionMembersListTopArrow"),
                                   getChild("UnionMembersListBottomArrow"));
    // The roles are placed at the position of one row, and scrolling moves that row away from
    // under them.
    unionMembersList_.onScroll.add(this, &UnionInfoWindowPart::hideRoles);

    unionRolesList_.attachPanel(getChild("UnionRolesListAnchor"));
    unionRolesList_.attachArrows(getChild("UnionRolesListLeftArrow"), getChild("UnionRolesListRightArrow"));
    unionRolesList_.show(
        {UNION_USER_STATUS_BEGINNER, UNION_USER_STATUS_USER, UNION_USER_STATUS_CEO, UNION_USER_STATUS_OWNER});
    hideRoles();

    getTextField("SendInvitationTitleText")->setText(localized("unionSendInvitationTitleText"));
    getTextField("InputTextFieldPlaceholderText")->setText(localized("nw_enter_id_placeholder"));
    userShortIdTextInput_.emplace(getTextField("InputTextField"), getChild("InputTextFieldPlaceholder"),
                                  getChild("ClearInputTextFieldButton"), 10);
    setupButton("SendInvitationButton", &UnionInfoWindowPart::sendInvitationButtonClickHandler);
}

// A refresh with the same members leaves open roles open; only a different set of members closes
// them. Without a union of his own nothing on the page is touched.
void UnionInfoWindowPart::onRefresh() {
    const UnionPointer own = UnionManager::instance().playerUnion();
    if (!own) return;
    facts_.show(*own, std::ssize(own->unionActiveUsers()));
    unionMembersList_.show(UnionMembersListItemData::allOf(own));
    // The roles must not lie over another member's row.
    if (std::exchange(shownMembers_, own->unionActiveUsers()) != own->unionActiveUsers()) hideRoles();
}

void UnionInfoWindowPart::sendInvitationButtonClickHandler() {
    // The text is copied before the field is cleared.
    const std::string shortId = userShortIdTextInput_->text();
    userShortIdTextInput_->clear();
    UnionManager::instance().sendInviteToUnion(shortId, /*isShortId=*/true);
}

// ---- Roles ----

void UnionInfoWindowPart::showChangeUnionRoleContainer(const Vec3& worldPosition, const std::string& userId,
                                                       UnionUserStatus role) {
    const Ref<IJXObject> roles = getChild("ChangeUnionRoleContainer");
    roles->setWorldPosition(worldPosition);
    roles->setY(roles->y() + 70);  // above it
    // The exchange stores the new member and compares the former one in one step. A click on A
    // shows the roles, a second one hides them, a third shows them again; a click on B while A's
    // are open moves them to B and leaves them open.
    const bool isSameMember = std::exchange(lastUserId_, userId) == userId;
    lastUserRole_ = role;
    roles->setActive(!isSameMember || !roles->active());
}

void UnionInfoWindowPart::changeUnionMemberRole(UnionUserStatus role) {
    hideRoles();
    // Choosing the role he has already just closes the choice, without a question or a command.
    if (role == lastUserRole_) return;
    const std::string question = role == UnionUserStatus::UNION_USER_STATUS_OWNER
                                     ? localized("unionChangeUnionHeadText")
                                     : tessel::formatText(localized("unionChangeMemberRoleText"),
                                                          getRoleDescription(role, RoleText::brief));
    // The id is copied into the answer, because lastUserId_ may belong to another member by the
    // time the player confirms.
    MessageBoxUtil::askAreYouSure(question, [member = lastUserId_, role] {
        UnionManager::instance().changeUnionMemberRole(member, role);
    });
}

}  // namespace wrenholt
