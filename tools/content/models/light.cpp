/*
 * Computes light and paint on the processor and writes them into pages of pixels. For each chart,
 * triangles are turned into dots, some dots send out rays, their light is spread to the rest, and
 * color is then worked out for each season. Beside this stand a test for charts that can be seen
 * from the game's views, a ground panel with a painted shadow, and endless pictures whose
 * brightness is completed by colors at the corners. Random numbers start from chart seeds, a
 * picture size or a constant, never from the clock.
 */
#include "models/light.h"

#include <cmath>
#include <numbers>

#include "models/image_file.h"
#include "models/rays.h"

namespace wrenholt::models {

namespace {

const Vec3 towardsSun = glm::normalize(Vec3(-0.55f, 0.8f, -0.45f));
// Shadows are shorter than this sun would make them, so that they stay with their things.
const Vec3 shadowSun = glm::normalize(Vec3(-0.38f, 1, -0.22f));
const Vec3 towardsViewer = glm::normalize(Vec3(0.61f, 0.5f, -0.61f));
const Vec3 shadowColor(0.31f, 0.20f, 0.10f);

// Both are shares: the mean openness towards the sky, and the part of the sun's rays that got
// through.
struct Light {
    float sky = 0;
    float sun = 0;
};

// Directions spread evenly over a half sphere around +y, more of them near the middle.
std::vector<Vec3> halfSphere(int count) {
    std::vector<Vec3> directions;
    for (int i = 0; i < count; i++) {
        // Taking the root spaces the squares of the heights evenly, which favours directions near
        // the middle just as a matt surface does. A plain mean over them therefore needs no
        // further weights. For 40 directions the heights run from 0.11 to 0.99.
        const float height = std::sqrt((i + 0.5f) / count), out = std::sqrt(1 - height * height);
        // About 137.5 degrees from one direction to the next, so they do not line up in spokes.
        const float angle = i * 2.3999632f;
        directions.push_back({out * std::cos(angle), height, out * std::sin(angle)});
    }
    return directions;
}

// The second column is the normal, so directions made around +y come out around the normal. The
// turn spins them about it.
Mat4 frameAround(const Vec3& normal, float turn) {
    // The helper must not be parallel to the normal, or the cross product would vanish and
    // normalizing it would fail.
    const Vec3 any = std::abs(normal.y) < 0.9f ? Vec3(0, 1, 0) : Vec3(1, 0, 0);
    const Vec3 side = glm::normalize(glm::cross(any, normal)), other = glm::cross(normal, side);
    const Vec3 x = side * std::cos(turn) + other * std::sin(turn);
    return Mat4(Vec4(x, 0), Vec4(normal, 0), Vec4(glm::cross(x, normal), 0), Vec4(0, 0, 0, 1));
}

// What reaches a point from the sky and the sun past everything that stands in the way.
class Surroundings {
public:
    Surroundings(const Solid& model, Sun sun)
        : rays_(model.standing()),
          sun_(sun == Sun::side ? towardsSun : Vec3(0, 1, 0)),
          wrap_(sun == Sun::side ? 0.18f : 1) {
        float top = 0;
        for (const Corner& corner : model.corners)
            top = std::max(top, corner.position.y);
        // Shade reaches as far as suits the model's size: a top of 1 gives 0.45, while tiny and
        // huge models stop at 0.15 and 1.6.
        reach_ = std::clamp(top * 0.45f, 0.15f, 1.6f);
    }

    const Vec3& sun() const { return sun_; }

