/*
 * Builds the list of people to whom something can be sent, for the windows that derive from
 * RecipientsWindow. It starts from friends or union members, removes those who fail the two boxes
 * or the derived window's own test, and shows the rest as tiles; the search then works on the
 * tiles. A tile holds a user, or null for the invitation, and passes its button clicks back to the
 * window. The derived window supplies the gift and the sending, and calls initRecipients before
 * resetRecipients, which uses the boxes created there.
 */
#include "economy/gifts/windows/recipients_window.h"

#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/gifts/gift_manager.h"
#include "objects/model/item_meta.h"
#include "platform/login/api_manager.h"
#include "platform/users/social_profile.h"
#include "social/neighbours/neighbors_manager.h"
#include "social/neighbours/windows/neighbours_window.h"
#include "social/unions/union_manager.h"
#include "tessel/data/unicode.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// ---- A tile ----

static std::vector<WishListItemData> wishListData(const GameUser& user) {
    std::vector<WishListItemData> wishes;
    // Ids without a known item are left out, so the panel has no blank wishes and a list of
    // nothing else counts as empty.
    for (const int id : user.wishItems())
        if (itemWithId(id)) wishes.push_back({ResourcePaths::getUrlById(id)});
    return wishes;
}

// Only the texts are put in lower case here, so the filter has to arrive in lower case. "ann" then
// finds "Joanna", by name or by social id. The null user of the invitation fails the test.
bool GiftFreeSendFriendIcon::onFilter(std::string_view filterString, GameUser* const& user) {
    const auto has = [&](const std::string& text) {
        return tessel::lowerCase(text).find(filterString) != std::string::npos;
    };
    return user && !user->isEmpty() && (has(user->fullName()) || has(user->profile().socialUID));
}

void GiftFreeSendFriendIcon::initResourcesIcon() {
    portrait_.attach(loadedView());
    setMouseOverObject(getChild("AddFriendCell"));
    getTextField("AddFriendText")->setText(localized("invitation_title"));
    getTextField("DisabledWishListPanel")->setText(localized("uiWishListEmpty"));
    setupButton("AddFriendButton", &GiftFreeSendFriendIcon::onAddFriendButtonClickHandler,
                localized("btnInvite"));
    setupButton("SendGiftButton", &GiftFreeSendFriendIcon::onSendGiftButtonClickHandler,
                localized("btnCompliment"), {.slowTaps = true});
    wishes_.attachPanel(getChild("WishListAnchor"));
}

void GiftFreeSendFriendIcon::onRefresh() {
    const GameUser* user = playerFriend();
    getChild("AddFriendContainer")->setActive(!user);
    getChild("SendGiftContainer")->setActive(user);
    // The invitation has no user, so everything below would dereference null.
    if (!user) return;
    portrait_.show(*user);
    getChild("Level")->setActive(user->profile().appInstalled);
    wishes_.show(wishListData(*user));
    getChild("WishListPanel")->setActive(!wishes_.itemsData().empty());
    getChild("DisabledWishListPanel")->setActive(wishes_.itemsData().empty());
}

void GiftFreeSendFriendIcon::onAddFriendButtonClickHandler() {
    // In a window of another type the cast gives null and the click does nothing.
    if (auto* window = dynamic_cast<RecipientsWindow*>(parentWindow())) window->inviteFriends();
}

void GiftFreeSendFriendIcon::onSendGiftButtonClickHandler() {
    if (auto* window = dynamic_cast<RecipientsWindow*>(parentWindow())) window->onSendGift(*this);
}

// ---- The list ----

void RecipientsWindow::initRecipients(std::string_view titleKey) {
    getTextField("TitleText")->setText(localized(titleKey));
    setupButton("CloseButton", &RecipientsWindow::closeWindowHandler);
    lookingForGift_.emplace(getChild("LookingForGiftCheckBox")).setLabel(localized("uiWishListFinderFilter"));
    onlyNeighbours_.emplace(getChild("OnlyNeighboursCheckBox")).setLabel(localized("onlyNeighbors"));
    // Either box rebuilds the list from its source, so clearing one brings back those whom it had
    // removed.
    lookingForGift_->onValueChanged.add(this, &RecipientsWindow::updateFriendsList);
    onlyNeighbours_->onValueChanged.add(this, &RecipientsWindow::updateFriendsList);
    friendsList_.attachPanel(getChild("FriendsListAnchor"));
    friendsList_.attachArrows(getChild("FriendsListUpArrow"), getChild("FriendsListDownArrow"));
    friendsList_.applySearchMovie(search_.emplace(getChild("SearchPanel"), localized("UISearchWatermark")));
}

