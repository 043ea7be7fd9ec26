// Makes one renderer look like one shader. It works on copies of the materials that the renderer had when it
// was made, so nobody else's look changes, and shows them once it is activated.
//
// Everything that a shader can do is a property with a name and a default: see the files in content/shaders.
#pragma once

#include "display/objects/ref.h"
#include "tessel/data/json.h"
#include "tessel/scene/renderer.h"

namespace wrenholt {

class IJXObject;

// How a shader moves an object for a while.
struct ShaderAnimation {
    float strength = 1;
    float duration = 0;         // seconds
    Ref<IJXObject> rootTarget;  // its foot stands still
    float timeShift = 0;
    std::function<void()> onComplete;  // not called if another movement begins before the end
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
    // What a model's definition says about its look: {"repeat1": "3,1.1", "normalSpeed": 0.05}. Numbers go to
    // the properties of their names ("_Repeat1"), as far as the shader has them. Besides there are "layer",
    // "baseMatTiling" and "alphaMapTexture", the name of a texture that comes with the program.
    void readMeta(const tessel::Json& meta);

    // The place in the drawing order, from the shader's own on.
    int layer() const { return layer_; }
    void setLayer(int layer);
    void setColor(uint32_t color);
    virtual void setColorActive(bool active);
    // Shows so much of the materials' own alpha. False if the shader knows nothing between all and nothing.
    virtual bool fade(float share);
    virtual void startAnimation(const ShaderAnimation& animation) {}

protected:
    // For shaders that move what stands on the ground: how high it is, and how high above its foot the
    // renderer hangs, which may be a part of it.
    void measure(const tessel::Object& whole);

private:
    void setByName(std::string name, const tessel::Json& value);
    // One that comes with the program. Does nothing if the shader has no use for it.
    void setTexture(tessel::PropertyId property, const std::string& name);

    tessel::Renderer& renderer_;
    std::shared_ptr<const tessel::Shader> shader_;
    tessel::MaterialList usedMaterials_;
    std::vector<float> ownAlphas_;
    int layer_ = 0;
};

}  // namespace wrenholt
