/*
 * Shows one player, handed in as the "user" parameter, and redraws everything from that pointer at
 * each refresh. The controls and click handlers are set up once and read user_ when they run, so
 * the same window can serve one player after another. A refresh draws the person first, then his
 * union, and last decides which buttons suit him. The union part depends on how much is known: a
 * full model, just a name, or no union at all.
 */
#include "social/unions/windows/membership/user_info_window.h"

#include "core/data/number_helper.h"
#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "social/unions/union_manager.h"
#include "social/unions/windows/membership/union_presence.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

// Whoever has only asked to join counts as a beginner.
static UnionUserStatus roleOf(const GameUser& user) {
    // This leans on the order of the enum: a status with a greater value than BEGINNER is brought
    // down to it, and smaller values pass unchanged. New statuses must be placed with that in
    // mind.
    return std::min(user.unionStatus, UnionUserStatus::UNION_USER_STATUS_BEGINNER);
}

void UserInfoWindow::initWindowResources() {
    using Window = UserInfoWindow;
    getTextField("WindowTitleText")->setWrapAndFitText(localized("userInfoWindowTitleText"));
    portrait_.attach(loadedView(), {"UserAvatarAnchor", "UserLevelText", "UserNameText"});
    // Built here and not in the constructor, because its anchor comes from the loaded window.
    // showUser() and initBeforeShow() rely on it being there.
    userVipLevel_.emplace(getChild("VipLevelAnchor"), VipControl::Settings{.imageSize = {76, 76}});
    facts_.attach(getChild("UserUnionInfoContainer"),
                  {"UnionScore", "UnionNameText", "UnionDescriptionText"});

    explainOnClick(getChild("UnionTopPlaceContainer"), this,
                   [] { return localized("unionMemberPlaceText"); });
    explainOnClick(getChild("UserUnionPointsIcon"), this, [] { return localized("memberUnionPointsText"); });
    // The lambda captures the window, not the player, so the explanation follows whoever is shown
    // at the time of the click.
    explainOnClick(getChild("UnionRoleAnchor"), this,
                   [this] { return getRoleDescription(user_->unionStatus, RoleText::full); });
    setupButton("CloseButton", &Window::closeWindowHandler);
    setupButton("VisitUserFarmButton", &Window::visitUserFarm);
    setupButton("SendInviteToUnionFirstButton", &Window::sendInviteToUnion);
    setupButton("SendInviteToUnionSecondButton", &Window::sendInviteToUnion, localized("btnInvite"));
}

void UserInfoWindow::initBeforeShow() {
    // When no user is passed, the one shown before stays.
    user_ = parameters().get("user", user_);
    // The arrow resets the control inside the optional. A dot would empty the optional itself, and
    // showUser() would then have nothing to update.
    userVipLevel_->reset();
}

void UserInfoWindow::onRefreshWindow() {
    if (!user_) return;
    showUser();
    showUnion();
    const bool mayInvite = !user_->isPlayer() && player().hasUnion();
    getChild("VisitUserFarmButton")->setActive(!user_->isPlayer());
    // The first button is offered for members of other unions too, while the second is kept for
    // those without one.
    getChild("SendInviteToUnionFirstButton")->setActive(mayInvite);
    getChild("SendInviteToUnionSecondButton")->setActive(mayInvite && !user_->hasUnion());
}

void UserInfoWindow::showUser() {
    const bool isOnline = isUnionMemberOnline(*user_);
    portrait_.show(*user_, "\n");
    getTextField("UserUnionPointsText")->setText(NumberHelper::formatToShortForm(user_->unionScore));
    getChild("OnlineUserStatusIcon")->setActive(isOnline);
    getChild("OfflineUserStatusIcon")->setActive(!isOnline);
    // A negative level is shown as 0.
    userVipLevel_->update(user_->vipExp(), std::max<int64_t>(user_->vipLevel, 0));

    // Called for its side effect, so it must stay ahead of the line that reads
    // topUnionMembersPlace; otherwise the card could show an old place or none.
    if (Union* theirs = user_->unionModel.get()) theirs->unionActiveUsers();  // numbers their places
    const int place = user_->hasUnion() ? user_->topUnionMembersPlace : 0;
    getChild("UnionTopPlaceContainer")->setActive(place > 0);  // a candidate has none
    showUnionPlace(getChild("UnionTopPlaceContainer"), "TopPlaceText", place);
    getChild("UnionRoleAnchor")->setActive(user_->hasUnion());
    userUnionRole_.show(unionRoleUrl(roleOf(*user_)), getChild("UnionRoleAnchor"));
}

// Of some unions the server has told only the name.
void UserInfoWindow::showUnion() {
    // Null has two meanings here: he has no union, or he has one whose model isn't there. Both
    // show the second container, but in the latter case its text is the union's name.
    const Union* theirs = user_->hasUnion() ? user_->unionModel.get() : nullptr;
    getChild("UserUnionInfoContainer")->setActive(theirs);
    if (theirs) facts_.show(*theirs, theirs->membersCount);
    getChild("UserHasNotUnionContainer")->setActive(!theirs);
    showUnionText(getTextField("UserHasNotUnionMessageText"),
                  user_->hasUnion() ? user_->unionName : localized("userHasNotUnionMessageText"));
}

void UserInfoWindow::visitUserFarm() {
    // It may be the one that has led here, which lies below.
    if (WindowsManager::instance().hasOpenedWindow(Windows::PreloaderFarmFriendWindow)) closeWindow();
    // The card has closed itself by now if that window was already open, so it doesn't stay on top
    // of it.
    WindowProvider::showWindow(Windows::PreloaderFarmFriendWindow,
                               {{"friend", user_}, {"isOpenFromUnion", true}});
}

void UserInfoWindow::sendInviteToUnion() {
    UnionManager::instance().sendInviteToUnion(user_->farmID(), /*isShortId=*/false);
}

}  // namespace wrenholt
