/*
 * Keeps an object's data as text while fog covers it, then builds the real object from it and
 * hands that to the world.
 */
#include "objects/model/pseudo_fog_item.h"

#include "core/data/xml_document.h"
#include "core/startup/game_context.h"
#include "display/world/world.h"
#include "objects/model/object_manager.h"
#include "quests/locations/building_progress_manager.h"

namespace wrenholt {

PseudoFogItem::PseudoFogItem(int objectID, const ItemMeta& meta, const XmlElement& element)
    : objectID(objectID),
      x(element.get("x", 0)),
      y(element.get("y", 0)),
      meta_(meta),
      xmlDataObject_(element.toString()),
      rotation_(element.get("rotation", 0)) {}

bool PseudoFogItem::canOpenFog() const {
    return GameContext::world->map.isActiveTileFog(x, y);
}

void PseudoFogItem::openFog() {
    // Erasing the entry from objectsFogItems may drop the world's hold on this item, yet meta_ is
    // still read afterwards.
    const std::shared_ptr<PseudoFogItem> life = shared_from_this();
    World& world = *GameContext::world;
    const std::shared_ptr<ObjectBase> realObject = ObjectManager::createNewObjectBase(meta_);
    // Nothing has changed yet at this point, so the item simply stays under the fog.
    if (!realObject) return;
    realObject->init(objectID);
    // ObjectBase::leaveFogPlace() later needs this to give up the place where the object was
    // found.
    realObject->fogItem = life;
    realObject->loadObjectInfo(XmlDocument::fromText(xmlDataObject_).findElement(meta_.itemName));
    world.registerObject(realObject);
    world.objects.objectsFogItems.erase(objectID);
    realObject->onFinishLoadObjectInfo();
    if (meta_.isBuilding) BuildingProgressManager::instance().openBuilding(meta_.id);
}

}  // namespace wrenholt