    // The start is lifted off the surface so that rays do not hit the surface they leave. A new
    // random turn for each call keeps the few directions from showing as bands that neighbouring
    // points share.
    Light at(const Vec3& point, const Vec3& normal, float away, Random& random) const {
        const float turn = random.share() * 2 * std::numbers::pi_v<float>;
        const Vec3 from = point + normal * std::max(away, reach_ * 0.012f);
        const Mat4 frame = frameAround(normal, turn);
        Light light;
        for (const Vec3& direction : directions_)
            light.sky += seen(from, Vec3(frame * Vec4(direction, 0)));
        light.sky /= directions_.size();

        constexpr int sunRays = 6;
        for (int i = 0; i < sunRays; i++) {
            // The rays scatter a little around the sun, which gives shadows a soft edge. Six rays
            // know only steps of a sixth; ChartPainter smooths these later.
            const Vec3 direction = glm::normalize(sun_ + random.around3() * 0.07f);
            light.sun += rays_.distance(from, direction, 50) < 50 ? 0 : 1;
        }
        light.sun /= sunRays;
        return light;
    }

    // 0 in the dark, about 1 where a surface faces the sun.
    float brightness(const Light& light, const Vec3& normal) const {
        // The wrap lets light reach surfaces that face slightly away, down to a dot product of
        // -wrap_. With the sun overhead and a wrap of 1, an upright side gets (0 + 1) / 2, half
        // the light, instead of none.
        const float facing = std::max((glm::dot(normal, sun_) + wrap_) / (1 + wrap_), 0.0f);
        return 0.54f * light.sky + 0.58f * facing * light.sun;
    }

private:
    float seen(const Vec3& from, const Vec3& direction) const {
        const float distance = rays_.distance(from, direction, reach_);
        const float open = direction.y < 0 ? 0.5f : 0.72f + 0.28f * direction.y;
        // Squared, so that near things darken much more than far ones. Straight up, an obstacle at
        // half the reach leaves 0.16 + 0.84 * 0.25 = 0.37, and a free ray 1.
        const float free = distance / reach_;
        return glm::mix(0.16f, open, free * free);
    }

    Rays rays_;
    Vec3 sun_;
    float wrap_;  // how far the light reaches around; from above it must not leave the sides dark
    float reach_;
    std::vector<Vec3> directions_ = halfSphere(40);
};

// One pixel of a chart before the light is known.
struct Dot {
    bool painted = false;
    Vec3 position, normal;  // the normal is rounded at the edges
    Vec3 fine;              // and with the pattern's relief
    Mark mark;
    float rise = 0;
    Light light;
    // Set only where rays were really sent, as only such dots may give light to others.
    bool lit = false;
};

// Paints one chart and is then done with. It keeps references to all that it is given, so solid,
// paint, surroundings and place must outlive it.
class ChartPainter {
public:
    ChartPainter(const Solid& solid, uint32_t chart, const Paint& paint, const Surroundings& around,
                 uint32_t kind, const Place& place)
        : solid_(solid),
          chart_(solid.charts[chart]),
          paint_(paint),
          around_(around),
          kind_(kind),
          place_(place),
          dots_(static_cast<size_t>(place.size.x) * place.size.y),
          random_(chart_.seed) {
        const float shorter = std::min(chart_.size.x, chart_.size.y);
        // A negative value asks for a radius that fits the chart: 0.5 by 2 gives 0.08, and none
        // exceeds 0.14. Zero switches rounding off.
        round_ = chart_.round >= 0 ? chart_.round : std::min(shorter * 0.16f, 0.14f);
    }

    // The order is fixed: dots need a position before they can ask for light, and light must be
    // spread before there is a color for each of them.
    void paint(const std::vector<std::array<uint32_t, 3>>& triangles, std::vector<SeasonPage>& pages) {
        for (const auto& triangle : triangles)
            cover(triangle);
        light();
        spread();
        // A generator of its own makes the tone independent of how many numbers the rays used.
        // lightOnTiles derives its tone from the same seed, so a chart varies alike in both.
        Random own(chart_.seed * 7 + 1);
        const float tone = own.around() * paint_.vary;
        for (int y = 0; y < place_.size.y; y++)
            for (int x = 0; x < place_.size.x; x++)
                if (const Dot& dot = at(x, y); dot.painted) {
                    const float light = lightOn(dot, tone);
                    // Summer is worked out once per dot and the seasons start from it. Pages
                    // without a season, and charts that do not change, take it as it is.
                    const Vec3 summer = colorOf(dot, light);
                    for (auto& [season, page] : pages)
                        page.pixel(place_.corner.x + x, place_.corner.y + y) = Vec4(
                            season && chart_.changes ? season->colorOf(summer, paint_, weathered(dot, light))
                                                     : summer,
                            paint_.alpha);
                }
    }

private:
    Dot& at(int x, int y) { return dots_[static_cast<size_t>(y) * place_.size.x + x]; }

