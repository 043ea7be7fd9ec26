// What the player has written to unions, and they to him: the requests that he has sent, and the invitations
// that he has got. Each of them ends some day, and stays in its list until the server sends another one.
#pragma once

#include "social/neighbours/windows/user_portrait.h"
#include "social/unions/union_manager.h"
#include "social/unions/windows/union_looks.h"
#include "social/unions/windows/union_tab_icons.h"
#include "ui/controls/checkbox.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/panels/tab_row.h"
#include "ui/windows/edge_pins.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

// A card for one request. It has no portrait, unlike the card of an invitation, since the sender
// is the player himself; instead it tells what the union demands and how full it is.
class UnionRequestsListItemIcon : public GameItemIcon<UnionRequestsListItemData> {
public:
    UnionRequestsListItemIcon()
        : GameItemIcon("windows/QZUnionRequestsListItemIcon.json", "UnionRequestsListItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void unionInfoButtonClickHandler();
    void deleteRequestButtonClickHandler();

    // Width and height of each layer, fitted to this card; the border is the largest, and the
    // other card has sizes of its own.
    UnionEmblemPictures emblem_{
        {.border = {134, 139}, .mask = {118, 123}, .background = {113, 118}, .image = {129, 134}}};
    ImageItem flag_;
};

// A card for one invitation, which shows the inviting user beside the union's emblem and name. Its
// data must hold both.
class UnionInvitationsListItemIcon : public GameItemIcon<UnionInvitationsListItemData> {
public:
    UnionInvitationsListItemIcon()
        : GameItemIcon("windows/QZUnionInvitationsListItemIcon.json", "UnionInvitationsListItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void unionInfoButtonClickHandler();
    void deleteInvitationButtonClickHandler();

    UnionEmblemPictures emblem_{
        {.border = {157, 168}, .mask = {118, 124}, .background = {118, 124}, .image = {139, 136}}};
    UserPortrait sender_;
};

// The page that owns both lists and switches between them. Its parts are built with the page but
// attached to their elements only in initResources(), so that has to run before a refresh or an
// alignment.
class UnionMailWindowPart : public WindowPart {
public:
    using WindowPart::WindowPart;
    void alignPosition() override;

private:
    void initResources() override;
    void onRefresh() override;
    void onValueChangeAllowInviteCheckBox(bool allowed);

    // Stored as the data of each tab and read back by onRefresh(), which treats whatever isn't
    // REQUESTS as invitations. A third value would need a branch of its own there.
    enum class SubTab { REQUESTS, INVITATIONS };
    SubTabControl<UnionWindowSubTabIcon> subTabs_{*this, 2};
    InfiniteScrollablePanel<UnionRequestsListItemIcon> requestsList_{*this,
                                                                     {.orientation = Orientation::Horizontal,
                                                                      .tableSize = {1, 4},
                                                                      .itemsCellSize = {248, 417},
                                                                      .centerByOrientation = true}};
    InfiniteScrollablePanel<UnionInvitationsListItemIcon> invitationsList_{
        *this,
        {.orientation = Orientation::Horizontal,
         .tableSize = {1, 4},
         .itemsCellSize = {315, 554},
         .centerByOrientation = true}};
    // Empty until initResources() has found its element; onRefresh() and the handler dereference
    // it unasked.
    std::optional<Checkbox> allowInviteCheckBox_;
    // Pinned once in initResources(), then placed by each alignPosition().
    EdgePins checkBoxPin_;
};

}  // namespace wrenholt
