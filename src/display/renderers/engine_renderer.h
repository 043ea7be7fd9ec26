// Makes one renderer look like one shader. It works on copies of the materials that the renderer had when it
// was made, so nobody else's look changes, and shows them once it is activated.
// TODO(display/renderers): the drivers of the single shaders, with their own properties
#pragma once

#include "display/objects/ref.h"
#include "tessel/scene/renderer.h"

namespace wrenholt {

class IJXObject;

// How a shader moves an object for a while.
struct ShaderAnimation {
    float strength = 1;
    float duration = 0;         // seconds
    Ref<IJXObject> rootTarget;  // its foot stands still
    float timeShift = 0;
    std::function<void()> onComplete;  // without it the movement never ends
};

class EngineRenderer : public tessel::Trackable {
public:
    EngineRenderer(tessel::Renderer& renderer, std::shared_ptr<const tessel::Shader> shader);

    void activate();
    const tessel::Shader& shader() const { return *shader_; }
    // To all materials.
    template <class Value>
    void set(tessel::PropertyId property, const Value& value) {
        for (const auto& material : usedMaterials_)
            if (material) material->set(property, value);
    }

    // The place in the drawing order, from the shader's own on.
    int layer() const { return layer_; }
    void setLayer(int layer);
    void setColor(uint32_t color);
    void setColorActive(bool active);
    // Shows so much of the materials' own alpha. False if the shader knows nothing between all and nothing.
    virtual bool fade(float share);
    virtual void startAnimation(const ShaderAnimation& animation) {}

private:
    tessel::Renderer& renderer_;
    std::shared_ptr<const tessel::Shader> shader_;
    tessel::MaterialList usedMaterials_;
    std::vector<float> ownAlphas_;
    int layer_ = 0;
};

}  // namespace wrenholt