    void cover(const std::array<uint32_t, 3>& triangle) {
        const Corner &a = solid_.corners[triangle[0]], &b = solid_.corners[triangle[1]],
                     &c = solid_.corners[triangle[2]];
        // Charts are stretched so that their borders fall exactly on the first and last pixel: 2
        // units over 65 pixels make 64 / 2 = 32 pixels per unit.
        const Vec2 scale = Vec2(place_.size - 1) / glm::max(chart_.size, Vec2(1e-6f));
        const Vec2 p = a.place * scale, q = b.place * scale - p, r = c.place * scale - p;
        const float area = q.x * r.y - q.y * r.x;
        if (std::abs(area) < 1e-6f) return;

        // Along the chart's own directions.
        const Vec2 s = b.place - a.place, t = c.place - a.place;
        // Solves for how far the position moves in space per unit along the chart's x (u) and y
        // (v). The divisor is not zero here, because the area tested above is this value times
        // both scales.
        const float turn = s.x * t.y - s.y * t.x;
        const Vec3 u = ((b.position - a.position) * t.y - (c.position - a.position) * s.y) / turn;
        const Vec3 v = ((c.position - a.position) * s.x - (b.position - a.position) * t.x) / turn;

        const Vec2 low = glm::min(p, glm::min(p + q, p + r)), high = glm::max(p, glm::max(p + q, p + r));
        for (int y = std::max(0, static_cast<int>(low.y)); y <= std::min(place_.size.y - 1.0f, high.y + 1);
             y++)
            for (int x = std::max(0, static_cast<int>(low.x));
                 x <= std::min(place_.size.x - 1.0f, high.x + 1); x++) {
                const Vec2 d = Vec2(x, y) - p;
                const float j = (d.x * r.y - d.y * r.x) / area, k = (q.x * d.y - q.y * d.x) / area;
                // Half a pixel beyond the border, so that none between two triangles is left out.
                const float slack =
                    0.5f * (std::abs(q.x) + std::abs(q.y) + std::abs(r.x) + std::abs(r.y)) / std::abs(area);
                if (j < -slack || k < -slack || j + k > 1 + slack) continue;
                Dot& dot = at(x, y);
                const bool inside = j >= -1e-4f && k >= -1e-4f && j + k <= 1 + 1e-4f;
                // A dot taken through the slack is only a stopgap: a triangle that really contains
                // it may replace it, but one that merely comes near may not.
                if (dot.painted && !inside) continue;
                auto mean = [&](auto member) {
                    return a.*member + (b.*member - a.*member) * j + (c.*member - a.*member) * k;
                };
                dot.painted = true;
                dot.position = mean(&Corner::position);
                dot.rise = mean(&Corner::rise);
                const Vec2 on = mean(&Corner::place);
                dot.normal = roundedNormal(glm::normalize(mean(&Corner::normal)), on);
                // The relief is sampled 0.7 pixels to the right and upwards, converted into the
                // chart's units.
                const float step = 0.7f / scale.x;
                const Spot spot{on, chart_.size, dot.position, chart_.seed};
                Spot right = spot, up = spot;
                right.place.x += step;
                right.position += u * step;
                up.place.y += step;
                up.position += v * step;
                dot.mark = paint_.markAt(spot);
                const float du = paint_.markAt(right).height - dot.mark.height;
                const float dv = paint_.markAt(up).height - dot.mark.height;
                // The normal leans away from where the height rises, by the slope along u and v.
                // On a flat pattern both differences are zero and it stays as it was.
                dot.fine = glm::normalize(dot.normal - (u * du + v * dv) / step);
            }
    }

