/*
 * Pairs each change of the estate with one of the scene: the map takes the object first, then its
 * view goes on the field layer, and merged_ and the sound learn of it. Ghosts and objects outside
 * the world get no further than the view. An object that fades away leaves the manager and merged_
 * at once, but World::removeObject() runs only when the tween ends.
 */
#include "display/world/world_3d.h"

#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "display/models/object_base_model.h"
#include "display/tweens/jx_tween.h"
#include "display/world/map_coords_converter.h"
#include "display/world/world_objects_manager.h"
#include "objects/model/object_base.h"

namespace wrenholt {

World3D::World3D() : layers(makeLayers()) {
    GameContext::world3D = this;
}

World3D::~World3D() {
    GameContext::world3D = nullptr;
    // merged_ was built on these layers, so it lets go while they still exist.
    merged_.removeAll();
    layers.destroy();
}

World3DLayers World3D::makeLayers() {
    World3DLayers layers;
    layers.initLayers();
    return layers;
}

void World3D::onNewField() {
    const Location& location = map.location();
    camera.updateCameraBounds(location.locationBounds);
    camera.updateCameraZooms(location.initialCameraZooms, Tessel3DCameraManager::INITIAL_ZOOM_INDEX,
                             {location.defaultPosition.x, 0, location.defaultPosition.y});
}

void World3D::destroyObjects() {
    merged_.removeAll();
    World::destroyObjects();
}

void World3D::addObjectViewToField(ObjectBase& obj) {
    World::addObjectViewToField(obj);
    layers.field->addChild(obj.view);
    obj.placeView();
    if (obj.isGhost || !obj.isInWorld) return;
    merged_.addObject(obj);
    if (GameContext::sound) GameContext::sound->registerObject(obj);
}

void World3D::removeObjectViewFromField(ObjectBase& obj) {
    World::removeObjectViewFromField(obj);
    merged_.removeObject(obj);
    layers.field->removeChild(obj.view);
}

void World3D::addAvatar(ObjectBase& avatar) {
    // The flag comes first, because the map passes over whatever isn't in the world.
    // removeAvatar() clears it last for the same reason: otherwise the tiles would keep the
    // avatar.
    avatar.isInWorld = true;
    addObjectViewToField(avatar);
}

void World3D::removeAvatar(ObjectBase& avatar) {
    removeObjectViewFromField(avatar);
    avatar.isInWorld = false;
}

void World3D::removeObject(ObjectBase& obj, Farewell farewell) {
    const float seconds = obj.removeFadeoutTime();
    if (farewell == Farewell::none || !obj.model || seconds <= 0) return World::removeObject(obj);
    // For the rules it is gone already, as it is on the server.
    if (std::exchange(obj.inProcessRemoving, true)) return;
    WorldObjectsManager::instance().unRegisterObject(obj);
    merged_.removeObject(obj);
    // The tween holds the object by reference, so the object must outlive it. Until the end the
    // view stays on the field and only its alpha falls from 1 to 0.
    JXTween::to(&obj, seconds)
        .onUpdate([&obj](const JXTween& tween) {
            if (obj.model) obj.model->view()->setAlpha(tween.getTweenValue(1, 0));
        })
        .onComplete([this, &obj] { World::removeObject(obj); });
}

std::optional<Point> World3D::getNearestFreePlaceForScreenCenter(const ObjectBase& obj, int minRadius,
                                                                 int maxRadius) const {
    const Point center = MapCoordsConverter::fromWorldToMap(camera.getCurrentWorldCenterPosition());
    // The middle itself is tried first, as the search takes only places from minRadius on.
    if (map.canPlaceObject(obj, center.x, center.y)) return center;
    return map.getNearestFreePlaceForPosition(obj, center, minRadius, maxRadius);
}

void World3D::setAlphaOfHighObjects(float alpha) {
    for (ObjectBase* object : objects.getHighObjects())
        object->view->setAlpha(alpha);
}

}  // namespace wrenholt
