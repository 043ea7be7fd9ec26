// How the members help each other: who wishes for what, and the gifts that only members get.
#pragma once

#include "economy/gifts/windows/gift_free_window.h"
#include "social/unions/windows/membership/union_members_list_icons.h"
#include "social/unions/windows/union_cards.h"
#include "social/unions/windows/union_tab_icons.h"
#include "ui/panels/scrollable_panel.h"
#include "ui/panels/tab_row.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

// The small picture of one wished item, with the item's tooltip on it.
class UnionWishListItemIcon : public GameItemIcon<const ItemMeta*> {
public:
    UnionWishListItemIcon() : GameItemIcon("windows/UnionWishListItemIcon.json", "UnionWishListItemIcon") {}

private:
    // onRefresh() hangs the tooltip on this holder, so it has to be named before the first
    // refresh.
    void initResourcesIcon() override { setImageHolder(getChild("ImageAnchor")); }
    void onRefresh() override;
};

// A member's card with his wishes added. Both overrides call UnionMemberIcon first and then fill
// in their own part.
class UnionAssistanceMembersListItemIcon : public UnionMemberIcon {
public:
    UnionAssistanceMembersListItemIcon()
        : UnionMemberIcon("windows/QZUnionAssistanceMembersListItemIcon.json",
                          "UnionAssistanceMembersListItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void visit();

    // Four wishes fit side by side; the cells are as large as the pictures that
    // UnionWishListItemIcon loads.
    ScrollablePanel<UnionWishListItemIcon> wishes_{*this, {.tableSize = {1, 4}, .itemsCellSize = {60, 60}}};
};

// The sending itself is left to GiftFreeWindowIcon; what differs is the layout, the text of how
// many are left, and who may receive.
struct UnionAssistanceGiftsListItemIcon : GiftFreeWindowIcon {
    UnionAssistanceGiftsListItemIcon()
        : GiftFreeWindowIcon("windows/QZUnionAssistanceGiftsListItemIcon.json",
                             "UnionAssistanceGiftsListItemIcon") {}

private:
    std::string leftText(int quantity) const override;
    void sendGiftButtonHandler() override;
};

class UnionAssistanceWindowPart : public WindowPart {
public:
    using WindowPart::WindowPart;

private:
    // Stored as the value of each tab and read back in onRefresh() to choose the list.
    enum class SubTab { REQUIRED_RESOURCES, GIFTS };

    void initResources() override;
    void onRefresh() override;
    void showMembers();
    void showGifts();

    SubTabControl<UnionWindowSubTabIcon> subTabs_{*this, 2};
    // Kept as a constant of its own because showMembers() works out the scale and the shift of a
    // short list from the same rows and cell height. Changed here, both stay in step.
    static inline const InfinitePanelSettings MEMBERS{.orientation = Orientation::Horizontal,
                                                      .tableSize = {6, 2},
                                                      .itemsCellSize = {781, 120},
                                                      .centerByOrientation = true};
    InfiniteScrollablePanel<UnionAssistanceMembersListItemIcon> members_{*this, MEMBERS};
    // Up to four gifts stand in one row, enlarged when they are fewer: three get 4 / 3, about
    // 1.33. A fifth brings the two rows.
    UnionCards<UnionAssistanceGiftsListItemIcon> gifts_{*this, 4, {268, 351}};
};

}  // namespace wrenholt
