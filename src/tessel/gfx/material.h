// What a surface looks like: a shader and values for its properties. Thousands exist, because every model
// has copies of its own, so a material stores only what was set; drawing joins those that look the same.
//
// Any property may be set on any material and survives a change of the shader; one that the shader doesn't
// know does nothing. One that was never set reads as the shader's default.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "tessel/gfx/shader.h"

namespace tessel {

// A material as drawing sees it. What is in `tint` and `tiling` goes into the vertices, so materials that
// differ in nothing else still share a draw call: models fade and are tinted one by one.
struct Look {
    const Shader* shader = nullptr;
    std::array<const Texture*, Shader::maxTextures> textures = {};  // of the shader, in its order
    std::vector<float> numbers;                                     // likewise
    uint32_t modes = 0;   // a byte each: source, target, test, write
    uint32_t hash = 0;    // of all above
    Vec4 tint = Vec4(1);  // a factor for the colour, up to 2, and the alpha
    Vec2 tiling = Vec2(1);

    bool sharesCallWith(const Look& other) const;
};

class Material : public Trackable {
public:
    explicit Material(std::shared_ptr<const Shader> shader, std::string name = {});

    // A copy remembers which material it came from, through copies of copies.
    std::shared_ptr<Material> copy() const { return std::make_shared<Material>(*this); }
    // The material that all copies go back to; this one, if it is no copy.
    uint64_t originId() const { return originId_; }

    const std::string& name() const { return name_; }
    void setName(std::string name) { name_ = std::move(name); }
    const Shader& shader() const { return *shader_; }
    void setShader(std::shared_ptr<const Shader> shader);

    // The place in the drawing order, lowest first: the shader's own until one is set.
    int queue() const { return queue_ ? *queue_ : shader_->queue(); }
    void setQueue(int queue) { queue_ = queue; }

    float number(PropertyId property) const;
    Vec4 vector(PropertyId property) const;
    std::shared_ptr<Texture> texture(PropertyId property) const;
    void set(PropertyId property, float value) { store(property, value); }
    void set(PropertyId property, const Vec4& value) { store(property, value); }
    void set(PropertyId property, const Color& value) { store(property, toVec4(value)); }
    void set(PropertyId property, std::shared_ptr<Texture> value) { store(property, std::move(value)); }
    // How often a texture repeats over the surface. Shaders follow it for the main texture.
    Vec2 tiling(PropertyId texture) const;
    void setTiling(PropertyId texture, const Vec2& tiling);

    const Look& look() const;

private:
    struct Property {
        PropertyId id;
        PropertyValue value;
    };

    const PropertyValue* find(PropertyId property) const;
    void store(PropertyId property, PropertyValue value);
    void updateLook() const;

    std::string name_;
    std::shared_ptr<const Shader> shader_;
    std::optional<int> queue_;
    std::vector<Property> properties_;  // in no order: there are few
    uint64_t originId_;
    mutable Look look_;
    mutable bool lookChanged_ = true;
};

}  // namespace tessel
