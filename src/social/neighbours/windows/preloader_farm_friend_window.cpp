/*
 * Shows one friend with his portrait, his VIP standing and a scrolling row of his wishes, and lets
 * the player visit him, invite him to the union or open his details. initBeforeShow takes the
 * friend from the parameters and fills in what depends on him alone, while onRefreshWindow renews
 * the union buttons and the wishes. The friend may be null, so each use is behind a test.
 */
#include "social/neighbours/windows/preloader_farm_friend_window.h"

#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "platform/users/social_profile.h"
#include "quests/locations/location_manager.h"
#include "social/unions/union_manager.h"
#include "ui/windows/windows.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

// Members are compared by address, so this holds only for the very object that the union lists.
// Without a union the answer is false.
static bool isInPlayersUnion(const GameUser& user) {
    const UnionPointer own = UnionManager::instance().playerUnion();
    return own && std::ranges::count(own->unionActiveUsers(), &user) > 0;
}

bool PreloaderFarmFriendWindow::isActiveUser() const {
    return friend_ && friend_->isActivePlayer;
}

void PreloaderFarmFriendWindow::initWindowResources() {
    using Window = PreloaderFarmFriendWindow;
    getTextField("TextTitle")->setText(localized("uiVisitUserText"));
    getTextField("TextPanelHeader")->setText(localized("uiUserAsksProducts"));
    setupButton("ButtonClose", &Window::closeWindowHandler);
    setupButton("ButtonVisit", &Window::visit, localized("btnVisit"));
    inviteButton_ = setupButton("SendInviteToUnionButton", &Window::inviteToUnion);
    infoButton_ = setupButton("OpenUserInfoWindowButton", &Window::openUserInfo, "i");
    panel_.attachPanel(getChild("PanelAnchor"));
    panel_.attachArrows(getChild("ArrowLeft"), getChild("ArrowRight"));
    panel_.attachArrowsBackgrounds(getChild("ArrowLeftBack"), getChild("ArrowRightBack"));
    vipControl_.emplace(getChild("ContainerVip"), VipControl::Settings{.imageSize = {50, 50}});
    portrait_.attach(loadedView(), {"AnchorAvatar", "TextLevel", "TextUserName"});
    setTooltip(getChild("TextLevel"), localized("level"), {.align = Align::LowerRight});
}

void PreloaderFarmFriendWindow::initBeforeShow() {
    // The present friend is the default, so opening without the parameter keeps the one shown
    // before.
    friend_ = parameters().get("friend", friend_);
    if (friend_) showFriend();
}

void PreloaderFarmFriendWindow::showFriend() {
    portrait_.show(*friend_, "\n");
    vipControl_->reset();
    // A negative level is shown as 0.
    vipControl_->update(friend_->vipExp(), std::max<int64_t>(friend_->vipLevel, 0));
    // A tutor never gets the mark of an inactive player.
    getChild("Inactive")->setActive(!isActiveUser() && !friend_->isTutor());
}

void PreloaderFarmFriendWindow::onRefreshWindow() {
    const bool hasUnionButton = friend_ && player().hasUnion() && !friend_->isTutor();
    // Evaluated only with hasUnionButton, which includes the test for null that the dereference
    // needs.
    const bool isMember = hasUnionButton && isInPlayersUnion(*friend_);
    // At most one of the two buttons shows: the invitation for an outsider, the details for a
    // member. Without a union, or for a tutor, both are hidden.
    inviteButton_->setActive(hasUnionButton && !isMember);
    infoButton_->setActive(isMember);
    panel_.show(wishes());
}

std::vector<PreloaderFarmFriendIconData> PreloaderFarmFriendWindow::wishes() const {
    std::vector<PreloaderFarmFriendIconData> wishes;
    if (!friend_) return wishes;
    // An id below 1 is an empty place and is kept with a null item, while an id that no item has
    // is dropped. Of 5, 0 and 999, with 999 unknown, two places remain: item 5 and an empty one.
    for (const int id : friend_->wishItems())
        if (const ItemMeta* item = id < 1 ? nullptr : itemWithId(id); item || id < 1)
            wishes.push_back({item, friend_, parameters().contains("isOpenFromUnion")});
    return wishes;
}

void PreloaderFarmFriendWindow::visit() {
    if (friend_) LocationManager::instance().viewFriendLocation(*friend_);
}

void PreloaderFarmFriendWindow::inviteToUnion() {
    if (friend_) UnionManager::instance().sendInviteToUnion(friend_->farmID(), /*isShortId=*/false);
}

void PreloaderFarmFriendWindow::openUserInfo() {
    if (!friend_) return;
    // It may be the one that has led here, which lies below.
    if (WindowsManager::instance().hasOpenedWindow(Windows::UserInfoWindow)) closeWindow();
    UnionManager::instance().openUserInfoWindow(*friend_);
}

}  // namespace wrenholt
