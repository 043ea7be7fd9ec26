#include "objects/model/object_base.h"

#include "core/data/xml_element.h"
#include "core/startup/game_context.h"
#include "display/models/object_base_model.h"
#include "display/objects/tessel_game_object_provider.h"
#include "display/world/world.h"
#include "display/world/world_objects_manager.h"

namespace wrenholt {

void ObjectBase::init(int objectDBID) {
    objectDBID_ = objectDBID;
    if (!view && GameContext::gameObjectProvider)
        view = GameContext::gameObjectProvider->create3DEmpty("ObjectBase_root_" + itemName());
}

void ObjectBase::loadObjectInfo(const XmlElement& element) {
    setRotation(element.get("rotation", 0));
    setPosition(element.get("x", x_), element.get("y", y_), element.get("z", 0.0f));
}

void ObjectBase::destroy() {
    if (objectDBID_ < 0) WorldObjectsManager::instance().releaseFreeId(objectDBID_);
    if (const auto last = std::exchange(model, nullptr)) last->release();
    view->destroy();
    markGone();
}

bool ObjectBase::isInField() const {
    return GameContext::world->map.isInField(x_, y_);
}

template <class Change>
void ObjectBase::moveOnMap(Change change) {
    WorldMap* map = isInWorld ? &GameContext::world->map : nullptr;
    if (map) map->removeObject(*this);
    change();
    if (map) map->placeObject(*this);
}

void ObjectBase::setPosition(int x, int y, float z) {
    if (x == x_ && y == y_ && z == z_) return;
    moveOnMap([&] { x_ = x, y_ = y, z_ = z; });
    placeView();
    onPositionChanged.raise(*this);
}

void ObjectBase::setRotation(int degrees) {
    if (degrees == rotation_) return;
    moveOnMap([&] { rotation_ = degrees; });
    view->setRotation(0, static_cast<float>(degrees), 0);
}

// In the middle of its tiles, and on top of what else stands there.
void ObjectBase::placeView() {
    if (!view || !isInWorld) return;
    float support = 0;
    GameContext::world->map.withObjectTiles(*this, [&](const WorldMapTile& tile) {
        if (tile.objects.size() > 1) support = std::max(support, tile.objectElevation);
    });
    view->setPosition(x_ + fieldWidth() * 0.5f, z_ + support, y_ + fieldHeight() * 0.5f);
}

}  // namespace wrenholt
