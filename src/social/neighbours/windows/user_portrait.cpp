#include "social/neighbours/windows/user_portrait.h"

#include "platform/users/game_user.h"
#include "platform/users/social_profile.h"
#include "tessel/font/markup.h"

namespace wrenholt {

void UserPortrait::attach(const Ref<IJXObject>& view) {
    anchor_ = view->getChild("AvatarAnchor");
    level_ = view->getChild<TesselTextFieldJXObject>("UserLevelText");
    name_ = view->getChild<TesselTextFieldJXObject>("UserNameText");
}

void UserPortrait::show(const GameUser& user) {
    photo_.show(user.profile().photoUrl(), anchor_, AVATAR_IMAGE_SIZE);
    level_->setText(user.levelString());
    name_->setText(tessel::escapeMarkup(user.fullName()));
}

}  // namespace wrenholt
