// Shaders by name. A shader is a text file of the packaged content: a head in JSON with its name, its place
// in the drawing order and its properties with their defaults, and then GLSL for what is its own:
//
//     {
//         "name": "Nimbrel Works/Unlit/Dirt",
//         "properties": { "_Mask": "white", "_RepeatX": 1.2, "_RepeatY": 1.2 }
//     }
//     vec4 paint(vec2 uv, vec4 color) {
//         vec4 dirt = texture(_MainTex, uv * vec2(_RepeatX, _RepeatY)) * color;
//         return vec4(dirt.rgb, dirt.a * opacity(_Mask, uv));
//     }
//
// `color` holds the vertex colour, the tint and the alpha. Pixels that come out with an alpha below 0.02 are
// dropped. With "moves" in the head the file also has
//
//     vec3 place(vec3 position, float height)
//
// which moves a vertex in the world; `height` is how far it stands above its object's origin, and "moves"
// how far it may go at most, as a share of the object's size, so that nothing in sight is left out.
// Properties that the GLSL names are there as float, vec2, vec4 or sampler2D, as their defaults say.
// Three functions are there to be called:
//
//     vec2 travelled(vec2 speed)            how far something steady has come, less whole turns
//     vec2 ripples(normalMap, uv, speed)    which way a drifting normal map leans, from -0.5 to 0.5
//     float opacity(map, uv)                how much a map lets through; its grey and its alpha both count
//
// All shaders have the properties of CommonProperties. The engine itself brings "Plain", texture x colour,
// which is also the fallback, and what the painter needs, "Mask" and "Solid".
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

// What every shader has. The modes are numbers of blend factors and depth tests; see modes.cpp.
struct CommonProperties {
    PropertyId mainTexture = "_MainTex";
    PropertyId tint = "_TintColor";
    PropertyId tintActive = "_Active";  // 1: texture x tint x 2
    PropertyId alpha = "_Alpha";
    PropertyId sourceMode = "_MySrcMode";
    PropertyId targetMode = "_MyDstMode";
    PropertyId depthTest = "_MyZTest";
    PropertyId depthWrite = "_MyZWrite";

    static const CommonProperties& get();
};

using PropertyValue = std::variant<float, Vec4, std::shared_ptr<Texture>>;

class Shader {
public:
    static constexpr size_t maxTextures = 4;

    const std::string& name() const { return name_; }
    int queue() const { return queue_; }  // 2000 opaque, 2450 cut off, 3000 everything blended
    // Null for a property that the shader doesn't have.
    const PropertyValue* defaultOf(PropertyId property) const;
    // How far the shader moves vertices, as a share of the object's size. 0: they stay.
    float moves() const { return moves_; }

    // A property that the GLSL names. Numbers have 1, 2 or 4 parts.
    struct Input {
        PropertyId property;
        int parts;
    };
    const std::vector<PropertyId>& textures() const { return textures_; }
    const std::vector<Input>& numbers() const { return numbers_; }

private:
    friend class Shaders;
    friend class ShaderProgram;

    explicit Shader(std::string_view text);

    std::string name_;
    int queue_ = 3000;
    float moves_ = 0;
    std::map<PropertyId, PropertyValue> defaults_;
    std::vector<PropertyId> textures_;
    std::vector<Input> numbers_;
    std::string source_;
    mutable std::shared_ptr<class ShaderProgram> program_;  // made when first drawn
};

class Shaders : public Service<Shaders> {
public:
    Shaders();

    // Reads a shader file. A bad one is logged; its name, if it has one, gives the fallback's look.
    void add(std::string_view text);
    // An unknown name is logged once and gives the fallback.
    std::shared_ptr<const Shader> find(std::string_view name);
    const std::shared_ptr<const Shader>& fallback() const { return fallback_; }
    const std::shared_ptr<Texture>& white() const { return white_; }

    // Lives as long as what was made in OpenGL: it ends with these shaders, before the screen does.
    const std::shared_ptr<const void>& context() const { return context_; }
    // All of that is gone, and is made anew when it is next drawn.
    void forgetContext() { context_ = std::make_shared<int>(); }

private:
    std::shared_ptr<const void> context_;
    std::shared_ptr<Texture> white_;
    std::shared_ptr<const Shader> fallback_;
    std::map<std::string, std::shared_ptr<const Shader>, std::less<>> shaders_;
};

}  // namespace tessel