    Vec3 roundedNormal(Vec3 normal, const Vec2& place) const {
        // A thin chart is seen from both sides, so its normal is first flipped to the side of
        // growsOn and then drawn strongly towards it. Both faces end up lit nearly alike.
        if (chart_.thin) {
            if (glm::dot(normal, chart_.growsOn) < 0) normal = -normal;
            return glm::normalize(normal * 0.35f + chart_.growsOn);
        }
        if (round_ <= 0) return normal;
        Vec3 sum = normal;
        for (const Edge& edge : chart_.edges) {
            const Vec2 from = solid_.corners[edge.from].place, along = solid_.corners[edge.to].place - from;
            // Finds the nearest point of the edge, held between its ends. The minimum keeps an
            // edge without length from dividing by zero.
            const float share = glm::clamp(
                glm::dot(place - from, along) / std::max(glm::dot(along, along), 1e-9f), 0.0f, 1.0f);
            const float distance = glm::distance(place, from + along * share);
            if (distance < round_) {
                // The pull towards what lies beyond fades with the square: at half the radius it
                // is a quarter, at the full radius nothing.
                const float near = 1 - distance / round_;
                sum += edge.beyond * near * near;
            }
        }
        return glm::normalize(sum);
    }

    // Rays are slow and light is soft, so only some pixels ask them.
    void light() {
        // Away from the last row and column, a large chart asks one pixel in nine and a small one
        // in four. The stride must not outgrow the reach in spread, or many pixels would find no
        // light near them.
        const int stride = std::min(place_.size.x, place_.size.y) > 48 ? 3 : 2;
        for (int y = 0; y < place_.size.y; y++)
            for (int x = 0; x < place_.size.x; x++) {
                Dot& dot = at(x, y);
                const bool asked =
                    (x % stride == 0 && y % stride == 0) || x == place_.size.x - 1 || y == place_.size.y - 1;
                if (dot.painted && asked) shine(dot);
            }
    }

    void shine(Dot& dot) {
        dot.light = around_.at(dot.position, dot.normal, chart_.thin ? 0.3f * chart_.size.x : 0, random_);
        dot.lit = true;
    }

    // Gives each painted dot a weighted mean of the lit dots around it, which also smooths the
    // noise of the rays. Results are gathered apart and copied back at the end, so that no mean is
    // built from other means.
    void spread() {
        constexpr int reach = 3;
        std::vector<Light> soft(dots_.size());
        for (int y = 0; y < place_.size.y; y++)
            for (int x = 0; x < place_.size.x; x++) {
                Dot& dot = at(x, y);
                if (!dot.painted) continue;
                Light sum;
                float weights = 0;
                for (int j = std::max(y - reach, 0); j <= std::min(y + reach, place_.size.y - 1); j++)
                    for (int i = std::max(x - reach, 0); i <= std::min(x + reach, place_.size.x - 1); i++) {
                        const Dot& near = at(i, j);
                        if (!near.lit) continue;
                        // The dot itself counts 1, a direct neighbour a half, a diagonal one a
                        // third.
                        const float weight = 1.0f / (1 + (i - x) * (i - x) + (j - y) * (j - y));
                        sum.sky += near.light.sky * weight;
                        sum.sun += near.light.sun * weight;
                        weights += weight;
                    }
                // Narrow or scattered shapes may have no lit dot in reach, so the dot sends its
                // own rays. From then on it also counts as lit for the dots that follow.
                if (weights == 0) {
                    shine(dot);
                    sum = dot.light;
                    weights = 1;
                }
                soft[static_cast<size_t>(y) * place_.size.x + x] = {sum.sky / weights, sum.sun / weights};
            }
        for (size_t i = 0; i < dots_.size(); i++)
            dots_[i].light = soft[i];
    }

    float lightOn(const Dot& dot, float tone) const {
        float value = around_.brightness(dot.light, dot.fine);
        // Relief that leans upwards more than the surface under it is lightened a little, beyond
        // what it gains from facing the sun.
        value += (dot.fine.y - dot.normal.y) * 0.10f;
        // Things stand in their own soft shade.
        value *= 1 - 0.16f * std::exp(-std::max(dot.position.y, 0.0f) * 7) * (1 - std::abs(dot.normal.y));
        return value + dot.mark.tone + tone;
    }

