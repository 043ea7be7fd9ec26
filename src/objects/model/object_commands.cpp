/*
 * Ties the names of commands to what they do on the estate. Commands for something new look up the
 * item, check that it may come, and create it. Nearly all others pass through forObject(), which
 * finds the object and hands it to a handler or to one of the ObjectBase methods below. A command
 * that can't be done is skipped with a reason. At the end stand the methods that put such commands
 * into the queue, so what they ask for happens when the queue gets to it.
 */
#include "objects/model/object_commands.h"

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "display/world/world_objects_manager.h"
#include "economy/payments/purchase_steps.h"
#include "economy/rewards/creation_limits.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/game_shop_manager.h"
#include "economy/storage/shed_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "objects/characters/mobile_object_base.h"
#include "objects/model/customize_icon_data.h"
#include "objects/model/i_dependecy_object.h"
#include "objects/model/object_manager.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/analytics/analytics.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows.h"

namespace wrenholt {

std::shared_ptr<ObjectBase> objectOf(const GameAction& action) {
    // "itemID" wins over "item_id"; without both the id is 0.
    const int id = action.urlVars.get("itemID", action.urlVars.get("item_id", 0));
    if (!GameContext::world) return nullptr;
    // Client and server number building places each by itself, and agree only on their items.
    const ItemMeta* item = id < 0 ? itemWithId(action.urlVars.get("typeID", 0)) : nullptr;
    const WorldObjects& objects = GameContext::world->objects;
    // A negative id with the typeID of a building place finds the first object of that type,
    // whatever the number is. With any other type, -5 is looked up as the id -5. For ids from 0 on
    // the typeID isn't read at all.
    ObjectBase* object =
        item && item->buildingPlace ? objects.getFirstByTypeID(item->id) : objects.getById(id);
    // An object that is being removed counts as missing, so a late command for it is skipped.
    return object && !object->inProcessRemoving ? object->shared_from_this() : nullptr;
}

CommandEffect forObject(std::function<void(ObjectBase&, GameAction&)> processLocal) {
    const auto play = [processLocal = std::move(processLocal)](GameAction& action) {
        // Kept, as it may take itself off the estate.
        const std::shared_ptr<ObjectBase> object = objectOf(action);
        // Handlers get a reference, so a missing object has to end here.
        if (!object) return action.skip("there is no such object");
        // Time passes in the fog, too.
        if (!object->isInReach() && action.name() != Command::TICK) return action.skip("it is out of reach");
        processLocal(*object, action);
    };
    // These are the variables that objectOf() reads. They come with the effect, so a command's own
    // list names just what is special to it.
    return {play, {Variable::id("itemID"), Variable::id("item_id"), Variable::id("typeID")}};
}

namespace {

// Takes the state of this moment, so it matters whether it is called before or after the object
// changes.
TaskEvent eventOf(const GameAction& action, const ObjectBase& object) {
    return {action.name(), object.itemName(), object.state()};
}

// ---- Something new ----

// False where the player's tools wouldn't put it down. Then it stays where it is.
bool placeAsIn(const URLVariables& variables, ObjectBase& object) {
    const WorldMap& map = GameContext::world->map;
    // What the command leaves out stays as the object has it.
    const Point place{variables.get("x", object.x()), variables.get("y", object.y())};
    // Returns before anything is changed, so there is nothing to restore yet.
    if (!map.getTileSafe(place)) return false;
    // The object itself is turned, moved and scaled for the trial, because canPlaceObject() is
    // given the object and a quarter turn swaps the sides of its field. If there is no room, the
    // saved state brings back its rotation and scale along with its place.
    object.savePositionState();
    object.setRotation(variables.get("rotation", object.rotation()));
    object.setPosition(place.x, place.y, variables.get("z", object.z()));
    object.setScale(variables.get("scale", object.scale()));
    // Who walks goes to where nothing is put down.
    const bool hasWalked = object.isInWorld && dynamic_cast<const MobileObjectBase*>(&object);
    const bool isFree = hasWalked || map.canPlaceObject(object, place.x, place.y);
    if (!isFree) object.restorePositionState();
    return isFree;
}

// The player has found a place for it already. The server makes it there out of the command.
std::shared_ptr<ObjectBase> newObject(const GameAction& action, const ItemMeta& meta) {
    // The cast gives null when the command has no target, too, and then a new object is made from
    // the variables.
    if (auto* ghost = dynamic_cast<ObjectBase*>(action.target())) return ghost->shared_from_this();
    const std::shared_ptr<ObjectBase> object = ObjectManager::createNewObjectBase(meta);
    // Null means either that no object could be made for the item or that it can't stand there;
    // callers skip the command for both.
    return object && placeAsIn(action.urlVars, *object) ? object : nullptr;
}

const ItemMeta* itemOf(const GameAction& action) {
    // Can be null for a name that isn't in the config, so callers check it before use.
    return GameContext::dynamicConfig->getItemMetaByName(action.urlVars["className"]);
}

// Gives what comes with them, too.
void buy(const ItemMeta& item, int64_t quantity, GameAction& action) {
    // Price and gifts stand together in the drop of the first state: costs have negative
    // quantities, gifts positive ones. Both go by the multiplier, so three pieces cost three times
    // as much and bring three times the gifts.
    RewardManager::instance().collectAllRequirements(
        ABTestManager::instance().abtestObjectStatesWrap(item)[0]["drop"], action.name(), action,
        {.producedItem = &item, .multiplier = quantity});
    action.events.push_back({action.name(), item.itemName, 0, quantity});
}

// Only the goal of a running task makes its goods cheaper, whatever a command says.
bool isDiscountOfTask(const ItemMeta& goods, double multiplier) {
    // The multiplier is narrowed to a float before it is compared. 0.7 as a double is not the same
    // number as 0.7 as a float, so without the cast a proper discount would be refused.
    for (const auto& [id, task] : TaskManager::instance().activeTasks())
        for (const TaskGoal& goal : task->goalsTaskData())
            if (task->isActiveTask() && goal.hasBarnType() && goal.itemMeta == &goods &&
                goal.unlockCostMultiplier == static_cast<float>(multiplier))
                return true;
    return false;
}

// All that it has saved, as its window shows, whatever its drop says.
bool giveSavedEnergy(const ItemMeta& bank, GameAction& action) {
    const std::optional<int> saved = savedEnergy(bank);
    // The caller takes this as a refusal and skips the purchase, so the rewards stay untouched
    // here.
    if (!saved) return false;
    const ItemMeta* energy = itemNamed(ResourceNames::ENERGY);
    // Only gains of energy go; costs stay. If the drop says 5 gold to pay and 10 energy to get,
    // and 42 are saved, then 5 gold to pay and 42 energy to get remain.
    std::erase_if(action.rewards,
                  [&](const RewardItem& line) { return line.meta == energy && line.requiredQuantity > 0; });
    action.rewards.push_back(
        {.meta = energy, .requiredQuantity = static_cast<double>(*saved), .producedItem = &bank});
    return true;
}

// What is bought without being placed, as a box. Where each one counts, they come one by one.
void createPseudoItem(const ItemMeta& item, GameAction& action) {
    const double multiplier = action.urlVars.get("premium_multiplier", 1.0);
    // A multiplier of 1, which is also the default, needs no task. Whatever is below has to match
    // a running one.
    if (multiplier < 1 && !isDiscountOfTask(item, multiplier)) return action.skip("no task makes it cheaper");
    // For a limited item the quantity in the command is ignored and one is bought.
    buy(item, GameShopManager::isLimitedByPseudo(item) ? 1 : action.urlVars.get<int64_t>("quantity", 1),
        action);
    // Just the gold to be paid changes, not gold that is given. The result is cut towards zero, in
    // favour of the player: a price of 25 at 0.7 makes 17.5, and he pays 17.
    for (RewardItem& line : action.rewards)
        if (line.meta->itemName == ResourceNames::PREMIUM_CURRENCY && line.requiredQuantity < 0)
            line.requiredQuantity = std::trunc(line.requiredQuantity * multiplier);
    if (item.isEnergyBank() && !giveSavedEnergy(item, action)) return action.skip("it has saved too little");
    // Has to wait until here, as the discount and the saved energy have both changed the rewards
    // since buy() collected them.
    RewardManager::instance().checkCosts(action);
    if (!GameShopManager::instance().processItemOnCreate(item)) return action.skip("he has bought them all");
    // Comes after the last refusal and after giveSavedEnergy() has read the amount. Earlier, a
    // refused purchase would cost the player what he had saved.
    emptyEnergyBank(item);
    if (item.isLootboxForKeys()) action.events.push_back({"buy_lootbox_for_keys", ""});
}

// As a pet with its house.
void settle(ObjectBase& object, int homeType, GameAction& action) {
    ObjectBase* home = GameContext::world->objects.getFirstByTypeID(homeType);
    dynamic_cast<IDependecyObject&>(*home).onDependencyCreate(object.meta());
    // The command carries the id of the home as a number, the object keeps it as text.
    action.urlVars.set("dependency_id", home->objectDBID());
    object.dependencyObjectID = std::to_string(home->objectDBID());
}

// Costs are asked for first, so that whoever can't pay changes nothing.
void createObject(const ItemMeta& item, GameAction& action) {
    // The object isn't on the estate yet, so a refusal further down leaves no trace of it there.
    const std::shared_ptr<ObjectBase> object = newObject(action, item);
    if (!object) return action.skip("there is no such place");
    // 0 stands for an item that needs no home.
    const int homeType = item.dependencyObjectType();
    if (homeType != 0 && !GameShopUtils::getDependencyObjectStatus(item))
        return action.skip("it has no home");
    buy(item, 1, action);
    // This can still refuse after the price was collected, so the home and the estate are changed
    // below it.
    if (!GameShopManager::instance().processItemOnCreate(item)) return action.skip("he has bought them all");
    // The home is told first, so that the object knows where it belongs when it is registered and
    // its listeners are called.
    if (homeType != 0) settle(*object, homeType, action);
    object->processLocalMeCreate(action);
    // Counted after the creation, so the new object is among them.
    Analytics::trackItemCreateToField(
        item.itemName, Command::CREATE,
        WorldObjectsManager::instance().getWorldObjectsCountByTypeId(std::to_string(item.id)));
}

void create(GameAction& action) {
    const ItemMeta* item = itemOf(action);
    // Both create commands end here; the name lets isForSale() tell a purchase from one by video.
    if (!item || !GameShopUtils::isForSale(*item, action.name())) return action.skip("nobody sells it");
    // A pseudo item gets no place on the estate, so its variables for x and y aren't read.
    item->pseudoItem ? createPseudoItem(*item, action) : createObject(*item, action);
}

void receiveFromShed(GameAction& action) {
    const ItemMeta* meta = itemOf(action);
    // All that can refuse stands above receiveItemFromShed(). In another order, a bad place could
    // cost the player the item.
    if (!meta || !ShedManager::instance().hasObjectInShed(*meta)) return action.skip("it isn't in the shed");
    if (isOneTooMany(*meta)) return action.skip("there is no room for more");
    const std::shared_ptr<ObjectBase> object = newObject(action, *meta);
    if (!object) return action.skip("there is no such place");
    action.events.push_back({action.name(), meta->itemName});
    ShedManager::instance().receiveItemFromShed(*meta);
    object->processLocalMeCreate(action);
}

// ---- What is there ----

void play(std::string_view sound, const GameAction& action) {
    // There is no sound on the server, and a command that was skipped makes none.
    if (GameContext::sound && !action.shouldSkipRequest()) GameContext::sound->playSound(sound);
}

void tick(ObjectBase& object, GameAction& action) {
    // A timer without a time means that nothing is to come, so this is asked before whether the
    // time is over.
    const bool isDue = !object.timerForNextTick.isUndefined() && object.timerForNextTick.isEllapsed();
    // doTick() runs only if the object is due, and it can still refuse by returning false.
    if (!isDue || !object.doTick(action)) action.skip("it isn't due");
}

// On the server the price may have just fallen. The player has paid the one that he saw. The last second is
// free.
void speedUpByPremium(ObjectBase& object, GameAction& action) {
    if (!GameShopUtils::isEnoughPremiumCurrency(object.getSpeedUpPremiumCost(), ShowMessage::yes))
        return action.skip("he lacks the gold");
    // The higher number counts. If it costs 3 by now and the command says 5, the quantity is 5; if
    // it costs 5 and the command says 3, it is 5 as well. So a command can't lower the price. It
    // is set before the object handles the action, which carries it.
    action.urlVars.set("quantity",
                       std::max(object.getSpeedUpPremiumQuantity(), action.urlVars.get("quantity", 0)));
    object.processLocalSpeedUpByPremium(action);
    play(Sounds::speedUpWithPremium, action);
}

void speedUpBySpeedMixture(ObjectBase& object, GameAction& action) {
    object.processLocalSpeedUpBySpeedMixture(action);
    // Asked after the object has had its turn, as it may have skipped the action itself. The event
    // therefore names the state that the object has afterwards.
    if (!action.shouldSkipRequest())
        action.events.push_back({"speed_up_process", object.itemName(), object.state()});
    play(Sounds::speedUpWithSeed, action);
}

}  // namespace

void addObjectCommands(GameActions& commands) {
    // A "move" tells it twice.
    const std::vector<Variable> place = {Variable::id("x"),
                                         Variable::id("y"),
                                         Variable::number("z", -1000, 1000),
                                         Variable::id("rotation"),
                                         Variable::number("scale", 0.1, 10),
                                         Variable::unheard("oldx"),
                                         Variable::unheard("oldy"),
                                         Variable::unheard("oldz")};
    const CommandTraits buys{
        .takes = {Variable::text("className"), Variable::count("quantity"), Variable::text("quest_source"),
                  Variable::number("premium_multiplier", -1000, 1000), Variable::unheard("dependency_id")}};
    // Creating doesn't go through forObject(), as there is no object to find yet, so the place
    // variables come with the effect here.
    commands.add(Command::CREATE, buys, {create, place});
    commands.add(Command::CREATE_BY_VIDEO, buys, {create, place});
    commands.add(Command::RECEIVE_ITEM_FROM_SHED, {.takes = {Variable::text("className")}},
                 {receiveFromShed, place});

    // Nothing would ask again for one that is refused while the picture of another one flies.
    commands.add(Command::TICK, {.clearOnStop = false, .canBeFrozen = false}, forObject(tick));
    commands.add(Command::PICK,
                 {.takes = {Variable::id("plantID"), Variable::id("chops"), Variable::unheard("quantity"),
                            Variable::unheard("icd"), Variable::unheard("no_drop")},
                  .canBeFrozen = false},
                 forObject(&ObjectBase::processLocalPick));
    // Here the place stands among the command's own variables, because the effect from forObject()
    // already brings those for the id.
    commands.add(Command::MOVE, {.takes = place}, forObject(&ObjectBase::processLocalMove));
    commands.add(Command::SELL, {.takes = {Variable::unheard("className")}},
                 forObject(&ObjectBase::processLocalSell));
    commands.add(Command::ADD_ITEM_TO_SHED, {.takes = {Variable::unheard("className")}},
                 forObject(&ObjectBase::processLocalAddToShed));
    commands.add(Command::CHANGE_CUSTOMIZE_SKIN, {.takes = {Variable::id("new_skin")}},
                 forObject(&ObjectBase::processLocalChangeCustomizeSkin));
    commands.add(Command::SPEED_UP_BY_PREMIUM_CURRENCY,
                 {.takes = {Variable::number("quantity", 0, 1e6), Variable::id("itemIndex")}},
                 forObject(speedUpByPremium));
    // One handler serves all three. The action that it passes on still has its name, by which they
    // can be told apart.
    for (const std::string_view name : {Command::SPEED_UP_BY_SPEED_MIXTURE, Command::SPEED_UP_BY_SPEED_ITEM1,
                                        Command::SPEED_UP_BY_SPEED_ITEM2})
        commands.add(name, {}, forObject(speedUpBySpeedMixture));
}

// ---- What the object does ----

// Where it is seen, it stands there already, or has gone on.
void ObjectBase::processLocalMove(GameAction& action) {
    if (!canMove()) return action.skip("it can't be moved");
    if (!view && !placeAsIn(action.urlVars, *this)) return action.skip("there is no such place");
    // The command has arrived, so the move is no longer unknown to the server.
    moved = false;
    leaveFogPlace();
    action.events.push_back(eventOf(action, *this));
}

void ObjectBase::processLocalSell(GameAction& action) {
    if (!canSell()) return action.skip("it can't be sold");
    // Paid out while the object still stands there, because the reward depends on its state.
    RewardManager::instance().processActionRewards(&meta(), defaultDropRoot(), action.name(), action,
                                                   state());
    // Commands that still wait for this object would find nothing once it is gone.
    GameActionProcessor::actionsQueue().removeCommandsForObject(this, ActionsQueue::StopAnimation::yes);
    // The object is still valid on the way back, as forObject() holds a reference to it until the
    // handler returns.
    GameContext::world->removeObject(*this, World::Farewell::fadeOut);
    play(Sounds::somethingSell, action);
}

void ObjectBase::processLocalAddToShed(GameAction& action) {
    // While a map is made, even items that aren't meant for the shed may go there.
    if (!meta().canPlaceToShed && !CheatManager::instance().mapGenerationMode()) {
        Log::e(fmt::format("Object '{}' can't be placed to shed.", itemName()), LogTag::COMMANDS);
        return action.skip();
    }
    GameActionProcessor::actionsQueue().removeCommandsForObject(this, ActionsQueue::StopAnimation::yes);
    action.events.push_back(eventOf(action, *this));
    // The shed gets the item, not this object. Its level, state and id aren't handed over, and
    // what comes out later is put on the estate as a new one.
    ShedManager::instance().addItemToShed(meta(), 1);
    GameContext::world->removeObject(*this, World::Farewell::fadeOut);
}

void ObjectBase::processLocalChangeCustomizeSkin(GameAction& action) {
    // A missing number becomes -1, which the range check below refuses.
    const int index = action.urlVars.get("new_skin", -1);
    const auto skins = CustomizeMeta::load(meta().customizeSkins());
    const bool isThere = index >= 0 && index < static_cast<int>(skins.size());
    // The range has to be checked first, as the lock is read from the list: with three skins, 0 to
    // 2 pass and 3 never reaches it.
    if (!isThere || CustomizeIconData(skins[index]).isLocked()) return action.skip("he hasn't that skin");
    if (!canPlace(skins[index])) return action.skip("there is no room for that skin");
    // Every refusal is above this line, so a skipped command leaves skin and rotation as they
    // were.
    setRotation(0);
    changeSkin(index);
    placeView();  // also in the skin that it had, it is no longer turned
    GameContext::world->updateLayers(*this);
    play(Sounds::somethingImprove, action);
}

// ---- What the player asks for ----

void sendCommand(std::string_view command, ObjectBase& object, URLVariables variables) {
    // Set here for all senders, as objectOf() finds the object by it; an "itemID" among the given
    // variables would be replaced.
    variables.set("itemID", object.objectDBID());
    GameActionProcessor::actionsQueue().enqueueActionWithObject(command, &object, std::move(variables));
}

void ObjectBase::speedUpByPremiumCurrency() {
    sendCommand(Command::SPEED_UP_BY_PREMIUM_CURRENCY, *this);
}

void ObjectBase::speedUpBySpeedMixture() {
    sendCommand(Command::SPEED_UP_BY_SPEED_MIXTURE, *this);
}

int ObjectBase::getSpeedUpPremiumCost() const {
    // Follows the time that is left, so the price can differ between the tap and the moment when
    // the command is handled; speedUpByPremium() allows for that.
    return GameShopUtils::getSpeedPremiumCurrencyCost(timerForNextTick.evalSecondsToFinish());
}

void ObjectBase::changeCustomizeSkin(int skinIndex) {
    // The name must stay the one that processLocalChangeCustomizeSkin() reads, or the index
    // becomes -1 and the command is skipped.
    sendCommand(Command::CHANGE_CUSTOMIZE_SKIN, *this, {{"new_skin", skinIndex}});
}

// The servers want the place twice.
URLVariables ObjectBase::getMoveAction() const {
    // Tells the place of this moment, so it is to be called after the object has been moved.
    // placeAsIn() reads x, y, z, rotation and scale from it, and none of the old ones.
    return {{"itemID", objectDBID()},
            {"rotation", rotation()},
            {"x", x()},
            {"y", y()},
            {"z", z()},
            {"oldx", x()},
            {"oldy", y()},
            {"oldz", z()},
            {"scale", scale()}};
}

void ObjectBase::openCustomizeWindow() {
    WindowProvider::showWindow(Windows::CustomizeWindow, {{"target", this}});
}

void ObjectBase::openCustomizeBuildingWindow(const CustomizeIconData& customizeIconData) {
    WindowProvider::showWindow(Windows::CustomizeBuildingWindow,
                               {{"target", this}, {"CustomizeIconData", customizeIconData}});
}

void ObjectBase::buyCustomizeSkin(const CustomizeIconData& customizeIconData) {
    // Buys one piece of the first thing that is missing. If more are missing, each call gets one
    // step further, and if nothing is, none is bought.
    if (const ResourceError* error = customizeIconData.resourceBuySkin.firstUnlockerError())
        GameShopUtils::buyPseudoItem(*error->unlockerMeta(), 1);
}

}  // namespace wrenholt
