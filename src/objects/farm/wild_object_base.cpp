/*
 * Carries a strike at wild growth from the click to its drops, in two stages that share the count
 * of strikes made. The asking stage, entered by a click or a pet, turns away what cannot be done
 * now and puts one command into the queue. The processing stage runs when that command's turn
 * comes and checks again, since energy, warmth and strikes left may have changed meanwhile. It
 * draws the drops, then calls strike(), which raises the count and, once none is left, removes or
 * replaces the object. A growing object takes no strikes until doTick() makes it ready.
 */
#include "objects/farm/wild_object_base.h"

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/data/string_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/timer_helper.h"
#include "display/effects/visual_effect_manager.h"
#include "display/effects/visual_effects.h"
#include "display/world/world_3d.h"
#include "economy/rewards/energy_manager.h"
#include "economy/rewards/reward_manager.h"
#include "economy/rewards/warm_manager.h"
#include "economy/shop/enough_resource_info_helper.h"
#include "economy/shop/game_shop_utils.h"
#include "guidance/dialogs/characters_helper.h"
#include "objects/animals/pet_animal_base.h"
#include "objects/helpers/factory_helper_base.h"
#include "objects/model/object_commands.h"
#include "objects/selection/game_object_ui.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows.h"

namespace wrenholt {
namespace {

// How often each drop is due for so many strikes. What makes no combination is plain, and so are all strikes
// at what has nothing special for one.
tessel::OrderedMap<std::string, int> splitPickOnDropRoots(int strikes, const tessel::Json& known) {
    // Takes the combinations in the order of the settings, each from what the ones before it left
    // over. With sizes 5 and 3 in that order, 9 strikes give one of 5, one of 3 and one plain
    // strike; with 3 listed first they would give three of 3 and nothing else.
    tessel::OrderedMap<std::string, int> drops;
    const tessel::Json settings = GameContext::dynamicConfig->ComboSettings();
    for (const tessel::Json& combination : settings["allowed_combinations"]) {
        const int size = combination.asInt();
        const std::string drop = settings["pick"][std::to_string(size)].asText();
        // A size below 1 must be turned away before the division and the remainder below. At home
        // no combination passes, so all strikes stay plain.
        if (LocationManager::instance().inHomeLocation() || size < 1 || size > strikes || !known.has(drop))
            continue;
        // Added, not set, because two sizes may name the same drop.
        drops[drop] += strikes / size;
        strikes %= size;
    }
    if (strikes > 0) drops[std::string(Command::PICK)] += strikes;
    return drops;
}

}  // namespace

// Sums strikes, not commands, as one command may hold several. Those that a pet was sent for are
// not counted, so its order can overlap with the player's; the processing cuts off what is too
// much.
int WildObjectBase::chopsInQueue() const {
    int chops = 0;
    for (const GameAction* pick :
         GameActionProcessor::actionsQueue().getCommandsWithObject(this, Command::PICK))
        chops += pick->urlVars.get("chops", 0);
    return chops;
}

const ItemMeta* WildObjectBase::rewardMeta() const {
    return itemNamed(meta().rewardItem);
}

// ---- Helper factories ----

std::vector<const ItemMeta*> WildObjectBase::canBeRemovedByFactories() const {
    // Names without an item are left out, so callers get no null pointers.
    std::vector<const ItemMeta*> factories;
    for (const std::string& name : StringHelper::splitList(meta().canBeRemovedBy()["factories"].asText()))
        if (const ItemMeta* factory = itemNamed(name)) factories.push_back(factory);
    return factories;
}

bool WildObjectBase::canBeRemovedByFactory(const ItemMeta& factoryMeta) const {
    return std::ranges::count(canBeRemovedByFactories(), factoryMeta.itemName, &ItemMeta::itemName) > 0;
}

// The strike reward stands in only if the item has no helper settings at all. If it has them but
// their reward names no item, the result is null and the helper's strike yields nothing.
const ItemMeta* WildObjectBase::removeByFactoryReward() const {
    const tessel::Json helpers = meta().canBeRemovedBy();
    return helpers.exists() ? itemNamed(helpers["reward"].asText()) : rewardMeta();
}

// The link is kept on the helper's side alone, as the id of its target, so every helper has to be
// asked. An object that is already fading is found by none, because removingObject() passes it
// over.
ObjectBase* WildObjectBase::isBeingRemovedByFactory() const {
    for (const int id : FactoryHelperBase::OBJECTS_IDS()) {
        auto* helper = dynamic_cast<FactoryHelperBase*>(GameContext::world->objects.getById(id));
        if (helper && helper->removingObject() == this) return helper;
    }
    return nullptr;
}

// Looks the helper up anew, since it may have finished between the dialog and this call; then no
// window opens.
void WildObjectBase::openRelatedFactoryWindow() const {
    if (ObjectBase* helper = isBeingRemovedByFactory())
        WindowProvider::showWindow(Windows::FactoryHelperWindow, {{"target", helper}});
}

void WildObjectBase::tellOfHelper(const ObjectBase& helper) {
    // Runs when the dialog calls back: the camera jumps to the object at once, and the helper's
    // window follows 0.7 seconds later.
    const auto showHelper = whileAlive(this, [this] {
        GameContext::world3D->camera.centerCameraOnObject(
            *this, {.seconds = 0, .whenDrag = CameraDragStrategy::IgnoreDrag});
        TimerHelper::setTimeout(whileAlive(this, [this] { openRelatedFactoryWindow(); }), 0.7f);
    });
    WindowProvider::showVuzuvuDialogWindow(
        tessel::formatText(localized("isBeingRemovedByFactory"), helper.description()), showHelper);
}

// ---- What the player asks for ----

void WildObjectBase::executeSmartAction(const ParametersCollection& parameters) {
    // The order decides what the player is told: missing warmth comes first, and a helper at work
    // is named before any strike is considered.
    if (!WarmManager::instance().allowedByWarm()) return EnoughResourceInfoHelper::showWarmWindow();
    if (isGROW()) return;
    if (const ObjectBase* helper = isBeingRemovedByFactory()) return tellOfHelper(*helper);
    const std::shared_ptr<ObjectBase> life = shared_from_this();  // a pet's strikes may be its last
    // With 5 strikes left and 5 in the queue nothing more is sent, but the icons below are still
    // refreshed.
    if (isReady() && hasChopsToRemove()) askForStrikes(parameters);
    if (!destroyed() && objectUI()) objectUI()->refreshIconsTooltip();
}

// Away from home the new command stands for those that wait, too, so that they can make a combination.
void WildObjectBase::askForStrikes(const ParametersCollection& parameters) {
    const bool isAll = parameters.contains("force_all");
    const bool isPet = parameters.contains("pet");
    int strikes = 0;
    if (LocationManager::instance().inHomeLocation()) {
        // By the time that a pet arrives, the pointer may be anywhere.
        if (const auto* seen = GameContext::world3D)
            VisualEffectManager::instance().playEffectAtPosition(
                VisualEffects::LEAFS_KICK,
                isPet ? view->getWorldPosition() : seen->controller.picking.picked().point);
        // At home the waiting commands stay, so "all" asks only for the rest: with 5 left and 2
        // waiting it sends 3.
        strikes = isAll ? chopsLeft() - chopsInQueue() : 1;
    } else {
        // The waiting strikes must be counted before the queue is emptied below, or they would be
        // lost. A combination of 3 with 2 waiting becomes one command of 5. "All" needs no such
        // sum, because it replaces the waiting ones anyway.
        strikes = isAll ? chopsLeft()
                        : tessel::Json(LocationManager::instance().currentCombo()).asInt() + chopsInQueue();
        GameActionProcessor::actionsQueue().removeCommandsForObject(this, ActionsQueue::StopAnimation::no);
    }
    // The sum may exceed what is left: 3 and 4 waiting make 7, but with 6 left the command carries
    // 6.
    URLVariables variables{{"icd", typeId()}, {"chops", std::min(strikes, chopsLeft())}};
    if (isPet) variables.set("pet", parameters.get("pet", 0));
    sendCommand(isPet ? Command::PET_PICK : Command::PICK, *this, std::move(variables));
}

// Goes through the same virtual entry as a click, so warmth, a helper at work and a beech tree's
// task hold for pets too. Asks for all that is left; the pet's energy limits it only when the
// command is processed.
void WildObjectBase::petPick(const PetAnimalBase& pet) {
    if (pet.petEnergy() > 0 && !destroyed() && !couldRemove())
        executeSmartAction({{"force_all", true}, {"pet", pet.objectDBID()}});
}

bool WildObjectBase::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    if (actionName != Command::PICK && actionName != Command::PET_PICK)
        return ObjectBase::objectActionStatus(queue, actionName);
    // Lets several commands of one kind wait for the same object, but no more than it has strikes
    // left. Commands are counted here, whatever number of strikes each carries.
    return queue.getQuantityCmdCountWithObject(this, actionName) < chopsLeft();
}

