// How wild growth is seen, and what it tells the player.

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/data/date.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "display/models/object_base_model.h"
#include "display/world/world_3d.h"
#include "economy/rewards/energy_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/animals/pet_animal_base.h"
#include "objects/farm/wild_object_base.h"
#include "objects/selection/game_object_ui.h"
#include "platform/users/user_manager.h"
#include "quests/locations/location_manager.h"
#include "tessel/data/format.h"

namespace wrenholt {
namespace {

std::vector<PetAnimalBase*> petsHere() {
    return GameContext::world->objects.getAllByClass<PetAnimalBase>();
}

// None comes on an empty stomach, which he is told.
void whistleForPets(ObjectBase& wild) {
    // One pet with energy is enough to raise the call; petPick() turns away those that have none.
    if (std::ranges::any_of(petsHere(), [](const auto* pet) { return pet->petEnergy() > 0; }))
        GameContext::eventManager->onCallPetsPick.raise(wild);
    else
        wild.popup(localized("petsAreHungry"), 0xFF0000);
}

}  // namespace

// ---- What the avatar does ----

bool WildObjectBase::isMoveCommandForObject(const GameAction& action) const {
    // Only the player's own strike makes the avatar walk here. A pet's command and the speed-ups
    // leave him where he is.
    return action.name() == Command::PICK;
}

std::optional<CharacterAnimations> WildObjectBase::getAvatarAnimation(const GameAction& action) const {
    if (action.name() != Command::PICK) return ObjectBase::getAvatarAnimation(action);
    // Animation and tool come from the item, so a stone and a tree can be worked on differently by
    // the same code.
    return CharacterAnimations{meta().avatarAnimation(), meta().avatarTool()};
}

float WildObjectBase::getAvatarTimeForAction(const GameAction& action) const {
    // Each pick command takes 1.6 seconds, no matter how many strikes it carries.
    return action.name() == Command::PICK ? 1.6f : 0;
}

// ---- Models ----

std::string WildObjectBase::model3dName() const {
    // Seedlings share one model whatever they will become. Items created without growth show their
    // own model even in the growing state.
    return isSeedling() ? "seedling_place" : ObjectBase::model3dName();
}

std::string WildObjectBase::model3dPath() const {
    const std::string name = model3dName();
    // The folder is the part of the name before its first underscore: "oak_big_2" would lie in
    // "wild_objects/oak/". A name without one is taken whole, as find() then gives npos. A
    // seedling's name must not be cut, since its folder bears the full name.
    return "wild_objects/" + (isSeedling() ? name : name.substr(0, name.find('_'))) + "/";
}

// Zero or less in the item means that it sets no time of its own.
float WildObjectBase::removeFadeoutTime() const {
    return meta().removeFadeoutTime() > 0 ? meta().removeFadeoutTime() : ObjectBase::removeFadeoutTime();
}

// Needs the model, whose own settings decide, so the answer is false until it has been loaded. A
// true answer therefore also tells callers that the model is there.
bool WildObjectBase::swaysAlways() const {
    return meta().isTree() && model && model->meta()["shake_always"].asBool();
}

// What is drawn together with others sways with them.
void WildObjectBase::playCurrentStateAnimation() {
    ObjectBase::playCurrentStateAnimation();
    if (swaysAlways() && merge() != MergeType::ALWAYS) model->shake(1.75f, 0, IJXObject::Sway::always);
}

void WildObjectBase::playOverAnimation() {
    ObjectBase::playOverAnimation();
    // The mode is chosen again here so that a tree that sways all the time goes on doing so after
    // the pointer has touched it.
    if (model) model->shake(100, 0, swaysAlways() ? IJXObject::Sway::always : IJXObject::Sway::once);
}

// A tool that sweeps over many shows by itself what it has touched.
void WildObjectBase::updateQueueFilters() {
    // Without a 3D world there is no tool to ask, and the usual filters apply.
    if (GameContext::world3D && GameContext::world3D->actionManager.isMultiToolActionActive()) return;
    ObjectBase::updateQueueFilters();
}

// ---- What it tells ----

// Its model may come later than that of the helper who works on it.
void WildObjectBase::addCurrentStateEffects() {
    // The helper is asked to add its effects again, now that there is a model here. Without a
    // model, no helper is looked for.
    if (ObjectBase* helper = model ? isBeingRemovedByFactory() : nullptr) helper->addCurrentStateEffects();
}

// Only items whose icons stay on show are refreshed, and only once they stand in the world and
// have a UI. For the others the base update is left out as well.
void WildObjectBase::updateUI() {
    if (!meta().dontHideTooltip() || !isInWorld || !objectUI()) return;
    objectUI()->showIconsTooltip();
    ObjectBase::updateUI();
}

std::string WildObjectBase::multiActionCursor() const {
    // The fallback is itself empty while the object grows, so a seedling offers no cursor at all.
    return isReady() && !meta().multiPickCursor().empty() ? meta().multiPickCursor() : actionCursor();
}

ObjectBasePopupDescriptor WildObjectBase::getPopupDescriptor() const {
    std::string text;
    // A helper at work comes first, because the object is usually ready then too, and an
    // invitation to clear it would mislead.
    if (const ObjectBase* helper = isBeingRemovedByFactory())
        text = tessel::formatText(localized("isBeingRemovedByFactory"), helper->description());
    else if (isReady())
        text = tessel::formatText(localized("clickFor"), localized("do_clear"));
    else if (isGROW())
        text = fmt::format("{} {}", localized("grow_in", ':'),
                           Date::getDurationString(0, timerForNextTick.evalSecondsToFinish(), 2));
    // Developers also see how many objects of this type the world holds.
    if (player().isDeveloper)
        text += fmt::format("\n{}", GameContext::world->objects.getAllByTypeID(typeId()).size());
    return {description(), text};
}

ObjectBaseTooltipType WildObjectBase::clickTooltipType() const {
    return isReady() ? ObjectBaseTooltipType::ClickTooltip : ObjectBaseTooltipType::None;
}

std::optional<ObjectBaseClickTooltipDescriptor> WildObjectBase::getClickTooltipDescriptor() {
    if (!isReady()) return {};
    ObjectBaseClickTooltipDescriptor tooltip;
    // The size of the second button, which sends a plain request without "force_all".
    const int combination = tessel::Json(LocationManager::instance().currentCombo()).asInt();
    // What the player can do at once: with 6 left, 2 waiting and energy for 3 it shows 3. It never
    // falls below 1, which matches the single strike that is made without energy.
    const int64_t all = std::max<int64_t>(
        std::min<int64_t>(chopsLeft() - chopsInQueue(), EnergyManager::instance().energy()), 1);
    // During the tutorial only the plain button remains, without "all" and without pets.
    const bool offersAll = !TutorManager::instance().tutorIsActive();
    if (offersAll) {
        // Sends no number: the request works out what is left when clicked, and the energy limits
        // it at processing. The label may therefore be lower than the number in the command.
        tooltip.items.push_back({{.quantity = all, .iconCursorName = actionCursor()}, [](ObjectBase& wild) {
                                     wild.executeSmartAction({{"force_all", true}});
                                 }});
        // The pets' button needs both a cursor in the item and a pet in this world, hungry or not;
        // whistleForPets() deals with hunger.
        if (!meta().petPickCursor().empty() && !petsHere().empty())
            tooltip.items.push_back(
                {{.showLabel = false, .iconCursorName = meta().petPickCursor()}, whistleForPets});
    }
    // Two buttons for the same would only puzzle him.
    if (!offersAll || all != combination)
        tooltip.items.push_back({{.quantity = combination, .iconCursorName = actionCursor()},
                                 [](ObjectBase& wild) { wild.executeSmartAction(); }});

    // An object without a reward shows its own name and icon, so the reference is always bound.
    const ItemMeta& reward = rewardMeta() ? *rewardMeta() : meta();
    tooltip.firstIndicatorDescriptor = {.currentValue = chopsInQueue(),
                                        .totalValue = chopsLeft(),
                                        .type = ObjectBaseClickTooltipIndicatorType::Count,
                                        .titleText = getCanBeMovedTooltipForJapanese(reward.description),
                                        .iconUrl = ResourcePaths::getItemBundleSpecificUrl(reward.iconName)};
    return tooltip;
}

std::optional<ObjectBaseTooltipIconsDescriptor> WildObjectBase::getTooltipIconsDescriptor() {
    // Nothing is shown in somebody else's scene, nor for an object without a reward, whose icon
    // would be missing.
    if (!isReady() || !rewardMeta() || !UserManager::instance().sceneOwner()->isPlayer()) return {};
    return ObjectBaseTooltipIconsDescriptor{
        .items = {{.itemMeta = rewardMeta(),
                   .text = fmt::format("{}/{}", chopsInQueue(), chopsLeft()),
                   .relatedObject = *this,
                   .index = -1}},
        .isFrozen = meta().dontHideTooltip(),
        .type = ObjectBaseIconsTooltipType::Reward};
}

}  // namespace wrenholt
