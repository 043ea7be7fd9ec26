/*
 * Turns the words of a recipe into a Solid, one builder for each kind of shape. makeShape() picks
 * the builder, which reads its measures from Words, computes points and hands them to addSheet(),
 * addPanel() or addOutline() of a fresh Solid; the leaf fills its lists by hand. Flags, edges and
 * alpha are then set on the charts and corners just made. Directions matter throughout: a sheet
 * faces the side from which u turns to v clockwise, and outlines have to run counter-clockwise.
 */
#include "models/shapes.h"

#include <cmath>
#include <numbers>

#include "tessel/math/angles.h"

namespace wrenholt::models {

// makeShape() compares with these words one by one and takes what is left for a patch, so a new
// word needs a branch there.
const std::vector<std::string_view> shapeWords = {"box",     "ball",   "cylinder", "lathe", "tube",
                                                  "outline", "gable",  "roof",     "leaf",  "blade",
                                                  "patch",   "ground", "way"};
const std::vector<std::string_view> shapeDetails = {"sides", "boxy", "pointed", "smooth", "depth",
                                                    "thick", "curl", "bank",    "fade",   "width"};

namespace {

constexpr float pi = std::numbers::pi_v<float>;

// A point on a level circle: share 0 is at +x, share 0.25 at +z. Going this way round with v
// upwards makes a sheet face away from the middle.
Vec3 around(float share, float radius, float y) {
    const float angle = share * 2 * pi;
    return {std::cos(angle) * radius, y, std::sin(angle) * radius};
}

// How a round shape deviates from the circle: towards a box, or to a point at both ends of x.
class Ring {
public:
    // Sets the exponents for at(). With boxy 0 it is 1, a plain circle; with boxy 1 it is 0.3,
    // which pushes the diagonals out: 0.707 becomes about 0.9. pointed raises the exponent of z
    // alone: with pointed 1 and boxy 0, z is 1 - x * x, so two arcs meet in a point at each end of
    // x.
    explicit Ring(const Words& words)
        : boxy_(glm::mix(1.0f, 0.3f, words.number("boxy", 0))), pointed_(1 + words.number("pointed", 0)) {}

    Vec3 at(float share) const {
        const Vec3 point = around(share, 1, 0);
        return {bent(point.x, boxy_), 0, bent(point.z, boxy_ * pointed_)};
    }
    float across(float value) const { return bent(value, boxy_); }

private:
    static float bent(float value, float power) {
        // A negative number to a fractional power is not a number, so the size is bent first and
        // the sign put back.
        return std::copysign(std::pow(std::abs(value), power), value);
    }

