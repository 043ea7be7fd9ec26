/*
 * Repaints a surface dot by dot for winter, spring and autumn. A model's name leads seasonIn() to
 * an entry of otherSeasons(), whose `colorOf` takes the summer color, the paint and the dot and
 * returns the new color. All three first ask how much of the dot is living green, then mix in
 * tones of their own at the light the dot already has, so shading survives the change.
 */
#include "models/season.h"

#include "models/patterns.h"

namespace wrenholt::models {

namespace {

Vec3 rgb(uint32_t color) {
    return Vec3((color >> 16) & 0xFF, (color >> 8) & 0xFF, color & 0xFF) / 255.0f;
}

Tones tones(uint32_t shade, uint32_t main, uint32_t light) {
    return {rgb(shade), rgb(main), rgb(light)};
}

float step(float from, float to, float value) {
    return glm::smoothstep(from, to, value);
}

// A crown is known by its pattern, not by the name of its paint.
bool isCrown(const Paint& paint) {
    return paint.pattern == patterns().at("leaves");
}

bool isGrass(const Paint& paint) {
    return paint.pattern == patterns().at("grass");
}

// How green a plant is there. Painted wood and cloth may be green all year.
float greenOf(const Vec3& color, const Paint& paint, const Weathered& dot) {
    if (paint.evergreen || !(dot.thin || isCrown(paint) || isGrass(paint))) return 0;
    // Green has to stand out from blue and from 93% of red, so yellowish leaves still count a
    // little. For (0.5, 0.6, 0.3) the lead is 0.6 - 0.465 = 0.135, which gives about 0.92.
    return step(0.02f, 0.16f, color.g - std::max(color.r * 0.93f, color.b));
}

// The same, and blossom, which only spring has.
float leafOf(const Vec3& color, const Paint& paint, const Weathered& dot) {
    // Pink in a crown counts as a full leaf, so it withers in winter and turns in autumn too.
    const bool isBlossom = isCrown(paint) && color.r > color.b && color.b > color.g;
    return isBlossom ? 1 : greenOf(color, paint, dot);
}

// ---- Winter ----

// It slides off what is steep and doesn't get under anything. Its border is never straight.
float snowOn(const Paint& paint, const Weathered& dot) {
    const float ragged = noise(dot.position * 2.3f) * 0.16f + noise(dot.position * 7.0f) * 0.07f;
    // A dot must both look up and be open to the sky. `ragged` adds at most 0.23, so a wall with
    // `up` 0 stays below 0.34 and bare.
    const float lies = step(0.34f, 0.58f, dot.up + ragged) * step(0.42f, 0.62f, dot.open);
    return lies * paint.snow * (1 - paint.glow);
}

Vec3 winter(const Vec3& summer, const Paint& paint, const Weathered& dot) {
    static const Tones snow = tones(0xAEC3E6, 0xE4EDFA, 0xFFFEFA), rime = tones(0x8C9FBC, 0xBFD0E2, 0xEEF5FB),
                       straw = tones(0x9C8E70, 0xCDBD96, 0xEFE4C6);
    const Tones& bare = isCrown(paint) ? rime : straw;
    // Beside snow, the warm light of summer would make stones look like sand.
    const Vec3 cool = glm::mix(Vec3(0.92f, 0.96f, 1.06f), Vec3(1), paint.glow);
    // A paint with a winter look of its own takes it whole; otherwise only what is leaf fades, by
    // up to 0.84.
    const Vec3 under = paint.inWinter
                           ? paint.inWinter->at(dot.light)
                           : glm::mix(summer, bare.at(dot.light), 0.84f * leafOf(summer, paint, dot));
    const Vec3 color = under * cool;
    const float drifts = noise(dot.position * 0.9f) * 0.09f - 0.07f;
    // Three quarters of the snow's light come from `softly`, so the pattern below shows through
    // only faintly. Snow is mixed in last, as it covers everything else.
    return glm::mix(color, snow.at(glm::mix(dot.light, dot.softly, 0.75f) + drifts), snowOn(paint, dot));
}

// ---- Spring ----

Vec3 spring(const Vec3& summer, const Paint& paint, const Weathered& dot) {
    static const Tones fresh = tones(0x6FA53C, 0xA9D452, 0xDDF08A);
    static const Tones blossoms[] = {tones(0xD98BA6, 0xF9BFD0, 0xFFE9EE), tones(0xCFC3C9, 0xF6ECEA, 0xFFFFFF),
                                     tones(0xE08FB8, 0xFFC9E0, 0xFFF0F6)};
    // Not leafOf(): crowns that are pink in summer already are left as they are.
    const float green = greenOf(summer, paint, dot);
    const Vec3 color = glm::mix(summer, fresh.at(dot.light), 0.42f * green);
    if (green <= 0 || !isCrown(paint)) return color;
    const Cell flower = cellAt(dot.position * 6.5f);
    // The size of the flowers swells and shrinks from 0.06 to 0.66 over the crown, so some boughs
    // are full and others nearly bare. At 0.36 a flower is solid up to 0.30 from its middle and
    // gone at 0.46.
    const float cluster = 0.36f + noise(dot.position * 1.9f) * 0.3f;
    return glm::mix(color, blossoms[dot.model % std::size(blossoms)].at(dot.light + 0.08f),
                    green * step(cluster + 0.1f, cluster - 0.06f, flower.distance));
}

// ---- Autumn ----

Vec3 autumn(const Vec3& summer, const Paint& paint, const Weathered& dot) {
    // These have to be static, because the table below keeps their addresses.
    static const Tones gold = tones(0xC07A1E, 0xF0B033, 0xFFE07A),
                       orange = tones(0xB4501F, 0xE9822F, 0xFFC06A),
                       red = tones(0x8F2E24, 0xD0492F, 0xF58A58),
                       meadow = tones(0x8A7A34, 0xBDAA4C, 0xE6D27E);
    static const std::pair<const Tones*, const Tones*> trees[] = {
        {&gold, &orange}, {&orange, &red}, {&red, &orange}, {&gold, &gold}};
    const float green = leafOf(summer, paint, dot);
    if (green <= 0) return summer;
    if (!isCrown(paint)) return glm::mix(summer, meadow.at(dot.light), 0.74f * green);
    // The model's number picks the pair, so one tree keeps its colors all over: 6 gives red and
    // orange. Noise, not depth in the crown, then decides between the two.
    const auto& [inside, outside] = trees[dot.model % std::size(trees)];
    const float turned = step(-0.35f, 0.45f, noise(dot.position * 1.3f));
    return glm::mix(summer, glm::mix(inside->at(dot.light), outside->at(dot.light), turned), 0.92f * green);
}

}  // namespace

const std::vector<Season>& otherSeasons() {
    static const std::vector<Season> all = {{"winter", winter, rgb(0x3F5784), true},
                                            {"spring", spring, rgb(0x4F331A), true},
                                            {"autumn", autumn, rgb(0x4F331A), false}};
    return all;
}

// The underscore is part of the match: "scarecrow_winter" is found, plain "winter" is not. The
// pointer leads into the static list and must not be deleted.
const Season* seasonIn(const std::string& name) {
    if (name.ends_with("_valentines")) return seasonIn("_winter");
    const auto season = std::ranges::find_if(
        otherSeasons(), [&](const Season& other) { return name.ends_with("_" + other.name); });
    return season == otherSeasons().end() ? nullptr : &*season;
}

}  // namespace wrenholt::models
