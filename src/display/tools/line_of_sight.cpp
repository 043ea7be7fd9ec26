/*
 * Casts a ray from the eye through a point and sorts the obstacles it meets into those before the
 * point and those behind it. Collider hits and hits of merged objects are joined and sorted by
 * distance first, which gives both lists their order. Without a main camera both stay empty, and
 * isHidden then answers no.
 */
#include "display/tools/line_of_sight.h"

#include "core/startup/game_context.h"
#include "display/input/tessel_user_input_provider.h"
#include "display/models/object_base_model.h"
#include "display/world/world_3d.h"
#include "objects/characters/character_object_base.h"
#include "tessel/platform/screen.h"
#include "tessel/scene/camera.h"

namespace wrenholt {
namespace {

std::vector<tessel::RayHit> hitsThrough(const tessel::Ray& ray, const Vec3& point) {
    std::vector<tessel::RayHit> hits = tessel::Colliders::instance().cast(ray);
    const Vec3 step = glm::normalize(ray.direction);
    // Follows the ray down to height 0: from a point at height 2 with step.y -0.5 it goes 4
    // further. A level or rising ray never gets there, so the point itself serves.
    const Vec3 ground = step.y < 0 ? point - step * (point.y / step.y) : point;
    TesselUserInputProvider::addHitsOfMergedObjects(hits, GameContext::world->map, ray,
                                                    Vec2(ground.x, ground.z), -Vec2(step.x, step.z));
    std::ranges::sort(hits, {}, &tessel::RayHit::distance);
    return hits;
}

}  // namespace

LineOfSight::LineOfSight(const Vec3& point, const ObjectBase& self, Eye eye) {
    const tessel::Camera* camera = tessel::Camera::main();
    if (!camera) return;
    Vec3 origin = camera->rayThrough(tessel::Screen::instance().size() / 2.0f).origin;
    // Shifts the eye by as much as the view's centre would have to move to reach the point; the
    // direction is then the same as if the camera had gone there.
    if (eye == Eye::there) origin += point - GameContext::world3D->camera.getCurrentWorldCenterPosition();
    const tessel::Ray ray{origin, glm::normalize(point - origin)};
    const float way = glm::distance(origin, point);
    for (const tessel::RayHit& hit : hitsThrough(ray, point)) {
        if (!WorldJXObject::hitTest(hit)) continue;
        ObjectBase* met = ObjectBaseModel::rawDataToObjectBase(hit.collider->object());
        std::vector<ObjectBase*>& list = hit.distance < way ? before : behind;
        // One object can be hit more than once, so it is entered once per list; if hit on both
        // sides of the point, it stands in both.
        if (met && met != &self && met->obstacle() && std::ranges::count(list, met) == 0) list.push_back(met);
    }
}

bool isHidden(const ObjectBase& object) {
    const LineOfSight sight(object.center3d(), object, LineOfSight::Eye::there);
    // Characters in the way don't count as hiding the object.
    return std::ranges::any_of(
        sight.before, [](const ObjectBase* met) { return !dynamic_cast<const CharacterObjectBase*>(met); });
}

}  // namespace wrenholt
