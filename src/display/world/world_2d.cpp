/*
 * Puts each object's view on the field of a flat world after the base class has dealt with the
 * map, and takes it off in the same order. A new field gives the camera the location's bounds and
 * zooms.
 */
#include "display/world/world_2d.h"

#include "display/objects/tessel_2d_jx_object.h"
#include "objects/model/object_base.h"

namespace wrenholt {

World2DLayers::World2DLayers() {
    initLayers([](const char* name) -> Ref<IJXObject> { return IJXObject::make<Tessel2DJXObject>(name); });
}

void World2D::addObjectViewToField(ObjectBase& obj) {
    World::addObjectViewToField(obj);
    layers.field->addChild(obj.view);
    obj.placeView();
}

void World2D::removeObjectViewFromField(ObjectBase& obj) {
    World::removeObjectViewFromField(obj);
    layers.field->removeChild(obj.view);
}

void World2D::onNewField() {
    camera.updateCameraBounds(map.location().locationBounds);
    camera.updateCameraZooms(map.location().initialCameraZooms, TesselCameraManager::INITIAL_ZOOM_INDEX,
                             {1, 1, 0});
}

}  // namespace wrenholt
