/*
 * Reduces distances to objects to the plain distance between two points in the header, and
 * converts interface positions into the space of staticsGui.
 */
#include "core/data/distance_helper.h"

#include "objects/model/object_base.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

float DistanceHelper::getSquareObjectDist(const Vec2& place, const ObjectBase& object) {
    return getSquareDist(place, Vec2(object.x(), object.y()));
}

float DistanceHelper::getSquareObjectsDist(const ObjectBase& one, const ObjectBase& other) {
    // The first object counts by getPosition2D(), the second by its x() and y().
    return getSquareObjectDist(one.getPosition2D(), other);
}

Vec3 DistanceHelper::getUiElementGlobalPosition(const IJXObject& uiObject) {
    return UIContext::instance().staticsGui->globalToLocal(uiObject.getWorldPosition());
}

}  // namespace wrenholt
