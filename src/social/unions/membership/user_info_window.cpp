/*
 * Shows one user: his portrait, level, score and online state, and his union if he has one.
 * initWindowResources binds the controls to the loaded layout, initBeforeShow takes the user from
 * the parameters, and onRefreshWindow draws him through showUser and showUnion. All of them share
 * user_, which the click handlers read too, so they act on whoever is shown at that moment.
 */
#include "social/unions/membership/user_info_window.h"

#include "core/data/number_helper.h"
#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "social/unions/membership/union_presence.h"
#include "social/unions/union_manager.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void UserInfoWindow::initWindowResources() {
    using Window = UserInfoWindow;
    // Only the first pair is spelled out; it gives the list its element type, and the others are
    // converted to it.
    for (const auto& [element, key] :
         {std::pair{"WindowTitleText", "userInfoWindowTitleText"},
          {"LeagueAchievementsTitleText", "achievement"},
          {"LeagueAchievementsNotFoundTitleText", "toolTipComingSoon"},
          {"LeagueAchievementsNotFoundDescriptionText", "leagueAchievementsNotFoundDescriptionText"},
          {"UserHasNotUnionMessageText", "userHasNotUnionMessageText"}})
        getTextField(element)->setWrapAndFitText(localized(key));
    portrait_.attach(loadedView(), {"UserAvatarAnchor", "UserLevelText", "UserNameText"});
    // Built here because it needs an anchor from the loaded layout. initBeforeShow and showUser
    // use it without a check and so rely on this having run.
    userVipLevel_.emplace(getChild("VipLevelAnchor"), VipControl::Settings{.imageSize = {76, 76}});
    facts_.attach(getChild("UserUnionInfoContainer"),
                  {"UnionScore", "UnionNameText", "UnionDescriptionText"});

    explainOnClick(getChild("UnionTopPlaceContainer"), this,
                   [] { return localized("unionMemberPlaceText"); });
    explainOnClick(getChild("UserUnionPointsIcon"), this, [] { return localized("memberUnionPointsText"); });
    // The role is read when the text is asked for, so it fits the user shown then.
    explainOnClick(getChild("UnionRoleAnchor"), this,
                   [this] { return getRoleDescription(user_->unionStatus, RoleText::full); });
    setupButton("CloseButton", &Window::closeWindowHandler);
    setupButton("VisitUserFarmButton", &Window::visitUserFarm);
    setupButton("SendInviteToUnionFirstButton", &Window::sendInviteToUnion);
    setupButton("SendInviteToUnionSecondButton", &Window::sendInviteToUnion, localized("btnInvite"));
}

void UserInfoWindow::initBeforeShow() {
    // The present user is the default: opened without the parameter, the window keeps the one it
    // had. That may still be null, which onRefreshWindow checks.
    user_ = parameters().get("user", user_);
    // The arrow resets the control inside and not its holder, which showUser still needs filled.
    userVipLevel_->reset();
}

void UserInfoWindow::onRefreshWindow() {
    if (!user_) return;
    showUser();
    showUnion();
    // An invitation needs a union of the player's own and somebody other than himself. Whether the
    // user already belongs to a union is not considered.
    const bool mayInvite = !user_->isPlayer() && player().hasUnion();
    getChild("VisitUserFarmButton")->setActive(!user_->isPlayer());
    getChild("SendInviteToUnionFirstButton")->setActive(mayInvite);
    getChild("SendInviteToUnionSecondButton")->setActive(mayInvite);
}

void UserInfoWindow::showUser() {
    const bool isOnline = isUnionMemberOnline(*user_);
    portrait_.show(*user_);
    getTextField("UserUnionPointsText")->setText(NumberHelper::formatToShortForm(user_->unionScore));
    getChild("OnlineUserStatusIcon")->setActive(isOnline);
    getChild("OfflineUserStatusIcon")->setActive(!isOnline);
    // A negative level is shown as 0.
    userVipLevel_->update(user_->vipExp(), std::max<int64_t>(user_->vipLevel, 0));

    getChild("UnionTopPlaceContainer")->setActive(user_->hasUnion());
    getChild("UnionRoleAnchor")->setActive(user_->hasUnion());
    // Place and role mean something only within a union, and their containers have just been
    // hidden.
    if (!user_->hasUnion()) return;
    showUnionPlace(getChild("UnionTopPlaceContainer"), "TopPlaceText", user_->topUnionMembersPlace);
    userUnionRole_.show(unionRoleUrl(user_->unionStatus), getChild("UnionRoleAnchor"));
}

void UserInfoWindow::showUnion() {
    const Union* theirs = user_->unionModel.get();
    getChild("UserHasNotUnionContainer")->setActive(!user_->hasUnion());
    // A user can have a union whose model is not there. Then neither container is shown: he is not
    // said to be without one, and there are no facts to fill in.
    getChild("UserUnionInfoContainer")->setActive(user_->hasUnion() && theirs);
    if (theirs) facts_.show(*theirs, theirs->membersCount);
}

void UserInfoWindow::visitUserFarm() {
    WindowProvider::showWindow(Windows::PreloaderFarmFriendWindow,
                               {{"friend", user_}, {"isOpenFromUnion", true}});
}

void UserInfoWindow::sendInviteToUnion() {
    UnionManager::instance().sendInviteToUnion(user_->farmID(), false);
}

}  // namespace wrenholt
