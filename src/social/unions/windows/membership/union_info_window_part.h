// The player's own union: what it is, all its members, and a field for inviting others. Over a member's row
// it can offer the roles that he may be given.
#pragma once

#include "social/unions/windows/membership/union_facts.h"
#include "social/unions/windows/membership/union_members_list_icons.h"
#include "ui/controls/text_input.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

class UnionRolesListItemIcon : public GameItemIcon<UnionUserStatus> {
public:
    UnionRolesListItemIcon()
        : GameItemIcon("windows/UnionRolesListItemIcon.json", "UnionRolesListItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseOver() override { loadedView()->setScale(Vec3(1.1f)); }
    void onMouseOut() override { loadedView()->setScale(Vec3(1)); }
    void onMouseClick() override;
};

class UnionInfoWindowPart : public WindowPart {
public:
    using WindowPart::WindowPart;

    // Over this point of the screen. The second time for the same member it hides them again.
    void showChangeUnionRoleContainer(const Vec3& worldPosition, const std::string& userId,
                                      UnionUserStatus role);
    // Of the member for whom they were offered last, if the player is sure.
    void changeUnionMemberRole(UnionUserStatus role);

private:
    void initResources() override;
    void onRefresh() override;
    void onRemoveFromScene() override { hideRoles(); }
    void hideRoles() { getChild("ChangeUnionRoleContainer")->setActive(false); }
    void sendInvitationButtonClickHandler();

    UnionFacts facts_{UnionFacts::LARGE_EMBLEM};
    InfiniteScrollablePanel<PlayerUnionMembersListItemIcon> unionMembersList_{
        *this, {.tableSize = {4, 1}, .itemsCellSize = {1067, 132}, .centerByOrientation = true}};
    InfiniteScrollablePanel<UnionRolesListItemIcon> unionRolesList_{*this,
                                                                    {.orientation = Orientation::Horizontal,
                                                                     .tableSize = {1, 3},
                                                                     .itemsCellSize = {75, 75},
                                                                     .scrollItemsCount = 2}};
    std::optional<TextInput> userShortIdTextInput_;
    Union::Users shownMembers_;
    std::string lastUserId_;
    UnionUserStatus lastUserRole_ = UnionUserStatus::UNION_USER_STATUS_DEFAULT;
};

}  // namespace wrenholt
