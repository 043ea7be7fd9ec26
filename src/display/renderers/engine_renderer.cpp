#include "display/renderers/engine_renderer.h"

namespace wrenholt {

using tessel::CommonProperties;
using tessel::PropertyId;

EngineRenderer::EngineRenderer(tessel::Renderer& renderer, std::shared_ptr<const tessel::Shader> shader)
    : renderer_(renderer), shader_(std::move(shader)) {
    const PropertyId depthWrite = CommonProperties::get().depthWrite;
    for (const auto& source : renderer.materials()) {
        const auto& material = usedMaterials_.emplace_back(source ? source->copy(&renderer) : nullptr);
        ownAlphas_.push_back(source ? source->number(CommonProperties::get().alpha) : 1);
        if (!source) continue;
        material->setShader(shader_);
        // What hid its own far side goes on doing so when it turns transparent.
        if (material->number(depthWrite) != source->number(depthWrite))
            material->set(depthWrite, source->number(depthWrite));
    }
    setLayer(0);
}

void EngineRenderer::activate() {
    renderer_.setMaterials(usedMaterials_);
}

void EngineRenderer::setLayer(int layer) {
    layer_ = layer;
    for (const auto& material : usedMaterials_)
        if (material) material->setQueue(shader_->queue() + layer);
}

void EngineRenderer::setColor(uint32_t color) {
    set(CommonProperties::get().tint, tessel::colorFrom(color));
    setColorActive(true);
}

void EngineRenderer::setColorActive(bool active) {
    set(CommonProperties::get().tintActive, active ? 1.0f : 0.0f);
}

bool EngineRenderer::fade(float share) {
    constexpr int firstBlendedQueue = 3000;
    if (shader_->queue() < firstBlendedQueue) return share == 1;
    for (size_t i = 0; i < usedMaterials_.size(); i++)
        if (usedMaterials_[i]) usedMaterials_[i]->set(CommonProperties::get().alpha, ownAlphas_[i] * share);
    return true;
}

}  // namespace wrenholt
