/*
 * Fills a cell of the friends strip from its data and decides what a tap on it does. Each refresh
 * first sets anew which parts are visible, so that nothing is left of the user shown before, and
 * then fills in the texts and asks for the photo. A null user stands for an empty place, so the
 * user is tested before he is read.
 */
#include "ui/hud/bottom/friend_panel_icon.h"

#include "core/config/static_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "platform/login/api_manager.h"
#include "platform/users/game_user.h"
#include "platform/users/social_profile.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "social/neighbours/windows/neighbours_window.h"
#include "tessel/font/markup.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

std::string shownFirstName(const GameUser& user) {
    const std::string name = user.profile().firstName();
    // Only the user's own name is escaped; the localized text is used as it stands.
    return name.empty() ? localized("your_friend") : tessel::escapeMarkup(name);
}

void FriendPanelIcon::initResourcesIcon() {
    bg_ = getChild("Bg");
    tutorAvatar_ = getChild("VuzuvuAvatarImage");
    avatar_ = getChild("Avatar");
    avatarNoImage_ = getChild("AvatarNoImage");
    noAvatar_ = getChild("NoAvatar");
    level_ = getChild("Level");
    buttonAddFriend_ = getChild("ButtonAddFriend");
    textLevel_ = getTextField("TextLevel");
    normalNameText_ = getTextField("NormalNameText");
    hostNameText_ = getTextField("HostNameText");

    // Only the background stays enabled, so that the parts lying over it don't take the mouse from
    // it.
    for (const Ref<IJXObject>& element : loadedView()->children())
        element->setEnable(element == bg_);
    setMouseOverObject(bg_);
    setImageHolder(getChild("AnchorAvatar"));
    // showElements() hides this picture at each refresh, so it appears only when the photo of the
    // present user fails.
    imageItem().onError.add(this, [this] { avatarNoImage_->setActive(true); });
}

void FriendPanelIcon::onRefresh() {
    // Comes before the test for a user, since an empty place needs its look too, and before
    // loadImage(), since it would hide the picture that an error brings up.
    showElements();
    GameUser* user = data().user;
    if (!user) return;
    normalNameText_->setText(shownFirstName(*user));
    hostNameText_->setText(shownFirstName(*user));
    textLevel_->setText(user->levelString());
    if (!user->isTutor()) loadImage(user->profile().photoUrl());
}

bool FriendPanelIcon::showsVisitedFriend() const {
    return data().user && data().user->isSceneOwner() && !data().user->isPlayer();
}

void FriendPanelIcon::showElements() {
    const GameUser* user = data().user;
    tutorAvatar_->setActive(user && user->isTutor());
    avatar_->setActive(user && !user->isTutor());
    avatarNoImage_->setActive(false);
    level_->setActive(user && !user->levelString().empty());
    hostNameText_->setActive(showsVisitedFriend());
    normalNameText_->setActive(user && !showsVisitedFriend());
    noAvatar_->setActive(!user);
    buttonAddFriend_->setActive(!user);
    // The cell may still have its hover look from before. This gives it the normal size, and alpha
    // 0 if the place is empty.
    onMouseOut();
}

void FriendPanelIcon::showBackground(float size, float alpha) const {
    bg_->setWidth(size);
    bg_->setHeight(size);
    bg_->setAlpha(alpha);
}

void FriendPanelIcon::onMouseClick() {
    GameUser* user = data().user;
    // The order of the cases matters. Once a visited friend has been dealt with, a scene owner can
    // only be the player himself, whose cell asks for more friends like an empty one. A tutor who
    // owns no scene matches no case, and a tap on him does nothing.
    if (user && data().isInvitablePlayer)
        WindowProvider::showWindow(Windows::NeighboursWindow, {{"tab", NeighboursWindowTabs::TAB_SEARCH},
                                                               {"socialUID", user->profile().socialUID}});
    else if (showsVisitedFriend())
        UIContext::instance().showNotification(localized("youAreAlreadyAtFriendsFarm"));
    else if (!user || user->isSceneOwner())
        askForMoreFriends();
    else if (!user->isTutor())
        WindowProvider::showWindow(Windows::PreloaderFarmFriendWindow, {{"friend", user}});
}

void FriendPanelIcon::askForMoreFriends() const {
    // On the neighbours' tab the search opens only while the player is on his own farm; elsewhere
    // the tap does nothing.
    if (data().isNeighbour && !player().isSceneOwner()) return;
    if (data().isNeighbour || UIContext::instance().currentBottomHUD->isNeighboursPanelActive())
        WindowProvider::showWindow(Windows::NeighboursWindow, {{"tab", NeighboursWindowTabs::TAB_SEARCH}});
    else if (StaticConfig::instance().disableIDsFriendsAdding)
        MessageBoxUtil::showMessage(localized("add_social_friend_and_play"), localized("btnOk"));
    else
        GameContext::apiManager->social()->showInviteGameInterface(
            {}, std::string(ApiManager::INVITE_FROM_OTHER));
}

}  // namespace wrenholt
