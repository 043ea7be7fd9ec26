/*
 * Fills a row's photo, level and name for a player. attach has to come before show, which may then
 * be called for one player after another.
 */
#include "social/neighbours/windows/user_portrait.h"

#include "core/localization/language_helper.h"
#include "platform/users/game_user.h"
#include "platform/users/social_profile.h"
#include "tessel/font/markup.h"

namespace wrenholt {

void UserPortrait::attach(const Ref<IJXObject>& view, const Names& names) {
    anchor_ = view->getChild(names.photo);
    level_ = view->getChild<TesselTextFieldJXObject>(names.level);
    name_ = view->getChild<TesselTextFieldJXObject>(names.name);
}

void UserPortrait::show(const GameUser& user, std::string_view betweenNames) {
    photo_.show(user.profile().photoUrl(), anchor_);
    level_->setText(user.levelString());
    LanguageHelper::setCorrectNotTranslatedProperty(*name_, user.originalFullName());
    std::string name = user.fullName();
    // Either of the names may have blanks of its own.
    const size_t gap = user.profile().firstName().size();
    // The gap lies right after the first name: with "Mary Ann" it is 8, so in "Mary Ann Lee" only
    // the second blank is replaced. If no blank is there, the name stays whole.
    if (gap < name.size() && name[gap] == ' ') name.replace(gap, 1, betweenNames);
    // Escaped last, since escaping could move the gap.
    name_->setText(tessel::escapeMarkup(name));
}

}  // namespace wrenholt
