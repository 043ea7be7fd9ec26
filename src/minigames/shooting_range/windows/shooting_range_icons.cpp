/*
 * Fills the cells of the prize ladder and of the list of top players from their data, and turns or
 * stops the light behind a prize. A prize cell without an item hides itself, which the window uses
 * for padding.
 */
#include "minigames/shooting_range/windows/shooting_range_icons.h"

#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "objects/model/item_meta.h"
#include "platform/users/game_user.h"
#include "platform/users/social_profile.h"
#include "tessel/data/numbers.h"
#include "tessel/font/markup.h"
#include "ui/effects/turning_rays.h"

namespace wrenholt {

void turnLight(const Ref<IJXObject>& light) {
    light->setActive(true);
    turnRays(light, RotateDirection::NEGATIVE);
}

// The turning has to be killed as well as hidden, or it would go on unseen.
void stopLight(const Ref<IJXObject>& light) {
    JXTween::killAllOf(light);
    light->setActive(false);
}

std::optional<int> ShootingRangeRewardIcon::itemID() const {
    return data().item ? std::optional(data().item->id) : std::nullopt;
}

void ShootingRangeRewardIcon::onRefresh() {
    const auto& [item, quantity, requiredScore, isReached] = data();
    loadedView()->setActive(item != nullptr);
    getChild("PromoYellowBg")->setActive(isReached);
    // The light is settled before the early return, so a cell that is reused for an empty place
    // doesn't keep turning.
    isReached ? turnLight(getChild("Light")) : stopLight(getChild("Light"));
    if (!item) return removeImage();
    loadImage(ResourcePaths::getUrlById(item->id), {100, 100});
    setItemTooltip(imageHolder(), *item);
    getTextField("NeedScoreText")->setText(std::to_string(requiredScore));
    getTextField("QuantityText")->setText("x" + tessel::numberText(static_cast<float>(quantity)));
}

void ShootingRangeTopIcon::onRefresh() {
    const GameUser& user = *data().user;
    const std::string name = user.profile().firstName();
    // A name is free text and is escaped so that signs in it aren't read as markup; an empty one
    // gets a general word.
    getTextField("TextName")->setText(name.empty() ? localized("your_friend") : tessel::escapeMarkup(name));
    if (user.isTutor()) return removeImage();
    loadImage(user.profile().photoUrl());
    imageItem().view()->setEnable(false);
}

}  // namespace wrenholt
