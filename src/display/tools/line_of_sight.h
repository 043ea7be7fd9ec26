// What the eye meets on its way through a point of the estate: first what hides the point, then what whoever
// stood there would hide. Each list has the nearest to the eye first.
#pragma once

#include <vector>

#include "core/data/geometry.h"

namespace wrenholt {

class ObjectBase;

struct LineOfSight {
    // Of the camera as it is, or as it would be if it looked at the point.
    enum class Eye { here, there };

    // Without the object that is there or shall come there itself.
    LineOfSight(const Vec3& point, const ObjectBase& self, Eye eye);

    std::vector<ObjectBase*> before, behind;
};

// Whether a tap on its middle would meet something else, once the camera looks at it.
bool isHidden(const ObjectBase& object);

}  // namespace wrenholt