    // Two kinds of brightness are handed on: the one with the relief and tone, and a smooth one
    // from the rounded normal alone.
    Weathered weathered(const Dot& dot, float light) const {
        return {.position = dot.position,
                .up = glm::mix(dot.normal.y, dot.fine.y, 0.3f),
                .open = dot.light.sky,
                .light = light,
                .softly = around_.brightness(dot.light, dot.normal),
                .thin = chart_.thin,
                .model = kind_};
    }

    Vec3 colorOf(const Dot& dot, float value) const {
        // At a rise of 0 the paint of the foot shows, at 1 that of the top, each already taken at
        // this brightness.
        Vec3 color = glm::mix(paint_.foot.at(value), paint_.top.at(value), dot.rise);
        if (dot.mark.other > 0) color = glm::mix(color, paint_.other.at(value), dot.mark.other);
        color = glm::mix(color, paint_.top.light, paint_.glow);
        // The glint sits where the normal points halfway between the sun and a fixed viewer, as a
        // painted picture cannot follow the camera. The high power keeps it small, and shade dims
        // it to 0.4 of its strength.
        if (paint_.shine > 0) {
            const Vec3 half = glm::normalize(around_.sun() + towardsViewer);
            const float glint = std::pow(std::max(glm::dot(dot.normal, half), 0.0f), 45.0f);
            color += glint * paint_.shine * (0.4f + 0.6f * dot.light.sun);
        }
        // Slow noise over the position shifts red and blue against each other, so that large areas
        // do not look uniform.
        const float warm = noise(dot.position * 0.9f + 60.0f) * 0.014f;
        return color + Vec3(warm, 0, -warm);
    }

