#include "display/world/merged_parts.h"

#include "display/models/object_base_model.h"
#include "objects/model/object_base.h"

namespace wrenholt {
namespace {

bool isSeenInPlace(const ObjectBase& obj) {
    return obj.model && !obj.isInDrag && obj.active();
}

// On the ground below it.
Vec3 groundOf(const ObjectBase& obj) {
    return {obj.view->x(), obj.z(), obj.view->z()};
}

// Marks of equal objects look less alike when they are turned, each by its own place.
float turnOf(const ObjectBase& obj, const tessel::Json& symmetrical, bool isSquare) {
    const Vec3 place = groundOf(obj);
    if (symmetrical.isBool() && symmetrical.asBool())
        return isSquare ? std::fmod(place.x + place.z * 10, 6.0f) * 90
                        : std::fmod(place.x + place.z * 7, 4.0f) * 180;
    const int rotation = obj.dirtRotation();
    if (!symmetrical.isNumber() || rotation != 0) return static_cast<float>(rotation);
    const int number = static_cast<int>(place.x * 1.37f + place.z * 1.73f);
    return symmetrical.asFloat() * static_cast<float>(number % 2);
}

}  // namespace

// The model's own one, if it fits the way the object is turned.
Ref<IJXObject> shadowOf(ObjectBase& obj) {
    if (!isSeenInPlace(obj)) return nullptr;
    ObjectBaseModel& model = *obj.model;
    const int rotation = obj.dirtRotation();
    const bool isBuildingTurned = obj.meta().isBuilding && rotation > 90 && rotation < 270;
    const bool canTurn = model.meta()["rotateShadow"].asText() != "false" && !isBuildingTurned;
    if (model.shadow() && (rotation == 0 || canTurn)) {
        const Ref<WorldJXObject>& shadow = model.shadow();
        shadow->setPosition(groundOf(obj));
        shadow->setRotation(0, static_cast<float>(rotation), 0);
        shadow->setScale(obj.view->getScale());
        return shadow;
    }
    const float width = model.meta()["shadowWidth"].orElse(obj.baseWidth()).asFloat();
    const float height = model.meta()["shadowHeight"].orElse(obj.baseHeight()).asFloat();
    return model.createCustomShadow(width, height, static_cast<float>(rotation), groundOf(obj),
                                    obj.view->scaleX());
}

Ref<IJXObject> terrainMarkOf(ObjectBase& obj) {
    constexpr float scale = 1.2f;
    if (!isSeenInPlace(obj) || !obj.hasDirt()) return nullptr;
    ObjectBaseModel& model = *obj.model;
    const float width = model.meta()["dirtWidth"].orElse(obj.baseWidth()).asFloat();
    const float height = model.meta()["dirtHeight"].orElse(obj.baseHeight()).asFloat();
    if (!model.terrainMark()) model.createCustomTerrain(width * scale, height * scale);
    const Ref<WorldJXObject>& mark = model.terrainMark();
    if (!mark) return nullptr;
    mark->setPosition(groundOf(obj));
    mark->setRotation(0, turnOf(obj, model.meta()["symmetrical"], width == height), 0);
    return mark;
}

// It moves with the object while that is dragged.
Ref<IJXObject> bedOf(ObjectBase& obj) {
    const Ref<IJXObject> bed = obj.model && obj.hasBed() ? obj.model->bed() : nullptr;
    if (!bed || !obj.active()) return nullptr;
    if (obj.isInDrag) {
        obj.model->view()->addChild(bed);
        bed->setPosition(Vec3(0));
        bed->setActive(true);
        return nullptr;
    }
    if (bed->parent()) bed->parent()->removeChild(bed);
    bed->setPosition(groundOf(obj));
    bed->setActive(false);
    return bed;
}

// A mesh holds nothing flat.
Ref<IJXObject> bodyOf(ObjectBase& obj) {
    if (!isSeenInPlace(obj) || obj.isAstir() || obj.meta().modelType == ObjectBase::TYPE_2D) {
        showBody(obj);
        return nullptr;
    }
    return obj.view;
}

void hideBody(ObjectBase& obj) {
    if (!isSeenInPlace(obj) || obj.isAstir()) return;
    obj.model->clearFilters();
    obj.model->hide();
}

void showBody(ObjectBase& obj) {
    if (obj.model) obj.model->show();
}

}  // namespace wrenholt
