/*
 * Lets the player choose a gift on a strip that shows one tile at a time, and send it to one
 * friend or to all recipients at once. The gift is not stored: giftItem() derives it from the
 * scroll position, and scrolling refreshes the friends list, because who may receive depends on
 * the gift. Both ways of sending pass checkGift() before they reach GiftManager. Opened from the
 * union, the window also offers the send-all button, or its disabled twin, and can tell that the
 * members have all had a gift.
 */
#include "economy/gifts/windows/gift_free_send_window.h"

#include "core/config/static_config.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/gifts/gift_manager.h"
#include "platform/login/api_manager.h"
#include "platform/login/social_networks_helper.h"
#include "platform/users/social_profile.h"
#include "social/neighbours/neighbors_manager.h"
#include "social/neighbours/windows/neighbours_window.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_align_helper.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void GiftFreeSendWindow::initWindowResources() {
    initRecipients("uiSendGiftWindowTitle");
    const Ref<TesselTextFieldJXObject> description = getTextField("DescriptionText");
    description->setText(localized("uiFreeGiftMailTitle"));
    getTextField("AllGiftedText")->setText(localized("uiAllHaveFreeGift"));
    if (GameContext::text->isJapaneseLanguage()) UIAlignHelper::changeFontSize(description, 22);
    setupButton("MoreInfoButton", &GiftFreeSendWindow::moreInfoButtonClickHandler, localized("btnLookAt"));
    setupButton("SendGiftsButton", &GiftFreeSendWindow::sendToAllUsers, localized("btnSendAllFreeGift"));
    getChild("DisabledSendGiftsButton")
        ->getChild<TesselTextFieldJXObject>("TextButton")
        ->setText(localized("btnSendAllFreeGift"));
    for (const char* dimmed : {"DisabledGiftsListLeftArrow", "DisabledGiftsListRightArrow"})
        getChild(dimmed)->setAlpha(0.5f);
    giftsList_.attachPanel(getChild("GiftsListAnchor"));
    giftsList_.attachArrows(getChild("GiftsListLeftArrow"), getChild("GiftsListRightArrow"));
    giftsList_.onScrollCallback.add(this, &GiftFreeSendWindow::updateFriendsList);
    // Filtering decides whether sending to all is offered, so the two buttons are chosen anew.
    friendsList_.onSetFilterInvoked.add(this, &GiftFreeSendWindow::showSendAllButton);
}

void GiftFreeSendWindow::initBeforeShow() {
    resetRecipients();
    isUserPickedOut_ = parameters().get<GameUser*>("user") != nullptr;
    // The strip has to be filled before firstGift() runs below, since that searches the strip's
    // own data.
    giftsList_.show(GiftItemData::pool(isOpenFromUnion()));
    giftsList_.scrollAtData(
        [first = firstGift()](const GiftItemData& gift) { return gift.itemMeta == first; });
}

// A gift named in the parameters is taken even if it cannot be given now. Otherwise, of three
// gifts where only the second and third are available, the second is returned; if none is
// available, the result is null.
const ItemMeta* GiftFreeSendWindow::firstGift() const {
    if (const ItemMeta* named = parameters().get<const ItemMeta*>("giftedItem")) return named;
    const std::vector<GiftItemData>& gifts = giftsList_.itemsData();
    const auto first = std::ranges::find_if(gifts, &GiftItemData::isAvailable);
    return first == gifts.end() ? nullptr : first->itemMeta;
}

void GiftFreeSendWindow::onRefreshWindow() {
    giftsList_.show(GiftItemData::pool(isOpenFromUnion()));
    getChild("MoreInfoButton")->setActive(giftItem());
    updateFriendsList();
}

const ItemMeta* GiftFreeSendWindow::giftItem() const {
    // With a table of one by one the scroll index is also the index of the gift. An empty strip
    // gives null, as 0 is not less than 0. std::ssize keeps the comparison signed.
    const int shown = giftsList_.currentScrollIndex();
    return shown < std::ssize(giftsList_.itemsData()) ? giftsList_.itemsData()[shown].itemMeta : nullptr;
}

bool GiftFreeSendWindow::mayGetGift(const GameUser& user) const {
    return giftItem() && !GiftManager::instance().userHasFreeGift(&user);
}

void GiftFreeSendWindow::updateFriendsList() {
    RecipientsWindow::updateFriendsList();
    getChild("AllGiftedText")->setActive(isOpenFromUnion() && haveAllMembersHadOne());
    showSendAllButton();
}

bool GiftFreeSendWindow::haveAllMembersHadOne() {
    const Users members = otherMembers();
    const auto hasHadOne = [](const GameUser* user) { return GiftManager::instance().userHasFreeGift(user); };
    // all_of is true for an empty range, so without the first test a union with no other members
    // would be told that all of them have a gift.
    return !members.empty() && std::ranges::all_of(members, hasHadOne);
}

