/*
 * Puts new scene objects together with their display kind and the parts they need. The empties are
 * the base of the rest: a plane is an empty with a collider, the capsule hangs a visible body
 * below one, and the empty model is built round one. A text field has its alignment settled before
 * it is made, since the language may change it.
 */
#include "display/objects/tessel_game_object_provider.h"

#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "display/models/tessel_object_base_model_3d.h"
#include "display/objects/drawing_planes.h"
#include "display/objects/tessel_2d_jx_object.h"
#include "display/objects/tessel_3d_jx_object.h"
#include "display/objects/tessel_ui_jx_object.h"
#include "display/views/tessel_text_field_jx_object.h"
#include "tessel/gfx/capsule_mesh.h"

namespace wrenholt {

using namespace tessel;

Ref<IJXObject> TesselGameObjectProvider::createUIEmpty(std::string name) {
    return IJXObject::make<TesselUIJXObject>(std::move(name));
}

namespace {

// The first rule that fits wins, and the rules for names come before the general one. That one
// only turns TopLeft and UpperLeft to the right; a centred text, for instance, stays as it was.
Align persianAlign(std::string_view name, const TextFormat& format) {
    constexpr std::string_view numbers[] = {"count_text", "reqQuantityText", "TextTime",
                                            "TextStorageQuantity"};
    if (LocalizationManager::getSpecificArabWord(name)) return Align::MiddleRight;
    // These fields go to the middle left whatever the format asks for.
    if (std::ranges::count(numbers, name) > 0) return Align::MiddleLeft;
    // The comparison is exact: a level_text with any other spacing falls through to the general
    // rule.
    if (name == "level_text" && format.lineSpacing == 1.1f) return Align::MiddleRight;
    if (format.align == Align::TopLeft) return Align::TopRight;
    return format.align == Align::UpperLeft ? Align::UpperRight : format.align;
}

}  // namespace

Ref<TesselTextFieldJXObject> TesselGameObjectProvider::createUITextField(std::string name,
                                                                         TextFormat textFormat) {
    // Without a localization manager the alignment stays as given. The format is a copy, so the
    // caller's own doesn't change.
    if (GameContext::text && GameContext::text->isPersianLanguage())
        textFormat.align = persianAlign(name, textFormat);
    return IJXObject::make<TesselTextFieldJXObject>(std::move(name), std::move(textFormat));
}

Ref<IJXObject> TesselGameObjectProvider::create3DEmpty(std::string name) {
    return IJXObject::make<Tessel3DJXObject>(std::move(name));
}

Ref<IJXObject> TesselGameObjectProvider::create2DEmpty(std::string name) {
    return IJXObject::make<Tessel2DJXObject>(std::move(name));
}

Ref<IJXObject> TesselGameObjectProvider::create3DPlane(std::string name) {
    Ref<IJXObject> plane = create3DEmpty(std::move(name));
    // As the mesh measures one unit, the scale is the size: setWidth(3) and setHeight(2) make it 3
    // by 2.
    plane->object().add<MeshCollider>(planeMesh(1, 1));
    return plane;
}

Ref<IJXObject> TesselGameObjectProvider::create2DPlane(std::string name) {
    Ref<IJXObject> plane = create2DEmpty(std::move(name));
    // The corner at -0.5 and the size of 1 make the box reach from -0.5 to 0.5, centred on the
    // object's origin.
    plane->object().add<BoxCollider>(boxAround({Vec2(-0.5f), Vec2(1)}));
    return plane;
}

Ref<IJXObject> TesselGameObjectProvider::create3DCapsule(std::string name) {
    const auto material =
        std::make_shared<Material>(Shaders::instance().find("Nimbrel Works/Unlit/AlphaShader"));
    // Blended materials commonly leave depth alone; writing it lets the capsule hide what is drawn
    // later behind it.
    material->set(CommonProperties::get().depthWrite, 1.0f);
    const std::shared_ptr<Mesh> mesh = capsuleMesh();
    const Ref<IJXObject> capsule = create3DEmpty(std::move(name));
    Object& body = Object::make("body");
    body.add<MeshRenderer>(mesh, MaterialList{material});
    // The collider shares the mesh with the renderer, so rays hit the shape that is seen.
    body.add<MeshCollider>(mesh);
    capsule->addChild(IJXObject::wrap<Tessel3DJXObject>(body));
    return capsule;
}

std::shared_ptr<ObjectBaseModel> TesselGameObjectProvider::create3DEmptyModel(const std::string& id,
                                                                              const Json& meta) {
    // The cast can't give null here, because create3DEmpty() makes a Tessel3DJXObject, which
    // derives from WorldJXObject.
    const auto view = create3DEmpty("EmptyModelRoot_" + id).as<WorldJXObject>();
    return std::make_shared<TesselObjectBaseModel3D>(view, id, meta);
}

Ref<IJXObject> TesselGameObjectProvider::createSelection(uint32_t color, int width, int height) {
    return makeSelection(color, width, height);
}

Ref<IJXObject> TesselGameObjectProvider::createPlacementGrid(uint32_t color, int width, int height) {
    return makePlacementGrid(color, width, height);
}

}  // namespace wrenholt
