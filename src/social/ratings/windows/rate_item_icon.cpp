/*
 * Draws one player's row of a top from his user data, his place and the rating. Two layouts share
 * the code: each constructor hands over a Look with its own element names and picture sizes, and
 * the methods reach the differing elements through it. initResourcesIcon wires the avatar's error
 * handler and the visit button, and onRefresh fills the row from data(). An avatar that fails to
 * load comes back through onAvatarError, which may start a second load.
 */
#include "social/ratings/windows/rate_item_icon.h"

#include "core/data/log.h"
#include "core/data/number_helper.h"
#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "platform/users/social_profile.h"
#include "quests/locations/location_manager.h"
#include "tessel/font/markup.h"

namespace wrenholt {

// There is no lower bound, so zero and negative scores are written in full too. RateWindow uses it
// for the player's own score, which therefore reads like the rows.
std::string scoreText(int64_t score) {
    return score < 100000 ? std::to_string(score) : NumberHelper::formatToShortForm(score);
}

RateItemIcon::RateItemIcon()
    : RateItemIcon("windows/QZRateUserItemIcon.json", "RateUserItemIcon",
                   {.medals = {"FirstPlaceIcon", "SecondPlaceIcon", "ThirdPlaceIcon"},
                    .placeNumber = "PlaceNumberText",
                    .avatar = "UserAvatarAnchor",
                    .score = "ScoreText",
                    .symbol = "RateIconAnchor",
                    .avatarSize = {100, 100},
                    .symbolSize = {95, 95}}) {}

BestSeasonRateUserItemIcon::BestSeasonRateUserItemIcon()
    : RateItemIcon("windows/BestSeasonRateUserItemIcon.json", "BestSeasonRateUserItemIcon",
                   {.medals = {"FirstPlaceImage", "SecondPlaceImage", "ThirdPlaceImage"},
                    .placeNumber = "NumberPlaceText",
                    .avatar = "UserAvatarImageAnchor",
                    .score = "RateScoreText",
                    .symbol = "RateSymbolImageAnchor",
                    .avatarSize = {62, 62},
                    .symbolSize = {63, 62},
                    .canVisit = true}) {}

void RateItemIcon::initResourcesIcon() {
    setImageHolder(getChild(look_.avatar));
    imageItem().onError.add(this, &RateItemIcon::onAvatarError);
    setupButton("VisitButton", &RateItemIcon::visit, localized("btnVisit"));
}

void RateItemIcon::onRefresh() {
    const auto& [user, place, rate] = data();
    // Medals are counted from 1 to match the place: place 2 lights only the second one, place 4
    // none.
    for (int medal = 1; const std::string_view name : look_.medals)
        getChild(name)->setActive(place == medal++);
    // With three medals, place 3 still has no number and place 4 is the first to show one.
    getChild(look_.placeNumber)->setActive(place > std::ssize(look_.medals));
    getTextField(look_.placeNumber)->setText(std::to_string(place));
    getTextField("UserLevelText")->setText(user->levelString());
    getTextField("UserNameText")->setText(tessel::escapeMarkup(user->fullName()));
    getTextField(look_.score)->setText(scoreText(rate->getTopUserScore(*user)));
    getChild("VisitButton")->setActive(look_.canVisit && !user->isPlayer());
    getChild("SelectedBack")->setActive(isSelected());
    loadImage(user->profile().photoUrl(), look_.avatarSize);
    symbol_.show(rate->rateSymbolUrl(), getChild(look_.symbol), look_.symbolSize);
    setTooltip(getChild(look_.symbol), rate->rateTooltipText(), {Align::LowerLeft, 1});
}

// Clears the address and asks the profile again, which may now name another picture. If it names
// the one that has just failed, the method only logs, since loading it again could fail and return
// here without end.
void RateItemIcon::onAvatarError() {
    SocialProfile& profile = data().user->profile();
    profile.setPhotoUrl({});
    if (profile.photoUrl() != imageItem().url()) return loadImage(profile.photoUrl(), look_.avatarSize);
    Log::w("Unable to load avatar image for user " + profile.socialUID + ".", LogTag::UI);
}

void RateItemIcon::visit() {
    if (!data().user->isPlayer()) LocationManager::instance().viewFriendLocation(*data().user);
}

}  // namespace wrenholt