void RecipientsWindow::resetRecipients() {
    // The present value serves as the default, which is how the choice survives an opening that
    // doesn't name it. It is read before the boxes are cleared, because their listeners build the
    // list from it.
    isOpenFromUnion_ = parameters().get("isOpenFromUnion", isOpenFromUnion_);
    lookingForGift_->setValue(false);
    onlyNeighbours_->setValue(false);
    const GameUser* user = parameters().get<GameUser*>("user");
    // Without a user the search text is cleared, so that no earlier name narrows the list.
    friendsList_.applySearchMovieText(user ? user->fullName() : "");
}

RecipientsWindow::Users RecipientsWindow::otherMembers() {
    const UnionPointer own = UnionManager::instance().playerUnion();
    Users members;
    // A player without a union gets an empty list. The player himself is taken out, as he can't be
    // his own recipient.
    if (own) members = own->unionActiveUsers();
    std::erase_if(members, std::mem_fn(&GameUser::isPlayer));
    return members;
}

RecipientsWindow::Users RecipientsWindow::recipients() const {
    Users users = isOpenFromUnion_ ? otherMembers() : NeighborsManager::instance().realNeighbours();
    const ItemMeta* gift = giftItem();
    std::erase_if(users, [&](const GameUser* user) {
        // The neighbours box has no effect on union members.
        if (onlyNeighbours_->value() && !isOpenFromUnion_ && !user->isGameNeighbour()) return true;
        // If no gift is chosen, nobody can wish for it, and this box empties the list. With one,
        // ten friends of whom two wish for it leave two, if the other tests let them pass.
        if (lookingForGift_->value() && (!gift || std::ranges::count(user->wishItems(), gift->id) == 0))
            return true;
        return !mayGetGift(*user);
    });
    return users;
}

void RecipientsWindow::updateFriendsList() {
    Users tiles = recipients();
    // Null in front becomes the invitation tile, so five friends give six tiles. It is added after
    // filtering, because recipients dereferences each user.
    if (!isOpenFromUnion_) tiles.insert(tiles.begin(), nullptr);
    friendsList_.show(std::move(tiles));
}

// Counts the typed search as well as the boxes, but not the choice between friends and union.
bool RecipientsWindow::isFiltered() const {
    return friendsList_.hasFilter() || lookingForGift_->value() || onlyNeighbours_->value();
}

void RecipientsWindow::inviteFriends() {
    // The stand-in for a network says that it invites, but has nothing to show.
    if (GameContext::apiManager->socialPlatform() == SocialPlatform::LOCAL)
        return WindowProvider::showWindow(Windows::NeighboursWindow,
                                          {{"tab", NeighboursWindowTabs::TAB_SEARCH}});
    NeighborsManager::showInviteWindow({}, "send_mail_window");
}

// Leaves the flight in the shared GiftManager, so it has to be called before the sending that uses
// it. Positions are those of this moment; the image shrinks from 75 by 75 to 52 by 53.
void RecipientsWindow::aimFlight(const Ref<IJXObject>& from, const GiftFreeSendFriendIcon& friendIcon) {
    GiftManager& gifts = GiftManager::instance();
    gifts.startPoint = from->getWorldPosition();
    gifts.endPoint = friendIcon.view()->getWorldPosition();
    gifts.startSize = Size{75, 75};
    gifts.endSize = Size{52, 53};
}

// The fixed result lets a check in onSendGift end with a single return of this call.
bool RecipientsWindow::refuse(const std::string& reason) {
    UIContext::instance().showNotification(reason);
    return false;
}

}  // namespace wrenholt
