/*
 * Takes a bed from empty to growing to ripe and back to empty, and from dirty to empty by digging.
 * One pick command serves all of these: processLocalPick() chooses by state, and only sowing
 * carries a "plantID". The crop lives in extraIntData_ as an item id, through which plant() finds
 * prices, growing time and yield. Each step therefore has to set or clear that id at the right
 * moment. Time running out and both ways of speeding up end in doTick().
 */
#include "objects/farm/garden_bed_base.h"

#include "core/config/dynamic_config.h"
#include "core/data/xml_element.h"
#include "core/startup/game_context.h"
#include "display/effects/visual_effect_manager.h"
#include "display/world/world_objects_manager.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/enough_resource_info_helper.h"
#include "economy/shop/game_shop_utils.h"
#include "guidance/notifications/notify_manager.h"
#include "objects/model/object_commands.h"

namespace wrenholt {
namespace {

tessel::Json dropOf(const ItemMeta& crop, int state) {
    return crop.objectStates[state]["drop"];
}

}  // namespace

// An id of 0, as harvest() leaves it, stands for no crop.
const ItemMeta& GardenBedBase::plant() const {
    return ItemMeta::orNone(GameContext::dynamicConfig->getItemMetaById(extraIntData_));
}

const ItemMeta& GardenBedBase::plantProduct() const {
    // The reward for picking the ripe crop comes first; the shop product is used when that reward
    // holds no product.
    const auto yield = GameShopUtils::getResourceRequirements(plant(), Command::PICK, STATE_PLANT_COMPLETED);
    if (const RewardItem* product = yield.getFirstProductReward()) return *product->meta;
    return ItemMeta::orNone(GameContext::dynamicConfig->getItemMetaByName(plant().shopProduct));
}

// ---- What the player asks for ----

void GardenBedBase::seedPlant(const ItemMeta& seed) {
    if (isWait() && takesSeed(seed)) sendCommand(Command::PICK, *this, {{"plantID", seed.id}});
}

void GardenBedBase::executeSmartAction(const ParametersCollection&) {
    // An empty bed only opens the choice of seeds. The command follows from seedPlant(), since a
    // pick without a seed would be skipped here.
    if (isWait()) EnoughResourceInfoHelper::showShopFarmCropsWindow();
    if (isCOMPLETED() || isDirty()) sendCommand(Command::PICK, *this);
}

// ---- What commands do ----

// A crop without a deadline would grow for ever.
void GardenBedBase::loadObjectInfo(const XmlElement& element) {
    ObjectBase::loadObjectInfo(element);
    if (isGROW() && timerForNextTick.isUndefined()) updateTick(1);
}

void GardenBedBase::processLocalPick(GameAction& action) {
    const bool bringsSeed = action.urlVars.hasItem("plantID");
    // An empty bed needs a seed and any other must not get one, so a late sowing command can't
    // harvest what already grows.
    if (bringsSeed != isWait() || !timerForNextTick.isUndefined()) return action.skip();
    if (isWait())
        sow(action);
    else if (isCOMPLETED())
        harvest(action);
    else if (isDirty())
        dig(action);
}

// Costs are asked for first, so that whoever can't pay changes nothing.
void GardenBedBase::sow(GameAction& action) {
    const ItemMeta* seed = GameContext::dynamicConfig->getItemMetaById(action.urlVars.get("plantID", 0));
    // Checked again although seedPlant() did so, as the id comes from the command. takesSeed() is
    // virtual, and water beds accept other seeds.
    if (!seed || !takesSeed(*seed)) return action.skip();
    const tessel::Json drop = dropOf(*seed, STATE_PLANT_GROW);
    RewardManager::instance().processActionRewards(seed, drop, Command::PICK, action);
    RewardManager::instance().processActionRewards(nullptr, drop, Command::CREATE, action);

    // Before setState(), since the sowing sound belongs to the empty state.
    playSoundOf(action);
    // Must come before growthTime(), which reads the crop through this id. A growing time of 0
    // still becomes a deadline of 1.
    extraIntData_ = seed->id;
    updateTick(std::max<int64_t>(growthTime(), 1));
    setState(STATE_GROW);
    dropCostsOnScreen(action.rewards);
    NotifyManager::instance().announceFirst(*seed);
    WorldObjectsManager::instance().onPlaceItemOnField(*seed);
}

void GardenBedBase::harvest(GameAction& action) {
    // The yield is looked up through plant(), so the id may be cleared only afterwards.
    RewardManager::instance().processActionRewards(&plant(), dropOf(plant(), STATE_PLANT_COMPLETED),
                                                   action.name(), action, STATE_PLANT_COMPLETED);
    playSoundOf(action);
    if (view) VisualEffectManager::instance().removeAllEffectsFromObject(*this);
    extraIntData_ = 0;
    setState(STATE_WAIT);
}

// Here the costs and rewards are those of the bed's own item and state, as a dirty bed has no crop
// to ask.
void GardenBedBase::dig(GameAction& action) {
    RewardManager::instance().processActionRewards(&meta(), defaultDropRootByState(), action.name(), action,
                                                   state());
    setState(STATE_WAIT);
}

void GardenBedBase::processLocalSpeedUpByPremium(GameAction& action) {
    if (!isGROW() || !GameShopUtils::hasPrice(plant(), action.name())) return action.skip();
    speedUp(action);
}

void GardenBedBase::processLocalSpeedUpBySpeedMixture(GameAction& action) {
    // The price is the crop's, not the bed's. The stock comes last, so that its message appears
    // only for a crop that can be sped up.
    if (!isGROW() || !GameShopUtils::hasPrice(plant(), action.name()) ||
        !GameShopUtils::isEnoughToBuy(plant(), action.name(), ShowMessage::yes))
        return action.skip();
    speedUp(action);
}

void GardenBedBase::speedUp(GameAction& action) {
    RewardManager::instance().processActionRewardsWithDefaultRoot(plant(), action.name(), action);
    dropCostsOnScreen(action.rewards);
    doTick(action);
}

bool GardenBedBase::doTick(GameAction&) {
    // Stops the timer for the looks in between, which are of no use once the crop is ripe.
    supportTick_.reset();
    updateTick(0);
    if (isGROW()) setState(STATE_COMPLETED);
    return true;
}

}  // namespace wrenholt
