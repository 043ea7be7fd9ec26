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

class Material : public Trackable {
public:
    explicit Material(std::shared_ptr<const Shader> shader, std::string name = {});

    // A copy remembers which material it came from, through copies of copies.
    std::shared_ptr<Material> copy() const;
    // The material that all copies go back to; this one, if it is no copy.
    uint64_t originId() const { return originId_; }

    const std::string& name() const { return name_; }
    void setName(std::string name) { name_ = std::move(name); }
    const Shader& shader() const { return *shader_; }
    void setShader(std::shared_ptr<const Shader> shader);

    // The place in the drawing order, lowest first: the shader's own until one is set.
    int queue() const { return queue_ ? *queue_ : shader_->queue(); }
    void setQueue(int queue);

    float number(PropertyId property) const;
    Vec4 vector(PropertyId property) const;
    std::shared_ptr<Texture> texture(PropertyId property) const;
    Vec2 tiling(PropertyId texture) const;
    void set(PropertyId property, float value);
    void set(PropertyId property, const Vec4& value);
    void set(PropertyId property, const Color& value) { set(property, toVec4(value)); }
    void set(PropertyId property, std::shared_ptr<Texture> value);
    void setTiling(PropertyId texture, const Vec2& tiling);

    // Whether both would be drawn alike, so that one draw call can serve them.
    bool looksLike(const Material& other) const;

private:
    struct Property {
        PropertyId id;
        PropertyValue value;
        Vec2 tiling = Vec2(1);
    };

    std::string name_;
    std::shared_ptr<const Shader> shader_;
    std::optional<int> queue_;
    std::vector<Property> properties_;  // sorted by id
    uint64_t originId_;
};

}  // namespace tessel
