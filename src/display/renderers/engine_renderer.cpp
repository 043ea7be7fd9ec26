/*
 * Drives the look of one renderer through private copies of its materials, all set to one shader.
 * The constructor makes the copies and remembers their alphas; properties, definitions, layer and
 * fading then change the copies, and activate() shows them. Since copies are taken only once, what
 * the renderer gets later doesn't reach them.
 */
#include "display/renderers/engine_renderer.h"

#include "core/data/array_helper.h"
#include "display/objects/ijx_object.h"
#include "tessel/assets/resources.h"

namespace wrenholt {

using tessel::CommonProperties;
using tessel::Json;
using tessel::PropertyId;

EngineRenderer::EngineRenderer(tessel::Renderer& renderer, std::shared_ptr<const tessel::Shader> shader)
    : renderer_(renderer), shader_(std::move(shader)) {
    const PropertyId depthWrite = CommonProperties::get().depthWrite;
    for (const auto& source : renderer.materials()) {
        // An empty slot stays in the list as null, so that materials and ownAlphas_ keep the same
        // indexes.
        const auto& material = usedMaterials_.emplace_back(source ? source->copy() : nullptr);
        ownAlphas_.push_back(source ? source->number(CommonProperties::get().alpha) : 1);
        if (!source) continue;
        material->setShader(shader_);
        // What hid its own far side goes on doing so when it turns transparent.
        if (material->number(depthWrite) != source->number(depthWrite))
            material->set(depthWrite, source->number(depthWrite));
    }
    setLayer(0);
    // What all water ripples and fades by, unless its definition names another.
    setTexture("_NormalMap", "water_norm");
    setTexture("_AlphaMap", "river_op10");
}

void EngineRenderer::activate() {
    renderer_.setMaterials(usedMaterials_);
}

void EngineRenderer::readMeta(const Json& meta) {
    for (const auto& [name, value] : meta.members()) {
        if (name == "layer") {
            setLayer(value.asInt());
        } else if (name == "alpha") {
            // Replaces the alphas that came from the model, so later fades start from this value;
            // fade(1) writes it at once.
            std::ranges::fill(ownAlphas_, value.asFloat());
            fade(1);
        } else if (name == "baseMatTiling") {
            for (const auto& material : usedMaterials_)
                if (material)
                    material->setTiling(CommonProperties::get().mainTexture,
                                        ArrayHelper::vec2FromString(value.asText()));
        } else if (name == "alphaMapTexture") {
            setTexture("_AlphaMap", value.asText());
        } else {
            setByName(name, value);
        }
    }
}

void EngineRenderer::setByName(std::string name, const Json& value) {
    name[0] = static_cast<char>(std::toupper(name[0]));
    const PropertyId property("_" + name);
    // Names that the shader doesn't know are ignored. The type of the default decides how the
    // value is read: for a vector, "3,1.1" becomes (3, 1.1, 0, 0).
    const tessel::PropertyValue* known = shader_->defaultOf(property);
    if (!known) return;
    if (std::holds_alternative<float>(*known)) set(property, value.asFloat());
    if (std::holds_alternative<tessel::Vec4>(*known))
        set(property, tessel::Vec4(ArrayHelper::vec2FromString(value.asText()), 0, 0));
}

void EngineRenderer::setTexture(PropertyId property, const std::string& name) {
    if (!shader_->defaultOf(property)) return;
    const std::string path = "tilvane/gfx/3d_models/textures_embed/" + name;
    if (auto texture = tessel::Resources::instance().find<tessel::Texture>(path))
        set(property, std::move(texture));
}

void EngineRenderer::setLayer(int layer) {
    layer_ = layer;
    // Set from the shader's queue each time, not from the last one: with a queue of 2000, layer 3
    // gives 2003 however often it is set.
    for (const auto& material : usedMaterials_)
        if (material) material->setQueue(shader_->queue() + layer);
}

void EngineRenderer::setColor(uint32_t color) {
    set(CommonProperties::get().tint, tessel::colorFrom(color));
    // Virtual, so a subclass can refuse the tint that was just written.
    setColorActive(true);
}

void EngineRenderer::setColorActive(bool active) {
    set(CommonProperties::get().tintActive, active ? 1.0f : 0.0f);
}

bool EngineRenderer::fade(float share) {
    constexpr int firstBlendedQueue = 3000;
    // Below this queue nothing is written, and only a full share counts as shown.
    if (shader_->queue() < firstBlendedQueue) return share == 1;
    // Multiplies the remembered alpha, not the present one: 0.8 at a share of 0.5 gives 0.4, and a
    // share of 1 gives 0.8 again.
    for (size_t i = 0; i < usedMaterials_.size(); i++)
        if (usedMaterials_[i]) usedMaterials_[i]->set(CommonProperties::get().alpha, ownAlphas_[i] * share);
    return true;
}

void EngineRenderer::measure(const tessel::Object& whole) {
    tessel::Box box;
    for (const auto* part : whole.getAllBelow<tessel::Renderer>())
        box.add(part->worldBox());
    // The foot is the origin of the whole, not the lower edge of its box. With the foot at 2, the
    // top at 7 and this renderer at 3, the height is 5 and the raise 1. Without any renderer the
    // height stays as it was.
    const float foot = whole.transform().worldPosition().y;
    if (!box.empty()) set("_ObjectHeight", box.max.y - foot);
    set("_Raised", renderer_.object().transform().worldPosition().y - foot);
}

}  // namespace wrenholt