    const Solid& solid_;
    const Chart& chart_;
    const Paint& paint_;
    const Surroundings& around_;
    uint32_t kind_;
    const Place& place_;
    std::vector<Dot> dots_;
    Random random_;
    float round_;
};

}  // namespace

// A chart counts as seen as soon as one ray from one of its points gets away freely in one of the
// views. This ends the search for that chart, so visible charts cost little and hidden ones the
// most.
std::vector<bool> seenCharts(const Solid& model) {
    const Rays rays(model);
    // The game looks down on everything, but never steeply.
    std::vector<Vec3> views;
    // Two rings of 16 views, about 27 and 49 degrees above the ground. Adding the height to the
    // index turns the rings against each other, so that more angles are tried.
    for (float height : {0.46f, 0.75f})
        for (int i = 0; i < 16; i++) {
            const float angle = (i + height) * std::numbers::pi_v<float> / 8,
                        out = std::sqrt(1 - height * height);
            views.push_back({std::cos(angle) * out, height, std::sin(angle) * out});
        }
    std::vector<bool> seen(model.charts.size(), false);
    for (const auto& triangle : model.triangles) {
        const uint32_t chart = model.corners[triangle[0]].chart;
        const Vec3 &a = model.corners[triangle[0]].position, &b = model.corners[triangle[1]].position,
                   &c = model.corners[triangle[2]].position;
        // The order of the factors makes the normal point outwards for the model's corner order.
        // The length is twice the triangle's area, and triangles almost without area are skipped
        // before it divides.
        const Vec3 across = glm::cross(c - a, b - a);
        const float area = glm::length(across);
        if (seen[chart] || area < 1e-12f) continue;
        const Vec3 normal = across / area;
        // The larger the triangle, the more places to try.
        const int steps = std::clamp(static_cast<int>(std::sqrt(area) * 8), 2, 12);
        for (int i = 0; i < steps && !seen[chart]; i++)
            for (int j = 0; i + j < steps && !seen[chart]; j++) {
                // The offset of 0.3 keeps points off the edges, and as i + j stays below steps
                // they all lie inside. Four steps make 4 + 3 + 2 + 1 = 10 points.
                const float s = (i + 0.3f) / steps, t = (j + 0.3f) / steps;
                const Vec3 point = a + (b - a) * s + (c - a) * t;
                for (const Vec3& view : views) {
                    const float side = glm::dot(view, normal);
                    // Views from behind cannot see a surface, unless it is thin and shows both
                    // sides. The start is then moved off the surface towards the side of the view.
                    if (side < 0.02f && !model.charts[chart].thin) continue;
                    const Vec3 from = point + normal * std::copysign(0.004f, side);
                    if (rays.distance(from, view, 100) < 100) continue;
                    seen[chart] = true;
                    break;
                }
            }
    }
    return seen;
}

void paintCharts(const Solid& model, Sun sun, const Paints& paints, size_t firstChart, uint32_t kind,
                 std::vector<SeasonPage>& pages) {
    // Triangles are sorted by the chart of their first corner, so all three corners must belong to
    // the same chart.
    std::vector<std::vector<std::array<uint32_t, 3>>> triangles(model.charts.size());
    for (const auto& triangle : model.triangles)
        triangles[model.corners[triangle[0]].chart].push_back(triangle);
    const Surroundings around(model, sun);
    for (uint32_t chart = 0; chart < model.charts.size(); chart++) {
        // The first page gives the places for all pages, so there must be at least one and all
        // must share its layout. A chart with a width of 0 there is left out.
        const Place& place = pages[0].page.place(firstChart + chart);
        if (place.size.x > 0)
            ChartPainter(model, chart, paints[model.charts[chart].paint], around, kind, place)
                .paint(triangles[chart], pages);
    }
}

// How bright an endless picture is painted, as it lies in the sun.
static constexpr float onTile = 0.86f;

// An endless picture has no top and no shade: the corners darken it to what the paint has at their height.
static Vec3 brightest(const Paint& paint) {
    // The minimum keeps black paint from causing a division by zero in lightOnTiles.
    return glm::max(glm::max(paint.foot.at(onTile), paint.top.at(onTile)), 0.01f);
}

// Returns one color per corner, in the order of the corners, to be multiplied into the picture
// from paintTile. That picture was scaled by brightest(paint), and the division here takes this
// out again. Corners whose paint has no tile stay white.
std::vector<Vec3> lightOnTiles(const Solid& model, Sun sun, const Paints& paints) {
    std::vector<Vec3> colors;
    std::optional<Surroundings> around;
    Random random(1);
    for (const Corner& corner : model.corners) {
        const Chart& chart = model.charts[corner.chart];
        const Paint& paint = paints[chart.paint];
        Vec3& color = colors.emplace_back(1);
        if (paint.tile <= 0) continue;
        float value = onTile;
        // The corners of ground are too far from each other to tell what stands in between.
        if (!chart.lies) {
            // Built at the first corner that needs it, so a model without such corners never pays
            // for the rays.
            if (!around) around.emplace(model, sun);
            value =
                around->brightness(around->at(corner.position, corner.normal, 0.05f, random), corner.normal);
        }
        // Capped at the brightness of the picture itself, since a corner can only darken it.
        value = std::min(value + Random(chart.seed * 7 + 1).around() * paint.vary, onTile);
        color = glm::mix(paint.foot.at(value), paint.top.at(value), corner.rise) / brightest(paint);
    }
    return colors;
}

// ---- Shadows ----

Solid shadowPiece(const Solid& model) {
    // Only what is near the ground has a shadow there that one can see.
    Vec3 low(1e9f), high(-1e9f);
    const Solid standing = model.standing();
    for (const auto& triangle : standing.triangles)
        for (uint32_t corner : triangle) {
            const Vec3& position = standing.corners[corner].position;
            // Slides the point along the sun's direction down to the ground: from a height of 2 it
            // moves 0.76 in x and 0.44 in z. Only the lowest 4 units count, so tall models do not
            // get endless panels.
            const Vec3 fall = position - shadowSun * (std::min(position.y, 4.0f) / shadowSun.y);
            low = glm::min(low, glm::min(fall, position));
            high = glm::max(high, glm::max(fall, position));
        }
    Solid piece;
    // The first test finds a model without triangles, the second one whose lowest corner is above
    // 4.5. Both give an empty solid, which must not be passed on to paintShadow.
    if (high.x < low.x || low.y > 0.5f) return piece;
    const float border = 0.12f + 0.1f * std::max(high.x - low.x, high.z - low.z);
    piece.addPanel({low.x - border, 0, low.z - border}, {high.x - low.x + 2 * border, 0, 0},
                   {0, 0, high.z - low.z + 2 * border});
    // Larger shadows get less detail, so their pictures do not grow with the area: 8 units across
    // give 2 / 8 = 0.25.
    piece.charts[0].detail = std::clamp(2 / std::max(high.x - low.x, high.z - low.z), 0.15f, 0.5f);
    piece.measure();
    return piece;
}

namespace {

// How dark the ground is under and beside a model.
class GroundShade {
public:
    GroundShade(const Solid& model, Sun sun)
        : rays_(model.standing()), sun_(sun == Sun::side ? shadowSun : Vec3(0, 1, 0)) {
        float top = 0;
        for (const Corner& corner : model.corners)
            top = std::max(top, corner.position.y);
        reach_ = std::clamp(top * 0.8f, 0.2f, 1.2f);
    }

