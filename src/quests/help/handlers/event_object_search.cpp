/*
 * Picks an object where the player can meet a goal and points at it. handlePick tries the goal's
 * name as a task tag, then as a class name, and passes it to the general object help if both
 * searches come back empty. A name that stands for a crop leads to the beds instead, where the
 * state bounds and the progress so far decide between reaping and sowing. Searches widen step by
 * step: the wanted state, any state, then the fog. No state is kept between calls.
 */
#include "quests/help/handlers/event_object_search.h"

#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "objects/farm/garden_bed_base.h"
#include "objects/helpers/factory_helper_base.h"
#include "objects/model/object_manager.h"
#include "quests/help/task_helper.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "ui/tooltips/object_base_crops_tooltip.h"

namespace wrenholt {
namespace {

using Objects = TaskHelper::Objects;
using Metas = TaskHelper::Metas;

// One to sow in.
void searchGardenBed(const ItemMeta& seed) {
    ObjectBaseCropsTooltip::openNextAt(seed);
    const Objects beds = TaskHelper::getBedsFor(seed);
    // The check for being away runs just when no bed was found; if it has explained the matter,
    // the tip about the absent bed is left out.
    if (beds.empty() && explainIfAway()) return;
    if (beds.empty())
        return Tip{localized("helpPlantCropToAbsentBedText")}.then(
            [name = GardenBedBase::bedOf(seed)] { TaskHelper::handleField(name); });
    // Each state is searched by itself, so a waiting bed wins over a dirty one that is nearer.
    for (const int state : {GardenBedBase::STATE_WAIT, GardenBedBase::STATE_DIRTY})
        if (const Objects free = TaskHelper::getObjectsWithState(beds, {state, state}); !free.empty())
            return TaskHelper::highlightObject(TaskHelper::getClosestInSight(free));
    constexpr int ripe = GardenBedBase::STATE_COMPLETED;
    const Objects toHarvest = TaskHelper::getObjectsWithState(beds, {ripe, ripe});
    TaskHelper::highlightClosestObject(toHarvest.empty() ? beds : toHarvest,
                                       {localized("task_helper_empty_crop")});
}

// Open bounds don't count as sowing, even if the waiting state lies within them.
bool isAboutSowing(StateBounds bounds) {
    return !bounds.isOpen() && bounds.holds(GardenBedBase::STATE_WAIT);
}

// With a count of 10 and 4 done this gives 6. An unknown task counts as no progress, and the
// result can be zero or less once the count is reached.
int missing(const TaskGoal& goal) {
    const TaskBase* task = TaskManager::instance().getTaskById(goal.parentTaskId);
    return goal.count - (task ? task->goalCurrent(goal.index) : 0);
}

// A ripe bed. While too few are sown, the next one for it.
void searchCrop(const ItemMeta& seed, const TaskGoal& goal) {
    if (isAboutSowing(StateBounds::of(goal))) return searchGardenBed(seed);
    const Objects sown = TaskHelper::getBedsWithCrop(seed);
    constexpr int ripe = GardenBedBase::STATE_COMPLETED;
    if (const Objects toHarvest = TaskHelper::getObjectsWithState(sown, {ripe, ripe}); !toHarvest.empty())
        return TaskHelper::highlightObject(TaskHelper::getClosestInSight(toHarvest));
    // With 6 missing, 6 sown beds are enough and the closest is shown; with 5 the player is sent
    // to sow another. The signed size keeps the comparison right when the missing number is
    // negative.
    const bool isEnough = !sown.empty() && std::ssize(sown) >= missing(goal);
    isEnough ? TaskHelper::highlightObject(TaskHelper::getClosestInSight(sown)) : searchGardenBed(seed);
}

// Of those that are equally near, the one that takes the fewest strikes is shown.
Metas withEarlierStages(const Metas& metas) {
    Metas candidates;
    for (const ItemMeta* item : metas) {
        candidates.push_back(item);
        std::ranges::copy(ObjectManager::getAllBuildingsStages(item->itemName),
                          std::back_inserter(candidates));
    }
    // Negative counts are taken as 0, so -1, 3, 0 becomes -1, 0, 3. The sort must be stable to
    // keep equal ones in the order in which they were gathered.
    std::ranges::stable_sort(candidates, {},
                             [](const ItemMeta* item) { return std::max(item->needChops(), 0); });
    return candidates;
}

// In any state, if none is within the bounds.
Objects objectsPreferring(const Metas& metas, StateBounds bounds) {
    const Objects fitting = TaskHelper::getObjectsWithState(metas, bounds);
    return fitting.empty() ? TaskHelper::getObjectsInAnyState(metas) : fitting;
}

// False if neither the estate nor the fog has any of them.
bool handlePickInternal(Metas metas, const TaskGoal& goal) {
    const StateBounds bounds = StateBounds::of(goal);
    if (const ItemMeta* item = TaskHelper::getMetaByNameOrTag(goal.className)) {
        // For a crop the beds are searched, not objects of that name. The result is true whatever
        // was shown, so handlePick tries nothing further.
        if (GardenBedBase::isCrop(*item)) {
            searchCrop(*item, goal);
            return true;
        }
        metas.push_back(item);
    }
    const Metas candidates = withEarlierStages(metas);
    if (const Objects objects = objectsPreferring(candidates, bounds); !objects.empty()) {
        TaskHelper::highlightClosestObject(objects, Tip::of(goal));
        return true;
    }
    // The fog comes last: an object on the estate in the wrong state is preferred to a fitting one
    // under fog.
    TaskHelper::FogItems covered = TaskHelper::getPseudoFogItemWithState(candidates, bounds);
    if (covered.empty()) covered = TaskHelper::getPseudoFogItemsInAnyState(candidates);
    TaskHelper::highlightClosestFogItem(covered, Tip::none());
    return !covered.empty();
}

// A name that is no item's is read as a task tag. Otherwise beds, fruit trees and animals are
// gathered and narrowed to the named item, or all kept if the name is empty.
Objects whatTakesMixture(const TaskGoal& goal) {
    if (!goal.className.empty() && !itemNamed(goal.className))
        return objectsPreferring(ObjectManager::getAllMetasByTaskTag(goal.className), StateBounds::of(goal));
    Objects found;
    for (const std::string_view kind : {"garden_bed_base", "fruit_tree_base", "animal_base"})
        for (ObjectBase* obj : TaskHelper::getObjectsOfClass(kind))
            if (goal.className.empty() || obj->itemName() == goal.className) found.push_back(obj);
    return found;
}

}  // namespace

void handlePick(const TaskGoal& goal) {
    if (goal.handleTaskAsField) return TaskHelper::handleField(goal.className, Tip::of(goal));
    if (goal.className == "event" || goal.className.empty()) return say(goal.tip);
    // The second search runs just if the first returned false, so at most one of them highlights
    // something.
    if (!handlePickInternal(ObjectManager::getAllMetasByTaskTag(goal.className), goal) &&
        !handlePickInternal(ObjectManager::getAllMetasByClassName(goal.className), goal))
        TaskHelper::handleObject(goal.className, Tip::of(goal));
}

void handleFactoryHelperStart(const TaskGoal& goal) {
    const ItemMeta* item = TaskHelper::getMetaByNameOrTag(goal.className);
    std::vector<std::string> shown;
    // An unknown item gives an empty list, so that the goal's tip is all that is said.
    for (const ItemMeta* producer : item ? ObjectManager::getAllProducerTypes(item->id) : Metas()) {
        const std::vector<std::string> factories = TaskHelper::getRemovingFactories(*producer);
        if (FactoryHelperBase* hut = TaskHelper::getFactoryHelperOf(factories))
            return TaskHelper::activateObject(hut);
        // A dozen kinds of trees all name the same hut.
        if (factories.empty() || std::ranges::count(shown, factories.front()) > 0) continue;
        // Producers whose first factories are A, A, B lead to A and B once each. The text is
        // blanked here because the tip is said once, after the loop.
        TaskHelper::handleField(shown.emplace_back(factories.front()), Tip::of(goal).withText(""));
        if (goal.textHelpBlocked) return;
    }
    if (shown.empty() || !goal.tip.empty()) say(goal.tip);
}

void handleSpeedUpByMixture(const TaskGoal& goal) {
    // Without an object to use the mixture on, the help turns to creating what the goal names.
    if (ObjectBase* closest = TaskHelper::getClosestObject(whatTakesMixture(goal)))
        return TaskHelper::highlightObject(closest);
    TaskHelper::handleCreate(goal.className, Tip::of(goal), StateBounds::of(goal));
}

PickedItem handlePickItem(const ItemMeta& itemMeta, const TaskGoal& goal) {
    const WorldObjects& estate = GameContext::world->objects;
    Objects objects = estate.getObjectsByItemName(itemMeta.itemName, WorldObjects::Land::opened);
    // The wider search depends on opened land having none of the item at all; their states are not
    // looked at until the closest is chosen.
    if (objects.empty()) objects = estate.getObjectsByItemName(itemMeta.itemName);
    const ObjectBase* target = itemNamed(goal.targetObject) ? estate.getFirstByItemName(goal.targetObject)
                                                            : estate.getFirstByQuestTag(goal.targetObject);
    // Distances count from the goal's target object if the estate has it, else from the helper's
    // own target position.
    const auto from = target ? Vec2(target->x(), target->y()) : TaskHelper::targetPosition();
    if (ObjectBase* closest = TaskHelper::getClosestObject(objects, from, StateBounds::of(goal))) {
        TaskHelper::highlightObject(closest);
        return {.found = true};
    }
    // Nothing is highlighted here: found stays false, and the caller gets the fog item to act on.
    return {.fogItem = TaskHelper::getClosestFogObject(estate.getFogObjectsByItemName(itemMeta.itemName),
                                                       TaskHelper::targetPosition())};
}

}  // namespace wrenholt
