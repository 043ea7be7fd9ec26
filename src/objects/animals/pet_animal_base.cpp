/*
 * Carries a pet through its life. It goes back and forth between waiting for food and walking,
 * while timeFinish measures its whole stay and at the end puts it into the dead state. Taps only
 * send commands; the processLocal methods check the state again and then make the change. Whenever
 * a pet becomes hungry it tries the bowl of its house first. The farewell gives the presents,
 * frees the place in the house and then replaces or removes the pet.
 */
#include "objects/animals/pet_animal_base.h"

#include "core/commands/actions_queue.h"
#include "core/data/xml_element.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "core/time/timer_helper.h"
#include "display/effects/visual_effect_manager.h"
#include "display/effects/visual_effects.h"
#include "display/world/world.h"
#include "economy/rewards/reward_manager.h"
#include "objects/animals/pet_ai.h"
#include "objects/animals/pet_house_base.h"
#include "objects/model/object_commands.h"
#include "platform/users/user_manager.h"
#include "quests/locations/location_manager.h"
#include "tessel/data/coding.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

// As a waiting pet on a friend's estate is not hungry by this test, it doesn't ask for food there,
// takes none from the bowl and sends no feed command.
bool PetAnimalBase::isHUNGRY() const {
    return state() == STATE_WAIT && UserManager::instance().sceneOwner()->isPlayer();
}

PetHouseBase* PetAnimalBase::getHouse() const {
    // The type is kept as text. If it can't be read as a number, the pet has no house; otherwise
    // the first object of that type counts, provided it is a pet house.
    const auto type = tessel::readNumber<int>(meta().petHouse());
    return type ? dynamic_cast<PetHouseBase*>(GameContext::world->objects.getFirstByTypeID(*type)) : nullptr;
}

// ---- It comes ----

void PetAnimalBase::setTime(int64_t millisecondsToTick) {
    // Zero or less, as from onTimeFinishTick or a saved time that has run out, ends the life at
    // once.
    if (millisecondsToTick > 0) return timeFinish.createTickFromNow(millisecondsToTick);
    timeFinish.reset();
    setState(STATE_DEAD);
}

void PetAnimalBase::processCreateSelf(GameAction& action, std::optional<int> defaultState) {
    KeptAnimal::processCreateSelf(action, defaultState);
    // Days into milliseconds: 3 days are 259,200,000. The LL keeps the product in 64 bits, as 25
    // days would already exceed a 32-bit int. The bowl comes last, because a pet whose time is set
    // to zero is dead by then and must not eat.
    setTime(meta().timeLife() * 86'400'000LL);
    eatFromBowl();
}

void PetAnimalBase::loadObjectInfo(const XmlElement& element) {
    // It greets the player once. What is free is only known when the whole estate has been read.
    if (view && !isInWorld)
        TimerHelper::setTimeout(whileAlive(this, [this] { loadNearestAvatarPosition(); }), 0);
    KeptAnimal::loadObjectInfo(element);
    // A name that can't be decoded becomes an empty one; without the attribute petName_ stays as
    // it was.
    if (std::string name; element.read("extra_string_data", name))
        petName_ = tessel::fromBase64(name).value_or("");
    // Read after the base has loaded, so that a dead state set by setTime is not followed by
    // whatever the base restores.
    if (int64_t left = 0; element.read("life_time_value", left))
        setTime(TimeManager::instance().leftOf(left));
    else
        timeFinish.reset();
}

void PetAnimalBase::saveObjectInfo(XmlElement& element) const {
    KeptAnimal::saveObjectInfo(element);
    if (petName_) element.setAttribute("extra_string_data", tessel::toBase64(*petName_));
    // Stored as the time left and not as a date; a pet without a running end gets no attribute,
    // and loading then resets the clock.
    if (!timeFinish.isUndefined())
        element.setAttribute("life_time_value", timeFinish.evalMillisecondsToFinish());
}