    // Adds up two kinds of dark: how closely things crowd the point from all sides, and what
    // blocks the sun. A point fully enclosed comes to at most 0.55 + 0.42 = 0.97.
    float at(const Vec3& point, Random& random) const {
        const Mat4 frame = frameAround({0, 1, 0}, random.share() * 2 * std::numbers::pi_v<float>);
        float covered = 0, shaded = 0;
        for (const Vec3& direction : sky_)
            covered += 1 - rays_.distance(point, Vec3(frame * Vec4(direction, 0)), reach_) / reach_;
        constexpr int sunRays = 16;
        for (int i = 0; i < sunRays; i++) {
            const Vec3 direction = glm::normalize(sun_ + random.around3() * 0.12f);
            const float distance = rays_.distance(point, direction, 8);
            // What stands higher leaves a softer shadow.
            if (distance < 8) shaded += 1 / (1 + distance * 0.22f);
        }
        return 0.55f * covered / sky_.size() + 0.42f * shaded / sunRays;
    }

private:
    Rays rays_;
    Vec3 sun_;
    float reach_;
    std::vector<Vec3> sky_ = halfSphere(48);
};

}  // namespace

// Expects a piece that is not empty, lying flat with its first corner as the origin and its size
// along x and z. The dark is computed for the whole place first and blurred afterwards, as the
// blur needs neighbours on all sides.
void paintShadow(const Solid& piece, const Solid& model, Sun sun, size_t chart,
                 std::vector<SeasonPage>& pages) {
    const GroundShade shade(model, sun);
    const Vec3 corner = piece.corners[0].position;
    const Vec2 size = piece.charts[0].size;
    const Place& place = pages[0].page.place(chart);
    Random random(place.size.x);
    std::vector<float> dark;
    for (int y = 0; y < place.size.y; y++)
        for (int x = 0; x < place.size.x; x++) {
            // Runs from 0 at the first pixel to 1 at the last, so the place must be at least 2
            // pixels wide and high.
            const Vec2 share = Vec2(x, y) / Vec2(place.size - 1);
            const Vec2 border = glm::min(share, 1.0f - share) * size;
            // It ends softly, and before the piece does.
            const float fade = glm::smoothstep(0.0f, 0.12f, std::min(border.x, border.y));
            const float value = shade.at(corner + Vec3(share.x * size.x, 0.004f, share.y * size.y), random);
            // Taking a little off turns the faintest shade into none.
            dark.push_back(std::max(value - 0.035f, 0.0f) * fade);
        }
    for (int y = 0; y < place.size.y; y++)
        for (int x = 0; x < place.size.x; x++) {
            float sum = 0, weights = 0;
            for (int j = std::max(y - 2, 0); j <= std::min(y + 2, place.size.y - 1); j++)
                for (int i = std::max(x - 2, 0); i <= std::min(x + 2, place.size.x - 1); i++) {
                    const float weight = 1.0f / (1 + (i - x) * (i - x) + (j - y) * (j - y));
                    sum += dark[static_cast<size_t>(j) * place.size.x + i] * weight;
                    weights += weight;
                }
            // The outermost pixels are fully clear even after the blur, so the panel's edge cannot
            // show. Elsewhere the alpha stops at 0.55, which lets the ground show through.
            const bool border = x == 0 || y == 0 || x == place.size.x - 1 || y == place.size.y - 1;
            for (auto& [season, page] : pages)
                page.pixel(place.corner.x + x, place.corner.y + y) =
                    Vec4(season ? season->shadow : shadowColor, border ? 0 : std::min(sum / weights, 0.55f));
        }
}

// ---- Endless pictures ----

std::string paintTile(const Paint& paint, int pixels, const Season* season) {
    auto colorAt = [&](const Vec2& place) {
        auto markAt = [&](const Vec2& at) {
            return paint.markAt({at, Vec2(paint.tile), Vec3(at.x, 0, at.y), 1});
        };
        // One pixel in the units of the tile. It is also the height of the normal below, which
        // saves dividing the differences by it.
        const float step = paint.tile / pixels;
        const Mark mark = markAt(place);
        const Vec3 normal = glm::normalize(Vec3(mark.height - markAt(place + Vec2(step, 0)).height, step,
                                                mark.height - markAt(place + Vec2(0, step)).height));
        // On flat ground the dot product equals towardsSun.y, so the quotient is 1 and the value
        // is onTile plus the mark's tone. Relief turned away from the sun loses up to 0.4.
        const float value =
            onTile - 0.4f + 0.4f * std::max(glm::dot(normal, towardsSun), 0.0f) / towardsSun.y + mark.tone;
        // The last factor lifts the picture from the top's color to the brightest of foot and top,
        // which the colors from lightOnTiles then bring down again.
        const Vec3 color = glm::mix(paint.top.at(value), paint.other.at(value), mark.other) *
                           brightest(paint) / glm::max(paint.top.at(onTile), 0.01f);
        if (!season) return color;
        return season->colorOf(
            color, paint,
            {.position = Vec3(place.x, 0, place.y), .up = normal.y, .light = value, .softly = onTile});
    };
    // Four copies fade into each other towards the borders. Their differences from the mean are kept as
    // strong as in one copy, or the middle would look washed out.
    Vec3 mean(0);
    // A grid of 16 by 16 samples is enough for the mean that the copies are compared with.
    for (int i = 0; i < 256; i++)
        mean += colorAt(Vec2(i % 16, i / 16) * paint.tile / 16.0f) / 256.0f;
    std::vector<Vec4> picture;
    for (int y = 0; y < pixels; y++)
        for (int x = 0; x < pixels; x++) {
            const Vec2 share = (Vec2(x, y) + 0.5f) / static_cast<float>(pixels);
            Vec3 sum(0);
            float squares = 0;
            for (int copy = 0; copy < 4; copy++) {
                const Vec2 shift(copy % 2, copy / 2);
                const Vec2 near = glm::mix(1.0f - share, share, shift);
                // The four weights add up to 1. At the left border only copies without a shift in
                // x count, at the right only shifted ones, and both then read the same place,
                // which makes the picture repeat without a seam.
                const float weight = near.x * near.y;
                sum += (colorAt((share - shift) * paint.tile) - mean) * weight;
                squares += weight * weight;
            }
            // In the middle each weight is a quarter, so the squares add up to 1/4 and the
            // differences are doubled. At a corner one copy has all the weight and nothing
            // changes.
            picture.push_back(Vec4(mean + sum / std::sqrt(squares), 1));
        }
    return jpegFrom(pixels, pixels, picture);
}

}  // namespace wrenholt::models
