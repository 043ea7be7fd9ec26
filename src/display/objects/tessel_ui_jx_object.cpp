/*
 * Keeps the state of an interface object and hands it on to its canvas Element, which added() must
 * have set before element() is used. Active, enabled and alpha are stored apart and meet in
 * updateGroup(), which works out one Group from all three. Colour filters replace the material of
 * the graphics found below.
 */
#include "display/objects/tessel_ui_jx_object.h"

#include "display/objects/pointer_events_dispatcher.h"
#include "tessel/scene/camera.h"

namespace wrenholt {

using namespace tessel;

void TesselUIJXObject::added() {
    // Asked before Element::of(), so that a rectangle which was there already keeps its size.
    const bool isNew = !object().get<Element>();
    element_ = &Element::of(object());
    if (isNew) element_->setSize(Vec2(0));
}

// ---- Whether it is seen ----

void TesselUIJXObject::setActive(bool active) {
    active_ = active;
    updateGroup();
}

void TesselUIJXObject::setAlpha(float alpha) {
    alpha_ = alpha;
    updateGroup();
}

void TesselUIJXObject::setEnable(bool enable) {
    enable_ = enable;
    updateGroup();
}

void TesselUIJXObject::updateGroup() {
    // Most objects never need one.
    if (!element().group() && active_ && enable_ && alpha_ == 1) return;
    // Once there is a group it is kept up to date, even when all is back to normal. With alpha
    // 0.5, setActive(false) shows 0, and setActive(true) brings back 0.5, because alpha_ itself
    // isn't touched.
    Group& group = element().group() ? *element().group() : object().add<Group>();
    group.setAlpha(active_ ? alpha_ : 0);
    group.setBlocks(active_ && enable_);
    group.setInteractable(active_);
}

// ---- Place ----

void TesselUIJXObject::setAnchor(const Vec2& anchorMin, const Vec2& anchorMax) {
    element().setAnchors(anchorMin, anchorMax);
}

void TesselUIJXObject::lookAt(const Vec3& worldPosition) {
    if (!Camera::main()) return;
    const Vec3 way = Camera::main()->worldToScreen(worldPosition) - getWorldPosition();
    // A point straight below gives atan2 = -90, so a turn of 0; one straight to the right gives 0,
    // so a turn of 90.
    setEulerWorldRotation(0, 0, glm::degrees(std::atan2(way.y, way.x)) + 90);
}

// ---- The pointer ----

void TesselUIJXObject::subscribeToPointerEvents() {
    object().getOrAdd<PointerEventsDispatcher>();
    if (Graphic* graphic = element().graphic()) graphic->setPointerTarget(true);
}

void TesselUIJXObject::subscribeToScrollEvents() {
    object().getOrAdd<ScrollEventDispatcher>();
}

// ---- Colour ----

void TesselUIJXObject::applyColorFilter(uint32_t color, ColorFilter filter) {
    auto material = std::make_shared<Material>(
        Shaders::instance().find("Nimbrel Works/Unlit/ColorFilterShader"), "color filter");
    material->set("_TintColor", colorFrom(color));
    material->set("_IsOutline", filter == ColorFilter::shape ? 1.0f : 0.0f);
    setMaterialBelow(material);
}

void TesselUIJXObject::removeColorFilter() {
    setMaterialBelow(nullptr);
}

void TesselUIJXObject::setMaterialBelow(const std::shared_ptr<Material>& material) {
    for (Graphic* graphic : object().getAllBelow<Graphic>())
        graphic->setMaterial(material);
}

}  // namespace wrenholt
