/*
 * Reads shader texts and keeps them by name. A text is split into its JSON head, which gives
 * defaults and inputs, and the GLSL after it, which is only stored here; ShaderProgram compiles it
 * at the first draw. Errors in the head therefore show in Shaders::add(), errors in the GLSL much
 * later. Property names become small numbers through one table for the whole process.
 */
#include "tessel/gfx/shader.h"

#include <malloc.h>
#include <nlohmann/json.hpp>

#include "tessel/base/errors.h"
#include "tessel/base/log.h"

namespace tessel {
namespace {

constexpr std::string_view plainShader = R"({ "name": "Plain" }
vec4 paint(vec2 uv, vec4 color) {
    return texture(_MainTex, uv) * color;
}
)";

// The shape of a picture, for masks.
constexpr std::string_view maskShader = R"({ "name": "Mask" }
vec4 paint(vec2 uv, vec4 color) {
    return vec4(step(0.5, texture(_MainTex, uv).a));
}
)";

// Names in the order of their numbers. They are never removed, so references to them stay.
struct PropertyNames {
    std::map<std::string, int, std::less<>> numbers;
    // Points at the map's keys, which stay in place when a std::map grows. A name's number is its
    // index here.
    std::vector<const std::string*> names;

    static PropertyNames& get() {
        static PropertyNames names;
        return names;
    }
};

// Whatever hides what lies behind it. Its own holes stay sharp, however transparent the whole is.
constexpr std::string_view solidShader = R"({ "name": "Solid", "properties": { "_MyZWrite": 1 } }
vec4 paint(vec2 uv, vec4 color) {
    vec4 pixel = texture(_MainTex, uv);
    return vec4(pixel.rgb, step(0.5, pixel.a)) * color;
}
)";

std::shared_ptr<Texture> defaultTexture(const std::string& name) {
    if (name == "white") return Texture::white();
    // The normal of a surface without bumps.
    if (name == "flat") return std::make_shared<Texture>("flat", Bitmap::filled(1, 1, colorFrom(0x8080FF)));
    throw FormatError("there is no default texture '" + name + "'");
}

struct Default {
    PropertyValue value;
    int parts = 1;
};

Default readDefault(const nlohmann::json& value) {
    if (value.is_string()) return {defaultTexture(value)};
    if (value.is_number()) return {value.get<float>()};
    if (!value.is_array() || (value.size() != 2 && value.size() != 4))
        throw FormatError("a default is a number, 2 or 4 of them, or a texture");
    Vec4 vector(0);
    for (size_t i = 0; i < value.size(); i++)
        vector[i] = value[i];
    // Missing parts stay 0 and the count is kept beside them: [1.5, 2] becomes (1.5, 2, 0, 0) with
    // 2 parts and is declared as vec2.
    return {vector, static_cast<int>(value.size())};
}

// Where no graphics card is, OpenGL draws with the processor and takes and returns many megabytes in every
// frame. Handing them back to the system each time would take longer than the drawing itself.
void keepFreedMemory() {
#ifdef __GLIBC__
    // Blocks below 32 MiB come from the heap instead of their own mapping, and the heap gives its
    // free end back only beyond 512 MiB.
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TRIM_THRESHOLD, 512 << 20);
#endif
}

}  // namespace

PropertyId::PropertyId(std::string_view name) {
    PropertyNames& known = PropertyNames::get();
    auto found = known.numbers.find(name);
    if (found == known.numbers.end()) {
        // The size before the push is the new number, so the first name gets 0 and the next 1.
        // Both containers must grow together.
        found = known.numbers.emplace(name, static_cast<int>(known.names.size())).first;
        known.names.push_back(&found->first);
    }
    number_ = found->second;
}

const std::string& PropertyId::name() const {
    return *PropertyNames::get().names[number_];
}

const CommonProperties& CommonProperties::get() {
    static const CommonProperties properties;
    return properties;
}

Shader::Shader(std::string_view text) {
    const CommonProperties& common = CommonProperties::get();
    // The common properties come first, so that the head can replace their defaults below.
    defaults_ = {{common.mainTexture, std::shared_ptr<Texture>()},
                 {common.tint, Vec4(1)},
                 {common.tintActive, 0.0f},
                 {common.alpha, 1.0f},
                 {common.sourceMode, 5.0f},
                 {common.targetMode, 10.0f},
                 {common.depthTest, 4.0f},
                 {common.depthWrite, 0.0f}};
    textures_.push_back(common.mainTexture);

    std::istringstream file{std::string(text)};
    nlohmann::json head;
    // This reads one JSON value and stops behind its closing brace; what is left in the stream is
    // the GLSL.
    file >> head;
    source_.assign(std::istreambuf_iterator<char>(file), {});
    name_ = head.at("name");
    queue_ = head.value("queue", queue_);
    moves_ = head.value("moves", moves_);
    const nlohmann::json properties = head.value("properties", nlohmann::json::object());
    for (const auto& [name, value] : properties.items()) {
        const Default read = readDefault(value);
        const PropertyId property(name);
        defaults_[property] = read.value;
        // A property that the GLSL doesn't name keeps its default, for defaultOf(), but becomes no
        // uniform and takes no texture unit. Blend and depth modes are such properties.
        if (source_.find(name) == std::string::npos) continue;
        if (std::holds_alternative<std::shared_ptr<Texture>>(read.value))
            textures_.push_back(property);
        else
            numbers_.push_back({property, read.parts});
    }
    // The main texture counts too, so a shader can bring three of its own.
    if (textures_.size() > maxTextures) throw FormatError("there are too many textures");
}

const PropertyValue* Shader::defaultOf(PropertyId property) const {
    const auto found = defaults_.find(property);
    return found == defaults_.end() ? nullptr : &found->second;
}

Shaders::Shaders()
    : context_(std::make_shared<int>()),
      white_(Texture::white()),
      fallback_(std::shared_ptr<Shader>(new Shader(plainShader))) {
    // The fallback was built without add(), so an error in it is thrown instead of logged: nothing
    // could stand in for it.
    keepFreedMemory();
    shaders_[fallback_->name()] = fallback_;
    add(maskShader);
    add(solidShader);
}

void Shaders::add(std::string_view text) {
    try {
        std::shared_ptr<const Shader> shader(new Shader(text));
        // A later shader of the same name takes over for later calls of find(); whoever holds the
        // earlier one keeps it. A text that can't be read never gets here and changes nothing.
        shaders_[shader->name()] = shader;
    } catch (const std::exception& error) {
        logError("Can't read a shader: {}\n{}", error.what(), text);
    }
}

std::shared_ptr<const Shader> Shaders::find(std::string_view name) {
    const auto found = shaders_.find(name);
    if (found != shaders_.end()) return found->second;
    logError("There is no shader '{}'", name);
    // Entering the fallback under the missing name is what keeps the message from being repeated.
    // A later add() can still replace the entry.
    return shaders_[std::string(name)] = fallback_;
}

}  // namespace tessel
