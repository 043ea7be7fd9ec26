/*
 * Alternates between crafting a present and holding it until it is taken, while a separate end
 * date limits its whole life. doTick moves it from STATE_CRAFT to STATE_REWARD, and
 * processLocalPick gives the present and either starts the next round or ends the object. The end
 * date is set on creation, kept as a date in memory and saved as the time that is left.
 */
#include "objects/decor/present_factory.h"

#include "core/time/time_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "minigames/hidden_decor/hidden_decor_game_manager.h"
#include "objects/decor/decor_object_base.h"
#include "objects/decor/decor_tooltips.h"
#include "objects/model/object_commands.h"
#include "tessel/base/clock.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

int64_t PresentFactory::getFinishLifeTime() const {
    // Without a date this gives 0, which processLocalPick takes as over. It goes below 0 once the
    // date has passed.
    return lifeTimeDate_ ? *lifeTimeDate_ - tessel::Clock::instance().utc() : 0;
}

void PresentFactory::loadObjectInfo(const XmlElement& element) {
    // The stored value is a remainder, so it is added to the present time to make a date again. If
    // it is missing, lifeTimeDate_ stays as it was.
    if (int64_t left = 0; element.read("life_time_value", left))
        lifeTimeDate_ = tessel::Clock::instance().utc() + TimeManager::instance().leftOf(left);
    BuildingBase::loadObjectInfo(element);
}

// Also how long it has been over: the server may yet hear of a present that was taken before that.
void PresentFactory::saveObjectInfo(XmlElement& element) const {
    BuildingBase::saveObjectInfo(element);
    if (lifeTimeDate_) element.setAttribute("life_time_value", getFinishLifeTime());
}

void PresentFactory::processCreateSelf(GameAction& action, std::optional<int> defaultState) {
    BuildingBase::processCreateSelf(action, defaultState);
    // The int64_t keeps the product from overflowing: 25 days are 2,160,000,000 ms, more than a
    // 32-bit int can hold.
    lifeTimeDate_ = tessel::Clock::instance().utc() + meta().timeLife() * int64_t{86'400'000};
}

bool PresentFactory::doTick(GameAction&) {
    // A tick in any other state changes nothing and is reported as not handled.
    if (!isPreparingPresent()) return false;
    // The finished present waits without a timer until it is picked.
    updateTick(0);
    setState(STATE_REWARD);
    return true;
}

void PresentFactory::processLocalPick(GameAction& action) {
    if (!isReadyToGivePresent()) return action.skip();
    // Drawn before any change of state, because the drop root is that of the current state.
    RewardManager::instance().processActionRewards(defaultDropRootByState(), "collect", action);
    // Looked at after the rewards are given. If life ends at noon and a present that was ready at
    // 11 is taken at 13, the player still gets it, and then the object goes. The timer, the count
    // and the event below are for a factory that goes on.
    if (getFinishLifeTime() <= 0) return replaceSelfOrRemove(action);
    updateTick(timeForState(STATE_CRAFT));
    setState(STATE_CRAFT);
    extraIntData_++;  // the presents that it has given
    action.events.push_back({"collect_present_factory", itemName()});
}

void PresentFactory::executeSmartAction(const ParametersCollection&) {
    // The window takes precedence, so with this flag a tap sends no PICK even when a present is
    // ready.
    if (meta().needShowDecorDescriptionWindow())
        WindowProvider::showWindow(Windows::DecorDescriptionWindow, {{"decorItem", this}});
    else if (isReadyToGivePresent())
        sendCommand(Command::PICK, *this);
}

void PresentFactory::executeTooltipAction(const TooltipItemInfo&) {
    if (isReadyToGivePresent()) executeSmartAction();
}

// ---- How it is seen, and what it tells ----

const ItemMeta* PresentFactory::present() const {
    // Asks for STATE_REWARD by name, so the present is known while it is still being crafted and
    // timeUntil can show its icon.
    return GameShopUtils::getSingleReward(meta(), "collect", STATE_REWARD);
}

std::string PresentFactory::model3dPath() const {
    const std::string folder = meta().modelPath();
    return BuildingBase::model3dPath() + (folder.empty() ? "present_factory" : folder) + "/" + model3dName() +
           "/";
}

void PresentFactory::updateUI() {
    showIconsWhile(isReadyToGivePresent(), *this);
    ObjectBase::updateUI();
}

std::string PresentFactory::actionCursor() const {
    // The order matters: the base decides until a present is ready, then a collectProduct goes
    // before the kind of present. orNone is there because present() may find nothing.
    if (!isReadyToGivePresent()) return BuildingBase::actionCursor();
    if (!meta().collectProduct().empty()) return "christmas_present";
    return ItemMeta::orNone(present()).itemName == "gold" ? "gold" : "gold_key";
}

float PresentFactory::getAvatarTimeForAction(const GameAction& action) const {
    return action.name() == Command::PICK ? 1.8f : BuildingBase::getAvatarTimeForAction(action);
}

std::optional<ObjectBaseTooltipIconsDescriptor> PresentFactory::getTooltipIconsDescriptor() {
    // The null item makes iconOver return no icon at all.
    return iconOver(*this, isOnOwnEstate() && isReadyToGivePresent() ? present() : nullptr);
}

ObjectBaseTooltipType PresentFactory::clickTooltipType() const {
    // This and getClickTooltipDescriptor cover the same cases: both states at home, and any state
    // elsewhere.
    const bool tellsItself =
        !meta().needShowDecorDescriptionWindow() && (isPreparingPresent() || isReadyToGivePresent());
    return tellsItself || !isOnOwnEstate() ? ObjectBaseTooltipType::ClickTooltip
                                           : ObjectBaseTooltipType::None;
}

std::optional<ObjectBaseClickTooltipDescriptor> PresentFactory::getClickTooltipDescriptor() {
    if (!isOnOwnEstate()) return HiddenDecorGameManager::instance().getDecorClickTooltipDescriptor(*this);
    if (isPreparingPresent()) return timeUntil(*this, present());
    if (!isReadyToGivePresent()) return {};
    return toolThatTaps(meta().collectProduct().empty() ? "gold" : "christmas_present", 0);
}

}  // namespace wrenholt