void PetAnimalBase::loadNearestAvatarPosition() {
    const Vec3 start = LocationManager::instance().currentLocation().defaultPosition;
    // Cut down to whole tiles, so 12.7 becomes 12. If no free place is found, this tile is used
    // even if it is taken.
    const Point tile{static_cast<int>(start.x), static_cast<int>(start.y)};
    const Point place =
        GameContext::world->map.getNearestFreePlaceForPosition(*this, tile, 2, 10).value_or(tile);
    setPosition(place.x, place.y, start.z);
}

std::shared_ptr<AiBase> PetAnimalBase::createAi() {
    return std::make_shared<PetAi>(*this);
}

// ---- What the player asks for ----

void PetAnimalBase::executeSmartAction(const ParametersCollection&) {
    // A tap on a walking pet does nothing, since onPetsAnimalFeed checks for hunger.
    isStateDead() ? petTimeLifeFinish() : onPetsAnimalFeed();
}

void PetAnimalBase::onPetsAnimalFeed() {
    if (isHUNGRY()) sendCommand(Command::PETS_ANIMAL_FEED, *this);
}

void PetAnimalBase::petTimeLifeFinish() {
    if (isStateDead()) sendCommand(Command::PET_TIME_LIFE_FINISH, *this);
}

bool PetAnimalBase::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    // False as long as a command of the same name for this pet is still queued, so that one action
    // isn't asked for twice.
    return !inProcessRemoving && queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

// ---- It eats ----

// Costs are asked for first, so that whoever can't pay changes nothing.
void PetAnimalBase::processLocalOnPetsAnimalFeed(GameAction& action) {
    // Skipped before anything is charged, so a pet that is not hungry or whose time is over costs
    // nothing.
    if (!isHUNGRY() || isTimeOver()) return action.skip();
    processRewards(action);
    eat();
}

// Used for meals from the player and from the bowl. Without a view only the effect is left out.
// Energy adds up: 2 left and a food worth 5 make 7.
void PetAnimalBase::eat() {
    if (view)
        VisualEffectManager::instance().playEffectAtObject(VisualEffects::PET_FEED, *this, {},
                                                           VisualEffectManager::Sticky::yes);
    becomeFed();
    extraIntData_ += meta().energyFromFood();
}

// No cost is charged here; the house gives up food instead. Afterwards the pet is fed, so a second
// call takes nothing more.
void PetAnimalBase::eatFromBowl() {
    PetHouseBase* house = isHUNGRY() && !isTimeOver() ? getHouse() : nullptr;
    if (!house || !house->hasFood()) return;
    house->removeFoodFromBowl();
    eat();
}

// Whatever state ends, waiting follows. With food in the bowl the pet is walking again before this
// returns.
void PetAnimalBase::setNewState(GameAction&) {
    setState(STATE_WAIT);
    eatFromBowl();
}

// ---- It goes ----

void PetAnimalBase::processLocalPetTimeLifeFinish(GameAction& action) {
    // The state set at the end makes a second farewell stop here, so the presents are given only
    // once.
    if (!isStateDead()) return action.skip();
    if (petEnergy() > 0) givePresent(action, "remove_on_pick_multiplier", petEnergy());
    givePresent(action, "remove_on_pick", 1);
    // Stopped, so that a late tick can't put the pet back into the dead state.
    timeFinish.reset();
    // Where it just goes, that is seen anyway.
    if (!meta().produceBuild.empty()) playObjectEffect(VisualEffectNames::REMOVE);
    leaveHouse();  // now, as on the server, and not when it has faded
    replaceSelfOrRemove(action);
    setState(STATE_YET_DEAD);
    action.events.push_back({action.name(), itemName(), STATE_YET_DEAD});
}

// With 7 energy left, the farewell calls this twice: with 7 for the multiplied present, then with
// 1 for the plain one. With none left, only the plain one is given.
void PetAnimalBase::givePresent(GameAction& action, std::string_view dropAction, int quantity) const {
    action.urlVars.set("quantity", quantity);
    RewardManager::instance().processActionRewards(&meta(), defaultDropRootByState(), dropAction, action);
}

