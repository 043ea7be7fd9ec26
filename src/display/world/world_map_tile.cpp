/*
 * Keeps a tile's lastNonPassable and objectElevation in step with its list of objects, so that
 * both can be read without a search. Only addObject() and removeObject() here change the three
 * together.
 */
#include "display/world/world_map_tile.h"

#include "objects/model/object_base.h"

namespace wrenholt {

bool WorldMapTile::isFreeForAnimalsWalk() const {
    // An empty tile passes if its ground is passable.
    return passable &&
           std::ranges::all_of(objects, [](const ObjectBase* object) { return object->meta().isGrass; });
}

bool WorldMapTile::hasFogObject() const {
    return std::ranges::any_of(objects, [](const ObjectBase* object) { return object->meta().isFog; });
}

bool WorldMapTile::hasActiveObject(const ObjectBase& obj) const {
    return std::ranges::count(objects, &obj) > 0 && obj.active();
}

ObjectBase* WorldMapTile::firstObject() const {
    if (lastNonPassable) return lastNonPassable;
    return objects.empty() ? nullptr : objects.front();
}

void WorldMapTile::addObject(ObjectBase& obj) {
    // A second entry would outlive a single removal.
    if (std::ranges::count(objects, &obj) > 0) return;
    objects.push_back(&obj);
    if (!obj.passable()) lastNonPassable = &obj;
    objectElevation = std::max(objectElevation, obj.meta().elevation);
}

void WorldMapTile::removeObject(const ObjectBase& obj) {
    if (!objects.erase(&obj)) return;
    // Neither value can be undone singly, so both are built anew from those who stay. With
    // elevations 2 and 5, taking away the 5 must bring back the 2.
    lastNonPassable = nullptr;
    objectElevation = 0;
    for (ObjectBase* object : objects) {
        if (!object->passable()) lastNonPassable = object;
        objectElevation = std::max(objectElevation, object->meta().elevation);
    }
}

}  // namespace wrenholt