bool GiftFreeSendWindow::canShowSendAllButton() const {
    // The test for recipients comes first, so with nobody to send to the gift is not dereferenced.
    // A filtered list rules out sending to all.
    return !recipients().empty() && !GiftManager::isSpecial(*giftItem()) && !isFiltered();
}

void GiftFreeSendWindow::showSendAllButton() {
    // Within the union exactly one of the two buttons is visible; elsewhere both are hidden.
    getChild("SendGiftsButton")->setActive(isOpenFromUnion() && canShowSendAllButton());
    getChild("DisabledSendGiftsButton")->setActive(isOpenFromUnion() && !canShowSendAllButton());
}

// ---- Buttons ----

bool GiftFreeSendWindow::checkGift() const {
    if (!giftItem()) return false;
    const auto error = GiftManager::instance().canSendFreeGiftErrorMessage(*giftItem());
    // No error means true. With an error the result is whatever refuse() returns, so callers need
    // only this one value.
    return !error || refuse(*error);
}

bool GiftFreeSendWindow::onSendGift(const GiftFreeSendFriendIcon& friendIcon) {
    const GameUser* user = friendIcon.playerFriend();
    if (!user || !checkGift()) return false;
    aimFlight(giftsList_.icon(0).imageHolder(), friendIcon);
    const auto circle = isOpenFromUnion() ? GiftManager::Circle::ownUnion : GiftManager::Circle::friends;
    // Takes the gift's id by value instead of asking giftItem() again, so that a confirmation
    // given later still sends the gift that was tapped, whatever the strip shows by then.
    const auto send = [id = giftItem()->id, user, circle] {
        GiftManager::instance().sendFreeGiftToUser(itemWithId(id), {user->farmID()}, circle);
    };
    // A friend who has the app gets the gift at once. For one who has not, the player is asked
    // first, and agreeing both sends the gift and opens an invitation to that friend.
    if (user->profile().appInstalled)
        send();
    else
        MessageBoxUtil::askAreYouSure(localized("appNotInstalledFriendGift"), [send, user] {
            send();
            NeighborsManager::showInviteWindow({user->profile().socialUID}, "gift");
        });
    // std::exchange clears the flag while reading it, so the search text is reset only by the
    // first send after the window was opened for a particular user.
    if (std::exchange(isUserPickedOut_, false)) friendsList_.resetSearchMovieText();
    return true;
}

void GiftFreeSendWindow::sendToAllUsers() {
    std::vector<std::string> farmIDs;
    for (const GameUser* user : recipients())
        farmIDs.push_back(user->farmID());
    // A single one flies to its receiver, as after a tap on his own button.
    if (const auto* only =
            friendsList_.findIconWithData([](const GameUser* user) { return user != nullptr; }))
        aimFlight(giftsList_.icon(0).imageHolder(), *only);
    // All the farm ids go out in a single call, unlike onSendGift(), which passes one. The circle
    // is fixed to the union because the button is shown only there.
    if (checkGift())
        GiftManager::instance().sendFreeGiftToUser(giftItem(), farmIDs, GiftManager::Circle::ownUnion);
    closeWindow();
}

void GiftFreeSendWindow::moreInfoButtonClickHandler() {
    if (const ItemMeta* gift = giftItem())
        WindowProvider::showVuzuvuDialogWindow(gift->description + "\n" + gift->descriptionText);
}

void GiftFreeSendWindow::inviteFriends() {
    const SocialPlatform network = GameContext::apiManager->socialPlatform();
    // On a real social network the invitation goes to the base window, or, where adding friends by
    // id is disabled, ends in a message. LOCAL and NONE fall through to the choices below.
    if (network != SocialPlatform::LOCAL && network != SocialPlatform::NONE) {
        if (!StaticConfig::instance().disableIDsFriendsAdding) return RecipientsWindow::inviteFriends();
        return MessageBoxUtil::showMessage(localized("add_social_friend_and_play"), localized("btnOk"));
    }
    // Leads to the neighbour search if the platform has no friends to offer or the neighbours
    // panel is already active. Otherwise the player is pointed to the settings, to connect a
    // network.
    if (!SocialNetworksHelper::canHaveFriends() ||
        UIContext::instance().currentBottomHUD->isNeighboursPanelActive())
        return WindowProvider::showWindow(Windows::NeighboursWindow,
                                          {{"tab", NeighboursWindowTabs::TAB_SEARCH}});
    WindowProvider::showVuzuvuDialogWindow(localized("connect_social_network"),
                                           [] { WindowProvider::showWindow(Windows::SettingsWindow); });
}

}  // namespace wrenholt
