// The player's friends and neighbours, on two tabs, in a row that unfolds from a button of a bar. The row
// always ends with empty places that ask for more; without a network or a neighbour it says how to get one.
//
// Whatever it is told in the middle of unfolding or folding, it ends up as it was told last.
#pragma once

#include "social/neighbours/neighbors_manager.h"
#include "ui/controls/count_badge.h"
#include "ui/hud/bottom/friend_panel_icon.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/panels/tab_row.h"

namespace wrenholt {

struct FriendPanelTabIcon final : WrenholtWindowSimpleTabIcon {
    FriendPanelTabIcon();
};

// Each bar's layout has its own names for the strip.
struct FriendsStripLayout {
    struct Badge {
        std::string_view view, text;
    };
    struct Notice {
        std::string_view view, text, button;
    };

    std::string_view folded, expandButton, unfolded, collapseButton, neighboursButton;
    std::string_view tabsAnchor, listAnchor;
    Badge expandBadge, neighboursBadge;
    Notice noFriends, noNeighbours;
    Vec2 tabSize, tabsCorrection;
};

class FriendsStrip : public tessel::Trackable {
public:
    static constexpr int FRIENDS_PANEL_ITEMS_COUNT = 5;

    // The host has its layout by now. The buttons that unfold and fold it are the host's to set up.
    FriendsStrip(IParentPanel& host, const FriendsStripLayout& layout);

    void unfold();
    void fold();
    bool isUnfolded() const { return isUnfolded_; }
    bool isMoving() const;
    bool shows(FriendsTypes tab) const { return friendsPanel_.active() && currentFriendTab() == tab; }
    // The block that stands for it now.
    const Ref<IJXObject>& view() const { return isUnfolded_ ? unfolded_ : folded_; }

    // The requests on its badges, and whether its button is there at all.
    void updateButtons();

private:
    enum class EmptyPlaces { no, yes };

    void initNeighboursButton(IParentPanel& host, const Ref<IJXObject>& button);
    Ref<IJXObject> initNotice(const FriendsStripLayout::Notice& notice, std::string_view textKey,
                              std::string_view buttonKey, void (*onClick)());
    void showTabs();

    FriendsTypes currentFriendTab() const { return friendsPanelTabs_.selected<FriendsTypes>(); }
    void refreshFriendsPanel();
    std::vector<FriendPanelIconData> getItemsData(EmptyPlaces emptyPlaces) const;

    Ref<IJXObject> folded_, expandButton_, unfolded_, collapseButton_, noFriendsBlock_, noNeighboursBlock_;
    CountBadge expandBadge_, neighboursBadge_;
    TabRow<FriendPanelTabIcon> friendsPanelTabs_;
    InfiniteScrollablePanel<FriendPanelIcon> friendsPanel_;
    bool isUnfolded_ = false;
};

}  // namespace wrenholt
