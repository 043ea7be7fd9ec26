/*
 * Finds what a help should show: the nearest object, the objects of a name, tag or state, and the
 * hut of a helper that can clear a growth. A search can narrow in steps: a word becomes an
 * ItemMeta, metas become objects on the estate, StateBounds drop those in the wrong state, and the
 * distance picks one. Nothing is kept between calls. The searches for objects read
 * GameContext::world, so it must be loaded first.
 */
#include "quests/help/task_helper.h"

#include "core/data/string_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/tools/line_of_sight.h"
#include "display/world/world.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/characters/avatar_manager.h"
#include "objects/characters/game_avatar_base.h"
#include "objects/farm/garden_bed_base.h"
#include "objects/helpers/factory_helper_base.h"
#include "objects/model/object_manager.h"
#include "objects/model/pseudo_fog_item.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_goal.h"

namespace wrenholt {

// A side that the goal leaves out becomes -1, which StateBounds reads as open. A goal with a
// minState of 2 and no maxState gives {2, -1}, which holds for 2 and above.
StateBounds StateBounds::of(const TaskGoal& goal) {
    return {goal.minState.value_or(-1), goal.maxState.value_or(-1)};
}

bool TaskHelper::canHelp() {
    return GameContext::world3D && TutorManager::instance().isCompletedBaseTutor();
}

// ---- What is nearest ----

int64_t TaskHelper::getDistance(const Vec2& point, float xPos, float yPos) {
    // The cast cuts off the fraction, so different places can tie: offsets of (1, 0) and (1, 1)
    // both give 1. The callers below let the earlier one in the list win.
    return static_cast<int64_t>(std::hypot(point.x - xPos, point.y - yPos));
}

ObjectBase* TaskHelper::getClosestObject(const Objects& objects, std::optional<Vec2> target,
                                         StateBounds bounds) {
    if (objects.empty()) return nullptr;
    const Vec2 from = target.value_or(Vec2(LocationManager::instance().currentLocation().defaultPosition));
    const auto distance = [&](const ObjectBase* obj) { return getDistance(from, obj->x(), obj->y()); };
    ObjectBase* best = objects.front();
    for (ObjectBase* obj : objects)
        if (distance(obj) < distance(best) && bounds.holds(obj->state())) best = obj;
    // The second call passes no bounds, so they are open and it returns its best at once: the
    // recursion is one level deep. It gets the resolved start point, so both passes measure from
    // the same place.
    return bounds.isOpen() || best != objects.front() ? best : getClosestObject(objects, from);
}

ObjectBase* TaskHelper::getClosestInSight(Objects objects) {
    if (objects.empty()) return nullptr;
    const Vec2 from =
        targetPosition().value_or(Vec2(LocationManager::instance().currentLocation().defaultPosition));
    // The list is this function's own copy, so sorting it leaves the caller's order alone.
    std::ranges::stable_sort(objects, {},
                             [&](const ObjectBase* obj) { return getDistance(from, obj->x(), obj->y()); });
    for (ObjectBase* obj : objects)
        if (obj->isInReach() && !isHidden(*obj)) return obj;
    // Next comes what is in reach though hidden. If nothing is in reach, the nearest has to do, so
    // a list that isn't empty gives an object in any case.
    const auto nearest = std::ranges::find_if(objects, &ObjectBase::isInReach);
    return nearest == objects.end() ? objects.front() : *nearest;
}

PseudoFogItem* TaskHelper::getClosestFogObject(const FogItems& objects, std::optional<Vec2> target) {
    // std::ranges::min must not be given an empty range.
    if (objects.empty()) return nullptr;
    const Vec2 from = target.value_or(Vec2(25, 17));
    return std::ranges::min(objects, {},
                            [&](const PseudoFogItem* item) { return getDistance(from, item->x, item->y); });
}

ObjectBase* TaskHelper::getTargetObject() {
    return AvatarManager::instance().currentAvatar();
}

std::optional<Vec2> TaskHelper::targetPosition() {
    const ObjectBase* avatar = getTargetObject();
    return avatar ? std::optional(Vec2(avatar->x(), avatar->y())) : std::nullopt;
}

// ---- By names and states ----

const ItemMeta* TaskHelper::getMetaByNameOrTag(std::string_view itemName) {
    if (itemName.empty()) return nullptr;
    // An exact name wins over a task tag, and a tag over a class name. A word that is both a name
    // and a tag gives the item of that name.
    if (const ItemMeta* item = itemNamed(itemName)) return item;
    if (const ItemMeta* item = ObjectManager::getFirstMetaByTaskTag(itemName)) return item;
    return ObjectManager::getFirstMetaByClassName(itemName);
}

// The class is one of an item's tags.
TaskHelper::Objects TaskHelper::getObjectsOfClass(std::string_view superClass) {
    return GameContext::world->objects.getObjectsByTaskTag(superClass);
}

TaskHelper::Objects TaskHelper::getObjectsWithState(Objects objects, StateBounds bounds) {
    std::erase_if(objects, [&](const ObjectBase* obj) { return !bounds.holds(obj->state()); });
    return objects;
}

TaskHelper::Objects TaskHelper::getObjectsWithState(const Metas& objectMetas, StateBounds bounds) {
    Objects found;
    for (const ItemMeta* item : objectMetas)
        std::ranges::copy(GameContext::world->objects.getObjectsByItemName(item->itemName),
                          std::back_inserter(found));
    return getObjectsWithState(std::move(found), bounds);
}

// Only what has been uncovered has a state.
TaskHelper::FogItems TaskHelper::getPseudoFogItemWithState(const Metas& objectMetas, StateBounds bounds) {
    const WorldObjects& estate = GameContext::world->objects;
    FogItems found;
    for (const ItemMeta* item : objectMetas)
        for (PseudoFogItem* covered : estate.getFogObjectsByItemName(item->itemName)) {
            const ObjectBase* realObject = estate.getById(covered->objectID);
            // With open bounds the real object isn't needed. With {2, -1} an item passes if its
            // object exists and has state 2 or more.
            if (bounds.isOpen() || (realObject && bounds.holds(realObject->state())))
                found.push_back(covered);
        }
    return found;
}

TaskHelper::Objects TaskHelper::getBedsFor(const ItemMeta& seed) {
    return GameContext::world->objects.getObjectsByItemName(GardenBedBase::bedOf(seed));
}

TaskHelper::Objects TaskHelper::getBedsWithCrop(const ItemMeta& seed) {
    Objects beds = getBedsFor(seed);
    std::erase_if(beds, [&](const ObjectBase* object) {
        const auto* bed = dynamic_cast<const GardenBedBase*>(object);
        return !bed || bed->plant().itemName != seed.itemName;
    });
    return beds;
}

// ---- The huts of helpers ----

std::vector<std::string> TaskHelper::getRemovingFactories(const ItemMeta& wildObject) {
    return StringHelper::splitList(wildObject.canBeRemovedBy()["factories"].asText());
}

FactoryHelperBase* TaskHelper::getFactoryHelperOf(const std::vector<std::string>& factories) {
    // The order of the ids decides between several huts that match. An id without an object gives
    // null, which the cast passes on, and an empty list of names matches no hut.
    for (const int id : FactoryHelperBase::OBJECTS_IDS()) {
        auto* hut = dynamic_cast<FactoryHelperBase*>(GameContext::world->objects.getById(id));
        if (hut && std::ranges::count(factories, hut->itemName()) > 0) return hut;
    }
    return nullptr;
}

// Goes from the item to the kinds that yield it, from there to the names of the helpers who can
// clear such a kind, and from the names to a hut that stands. The first producer with such a hut
// ends the search.
FactoryHelperBase* TaskHelper::findFactoryHelper(std::string_view itemName) {
    const ItemMeta* item = getMetaByNameOrTag(itemName);
    if (!item) return nullptr;
    for (const ItemMeta* producer : ObjectManager::getAllProducerTypes(item->id))
        if (FactoryHelperBase* hut = getFactoryHelperOf(getRemovingFactories(*producer))) return hut;
    return nullptr;
}

}  // namespace wrenholt
