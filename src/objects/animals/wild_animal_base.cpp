/*
 * Lets the player catch an animal with one tap. The tap, direct or through the tooltip, just sends
 * the pick command; processLocalPick() then pays the rewards and takes the animal out of the
 * world.
 */
#include "objects/animals/wild_animal_base.h"

#include "core/commands/command.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/timer_helper.h"
#include "display/world/world.h"
#include "economy/rewards/reward_manager.h"
#include "objects/model/object_commands.h"
#include "tessel/data/format.h"
#include "ui/controls/predefined_action_cursors.h"

namespace wrenholt {

void WildAnimalBase::executeSmartAction(const ParametersCollection&) {
    sendCommand(Command::PICK, *this);
}

// Whoever can't pay for the catch may try again. It stays for a second only where somebody sees it.
void WildAnimalBase::processLocalPick(GameAction& action) {
    // A pick that comes when removal is already under way stops before the rewards, so it pays
    // nothing.
    if (delayDestroyed()) return action.skip();
    RewardManager::instance().processActionRewards(&meta(), defaultDropRootByState(), action.name(), action,
                                                   state());
    // Comes after the rewards: marked any earlier, an animal whose catch failed couldn't be tried
    // again.
    prepareToDestroy();
    const auto vanish = [this] { GameContext::world->removeObject(*this); };
    if (!view) return vanish();
    // Something else may remove the animal within that second; the callback then does nothing.
    TimerHelper::setTimeout(whileAlive(this, vanish), 1);
}

std::string WildAnimalBase::actionCursor() const {
    return PredefinedActionCursors::BUCKET;
}

ObjectBasePopupDescriptor WildAnimalBase::getPopupDescriptor() const {
    return {description(), tessel::formatText(localized("clickFor"), localized("do_catch"))};
}

std::optional<ObjectBaseClickTooltipDescriptor> WildAnimalBase::getClickTooltipDescriptor() {
    // Captures nothing, as the tooltip hands over the animal to act on.
    const ObjectBaseClickTooltipItemInfo bucket{{.showLabel = false, .iconCursorName = actionCursor()},
                                                [](ObjectBase& animal) { animal.executeSmartAction(); }};
    return ObjectBaseClickTooltipDescriptor{{bucket}};
}

}  // namespace wrenholt
