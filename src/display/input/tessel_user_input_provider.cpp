/*
 * Casts a ray from the camera through the pointer and decides which object it means. It works in
 * two ways: by the tile at which the ray meets the ground, and by the colliders that the ray hits;
 * getObjectUnderMousePointer() weighs the two against each other. The hits and the result are
 * kept, so the other questions refer to the last cast and not to the pointer's present place. How
 * ground becomes a map position, and which of several planes counts, is left to the 2D and 3D
 * subclasses.
 */
#include "display/input/tessel_user_input_provider.h"

#include <set>

#include "display/input/touch_support.h"
#include "display/models/object_base_model.h"
#include "display/world/world_map.h"
#include "objects/model/object_base.h"
#include "tessel/platform/input.h"
#include "tessel/scene/camera.h"

namespace wrenholt {

// With a mouse, a small thing can be picked behind a great one, by its tile. A finger takes what it sees.
ObjectBase* TesselUserInputProvider::getObjectUnderMousePointer(const WorldMap& map,
                                                                const Objects* acceptableObjects) {
    // The limit for width plus height: 3 by 3 or 2 by 4 tiles are still small, 3 by 4 makes 7 and
    // is not.
    constexpr int smallSize = 6;
    const tessel::Input& input = tessel::Input::instance();
    const tessel::Ray ray = tessel::Camera::main()->rayThrough(input.pointer());
    lastHits_ = tessel::Colliders::instance().cast(ray);
    const std::optional<Vec3> ground = lowestMouseCollision();
    // Must come before pickByRay(), which reads the hits added here. The last argument is the way
    // on the map for one unit of length back along the ray.
    if (ground)
        addHitsOfMergedObjects(lastHits_, map, ray, onMap(*ground),
                               onMap(*ground - glm::normalize(ray.direction)) - onMap(*ground));
    Picked byTile = ground ? pickByTile(map, *ground, acceptableObjects) : Picked();
    const Picked byRay = pickByRay(acceptableObjects);

    const ObjectBase* small = isTouchSupported() ? nullptr : byTile.object.get();
    if (small && small->baseWidth() + small->baseHeight() <= smallSize && small->isAllowedForSelect()) {
        // The small object still wins; the one in front is only noted as its obstacle.
        const bool isBehind = byRay.object && byRay.object != byTile.object && byRay.object->obstacle();
        if (isBehind) byTile.obstacle = byRay.object;
        picked_ = byTile;
    } else {
        picked_ = byRay.object ? byRay : byTile;
    }
    return picked_.object.get();
}

// Whoever taps a tree's crown means the tree.
void TesselUserInputProvider::addHitsOfMergedObjects(std::vector<tessel::RayHit>& hits, const WorldMap& map,
                                                     const tessel::Ray& ray, const Vec2& end,
                                                     const Vec2& back) {
    constexpr int longestWayThroughACrown = 10;
    std::set<const ObjectBase*> asked;
    for (int length = 0; length <= longestWayThroughACrown; length++) {
        // Floor and not a cast, which would round -0.5 up to 0 and so land on the wrong tile.
        const glm::ivec2 below(glm::floor(end + back * static_cast<float>(length)));
        // Goes through the 3 by 3 tiles around the point: 5 gives 5 % 3 - 1 = 1 and 5 / 3 - 1 = 0,
        // the next tile in x.
        for (int around = 0; around < 9; around++) {
            const WorldMapTile* tile = map.getTileSafe(below.x + around % 3 - 1, below.y + around / 3 - 1);
            const ObjectBase* object = tile ? tile->firstObject() : nullptr;
            // An object can lie on several of these tiles; the set keeps its hits from being added
            // twice.
            if (!object || object->merge() != MergeType::ALWAYS || !asked.insert(object).second) continue;
            if (!object->active() || !object->model || object->model->active()) continue;
            for (tessel::Collider* collider : object->model->view()->colliders())
                if (const std::optional<float> distance = collider->distanceAlong(ray))
                    hits.push_back({ray.at(*distance), *distance, collider});
        }
    }
}

TesselUserInputProvider::Picked TesselUserInputProvider::pickByTile(const WorldMap& map, const Vec3& ground,
                                                                    const Objects* acceptableObjects) const {
    const Vec2 place = glm::floor(onMap(ground));
    const WorldMapTile* tile = map.getTileSafe(static_cast<int>(place.x), static_cast<int>(place.y));
    if (!tile) return {};
    if (!acceptableObjects) {
        // Only the first object is asked: if it is inactive, the pick is empty, but still carries
        // the ground point.
        ObjectBase* object = tile->firstObject();
        return {object && object->active() ? object : nullptr, nullptr, ground};
    }
    // If several listed objects are on the tile, the earliest in the list wins.
    const auto found = std::ranges::find_if(
        *acceptableObjects, [&](const auto& object) { return object && tile->hasActiveObject(*object); });
    return {found == acceptableObjects->end() ? nullptr : *found, nullptr, ground};
}

TesselUserInputProvider::Picked TesselUserInputProvider::pickByRay(const Objects* acceptableObjects) const {
    Picked nearest;
    float distance = std::numeric_limits<float>::max();
    for (const tessel::RayHit& hit : lastHits_) {
        ObjectBase* object =
            hit.collider ? ObjectBaseModel::rawDataToObjectBase(hit.collider->object()) : nullptr;
        // Dropped before it can set the distance, so an unlisted object doesn't hide a listed one
        // behind it.
        if (!object || (acceptableObjects && std::ranges::count(*acceptableObjects, object) == 0)) continue;
        // Glass lets the pointer through to what lies behind.
        if (object->isGlass) continue;
        if (object->needHitTest() && (hit.distance >= distance || !WorldJXObject::hitTest(hit))) continue;
        nearest = {object, nullptr, hit.point};
        distance = hit.distance;
    }
    return nearest;
}

bool TesselUserInputProvider::isObjectUnderMousePointer(const IJXObject& displayObject) const {
    // Goes by the hits of the last cast, and is false before the first one.
    return std::ranges::any_of(lastHits_, [&](const tessel::RayHit& hit) {
        return hit.collider && &hit.collider->object() == &displayObject.object() &&
               WorldJXObject::hitTest(hit);
    });
}

std::optional<Vec3> TesselUserInputProvider::lowestMouseCollision() const {
    std::optional<Vec3> ground;
    for (const tessel::RayHit& hit : lastHits_) {
        if (!hit.collider || hit.collider->object().name() != MOUSE_TRACKING_PLANE_NAME) continue;
        // With hits at heights -0.01 and 2, the 3D rule keeps 2; the 2D rule keeps the first hit.
        if (!ground || isBetterGround(hit.point, *ground)) ground = hit.point;
    }
    return ground;
}

}  // namespace wrenholt