// A task number below 1 means that none is required. A completed task counts as begun, so the tree
// stays open afterwards.
bool WildObjectBeechTree::hasItsTaskBegun() const {
    const int task = meta().requiredTask();
    const TaskManager& tasks = TaskManager::instance();
    return task < 1 || tasks.isTaskActive(task) || tasks.isTaskCompleted(task);
}

// Only the asking is explained to the player; mayBeStruck() applies the same condition when a
// command is processed, and skips it without a word.
void WildObjectBeechTree::executeSmartAction(const ParametersCollection& parameters) {
    if (hasItsTaskBegun()) return WildObjectBase::executeSmartAction(parameters);
    WindowProvider::showCharacterDialogWindow(CharactersHelper::ARCHEOLOGIST_ID,
                                              localized("beechTreeCantPickMsg"));
}

// ---- What commands do ----

// Without a deadline it would grow for ever, whether it was read or has just spread here.
void WildObjectBase::onFinishLoadObjectInfo() {
    // Zero would mean no deadline, so the shortest one is set and the growth ends almost at once.
    if (isGROW() && timerForNextTick.isUndefined()) updateTick(1);
    updateUI();
}

// The common condition for player and pet at processing time. It also ensures at least one strike
// is left, on which the clamp in processLocalPick() relies.
bool WildObjectBase::mayBeStruck() const {
    return isReady() && !couldRemove() && WarmManager::instance().allowedByWarm();
}

