/*
 * Derives its state from an event each time it is asked, instead of storing one. While the event
 * is active the object shows a countdown; once it is inactive, a tap sends PICK, and
 * processLocalPick gives the rewards and removes the object. No tick of its own drives this, so
 * the display depends on the event manager telling of changes.
 */
#include "objects/decor/time_limited_object_base.h"

#include "core/commands/command.h"
#include "core/data/date.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/reward_manager.h"
#include "objects/decor/decor_object_base.h"
#include "objects/decor/decor_tooltips.h"
#include "objects/model/object_commands.h"
#include "quests/campaigns/task_event_manager.h"
#include "tessel/base/clock.h"
#include "tessel/data/format.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// The subscription is what refreshes the icons when the event changes, as state() changes without
// a call to this object. GameContext::eventManager must therefore exist before the first such
// object is made.
TimeLimitedObjectBase::TimeLimitedObjectBase(const ItemMeta& meta) : BuildingBase(meta) {
    GameContext::eventManager->taskEventBaseUpdated.add(this, &TimeLimitedObjectBase::updateUI);
}

// Not kept: an answer of the server may replace the events.
const TaskEventBase* TimeLimitedObjectBase::activeOnEvent() const {
    const std::string name = meta().activeOnEvent();
    return name.empty() ? nullptr : TaskEventManager::instance().getEventByName(name);
}

int TimeLimitedObjectBase::state() const {
    const TaskEventBase* event = activeOnEvent();
    // Only an event that is found and inactive gives the reward. A name that finds no event counts
    // as waiting, so missing event data can't release it early.
    return event && !event->isActive() ? STATE_REWARD : STATE_WAIT;
}

int64_t TimeLimitedObjectBase::getFinishStatusTime() const {
    const TaskEventBase* event = activeOnEvent();
    // This can fall below 0 when tickTime has passed.
    return event ? event->tickTime() - tessel::Clock::instance().utc() : 0;
}

void TimeLimitedObjectBase::loadObjectInfo(const XmlElement& element) {
    BuildingBase::loadObjectInfo(element);
    updateAll();
}

void TimeLimitedObjectBase::executeSmartActionInner(const ParametersCollection&) {
    // The reward goes first, so neither a required task nor unfinished building keeps the player
    // from it. The dialog is what remains when there is nothing to take, do or build.
    if (hasReward()) return sendCommand(Command::PICK, *this);
    if (tellOfRequiredTask()) return;
    if (canBuild()) return openBuildWindow();
    WindowProvider::showVuzuvuDialogWindow(localized(meta().waitRewardTextKey()));
}

void TimeLimitedObjectBase::processLocalPick(GameAction& action) {
    // The state is checked again here, since a command may arrive without going through the tap.
    if (!hasReward()) return refuseToBePicked(*this, action);
    // STATE_REWARD is passed outright, so the drop is that of the second state. The object is
    // removed only after its rewards are in the action.
    RewardManager::instance().processActionRewards(&meta(), defaultDropRootByState(), Command::PICK, action,
                                                   STATE_REWARD);
    removeSelf(action);
}

// ---- What it tells ----

void TimeLimitedObjectBase::updateUI() {
    // getTooltipIconsDescriptor repeats this condition, and the two have to stay alike, or icons
    // would be asked for that don't exist.
    showIconsWhile(hasReward() || meta().dontHideTooltip(), *this);
    ObjectBase::updateUI();
}

ObjectBasePopupDescriptor TimeLimitedObjectBase::getPopupDescriptor() const {
    // The remainder is in milliseconds and the formatter gets seconds: 90,000 becomes 90.
    const std::string timeLeft = Date::getFormattedTimeTickString(getFinishStatusTime() / 1000);
    const std::string stateLine = hasReward()
                                      ? localized(meta().waitTextKey())
                                      : tessel::formatText(localized(meta().prepareTextKey()), timeLeft);
    // The building step takes a line of its own only until the building is finished.
    const std::string step = isBuildFinished() ? "" : getBuildingStepString() + "\n";
    return {description(), descriptionText() + "\n" + step + stateLine};
}

std::optional<ObjectBaseTooltipIconsDescriptor> TimeLimitedObjectBase::getTooltipIconsDescriptor() {
    if (!isOnOwnEstate() || !(hasReward() || meta().dontHideTooltip())) return {};
    return iconOver(*this, itemNamed(meta().pickTooltip()));
}

std::optional<CharacterAnimations> TimeLimitedObjectBase::getAvatarAnimation(const GameAction& action) const {
    return hasReward() ? std::nullopt : BuildingBase::getAvatarAnimation(action);
}

float TimeLimitedObjectBase::getAvatarTimeForAction(const GameAction& action) const {
    // With a reward ready, every command takes the avatar no time, which fits getAvatarAnimation
    // giving him nothing to play.
    if (hasReward()) return 0;
    return action.name() == Command::PICK ? 2 : BuildingBase::getAvatarTimeForAction(action);
}

}  // namespace wrenholt
