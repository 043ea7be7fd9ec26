/*
 * Reads paints from JSON, works out their tones and scales their patterns. Paints of the recipe
 * are defined at the start, while common paints and bare palette colors join when find() is first
 * asked for them. Others refer to a paint by the number find() returns, and that number stays the
 * same when a paint is defined again.
 */
#include "models/paint.h"

#include <cmath>
#include <fmt/format.h>
#include <stdexcept>

#include "models/patterns.h"
#include "models/words.h"

namespace wrenholt::models {

// Runs from a dark shade through shade at 0.34 and main at 0.66 to light at 1, with no jump where
// the ranges meet. A value of 0.5 lies halfway between shade and main. Above 1 it overshoots the
// light tone by up to a quarter, reached at about 1.085, and below 0 it stays at the darkest.
Vec3 Tones::at(float value) const {
    constexpr float inShade = 0.34f, byItself = 0.66f;
    if (value >= byItself) return glm::mix(main, light, std::min((value - byItself) / (1 - byItself), 1.25f));
    if (value >= inShade) return glm::mix(shade, main, (value - inShade) / (byItself - inShade));
    // The darkest corners stay warm and colored; nothing is ever black.
    return glm::mix(shade * Vec3(0.55f, 0.52f, 0.56f), shade, std::max(value, 0.0f) / inShade);
}

Mark Paint::markAt(Spot spot) const {
    if (across) {
        std::swap(spot.place.x, spot.place.y);
        std::swap(spot.size.x, spot.size.y);
    }
    // The pattern works in units of its own, so `size` must not be 0. At size 2, a stretch of 4 is
    // 2 to the pattern, and a height of 0.1 with relief 1 comes back as 0.2: larger patterns are
    // deeper in proportion.
    spot.place /= size;
    spot.size /= size;
    spot.position /= size;
    Mark mark = pattern(spot);
    mark.height *= relief * size;
    return mark;
}

namespace {

Vec3 colorFrom(const std::string& text) {
    // Checked beforehand because stoul stops quietly at the first wrong character and would take
    // "#12G456" for 0x12.
    if (text.size() != 7 || text.find_first_not_of("0123456789abcdefABCDEF", 1) != std::string::npos)
        throw std::runtime_error(fmt::format("\"{}\" is no color; write it as #RRGGBB", text));
    const unsigned long rgb = std::stoul(text.substr(1), nullptr, 16);
    // "#FF8000" becomes 1, 0.502, 0.
    return Vec3((rgb >> 16) & 0xFF, (rgb >> 8) & 0xFF, rgb & 0xFF) / 255.0f;
}

// Paints that everybody can use, so that wood is the same wood everywhere.
const char* const commonPaints = R"({
    "bark": {"color": "#A98158", "pattern": "bark"},
    "beam": {"color": "wood shade", "pattern": "wood"},
    "bricks": {"color": "roof", "pattern": "bricks", "other": "wall"},
    "glass": {"color": "water", "shine": 0.5, "glow": 0.3, "round": 0},
    "lamplight": {"color": "gold light", "glow": 0.6, "round": 0},
    "leaves": {"color": "leaf", "top": "grass", "pattern": "leaves"},
    "lawn": {"color": "grass", "pattern": "grass", "other": "grass light"},
    "planks": {"color": "wood", "pattern": "planks"},
    "plaster": {"color": "wall", "pattern": "plain"},
    "shingles": {"color": "roof", "pattern": "shingles", "other": "orange"},
    "soil": {"color": "soil", "pattern": "soil"},
    "stones": {"color": "stone", "pattern": "stones"},
    "thatch": {"color": "straw", "pattern": "straw"},
    "timber": {"color": "wood", "pattern": "wood"}
})";

}  // namespace

Paints::Paints(const Json& palette, const Json& paints)
    : palette_(palette), common_(Json::parse(commonPaints)) {
    // A paint that is "like" another of the recipe has to come after it. Before that, find() knows
    // the name only as a common paint or a color.
    for (const auto& [name, paint] : paints.items())
        define(name, paint);
}