// Without energy it is still one strike, so that the player is told what he lacks.
void WildObjectBase::processLocalPick(GameAction& action) {
    if (!mayBeStruck()) return action.skip();
    const int64_t affordable =
        std::min(action.urlVars.get<int64_t>("chops", 0), EnergyManager::instance().energy());
    // Asked for 5 with energy for 3 and 4 left, this gives 3; with no energy it gives 1. The
    // limits are applied in 64 bits, before the value is narrowed.
    const int strikes = static_cast<int>(std::clamp<int64_t>(affordable, 1, chopsLeft()));
    // Drops are drawn before strike(), which may remove the object or put another in its place.
    for (const auto& [dropAction, count] : splitPickOnDropRoots(strikes, defaultDropRootByState()))
        addDrops(dropAction, count, action);
    strike(strikes, "do_picks", action);
}

void WildObjectBase::processLocalPetPick(GameAction& action) {
    auto* pet =
        dynamic_cast<PetAnimalBase*>(GameContext::world->objects.getById(action.urlVars.get("pet", 0)));
    // Unlike the player, a pet gets no strike for free: asked for 5 with energy 2 and 4 left it
    // makes 2, and with energy 0 the command is skipped. A missing pet gives 0 too, which ends the
    // check below before the null pointer is used.
    const int strikes = pet ? std::min({action.urlVars.get("chops", 0), pet->petEnergy(), chopsLeft()}) : 0;
    if (!mayBeStruck() || strikes < 1 || pet->inProcessRemoving) return action.skip();
    addDrops(Command::PET_PICK, strikes, action);
    pet->setPetEnergy(pet->petEnergy() - strikes);
    strike(strikes, "do_pet_pick", action);
}

// Each is drawn by itself.
void WildObjectBase::addDrops(std::string_view dropAction, int count, GameAction& action) const {
    // Quantity stays 1 because the repetition is done by the loop; three strikes are three
    // separate draws, not one draw times three.
    action.urlVars.set("quantity", 1);
    for (int done = 0; done < count; done++)
        RewardManager::instance().processActionRewards(&meta(), defaultDropRootByState(), dropAction, action);
}

// Expects a count already cut to what is left, as both callers do, and writes it back into the
// action in place of the number asked for.
void WildObjectBase::strike(int strikes, std::string_view event, GameAction& action) {
    playObjectEffect(VisualEffectNames::PICK);
    action.urlVars.set("chops", strikes);
    extraIntData_ += strikes;
    action.events.push_back({std::string(event), itemName(), 0, strikes});
    // With the fast removal setting on, the first processed command clears the object, however
    // many strikes it still needs.
    if (!couldRemove() && !GameContext::dynamicConfig->fastWildObjectRemove()) return;
    if (!meta().produceBuild.empty()) playObjectEffect(VisualEffectNames::REMOVE);  // else the removal does
    replaceSelfOrRemove(action);
    addDrops("remove_on_pick", 1, action);
}

// Ends the growth, whether its time has run out or was bought off by speedUp().
bool WildObjectBase::doTick(GameAction&) {
    updateTick(0);
    setState(STATE_READY);
    GameContext::world->updateLayers(*this);
    return true;
}

void WildObjectBase::processLocalSpeedUpByPremium(GameAction& action) {
    if (!isGROW() || !GameShopUtils::hasPrice(meta(), action.name())) return action.skip();
    speedUp(action);
}

// Also checks that the player can pay, and lets him be told if he cannot.
void WildObjectBase::processLocalSpeedUpBySpeedMixture(GameAction& action) {
    if (!isGROW() || !GameShopUtils::hasPrice(meta(), action.name()) ||
        !GameShopUtils::isEnoughToBuy(meta(), action.name(), ShowMessage::yes, 0))
        return action.skip();
    speedUp(action);
}

// The rewards must be processed first, since the costs shown on screen are read from them.
void WildObjectBase::speedUp(GameAction& action) {
    RewardManager::instance().processActionRewardsWithDefaultRoot(meta(), action.name(), action);
    dropCostsOnScreen(action.rewards, {"gold", "product_speed_mixture"});
    doTick(action);
}

}  // namespace wrenholt
