// Finds what the pointer is over on the estate. One ray answers all questions, until the next one is cast by
// getObjectUnderMousePointer().
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "display/objects/ijx_object.h"
#include "tessel/scene/collider.h"

namespace wrenholt {

class ObjectBase;
class WorldMap;

class TesselUserInputProvider {
public:
    // Planes of this name are the ground for the pointer.
    static constexpr std::string_view MOUSE_TRACKING_PLANE_NAME = "mouseTrack";

    using Objects = std::vector<tessel::Handle<ObjectBase>>;
    struct Picked {
        tessel::Handle<ObjectBase> object;
        // A greater one that stands before it.
        tessel::Handle<ObjectBase> obstacle;
        Vec3 point = Vec3(0);
    };

    virtual ~TesselUserInputProvider() = default;

    // Null over nothing. With a list, everything else might as well not be there.
    ObjectBase* getObjectUnderMousePointer(const WorldMap& map, const Objects* acceptableObjects = nullptr);
    const Picked& picked() const { return picked_; }
    bool isObjectUnderMousePointer(const IJXObject& displayObject) const;
    // The ground under the pointer; none beyond the world.
    std::optional<Vec3> lowestMouseCollision() const;

    // What is drawn together with others has no model of its own that a ray could find. The ray ends on the
    // map at `end`, and each of its lengths before that lies `back` from the last.
    static void addHitsOfMergedObjects(std::vector<tessel::RayHit>& hits, const WorldMap& map,
                                       const tessel::Ray& ray, const Vec2& end, const Vec2& back);

private:
    virtual Vec2 onMap(const Vec3& ground) const = 0;
    virtual bool isBetterGround(const Vec3& one, const Vec3& other) const = 0;

    Picked pickByTile(const WorldMap& map, const Vec3& ground, const Objects* acceptableObjects) const;
    Picked pickByRay(const Objects* acceptableObjects) const;

    std::vector<tessel::RayHit> lastHits_;
    Picked picked_;
};

}  // namespace wrenholt
