// Shaders by name. A shader is a text file of the packaged content: its name, its place in the drawing
// order, its properties with their defaults, and GLSL. The engine itself only brings the ones for the UI,
// for lines, and a fallback that shows the texture.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>

#include "tessel/base/service.h"
#include "tessel/gfx/texture.h"

namespace tessel {

// The number of a property name such as "_Alpha": quick to compare, the same for the life of the process.
class PropertyId {
public:
    PropertyId(std::string_view name);
    PropertyId(const char* name) : PropertyId(std::string_view(name)) {}

    int number() const { return number_; }
    const std::string& name() const;
    auto operator<=>(const PropertyId&) const = default;

private:
    int number_;
};

using PropertyValue = std::variant<float, Vec4, std::shared_ptr<Texture>>;

class Shader {
public:
    const std::string& name() const { return name_; }
    int queue() const { return queue_; }  // 2000 opaque, 2450 cut off, 3000 everything blended
    // Null for a property that the shader doesn't have.
    const PropertyValue* defaultOf(PropertyId property) const;

private:
    friend class Shaders;
    friend class ShaderProgram;

    std::string name_;
    int queue_ = 3000;
    std::map<PropertyId, PropertyValue> defaults_;
    std::string source_;
    mutable std::shared_ptr<class ShaderProgram> program_;
};

class Shaders : public Service<Shaders> {
public:
    Shaders();

    // Reads a shader file. A bad one is logged and gives the fallback's look under its name.
    void add(std::string_view text);
    // An unknown name is logged once and gives the fallback.
    std::shared_ptr<const Shader> find(std::string_view name);

private:
    std::map<std::string, std::shared_ptr<const Shader>, std::less<>> shaders_;
};

}  // namespace tessel
