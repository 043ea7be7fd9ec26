/*
 * Works out which objects of the estate a tap would reach, and where. tapPixelOf() projects points
 * of an object onto the screen and lets objectAt() ask the game's own input code what lies under
 * each. tappableObjects() does so for the objects in the order of objectsByDistance(), and
 * lookAt() brings camera and pointer to one of them.
 */
#include "app/steps/estate_sight.h"

#include "core/startup/game_context.h"
#include "display/input/tessel_user_input_provider_3d.h"
#include "display/world/world_3d.h"
#include "objects/model/object_base.h"
#include "quests/shipment/ship_object_base.h"
#include "quests/shipment/shipment_manager.h"
#include "tessel/platform/input.h"
#include "tessel/platform/screen.h"
#include "tessel/scene/camera.h"
#include "tessel/ui/canvas.h"

namespace wrenholt {

using namespace tessel;

namespace {

bool estateTakesTaps() {
    return GameContext::world3D && GameContext::world3D->controller.enabledWorld();
}

// Gives nothing where the interface covers the pixel, before the world is asked at all.
const ObjectBase* objectAt(const Vec2& pixel) {
    if (!Rect{Vec2(0), Screen::instance().size()}.contains(pixel) || Canvas::main()->hit(pixel))
        return nullptr;
    Input& input = Input::instance();
    const Vec2 pointer = input.pointer();
    // The lookup takes no pixel but goes by the pointer, which is therefore moved for the question
    // and put back afterwards.
    input.feedPointer(pixel);
    const ObjectBase* object =
        TesselUserInputProvider3D().getObjectUnderMousePointer(GameContext::world->map);
    input.feedPointer(pointer);
    return object;
}

}  // namespace

std::vector<ObjectBase*> objectsByDistance(const std::function<bool(const ObjectBase&)>& test) {
    if (!GameContext::world3D) return {};
    const Vec3 middle = GameContext::world3D->camera.getCurrentWorldCenterPosition();
    std::vector<std::tuple<bool, float, ObjectBase*>> found;
    const auto add = [&](ObjectBase& object, bool isOutside) {
        if (!test || test(object))
            found.emplace_back(isOutside, glm::distance(object.center3d(), middle), &object);
    };
    for (const auto& [id, object] : GameContext::world->objects.objects)
        if (!object->inProcessRemoving && object->active()) add(*object, !object->isInField());
    // Boats come from their own controller and always count as outside.
    for (ShipObjectBase* ship : ShipmentManager::instance().boatsController().boats())
        add(*ship, true);
    // False sorts before true, so an object on opened land at a distance of 90 comes before one
    // outside at 5.
    std::ranges::stable_sort(found, {},
                             [](const auto& one) { return std::pair(std::get<0>(one), std::get<1>(one)); });
    std::vector<ObjectBase*> objects;
    for (const auto& [isOutside, distance, object] : found)
        objects.push_back(object);
    return objects;
}

std::optional<Vec2> tapPixelOf(const ObjectBase& object) {
    if (!estateTakesTaps() || GameContext::world3D->camera.zooming()) return {};
    // Stays within the object's ground: one of 4 x 2 tiles is probed up to 1.4 and 0.7 from its
    // centre.
    const Vec3 reach = Vec3(object.fieldWidth(), 0, object.fieldHeight()) * 0.35f;
    // Up to twenty points, the centre first and each at four heights, since something in front may
    // hide some of them.
    for (const Vec3& side : {Vec3(0), Vec3(1, 0, 1), Vec3(1, 0, -1), Vec3(-1, 0, 1), Vec3(-1, 0, -1)})
        for (const float height : {0.0f, 0.4f, 1.0f, 2.5f}) {
            const Vec3 point = object.center3d() + side * reach + Vec3(0, height, 0);
            const Vec2 pixel(Camera::main()->worldToScreen(point));
            if (objectAt(pixel) == &object) return pixel;
        }
    return {};
}

std::vector<ObjectBase*> tappableObjects(size_t most) {
    std::vector<ObjectBase*> objects;
    if (!estateTakesTaps()) return objects;
    for (ObjectBase* object : objectsByDistance())
        if (objects.size() < most && tapPixelOf(*object)) objects.push_back(object);
    return objects;
}

// The pointer goes along, as the estate takes no taps while it rests on something of the interface.
void lookAt(const ObjectBase& object) {
    const Vec2 screen = Screen::instance().size();
    // The object's own pixel is tried first, then fifteen spots from the middle of the screen
    // outwards.
    std::vector<Vec2> places{Vec2(Camera::main()->worldToScreen(object.center3d()))};
    for (const float x : {0.5f, 0.4f, 0.6f, 0.3f, 0.7f})
        for (const float y : {0.5f, 0.4f, 0.6f})
            places.push_back(screen * Vec2(x, y));
    const auto clear = std::ranges::find_if(places, [&](const Vec2& place) {
        return Rect{Vec2(0), screen}.contains(place) && !Canvas::main()->hit(place);
    });
    // If the interface covers them all, the pointer goes to the object's pixel anyway. It moves
    // even when the estate takes no taps; only the camera then stays.
    Input::instance().feedPointer(clear == places.end() ? places.front() : *clear);
    if (!estateTakesTaps()) return;
    GameContext::world3D->controller.stopSceneDrag();
    GameContext::world3D->camera.centerCameraOnObject(object, {.seconds = 0});
}

}  // namespace wrenholt
