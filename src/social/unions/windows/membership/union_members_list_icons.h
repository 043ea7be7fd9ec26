// The members of a union, a row for each: place, photo, name, points and role. Those of the player's own
// union can be given another role and be removed, as far as he may.
//
// Another list of members derives its icon from the UnionMemberIcon, and adds what it has besides.
#pragma once

#include "social/neighbours/windows/user_portrait.h"
#include "social/unions/union.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

struct UnionMembersListItemData {
    GameUser* unionMember = nullptr;
    UnionPointer unionModel;

    // In the order of their places.
    static std::vector<UnionMembersListItemData> allOf(const UnionPointer& unionModel);
};

class UnionMemberIcon : public GameItemIcon<UnionMembersListItemData> {
protected:
    using GameItemIcon::GameItemIcon;
    // These two have work to do: whoever has more to show calls them first.
    void initResourcesIcon() override;
    void onRefresh() override;
    // It explains the role.
    virtual void memberRoleButtonClickHandler();

    GameUser& member() const { return *data().unionMember; }
    bool isOfPlayersUnion() const;

private:
    UserPortrait portrait_;
    ImageItem memberRole_;
};

class UnionMembersListItemIcon : public UnionMemberIcon {
public:
    UnionMembersListItemIcon()
        : UnionMemberIcon("windows/QZUnionMembersListItemIcon.json", "UnionMembersListItemIcon") {}

protected:
    void initResourcesIcon() override;
    void onRefresh() override;

private:
    void openMemberInfoWindowButtonClickHandler();
};

class PlayerUnionMembersListItemIcon : public UnionMembersListItemIcon {
private:
    void initResourcesIcon() override;
    void onRefresh() override;
    bool mayRemoveMember() const;
    // Has the page offer other roles.
    void memberRoleButtonClickHandler() override;
    void deleteMemberFromUnionButtonClickHandler();
};

}  // namespace wrenholt
