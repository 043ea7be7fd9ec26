#include "social/neighbours/windows/preloader_farm_friend_window.h"

#include "core/data/string_helper.h"
#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "platform/users/social_profile.h"
#include "quests/locations/location_manager.h"
#include "tessel/font/markup.h"

namespace wrenholt {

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
    setTooltip(getChild("TextLevel"), localized("level"), {.align = Align::LowerRight});
}

void PreloaderFarmFriendWindow::initBeforeShow() {
    friend_ = parameters().get("friend", friend_);
    if (friend_) showFriend();
}

void PreloaderFarmFriendWindow::showFriend() {
    getTextField("TextUserName")
        ->setText(tessel::escapeMarkup(StringHelper::replaceAll(friend_->fullName(), " ", "\n")));
    friendImage_.show(friend_->profile().photoUrl(), getChild("AnchorAvatar"), {100, 100});
    getTextField("TextLevel")->setText(friend_->levelString());
    vipControl_->reset();
    vipControl_->update(friend_->vipExp(), std::max<int64_t>(friend_->vipLevel, 0));
    getChild("Inactive")->setActive(!isActiveUser() && !friend_->isTutor());
}

void PreloaderFarmFriendWindow::onRefreshWindow() {
    // TODO(social/unions): if the player is in one and the friend isn't the foreman, infoButton_ for one of
    // its active members, and else inviteButton_
    inviteButton_->setActive(false);
    infoButton_->setActive(false);
    panel_.show(wishes());
}

std::vector<PreloaderFarmFriendIconData> PreloaderFarmFriendWindow::wishes() const {
    std::vector<PreloaderFarmFriendIconData> wishes;
    if (!friend_) return wishes;
    for (const int id : friend_->wishItems())
        if (const ItemMeta* item = id < 1 ? nullptr : itemWithId(id); item || id < 1)
            wishes.push_back({item, friend_, parameters().contains("isOpenFromUnion")});
    return wishes;
}

void PreloaderFarmFriendWindow::visit() {
    if (friend_) LocationManager::instance().viewFriendLocation(*friend_);
}

void PreloaderFarmFriendWindow::inviteToUnion() {
    // TODO(social/unions): UnionManager::sendInviteToUnion with the friend's farm id
}

void PreloaderFarmFriendWindow::openUserInfo() {
    // TODO(social/unions): UnionManager::openUserInfoWindow with the friend
}

}  // namespace wrenholt
