#include "display/world/world.h"

#include "core/commands/game_action.h"
#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "display/world/world_objects_manager.h"
#include "objects/characters/avatar_manager.h"
#include "objects/model/object_manager.h"
#include "objects/model/pseudo_fog_item.h"
#include "quests/locations/cluster_manager.h"
#include "quests/locations/location_manager.h"

namespace wrenholt {

World::World() {
    GameContext::world = this;
    GameContext::eventManager->onStopGameAction.add(this, &World::restoreUnfinishedMovedObjects);
}

World::~World() {
    GameContext::world = nullptr;
}

// ---- The field ----

void World::loadState(const GameAction& action) {
    const XmlElement field = action.xml.findElement("field");
    if (!field) return;
    const bool isNew = forceFieldUpdate;
    if (isNew) destroyObjects();
    map.init(LocationManager::instance().currentLocation());
    std::set<int> ids;
    for (const XmlElement& element : field.childrens())
        if (!loadObject(element, ids))
            Log::w("Skipping an object of the field: " + element.toString(), LogTag::WORLD);
    if (isNew) loadBuildingPlaces();
    forceFieldUpdate = false;
    updateFog();
    updateRegionsPassability();
    if (isNew) onNewField();
}

// Ids below 1 are the client's own. Of two objects with one id the first has it, unless fog covers that.
bool World::loadObject(const XmlElement& element, std::set<int>& takenIds) {
    const ItemMeta* meta = GameContext::dynamicConfig->getItemMetaByName(element.name());
    int id = 0, x = 0, y = 0;
    if (!meta || !element.read("id", id) || !element.read("x", x) || !element.read("y", y)) return false;
    if (id < 1 || !map.getTileSafe(x, y) || takenIds.contains(id)) return false;

    ObjectBase* known = objects.getById(id);
    if (known && known->itemName() != meta->itemName) return false;
    if (element.get("is_fog_object") == "true") {
        if (known) return true;  // the land there has been opened since
        forgetFogItem(id);
        map.placePseudoFogItem(
            *(objects.objectsFogItems[id] = std::make_shared<PseudoFogItem>(id, *meta, element)));
        return true;
    }
    const auto object = known ? known->shared_from_this() : ObjectManager::createNewObjectBase(*meta);
    if (!object) return false;
    takenIds.insert(id);
    forgetFogItem(id);
    if (!known) object->init(id);
    object->loadObjectInfo(element);
    registerObject(object);
    object->onFinishLoadObjectInfo();
    return true;
}

// Something else is told under its id.
void World::forgetFogItem(int id) {
    if (const auto item = objects.objectsFogItems.extract(id)) map.removePseudoFogItem(*item.mapped());
}

void World::destroyObjects() {
    Log::i("Destroying all field objects", LogTag::WORLD);
    AvatarManager::instance().removeAllAvatars();
    discardGhostObjects();
    const WorldObjects old = std::exchange(objects, {});
    map.clear();
    for (const auto& [id, object] : old.objects) {
        object->isInWorld = false;
        object->destroy();
    }
    WorldObjectsManager::instance().reset();
    ClusterManager::instance().forgetField();
    forceFieldUpdate = true;
}

void World::updateRegionsPassability() {
    for (WorldMapRegion& region : LocationManager::instance().currentLocation().regions) {
        if (!region.passableCheckFunc) continue;
        region.updatePassable();
        map.updateDynamicRegion(region);
    }
}

// ---- Objects ----

bool World::registerObject(const std::shared_ptr<ObjectBase>& obj) {
    if (obj->isInWorld) return false;
    obj->isInWorld = true;
    if (!objects.Contains(*obj)) WorldObjectsManager::instance().registerObject(*obj);
    objects.Add(obj);
    addObjectViewToField(*obj);
    return true;
}

void World::removeObject(ObjectBase& obj, Farewell) {
    const std::shared_ptr<ObjectBase> life = obj.shared_from_this();
    if (objects.getById(obj.objectDBID()) != &obj) return;
    objects.Remove(obj);
    if (!std::exchange(obj.inProcessRemoving, true)) WorldObjectsManager::instance().unRegisterObject(obj);
    removeObjectViewFromField(obj);
    obj.isInWorld = false;
    obj.destroy();
    if (obj.fogItem) map.fog.openPlaceOf(*obj.fogItem);
    if (!obj.meta().isFog) updateFog();
}

ObjectBase* World::getObjectMainAtPosition(int x, int y) const {
    const WorldMapTile* tile = map.getTileSafe(x, y);
    return tile ? tile->lastNonPassable : nullptr;
}

// An avatar comes first.
ObjectBase* World::getFirstObjectAtPosition(int x, int y) const {
    for (GameAvatarBase* avatar : AvatarManager::instance().getAllAvatars())
        if (avatar->getPosition2D() == Point{x, y}) return avatar;
    const WorldMapTile* tile = map.getTileSafe(x, y);
    return tile ? tile->firstObject() : nullptr;
}

// ---- Ghosts ----

void World::addGhostObject(const std::shared_ptr<ObjectBase>& ghost) {
    ghost->isInWorld = ghost->isGhost = true;
    ghostObjects_.push_back(ghost);
    addObjectViewToField(*ghost);
}

void World::removeGhostObject(ObjectBase& ghost) {
    removeObjectViewFromField(ghost);
    ghost.isInWorld = ghost.isGhost = false;
    std::erase(ghostObjects_, ghost.shared_from_this());
}

void World::discardGhostObject(ObjectBase& ghost) {
    if (!ghost.isGhost) return;
    const std::shared_ptr<ObjectBase> life = ghost.shared_from_this();
    removeGhostObject(ghost);
    ghost.destroy();
}

void World::discardGhostObjects() {
    while (!ghostObjects_.empty())
        discardGhostObject(*ghostObjects_.back());
}

void World::restoreUnfinishedMovedObjects() {
    for (const auto& [id, object] : objects.objects) {
        if (!std::exchange(object->moved, false)) continue;
        object->restorePositionState();
        updateLayers(*object);
    }
    discardGhostObjects();
}

}  // namespace wrenholt