// A pet that turns into another leaves its bowl to that one.
void PetAnimalBase::inheritObjectInfo(ObjectBase& replacement) {
    KeptAnimal::inheritObjectInfo(replacement);
    if (!dynamic_cast<PetAnimalBase*>(&replacement)) return;
    replacement.dependencyObjectID = dependencyObjectID;
    // A pet without a dependency holds no place in the house, so there is none to pass on.
    if (PetHouseBase* house = getHouse(); house && !dependencyObjectID.empty())
        house->onDependencyCreate(replacement.meta());
}

void PetAnimalBase::onRemove() {
    KeptAnimal::onRemove();
    timeFinish.reset();
    // Covers removal by other ways than the farewell; after a farewell this does nothing.
    leaveHouse();
}

void PetAnimalBase::leaveHouse() {
    // The flag is set on the first call, so the house is told at most once, although both the
    // farewell and onRemove come here.
    if (dependencyObjectID.empty() || std::exchange(hasLeftHouse_, true)) return;
    if (PetHouseBase* house = getHouse()) house->onPetGone();
}

// ---- What it tells ----

std::optional<ObjectBaseTooltipIconsDescriptor> PetAnimalBase::getTooltipIconsDescriptor() {
    if (isStateDead()) return bubbleWith(feedProduct(), ObjectBaseIconsTooltipType::Notification);
    if (isHUNGRY()) return bubbleWith(feedProduct(), ObjectBaseIconsTooltipType::Ask);
    return {};
}

ObjectBaseTooltipType PetAnimalBase::clickTooltipType() const {
    const bool isOwn = UserManager::instance().sceneOwner()->isPlayer();
    return isOwn ? ObjectBaseTooltipType::ClickTooltip : ObjectBaseTooltipType::None;
}

std::optional<ObjectBaseClickTooltipDescriptor> PetAnimalBase::getClickTooltipDescriptor() {
    // Asks for the state and not for isHUNGRY, which also depends on whose estate it is.
    if (state() == STATE_WAIT) return getFeedClickTooltipDescriptor();
    if (isWALKING()) return getWalkingClickTooltipDescriptor();
    // Sends the command only in the dead state; a pet that has already said farewell just gets no
    // tooltip.
    petTimeLifeFinish();
    return {};
}

ObjectBaseClickTooltipDescriptor PetAnimalBase::getFeedClickTooltipDescriptor() const {
    ObjectBaseClickTooltipDescriptor tooltip = getWalkingClickTooltipDescriptor();
    // Relies on the walking tooltip having filled the indicator. Both values are zero, as no
    // walking time runs while the pet waits.
    tooltip.firstIndicatorDescriptor->currentValue = tooltip.firstIndicatorDescriptor->totalValue = 0;
    // Put in front, so that feeding comes before the customize tool.
    tooltip.items.insert(tooltip.items.begin(), {{.iconCursorName = meta().pickCursor()},
                                                 [](ObjectBase& pet) { pet.executeSmartAction(); }});
    return tooltip;
}

ObjectBaseClickTooltipDescriptor PetAnimalBase::getWalkingClickTooltipDescriptor() const {
    const ItemMeta& energy = ItemMeta::orNone(itemNamed("energy"));
    ObjectBaseClickTooltipDescriptor tooltip;
    if (meta().customizeEnabled) tooltip.items.push_back(customizeTool());
    // Both values are in seconds: a walking time of 90,000 ms gives a total of 90.
    tooltip.firstIndicatorDescriptor = {
        .currentValue = timerForNextTick.evalSecondsToFinish(),
        .totalValue = timeForState(STATE_WALKING) / 1000,
        .titleText = fmt::format("{} {}", localized("energy:description", ':'), petEnergy()),
        .iconUrl = ResourcePaths::getItemBundleSpecificUrl(energy.iconName)};
    return tooltip;
}

}  // namespace wrenholt