    float boxy_, pointed_;
};

// Bigger shapes get more sides by default: radius 0.5 gives 9, and 2 would give 18 but stops at
// 16. A number in the recipe may exceed 16, but not go below 3.
int sidesFor(const Words& words, float radius) {
    return std::max(
        3, static_cast<int>(words.number("sides", std::round(std::clamp(6 + radius * 6, 6.0f, 16.0f)))));
}

// Points on a smooth curve through the given ones, three for each.
template <class Point>
std::vector<Point> smoothed(const std::vector<Point>& points, bool closed) {
    // A Catmull-Rom spline: the piece from b to c takes its slopes from the neighbours a and d.
    // Step 0 gives b itself, so the given points stay on the curve. Four points become 12 when
    // closed and 3 * 3 + 1 = 10 when open.
    constexpr int steps = 3;
    const int count = points.size();
    auto at = [&](int i) { return points[closed ? (i + count) % count : std::clamp(i, 0, count - 1)]; };
    std::vector<Point> curve;
    for (int i = 0; i < count - (closed ? 0 : 1); i++)
        for (int step = 0; step < steps; step++) {
            const float t = static_cast<float>(step) / steps;
            const Point a = at(i - 1), b = at(i), c = at(i + 1), d = at(i + 2);
            curve.push_back((b * 2.0f + (c - a) * t + (a * 2.0f - b * 5.0f + c * 4.0f - d) * t * t +
                             (b * 3.0f - a - c * 3.0f + d) * t * t * t) *
                            0.5f);
        }
    if (!closed) curve.push_back(points.back());
    return curve;
}

// Reads a list of points with exactly as many numbers as Point has. A malformed entry ends the
// loop early, so the count no longer matches the list, and the one check at the end reports it
// just like too few points.
template <class Point>
std::vector<Point> pointsOf(const Words& words, const char* shape, size_t least) {
    const Words::Json& list = words[shape];
    std::vector<Point> points;
    if (list.is_array())
        for (const Words::Json& numbers : list) {
            if (!numbers.is_array() || static_cast<int>(numbers.size()) != Point::length()) break;
            Point point;
            for (int i = 0; i < Point::length(); i++) {
                if (!numbers[i].is_number()) words.fail("needs numbers as points");
                point[i] = numbers[i].get<float>();
            }
            points.push_back(point);
        }
    if (points.size() < least || points.size() != list.size())
        words.fail(
            fmt::format("needs {} or more points of {} numbers for \"{}\"", least, Point::length(), shape));
    return points;
}

// Each side is a chart of its own, which keeps the normals apart at the corners. The order of the
// two directions makes a panel face outwards: x then y for the wall at -z, z then x for the
// bottom.
Solid box(const Words& words, bool supple) {
    const Vec3 size = words.vector("box", Vec3(1)), half = size * 0.5f;
    const Vec3 x(size.x, 0, 0), y(0, size.y, 0), z(0, 0, size.z);
    const int rows = supple ? 4 : 1;
    Solid solid;
    solid.addPanel({-half.x, 0, -half.z}, x, y, rows, rows);
    solid.addPanel({half.x, 0, half.z}, -x, y, rows, rows);
    solid.addPanel({half.x, 0, -half.z}, z, y, rows, rows);
    solid.addPanel({-half.x, 0, half.z}, -z, y, rows, rows);
    solid.addPanel({-half.x, size.y, -half.z}, x, z, rows, rows);
    solid.addPanel({-half.x, 0, -half.z}, z, x, rows, rows);
    return solid;
}

Solid ball(const Words& words) {
    const Vec3 radius = words.vector("ball", Vec3(0.5f));
    const int sides = sidesFor(words, std::max({radius.x, radius.y, radius.z}));
    const Ring ring(words);
    Solid solid;
    solid.addSheet(sides, std::max(3, (sides + 2) / 2), [&](float u, float v) {
        // The poles get exactly 0. In floats sin(pi) is about -9e-8, and the exponent 0.3 of a
        // boxy ball would make a ring of 0.008 from it, too wide for addSheet() to take as one
        // point.
        const float out = v <= 0 || v >= 1 ? 0 : ring.across(std::sin(v * pi));
        return (ring.at(u) * out - Vec3(0, ring.across(std::cos(v * pi)), 0)) * radius;
    });
    return solid;
}

void addLid(Solid& solid, int sides, float radius, float y, bool up) {
    std::vector<Vec2> outline;
    for (int i = 0; i < sides; i++) {
        const Vec3 point = around(static_cast<float>(i) / sides, radius, 0);
        outline.push_back({point.x, point.z});
    }
    // Sends x of the outline to x and its y to z, so that a counter-clockwise outline faces up.
    // For the lower lid x and y are swapped first, which mirrors it and turns its face down.
    Mat4 flat(Vec4(1, 0, 0, 0), Vec4(0, 0, 1, 0), Vec4(0, 1, 0, 0), Vec4(0, y, 0, 1));
    if (!up) flat = flat * Mat4(Vec4(0, 1, 0, 0), Vec4(1, 0, 0, 0), Vec4(0, 0, 1, 0), Vec4(0, 0, 0, 1));
    solid.addOutline(outline, flat);
    solid.charts.back().rim = true;
}

// [radius, height] or [radius below, radius above, height]
Solid cylinder(const Words& words, bool supple) {
    const std::vector<float> given = words.numbers("cylinder", 2, 3);
    // With two numbers, given[size - 2] is the first one again: [0.5, 2] has radius 0.5 at both
    // ends, [0.5, 0.2, 2] has 0.2 above.
    const float below = given[0], above = given[given.size() - 2], height = given.back();
    const int sides = sidesFor(words, std::max(below, above)), rows = supple ? 4 : 1;
    Solid solid;
    solid.addSheet(sides, rows,
                   [&](float u, float v) { return around(u, glm::mix(below, above, v), height * v); });
    // The edges are filled in before addLid() adds charts, which can move the list and leave this
    // reference dangling.
    std::vector<Edge>& edges = solid.charts[0].edges;
    // The first corner of the upper row. A row has one corner more than sides, as the seam is
    // there twice: 9 sides and 1 row give 10.
    const uint32_t top = rows * (sides + 1);
    for (uint32_t i = 0; i < static_cast<uint32_t>(sides); i++) {
        if (above > 0) edges.push_back({top + i, top + i + 1, Vec3(0, 1, 0)});
        if (below > 0) edges.push_back({i, i + 1, Vec3(0, -1, 0)});
    }
    if (above > 0) addLid(solid, sides, above, height, true);
    if (below > 0) addLid(solid, sides, below, 0, false);
    return solid;
}

// Points of [radius, height], turned around the middle.
Solid lathe(const Words& words) {
    // A profile that goes up faces away from the middle and one that goes down faces towards it,
    // so one list can go up outside a bowl and down inside.
    std::vector<Vec2> profile = pointsOf<Vec2>(words, "lathe", 2);
    float widest = 0;
    for (const Vec2& point : profile)
        widest = std::max(widest, point.x);
    if (words.flag("smooth", true)) profile = smoothed(profile, false);
    const Ring ring(words);
    Solid solid;
    // One row between two neighbouring points, so v * rows is the index of a point. It is rounded
    // because the float may land just below it.
    const int rows = profile.size() - 1;
    solid.addSheet(sidesFor(words, widest), rows, [&](float u, float v) {
        const Vec2& point = profile[std::lround(v * rows)];
        return ring.at(u) * std::max(point.x, 0.0f) + Vec3(0, point.y, 0);
    });
    return solid;
}

// Points of [x, y, z, radius] along the middle of a branch, a rope, a neck.
Solid tube(const Words& words) {
    std::vector<Vec4> path = pointsOf<Vec4>(words, "tube", 2);
    float widest = 0;
    for (const Vec4& point : path)
        widest = std::max(widest, point.w);
    if (words.flag("smooth", true) && path.size() > 2) path = smoothed(path, false);
    // Round ends.
    auto cap = [](Vec4 end, const Vec4& before) {
        // out is as long as the radius. An end of radius 1 gets a ring of 0.75 at a distance of
        // 0.45 and its tip at 0.7.
        const Vec3 out = glm::normalize(Vec3(end) - Vec3(before)) * end.w;
        return std::pair(Vec4(Vec3(end) + out * 0.45f, end.w * 0.75f), Vec4(Vec3(end) + out * 0.7f, 0));
    };
    const auto [head, headTip] = cap(path.back(), path[path.size() - 2]);
    const auto [foot, footTip] = cap(path[0], path[1]);
    path.insert(path.end(), {head, headTip});
    path.insert(path.begin(), {footTip, foot});

    // The ring of each point, kept from turning around the path.
    const int rows = path.size() - 1;
    std::vector<std::array<Vec3, 2>> rings;
    Vec3 side(0);
    for (int i = 0; i <= rows; i++) {
        const Vec3 along = glm::normalize(Vec3(path[std::min(i + 1, rows)]) - Vec3(path[std::max(i - 1, 0)]));
        if (i == 0) side = std::abs(along.x) < 0.9f ? Vec3(1, 0, 0) : Vec3(0, 0, -1);
        // Takes the last side and removes the part that runs along the path. Each ring thus starts
        // close to where the one before did, and the tube does not twist in its bends.
        side = glm::normalize(side - along * glm::dot(side, along));
        rings.push_back({side, glm::cross(side, along)});
    }
    Solid solid;
    solid.addSheet(sidesFor(words, widest), rows, [&](float u, float v) {
        const int i = std::lround(v * rows);
        const Vec3 turn = around(u, std::max(path[i].w, 0.0f), 0);
        return Vec3(path[i]) + rings[i][0] * turn.x + rings[i][1] * turn.z;
    });
    return solid;
}

// Points of [x, y], as thick as `depth` in z.
Solid outline(const Words& words) {
    std::vector<Vec2> points = pointsOf<Vec2>(words, "outline", 3);
    const bool smooth = words.flag("smooth", false);
    if (smooth) points = smoothed(points, true);
    float area = 0;
    // Sums up twice the area, which is negative for a clockwise outline. Only the sign is used.
    for (size_t i = 0; i < points.size(); i++) {
        const Vec2 &a = points[i], &b = points[(i + 1) % points.size()];
        area += a.x * b.y - b.x * a.y;
    }
    if (area < 0) std::ranges::reverse(points);

    const float depth = words.number("depth", 0.1f);
    const Mat4 front = tessel::placeMatrix({0, 0, -depth / 2}, Vec3(0), Vec3(1));
    Solid solid;
    solid.addOutline(points, front);
    // Half a turn makes the back face +z but also mirrors x. So the points are negated in x to
    // match the front again, and reversed to stay counter-clockwise.
    Mat4 back = tessel::placeMatrix({0, 0, depth / 2}, {0, 180, 0}, Vec3(1));
    std::vector<Vec2> turned(points.rbegin(), points.rend());
    for (Vec2& point : turned)
        point.x = -point.x;
    solid.addOutline(turned, back);
    const size_t count = points.size();
    if (smooth) {
        // A single sheet around the border shares its normals, so the rim looks round, while the
        // panels further down keep the corners sharp. The last row comes back to point 0.
        solid.addSheet(1, count, [&](float u, float v) {
            return Vec3(points[std::lround(v * count) % count], depth * (u - 0.5f));
        });
        solid.charts.back().rim = true;
        return solid;
    }
    for (size_t i = 0; i < count; i++) {
        const Vec3 a(points[i], -depth / 2), b(points[(i + 1) % count], -depth / 2);
        solid.addPanel(a, {0, 0, depth}, b - a);
        solid.charts.back().rim = true;
    }
    return solid;
}

// The walls of a house: [length in x, height of the walls, width in z, height of the gables above them].
Solid gable(const Words& words, bool supple) {
    const std::vector<float> size = words.numbers("gable", 4, 4);
    const float x = size[0] / 2, wall = size[1], z = size[2] / 2, top = wall + size[3];
    const int rows = supple ? 4 : 1;
    // An end wall with z across. It is the same on both sides of its middle, so one list serves
    // both ends.
    const std::vector<Vec2> front = {{-z, 0}, {z, 0}, {z, wall}, {0, top}, {-z, wall}};
    Solid solid;
    solid.addPanel({-x, 0, -z}, {2 * x, 0, 0}, {0, wall, 0}, rows, rows);
    solid.addPanel({x, 0, z}, {-2 * x, 0, 0}, {0, wall, 0}, rows, rows);
    solid.addOutline(front, tessel::placeMatrix({x, 0, 0}, {0, -90, 0}, Vec3(1)));
    solid.addOutline(front, tessel::placeMatrix({-x, 0, 0}, {0, 90, 0}, Vec3(1)));
    return solid;
}

// Two slopes that meet in a ridge along x: [length, height, width in z]. `curl` lets them run out flatter.
Solid roof(const Words& words) {
    const Vec3 size = words.vector("roof", Vec3(1));
    const float thick = words.number("thick", 0.12f), curl = words.number("curl", 0.3f);
    constexpr int columns = 4, rows = 4;
    // A point between the eaves (v = 0, height 0) and the ridge (v = 1, z = 0). curl mixes in v *
    // v: halfway up, 0.3 gives 0.425 of the height. The middle of the ridge sags by a fortieth of
    // the length, 0.1 for length 4. down lowers the point, for the underside.
    auto slope = [&](float u, float v, float down) {
        const float sag = 0.025f * size.x * (1 - (2 * u - 1) * (2 * u - 1)) * v;
        // The ridge is a little longer than the eaves.
        const float x = (u - 0.5f) * size.x * (1 + 0.06f * v);
        return Vec3(x, size.y * glm::mix(v, v * v, curl) - sag - down, (v - 1) * size.z * 0.5f);
    };
    Solid side;
    side.addSheet(columns, rows, [&](float u, float v) { return slope(u, v, 0); });
    std::vector<Edge>& edges = side.charts[0].edges;
    for (uint32_t i = 0; i < columns; i++)
        edges.push_back({i, i + 1, Vec3(0, -1, 0)});
    for (uint32_t i = 0; i < rows; i++) {
        edges.push_back({i * (columns + 1), (i + 1) * (columns + 1), Vec3(-1, 0, 0)});
        edges.push_back({i * (columns + 1) + columns, (i + 1) * (columns + 1) + columns, Vec3(1, 0, 0)});
    }
    // The strips between the upper side and the underside: eaves, then both ends. u runs backwards
    // at the end in -x and on the underside, so that they face outwards too.
    side.addSheet(columns, 1, [&](float u, float v) { return slope(u, 0, thick * (1 - v)); });
    side.addSheet(rows, 1, [&](float u, float v) { return slope(1, u, thick * (1 - v)); });
    side.addSheet(rows, 1, [&](float u, float v) { return slope(0, 1 - u, thick * (1 - v)); });
    side.addSheet(columns, rows, [&](float u, float v) { return slope(1 - u, v, thick); });
    for (size_t i = 1; i < side.charts.size(); i++)
        side.charts[i].rim = true;
    // The other slope is this one after half a turn, so the copy is taken before side moves.
    Solid solid = side;
    side.move(tessel::rotationFrom({0, 180, 0}));
    solid.add(side);
    return solid;
}

// [length, width]: round below, pointed above, folded a little along the middle.
Solid leaf(const Words& words) {
    const std::vector<float> size = words.numbers("leaf", 2, 2);
    const float length = size[0], half = size[1] / 2;
    Solid solid;
    // Filled by hand instead of through addSheet(), so that the six corners keep one normal in
    // spite of the fold. A deform() would compute them anew.
    solid.charts.emplace_back().thin = true;
    const std::array<Vec2, 6> border = {
        {{0, 0}, {0.85f, 0.22f}, {0.8f, 0.62f}, {0, 1}, {-0.8f, 0.62f}, {-0.85f, 0.22f}}};
    for (const Vec2& point : border) {
        const Vec2 place = point * Vec2(half, length);
        solid.corners.push_back(
            {{std::abs(place.x) * 0.4f, place.y, place.x}, Vec3(1, 0, 0), {place.x + half, place.y}});
    }
    solid.triangles = {{0, 1, 2}, {0, 2, 3}, {0, 3, 4}, {0, 4, 5}};
    return solid;
}

// [height, width]: a blade of grass, widest below.
Solid blade(const Words& words) {
    const std::vector<float> size = words.numbers("blade", 2, 2);
    Solid solid;
    solid.addSheet(
        1, 3, [&](float u, float v) { return Vec3(0, size[0] * v, (u - 0.5f) * size[1] * (1 - v * v)); });
    solid.charts[0].thin = true;
    return solid;
}

// A flat piece of ground. Around it `bank` goes outwards and `depth` down, or it fades out over `fade`.
Solid groundIn(std::vector<Vec2> border, const Words& words) {
    float area = 0;
    for (size_t i = 0; i < border.size(); i++) {
        const Vec2 &a = border[i], &b = border[(i + 1) % border.size()];
        area += a.x * b.y - b.x * a.y;
    }
    if (area < 0) std::ranges::reverse(border);

    Solid solid;
    solid.addOutline(border, Mat4(Vec4(1, 0, 0, 0), Vec4(0, 0, 1, 0), Vec4(0, 1, 0, 0), Vec4(0, 0, 0, 1)));
    solid.charts[0].lies = true;
    const float fade = words.number("fade", 0), depth = words.number("depth", 0);
    const float out = words.number("bank", depth * 0.5f) + fade;
    if (out <= 0 && depth <= 0) return solid;
    // The rim sheet continues the surface from here, so the border is no edge any more. A piece
    // without a rim has returned above and keeps its edges.
    solid.charts[0].edges.clear();

    const int count = border.size();
    auto at = [&](int i) { return border[(i + count) % count]; };
    // High banks are rounded above and run out below.
    const int rows = depth > 1 ? 4 : 1;
    solid.addSheet(count, rows, [&](float u, float v) {
        const int i = std::lround(u * count);
        const Vec2 along = glm::normalize(at(i + 1) - at(i - 1));
        // v = 0 is the outer end, `out` away from the border and `depth` below it; v = 1 lies on
        // the border. The outside is to the right because the border runs counter-clockwise.
        const Vec2 place = at(i) + Vec2(along.y, -along.x) * out * (1 - v);
        return Vec3(place.x, -depth * (rows > 1 ? glm::smoothstep(0.0f, 1.0f, 1 - v) : 1 - v), place.y);
    });
    Chart& rim = solid.charts.back();
    rim.rim = fade <= 0;
    rim.fades = fade > 0;
    rim.lies = fade > 0 || out > depth;
    // Places still go from 0 to 1 here, so y == 0 is the outer row. The chart is checked too,
    // since the flat piece may have corners at 0 as well.
    if (fade > 0)
        for (Corner& corner : solid.corners)
            if (corner.chart == 1 && corner.place.y == 0) corner.alpha = 0;
    return solid;
}

// [length in x, width in z]: round, with a wavy border.
Solid patch(const Words& words, Random& random) {
    const std::vector<float> size = words.numbers("patch", 2, 2);
    const int sides = static_cast<int>(words.number("sides", 18));
    const Ring ring(words);
    std::vector<Vec2> border;
    for (int i = 0; i < sides; i++) {
        const Vec3 point = ring.at(static_cast<float>(i) / sides) * 0.5f * (1 + random.around() * 0.05f);
        border.push_back({point.x * size[0], point.z * size[1]});
    }
    return groundIn(border, words);
}

// Points of [x, z].
Solid ground(const Words& words) {
    const std::vector<Vec2> points = pointsOf<Vec2>(words, "ground", 3);
    return groundIn(words.flag("smooth", true) ? smoothed(points, true) : points, words);
}

// Points of [x, y, z] along the middle of a path, a river, the surf: a strip that runs out over `fade` on
// both sides, and at its ends unless they meet.
Solid way(const Words& words) {
    std::vector<Vec3> line = pointsOf<Vec3>(words, "way", 2);
    // A closed way repeats its first point exactly at the end. It is still smoothed as an open
    // line, which keeps both.
    const bool closed = line.front() == line.back();
    if (words.flag("smooth", true)) line = smoothed(line, false);
    const float half = words.number("width", 1) / 2, fade = words.number("fade", 0);
    const int last = line.size() - 1;
    std::vector<float> lengths = {0};
    for (int i = 1; i <= last; i++)
        lengths.push_back(lengths.back() + glm::distance(line[i], line[i - 1]));
    auto along = [&](int i) {
        // Where the ends meet, both take the direction from the last point but one to the second,
        // so the borders of the strip fit together.
        if (closed && (i == 0 || i == last)) return glm::normalize(line[1] - line[last - 1]);
        return glm::normalize(line[std::min(i + 1, last)] - line[std::max(i - 1, 0)]);
    };

    const std::vector<float> across =
        fade > 0 ? std::vector{-half - fade, -half, half, half + fade} : std::vector{-half, half};
    const int rows = across.size() - 1;
    Solid solid;
    solid.addSheet(last, rows, [&](float u, float v) {
        const int i = std::lround(u * last);
        const Vec3 way = along(i);
        // Level and at right angles to the way, so the strip does not tilt sideways on a slope. A
        // way straight up would leave no direction to use.
        return line[i] + glm::normalize(Vec3(-way.z, 0, way.x)) * across[std::lround(v * rows)];
    });
    for (size_t i = 0; i < solid.corners.size(); i++) {
        // Corners come row by row, line.size() in each. Their places become real lengths, whatever
        // the distance between the points.
        const int row = i / line.size(), column = i % line.size();
        solid.corners[i].place = {lengths[column], across[row]};
        const bool ends = !closed && (column == 0 || column == last);
        if (fade > 0 && (row == 0 || row == rows || ends)) solid.corners[i].alpha = 0;
    }
    Chart& chart = solid.charts[0];
    chart.lies = chart.follows = true;
    chart.fades = fade > 0;
    return solid;
}

}  // namespace

// supple matters to box, cylinder and gable, whose walls otherwise have no corners in between;
// random goes to the patch alone. A name that matches nothing above ends up there too.
Solid makeShape(const Words& words, const std::string& shape, bool supple, Random& random) {
    if (shape == "box") return box(words, supple);
    if (shape == "ball") return ball(words);
    if (shape == "cylinder") return cylinder(words, supple);
    if (shape == "lathe") return lathe(words);
    if (shape == "tube") return tube(words);
    if (shape == "outline") return outline(words);
    if (shape == "gable") return gable(words, supple);
    if (shape == "roof") return roof(words);
    if (shape == "leaf") return leaf(words);
    if (shape == "blade") return blade(words);
    if (shape == "ground") return ground(words);
    if (shape == "way") return way(words);
    return patch(words, random);
}

}  // namespace wrenholt::models
