#include "display/models/tessel_object_base_model_3d.h"

#include "core/resources/resource_paths.h"
#include "display/models/ground_planes.h"
#include "display/world/world_3d_layers.h"

namespace wrenholt {

TesselObjectBaseModel3D::~TesselObjectBaseModel3D() {
    for (const auto& part : {generatedShadow_, generatedTerrainMark_})
        if (part) part->destroy();
}

void TesselObjectBaseModel3D::processModelOnce() {
    // Where crops would stand. It is there for the makers of models only.
    takeOff("crop_place", 0)->destroy();
    if (!shadow_) shadow_ = takeOff("shadow", World3DLayers::SHADOW);
    if (!terrainMark_) terrainMark_ = takeOff("dirt", World3DLayers::DIRT);
    ObjectBaseModel::processModelOnce();
}

Ref<WorldJXObject> TesselObjectBaseModel3D::takeOff(std::string_view partOfName, int layer) {
    const auto part = view()->findChildLikeName(partOfName).as<WorldJXObject>();
    if (!part) return nullptr;
    part->parent()->removeChild(part);
    part->setActive(false);
    part->setLayer(layer);
    return part;
}

std::shared_ptr<ObjectBaseModel> TesselObjectBaseModel3D::clone() const {
    auto copy = std::make_shared<TesselObjectBaseModel3D>(view()->clone().as<WorldJXObject>(), id(), meta());
    copy->shadow_ = shadow_->clone().as<WorldJXObject>();
    copy->terrainMark_ = terrainMark_->clone().as<WorldJXObject>();
    return copy;
}

void TesselObjectBaseModel3D::destroy() {
    releaseBed();
    ObjectBaseModel::destroy();
}

// ---- The bed ----

Ref<IJXObject> TesselObjectBaseModel3D::bed() const {
    return bed_ ? bed_->view() : Ref<WorldJXObject>();
}

void TesselObjectBaseModel3D::releaseBed() {
    if (const auto bed = std::exchange(bed_, nullptr)) bed->release();
}

// One that couldn't be had may be there by now.
void TesselObjectBaseModel3D::processBedModel(const std::string& bedName) {
    if (std::exchange(bedName_, bedName) == bedName && bed_) return;
    releaseBed();
    if (bedName.empty() || !owner()) return;
    bed_ = CreateNewOrGetFromPool(ResourcePaths::get3dModelUrl("crops/" + bedName), *owner());
    if (bed_) bed_->view()->setLayer(World3DLayers::BED);
}

// ---- Under the object ----

Ref<WorldJXObject> TesselObjectBaseModel3D::createCustomShadow(float width, float height, float rotation,
                                                               const Vec3& position, float scale) {
    if (!generatedShadow_) generatedShadow_ = GroundPlanes::instance().makeShadow(width, height);
    generatedShadow_->setPosition(position);
    generatedShadow_->setRotation(0, rotation, 0);
    generatedShadow_->setScale(Vec3(scale));
    if (!shadow_) shadow_ = generatedShadow_;
    return generatedShadow_;
}

Ref<WorldJXObject> TesselObjectBaseModel3D::createCustomTerrain(float width, float height) {
    if (!generatedTerrainMark_) generatedTerrainMark_ = GroundPlanes::instance().makeTerrain(width, height);
    if (!terrainMark_) terrainMark_ = generatedTerrainMark_;
    return generatedTerrainMark_;
}

}  // namespace wrenholt
