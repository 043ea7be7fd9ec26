/*
 * Keeps the values set on a material and boils them down to the Look that drawing compares. Reads
 * go through find(), which tries the material's own values and then the shader's defaults. store()
 * and setShader() only mark the look as changed, and the next look() builds it again. Tint and
 * tiling stay out of the hash and the comparison.
 */
#include "tessel/gfx/material.h"

namespace tessel {
namespace {

// The tiling of a texture is a property like the others, under a name of its own.
PropertyId tilingOf(PropertyId texture) {
    // Spares the main texture, which every updateLook() asks for, the building of a string.
    static const PropertyId ofMainTexture = "_MainTex tiling";
    if (texture == CommonProperties::get().mainTexture) return ofMainTexture;
    return PropertyId(texture.name() + " tiling");
}

// Tints are mixed as texture x tint x 2: grey changes nothing, brighter lights up.
Vec4 tintOf(const Material& material) {
    const CommonProperties& common = CommonProperties::get();
    Vec4 tint(1);
    if (material.number(common.tintActive) == 1) {
        // With a tint of (0.5, 1, 0.25, 0.8) and an alpha of 0.5 the result is (1, 2, 0.5, 0.4):
        // alpha isn't doubled.
        tint = glm::clamp(material.vector(common.tint), 0.0f, 1.0f);
        tint *= Vec4(2, 2, 2, 1);
    }
    tint.a *= glm::clamp(material.number(common.alpha), 0.0f, 1.0f);
    return tint;
}

uint32_t modesOf(const Material& material) {
    const CommonProperties& common = CommonProperties::get();
    uint32_t modes = 0;
    // The first ends up in the highest byte: 5, 10, 4, 1 give 0x050A0401.
    for (const PropertyId mode : {common.sourceMode, common.targetMode, common.depthTest, common.depthWrite})
        modes = modes << 8 | static_cast<uint8_t>(material.number(mode));
    return modes;
}

uint32_t hashOf(const Look& look) {
    uint64_t hash = 0;
    const auto add = [&](uint64_t value) { hash = (hash ^ value) * 0x9E3779B97F4A7C15 ^ hash >> 29; };
    add(reinterpret_cast<uintptr_t>(look.shader));
    for (const Texture* texture : look.textures)
        add(reinterpret_cast<uintptr_t>(texture));
    for (const float number : look.numbers)
        add(std::bit_cast<uint32_t>(number));
    add(look.modes);
    return hash >> 32;
}

}  // namespace

// The hash turns different looks away early; the full comparison still decides, as hashes can
// collide.
bool Look::sharesCallWith(const Look& other) const {
    return this == &other || (hash == other.hash && shader == other.shader && modes == other.modes &&
                              textures == other.textures && numbers == other.numbers);
}

Material::Material(std::shared_ptr<const Shader> shader, std::string name)
    : name_(std::move(name)), shader_(std::move(shader)), originId_(id()) {}

void Material::setShader(std::shared_ptr<const Shader> shader) {
    shader_ = std::move(shader);
    lookChanged_ = true;
}

// The pointer holds until the next store(), which may move or replace the values.
const PropertyValue* Material::find(PropertyId property) const {
    const auto found = std::ranges::find(properties_, property, &Property::id);
    return found == properties_.end() ? shader_->defaultOf(property) : &found->value;
}

void Material::store(PropertyId property, PropertyValue value) {
    const auto found = std::ranges::find(properties_, property, &Property::id);
    if (found == properties_.end())
        properties_.push_back({property, std::move(value)});
    else
        found->value = std::move(value);
    lookChanged_ = true;
}

float Material::number(PropertyId property) const {
    return vector(property).x;
}

// A number reads as (number, 0, 0, 0); a texture or an unknown property reads as zeros.
Vec4 Material::vector(PropertyId property) const {
    const PropertyValue* value = find(property);
    if (!value) return Vec4(0);
    if (const auto* number = std::get_if<float>(value)) return Vec4(*number, 0, 0, 0);
    const auto* vector = std::get_if<Vec4>(value);
    return vector ? *vector : Vec4(0);
}

std::shared_ptr<Texture> Material::texture(PropertyId property) const {
    const PropertyValue* value = find(property);
    const auto* texture = value ? std::get_if<std::shared_ptr<Texture>>(value) : nullptr;
    return texture ? *texture : nullptr;
}

Vec2 Material::tiling(PropertyId texture) const {
    const PropertyValue* value = find(tilingOf(texture));
    // Only a Vec4 may be stored under this name, as setTiling() does: std::get throws for anything
    // else.
    return value ? Vec2(std::get<Vec4>(*value)) : Vec2(1);
}

void Material::setTiling(PropertyId texture, const Vec2& tiling) {
    store(tilingOf(texture), Vec4(tiling, 0, 0));
}

const Look& Material::look() const {
    if (std::exchange(lookChanged_, false)) updateLook();
    return look_;
}

void Material::updateLook() const {
    look_.shader = shader_.get();
    // Places beyond the new shader's textures must be null, or leftovers would keep equal looks
    // apart.
    look_.textures = {};
    for (size_t i = 0; i < shader_->textures().size(); i++)
        look_.textures[i] = texture(shader_->textures()[i]).get();
    look_.numbers.clear();
    for (const Shader::Input& input : shader_->numbers()) {
        const Vec4 value = vector(input.property);
        // Packed without gaps: inputs of 4 parts and 1 part give five floats.
        look_.numbers.insert(look_.numbers.end(), &value[0], &value[0] + input.parts);
    }
    look_.modes = modesOf(*this);
    // Reads the fields filled above, so it has to follow them.
    look_.hash = hashOf(look_);
    look_.tint = tintOf(*this);
    look_.tiling = tiling(CommonProperties::get().mainTexture);
}

}  // namespace tessel
