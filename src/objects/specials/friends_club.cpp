/*
 * Works out how many more neighbours the next stage allows and uses that in the description and in
 * the refusal of an upgrade. A tap stops at the description, while improve() goes on to the
 * ordinary building action.
 */
#include "objects/specials/friends_club.h"

#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "tessel/data/format.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

std::optional<int> FriendsClub::neighboursGain() const {
    const ItemMeta* next = itemNamed(produceClass());
    if (!next) return {};
    // The limits are totals, so the gain is their difference: 8 next and 5 now give 3.
    return next->additionNeighboursLimit() - meta().additionNeighboursLimit();
}

std::string FriendsClub::descriptionText() const {
    const std::optional<int> gain = neighboursGain();
    return gain ? tessel::formatText(meta().descriptionText, *gain) : meta().descriptionText;
}

void FriendsClub::executeSmartActionInner(const ParametersCollection&) {
    WindowProvider::showVuzuvuDialogWindow(
        getCanBeMovedTooltipForJapanese(description() + "\n" + descriptionText()));
}

void FriendsClub::improve() {
    const std::optional<int> gain = neighboursGain();
    if (isBuildFinished())
        WindowProvider::showVuzuvuDialogWindow(localized("msgMaxLevel"));
    else if (gain && player().level < meta().requiredLevel())
        WindowProvider::showVuzuvuDialogWindow(
            tessel::formatText(localized("fc_low_level_for_upgrade"), *gain, meta().requiredLevel()));
    else
        BuildingBase::executeSmartActionInner({});
}

}  // namespace wrenholt
