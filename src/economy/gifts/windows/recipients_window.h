// What the windows for free gifts and for parcels share: the list of those who may get something, with their
// wishes, its two filters and its search. It lists the player's friends after a tile that invites more, or
// else the members of his union.
//
// Parameters: "giftedItem"; "user", whom the search picks out; "isOpenFromUnion", which stays for next time.
#pragma once

#include "social/neighbours/windows/user_portrait.h"
#include "ui/controls/checkbox.h"
#include "ui/controls/text_input.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/panels/scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

struct WishListItemData {
    std::string imageUrl;
};

class GiftWishListItemIcon : public GameItemIcon<WishListItemData> {
public:
    GiftWishListItemIcon() : GameItemIcon("windows/QZGiftWishListItemIcon.json", "GiftWishListItemIcon") {}

private:
    void initResourcesIcon() override { setImageHolder(getChild("WishListItemAnchor")); }
    void onRefresh() override { loadImage(data().imageUrl, {75, 75}); }
};

// Without a user it is the invitation.
class GiftFreeSendFriendIcon : public GameItemIcon<GameUser*> {
public:
    GiftFreeSendFriendIcon()
        : GameItemIcon("windows/QZGiftFreeSendFriendIcon.json", "GiftFreeSendFriendIcon") {}

    GameUser* playerFriend() const { return data(); }
    static bool onFilter(std::string_view filterString, GameUser* const& user);

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseClick() override { onAddFriendButtonClickHandler(); }
    void onAddFriendButtonClickHandler();
    void onSendGiftButtonClickHandler();

    UserPortrait portrait_;
    ScrollablePanel<GiftWishListItemIcon> wishes_{
        *this, {.tableSize = {1, 4}, .itemsCellSize = {75, 75}, .panelCorrection = {-110, 0}}};
};

class RecipientsWindow : public UIWindow {
public:
    using Users = std::vector<GameUser*>;

    explicit RecipientsWindow(std::string resourcePath)
        : UIWindow({.resourcePath = std::move(resourcePath), .needPlaySoundClose = false}) {}

    // The buttons of the tiles.
    virtual bool onSendGift(const GiftFreeSendFriendIcon& friendIcon) = 0;
    virtual void inviteFriends();

protected:
    void initRecipients(std::string_view titleKey);
    void resetRecipients();
    virtual void updateFriendsList();

    // What is about to be sent, if anything.
    virtual const ItemMeta* giftItem() const = 0;
    virtual bool mayGetGift(const GameUser& user) const { return true; }

    bool isOpenFromUnion() const { return isOpenFromUnion_; }
    // Of the player's union.
    static Users otherMembers();
    // Those who pass the two boxes.
    Users recipients() const;
    bool isFiltered() const;
    static void aimFlight(const Ref<IJXObject>& from, const GiftFreeSendFriendIcon& friendIcon);
    // Tells the player why not, and gives false.
    static bool refuse(const std::string& reason);

    InfiniteScrollablePanel<GiftFreeSendFriendIcon> friendsList_{
        *this, {.tableSize = {4, 1}, .itemsCellSize = {901, 139}}};

private:
    bool isOpenFromUnion_ = false;
    std::optional<Checkbox> lookingForGift_, onlyNeighbours_;
    std::optional<TextInput> search_;
};

}  // namespace wrenholt
