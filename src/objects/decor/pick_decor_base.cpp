/*
 * Runs a decoration round a loop of two states. A tap while it waits sends PICK; processLocalPick
 * draws the rewards and setNewState starts the timer of the preparing state. When that runs out,
 * doTick clears it and setNewState leads back to waiting. The state and timerForNextTick must
 * change together, because a pick is judged by the timer while the tooltips go by the state.
 */
#include "objects/decor/pick_decor_base.h"

#include "core/data/date.h"
#include "core/startup/shortcuts.h"
#include "display/effects/visual_effects.h"
#include "economy/rewards/reward_manager.h"
#include "minigames/hidden_decor/hidden_decor_game_manager.h"
#include "objects/decor/decor_object_base.h"
#include "objects/decor/decor_tooltips.h"
#include "objects/model/object_commands.h"
#include "objects/selection/game_object_ui.h"
#include "tessel/data/format.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void PickDecorBase::executeSmartAction(const ParametersCollection& parameters) {
    // With this flag a tap does nothing but open the window: no PICK is sent from here and the
    // base isn't called.
    if (meta().needShowDecorDescriptionWindow())
        return WindowProvider::showWindow(Windows::PickDecorDescriptionWindow, {{"decorItem", this}});
    // The base still gets the tap afterwards, whether or not a PICK was sent.
    if (isWaiting()) sendCommand(Command::PICK, *this, {{"icd", typeId()}});
    BuildingBase::executeSmartAction(parameters);
}

// A deadline that has passed still counts until its tick has come.
void PickDecorBase::processLocalPick(GameAction& action) {
    // The timer decides here, not the state. If it was due at 10:00:00 and the tick hasn't been
    // handled at 10:00:02, the pick is still refused.
    if (!timerForNextTick.isUndefined()) return refuseToBePicked(*this, action);
    // The rewards have to be drawn before setNewState, as both the drop root and state() depend on
    // the state that is being left.
    RewardManager::instance().processActionRewards(&meta(), defaultDropRootByState(), action.name(), action,
                                                   state());
    setNewState();
}

bool PickDecorBase::doTick(GameAction&) {
    // setNewState leaves the timer alone on the way back to STATE_WAIT, so it is reset here. A
    // timer left behind would make processLocalPick refuse the next yield.
    updateTick(0);
    setNewState();
    return true;
}

// Switches between the two states, and leaves an object in some other state as it is. Only the way
// into STATE_PREPARING sets a timer, with the length of that state and not of the one just left.
void PickDecorBase::setNewState() {
    if (isPreparing()) return setState(STATE_WAIT);
    if (!isWaiting()) return;
    updateTick(timeForState(STATE_PREPARING));
    setState(STATE_PREPARING);
}

// ---- How it is seen, and what it tells ----

std::string PickDecorBase::model3dPath() const {
    const std::string name = model3dName(), folder = meta().modelPath();
    // Without a model name the base path stands alone. Otherwise a folder and the name's own
    // folder follow, and an empty modelPath gives "decor/" for the first.
    if (name.empty()) return BuildingBase::model3dPath();
    return BuildingBase::model3dPath() + (folder.empty() ? "decor" : folder) + "/" + decorFolderOf(name) +
           "/";
}

void PickDecorBase::addCurrentStateEffects() {
    // Removed first, so that repeated calls don't pile up effects and a change of state ends the
    // old one.
    removeEffect(VisualEffectNames::WORK);
    if (state() == meta().animationState()) playObjectEffect(VisualEffectNames::WORK);
}

void PickDecorBase::updateUI() {
    showIconsWhile(isWaiting(), *this);
    ObjectBase::updateUI();
}

std::string PickDecorBase::actionCursor() const {
    // "water" is only a fallback: a cursor set in the meta goes first, and so does the base in
    // other states.
    return isWaiting() && meta().pickCursor().empty() ? "water" : BuildingBase::actionCursor();
}

float PickDecorBase::getAvatarTimeForAction(const GameAction& action) const {
    return action.name() == Command::PICK ? 5 : BuildingBase::getAvatarTimeForAction(action);
}

ObjectBasePopupDescriptor PickDecorBase::getPopupDescriptor() const {
    if (isWaiting()) return {description(), localized(meta().waitTextKey())};
    // Outside the two known states there is only the description, since neither text would fit.
    if (!isPreparing()) return {description(), ""};
    const std::string timeLeft = Date::getFormattedTimeTickString(timerForNextTick.evalSecondsToFinish());
    return {description(), tessel::formatText(localized(meta().prepareTextKey()), timeLeft)};
}

std::optional<ObjectBaseTooltipIconsDescriptor> PickDecorBase::getTooltipIconsDescriptor() {
    // Matches updateUI, which shows the icons only while the object waits.
    if (!isOnOwnEstate() || !isWaiting()) return {};
    return iconOver(*this, itemNamed(meta().pickTooltip()), ObjectBaseIconsTooltipType::Notification);
}

ObjectBaseTooltipType PickDecorBase::clickTooltipType() const {
    // On the player's own estate only the countdown has a tooltip, and not even that when a tap
    // opens the window. On other estates there is one in every state.
    const bool hasTooltip = !isOnOwnEstate() || (isPreparing() && !meta().needShowDecorDescriptionWindow());
    return hasTooltip ? ObjectBaseTooltipType::ClickTooltip : ObjectBaseTooltipType::None;
}

std::optional<ObjectBaseClickTooltipDescriptor> PickDecorBase::getClickTooltipDescriptor() {
    if (!isOnOwnEstate()) return HiddenDecorGameManager::instance().getDecorClickTooltipDescriptor(*this);
    if (!isPreparing()) return {};
    return timeUntil(*this, itemNamed(meta().pickTooltip()));
}

}  // namespace wrenholt
