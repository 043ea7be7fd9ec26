/*
 * Moves a tree through its states: 0 to 1 when the seedling is grown, 1 to 2 by watering, 2 to 3
 * by time, and from 3 back to 1 or, after the last harvest, on to 4. setNewState() takes each of
 * these steps, called by a pick or by doTick(). Speeding up pays first and then runs the same tick
 * early. The harvests made are kept in extraIntData_.
 */
#include "objects/farm/fruit_tree_base.h"

#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "display/effects/visual_effects.h"
#include "display/world/world.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "objects/model/object_commands.h"

namespace wrenholt {

// Asks for the yield of a ripe tree whatever state this one is in, so the fruit can be named while
// it still grows.
const ItemMeta* FruitTreeBase::craftReward() const {
    const auto yield = GameShopUtils::getResourceRequirements(meta(), Command::PICK, STATE_COMPLETE);
    const RewardItem* product = yield.getFirstProductReward();
    return product ? product->meta : nullptr;
}

void FruitTreeBase::executeSmartAction(const ParametersCollection&) {
    if (isReadyForAction()) sendCommand(Command::PICK, *this, {{"icd", typeId()}});
}

// ---- What commands do ----

// Without a deadline it would grow for ever.
void FruitTreeBase::loadObjectInfo(const XmlElement& element) {
    ObjectBase::loadObjectInfo(element);
    if (isGrowing() && timerForNextTick.isUndefined()) updateTick(1);
}

void FruitTreeBase::processCreateSelf(GameAction& action, std::optional<int> defaultState) {
    ObjectBase::processCreateSelf(action, defaultState);
    makeDrop(action);
}

void FruitTreeBase::processLocalPick(GameAction& action) {
    // A running deadline refuses the pick even in a state that is otherwise ready.
    if (!timerForNextTick.isUndefined() || !isReadyForAction()) return action.skip();
    RewardManager::instance().processActionRewards(&meta(), defaultDropRootByState(), action.name(), action,
                                                   state());
    if (isWizened()) {
        playObjectEffect(VisualEffectNames::REMOVE);
        return GameContext::world->removeObject(*this, World::Farewell::fadeOut);
    }
    // The sound depends on the state, so it has to be chosen before setNewState().
    if (GameContext::sound) GameContext::sound->playSoundOnObject(*this, getAvatarSound(action));
    // A harvest is counted before setNewState() compares: with 3 needed, the third makes 3 >= 3
    // and the tree withers.
    if (isWaiting())
        makeDrop(action);
    else
        extraIntData_++;
    setNewState();
}

void FruitTreeBase::setNewState() {
    // Has to precede setState(), as isWaiting() looks at the old state. A duration of 0 becomes 1,
    // because updateTick(0) is how doTick() clears the deadline.
    if (isWaiting()) updateTick(std::max<int64_t>(timeForState(STATE_PROCESSING), 1));
    if (isCompleted())
        setState(harvestsEnough() ? STATE_WIZENED : STATE_WAIT);
    else
        setState(std::max(state(), STATE_PREPARING) + 1);
}

bool FruitTreeBase::doTick(GameAction&) {
    updateTick(0);
    if (isGrowing()) setNewState();
    return true;
}

void FruitTreeBase::processLocalSpeedUpByPremium(GameAction& action) {
    if (!isGrowing() || !GameShopUtils::hasPrice(meta(), action.name(), state())) return action.skip();
    speedUp(action);
}

void FruitTreeBase::processLocalSpeedUpBySpeedMixture(GameAction& action) {
    // The stock is checked last, so the message about missing mixture can't come up for a tree
    // that isn't growing or has no price.
    if (!isGrowing() || !GameShopUtils::hasPrice(meta(), action.name(), state()) ||
        !GameShopUtils::isEnoughToBuy(meta(), action.name(), ShowMessage::yes, state()))
        return action.skip();
    speedUp(action);
}

void FruitTreeBase::speedUp(GameAction& action) {
    // Paid while the tree is still in its growing state; doTick() below moves it on.
    RewardManager::instance().processActionRewards(&meta(), defaultDropRootByState(), action.name(), action);
    makeDrop(action);
    doTick(action);
}

void FruitTreeBase::makeDrop(GameAction& action) {
    const tessel::Json anchor = getDropAnchor();
    dropCostsOnScreen(action.rewards, {"coins", "energy", "gold", "product_speed_mixture"},
                      {anchor["x"].orElse(0.6).asFloat(), anchor["y"].orElse(2.5).asFloat()});
}

}  // namespace wrenholt