Tones Paints::tonesOf(const std::string& color) const {
    auto fromPalette = [&](const std::string& name) -> std::optional<Vec3> {
        if (!palette_.contains(name)) return std::nullopt;
        return colorFrom(palette_[name].get<std::string>());
    };
    Tones tones;
    if (color.starts_with('#'))
        tones.main = colorFrom(color);
    else if (auto main = fromPalette(color))
        tones.main = *main;
    else
        throw std::runtime_error(fmt::format("There is no paint or color \"{}\"", color));
    // "wood light" goes on to "wood" in the shade, "wood shade" to "wood" in the sun. A color without such
    // neighbours gets warmer in the sun and cooler in the shade.
    const std::string family = color.substr(0, color.rfind(' '));
    const bool isLight = color.ends_with(" light"), isShade = color.ends_with(" shade");
    // "wood shade" takes "wood" as its light. For its own shade it looks up "wood shade shade",
    // and without such an entry darkens its main color.
    tones.light = fromPalette(isShade ? family : color + " light")
                      .value_or(glm::mix(tones.main, Vec3(1.0f, 0.97f, 0.80f), 0.38f));
    tones.shade =
        fromPalette(isLight ? family : color + " shade").value_or(tones.main * Vec3(0.72f, 0.68f, 0.67f));
    return tones;
}

Paint Paints::read(const std::string& name, const Json& json) {
    const Words words(json, "the paint " + name,
                      {"like", "color", "top", "other", "pattern", "size", "across", "relief", "vary",
                       "shine", "glow", "alpha", "round", "tile", "snow", "evergreen", "winter"});
    Paint paint;
    // Set first, so that a paint with neither "like" nor "pattern" still has one for markAt to
    // call.
    paint.pattern = patterns().at("plain");
    // A copy, so later changes here leave the other paint alone. What the JSON doesn't mention
    // keeps the copied value.
    if (words.has("like")) paint = paints_[find(words.text("like"))];
    paint.name = name;
    // Sets all three tones, so it has to come before "top" and "other". A paint that is like
    // another and gives only a color therefore loses the inherited top and other as well.
    if (words.has("color")) paint.foot = paint.top = paint.other = tonesOf(words.text("color"));
    if (words.has("top")) paint.top = tonesOf(words.text("top"));
    if (words.has("other")) paint.other = tonesOf(words.text("other"));
    if (words.has("winter")) paint.inWinter = tonesOf(words.text("winter"));
    if (words.has("pattern")) {
        auto found = patterns().find(words.text("pattern"));
        if (found == patterns().end()) words.fail("has the unknown pattern " + words.text("pattern"));
        paint.pattern = found->second;
    }
    paint.across = words.flag("across", paint.across);
    paint.evergreen = words.flag("evergreen", paint.evergreen);
    // Each number falls back to what the paint holds already, inherited or by default.
    for (auto [word, value] : {std::pair("size", &paint.size),
                               {"relief", &paint.relief},
                               {"vary", &paint.vary},
                               {"shine", &paint.shine},
                               {"glow", &paint.glow},
                               {"alpha", &paint.alpha},
                               {"round", &paint.round},
                               {"tile", &paint.tile},
                               {"snow", &paint.snow}})
        *value = words.number(word, *value);
    return paint;
}

void Paints::define(const std::string& name, const Json& json) {
    // Read before the name gets its number, since reading may itself define paints. If the
    // recipe's "bark" is like "bark", find() first adds the common one, and the result then
    // replaces it under the same number.
    Paint paint = read(name, json);
    auto [place, isNew] = places_.try_emplace(name, paints_.size());
    if (isNew)
        paints_.push_back(std::move(paint));
    else
        paints_[place->second] = std::move(paint);
}

// The recipe's paints win over common ones, and those over palette colors: "soil" is the common
// paint, "roof" a plain paint of that color. An unknown name throws in tonesOf, before anything is
// stored. As a lookup may add a paint, hold on to the number and not to a reference.
uint32_t Paints::find(const std::string& name) {
    if (auto found = places_.find(name); found != places_.end()) return found->second;
    define(name, common_.contains(name) ? common_[name] : Json{{"color", name}});
    return places_.at(name);
}

}  // namespace wrenholt::models
