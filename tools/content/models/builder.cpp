/*
 * Turns the entries of a recipe into solids, and lists of props into places. makeAll walks a list,
 * makeEntry makes the copies of one entry and moves them into place, and makeOne shapes, paints
 * and bends a single copy, going back into makeAll when the entry uses another list. Randomness
 * flows down the same path: each step draws its seeds from the one above, so the same recipe and
 * seed give the same model, and the order of the draws is part of the result. Entries share solids
 * only through the names of their own list, and only with entries that come later.
 */
#include "models/builder.h"

#include <fmt/format.h>

#include "models/shapes.h"
#include "tessel/math/angles.h"

namespace wrenholt::models {

using tessel::placeMatrix;

// Lives as long as one call of makeAll, so a used list neither sees the names of the list around
// it nor adds to them.
struct Builder::List {
    std::map<std::string, Solid> named;
};

namespace {

std::vector<std::string_view> knownWords() {
    std::vector<std::string_view> words = {"use",     "color", "edge",  "arch",   "colors", "at",
                                           "turn",    "size",  "name",  "round",  "detail", "taper",
                                           "twist",   "bend",  "rough", "mirror", "repeat", "ring",
                                           "scatter", "vary",  "seed",  "grid",   "along"};
    words.insert(words.end(), shapeWords.begin(), shapeWords.end());
    words.insert(words.end(), shapeDetails.begin(), shapeDetails.end());
    return words;
}

// Tapered, twisted, bent, arched and made uneven, in this order.
void bend(Solid& solid, const Words& words, Random& random) {
    // Measured once, before anything is deformed: the later steps still reckon with the extent of
    // the straight shape.
    Vec3 low(1e9f), high(-1e9f);
    for (const Corner& corner : solid.corners) {
        low = glm::min(low, corner.position);
        high = glm::max(high, corner.position);
    }
    // Counted from y = 0, not from the lowest corner, so what stands at y = 0 is left as it is by
    // taper, twist and bend. The lower limit keeps flat shapes from dividing by zero.
    const float height = std::max(high.y, 1e-3f);
    if (words.has("taper")) {
        // One number narrows x and z alike, two set them apart. With 0.5 and a height of 2, a
        // point at y = 1 has a share of 0.5 and is scaled by 0.75.
        const std::vector<float> top = words.numbers("taper", 1, 2);
        solid.deform([=](const Vec3& point) {
            const float share = point.y / height;
            return point * Vec3(glm::mix(1.0f, top.front(), share), 1, glm::mix(1.0f, top.back(), share));
        });
    }
    if (const float twist = words.number("twist", 0))
        solid.deform([=](const Vec3& point) {
            return tessel::transformPoint(tessel::rotationFrom({0, twist * point.y / height, 0}), point);
        });
    if (const float degrees = words.number("bend", 0)) {
        // Rolls the upright line x = 0 onto a circle of radius 1 / turn without changing its
        // length. At 90 degrees and a height of 1 the radius is about 0.64, and the top of that
        // line lands at x = 0.64, y = 0.64.
        const float turn = glm::radians(degrees) / height;
        solid.deform([=](const Vec3& point) {
            const float out = 1 / turn - point.x, angle = turn * point.y;
            return Vec3(1 / turn - out * std::cos(angle), out * std::sin(angle), point.z);
        });
    }
    if (const float arch = words.number("arch", 0)) {
        // The middle stays and the sides sink with the square of the distance: with half = 2 and
        // an arch of 0.4, a point at x = 1 sinks by 0.1 and one at x = 2 by the full 0.4.
        const float half = std::max(high.x, -low.x);
        solid.deform([=](const Vec3& point) {
            const float share = point.x / half;
            return point - Vec3(0, arch * share * share, 0);
        });
    }
    if (const float rough = words.number("rough", 0)) {
        const Vec3 size = high - low;
        // Tied to the longest side, so that small and large shapes get about as many bumps. The
        // random start gives each copy other bumps, and the three readings far apart let x, y and
        // z move independently.
        const float hills = 2.4f / std::max({size.x, size.y, size.z});
        const Vec3 start = random.around3() * 50.0f;
        solid.deform([=](const Vec3& point) {
            const Vec3 at = point * hills + start;
            return point + Vec3(noise(at), noise(at + 100.0f), noise(at + 200.0f)) * rough;
        });
    }
}

// A place on the surface of a solid, with y out of it.
class Surface {
public:
    explicit Surface(const Solid& solid) : solid_(solid), rays_(solid) {
        // Running totals of the triangles' areas, so that pick chooses large triangles more often.
        // The areas are doubled, which cancels out as total_ is doubled too.
        for (const auto& [a, b, c] : solid.triangles) {
            const Vec3& corner = solid.corners[a].position;
            total_ += glm::length(
                glm::cross(solid.corners[b].position - corner, solid.corners[c].position - corner));
            sums_.push_back(total_);
        }
    }

    // Only where the surface can be seen: not inside a neighbouring shape, not from below.
    Mat4 pick(Random& random) const {
        // Tries up to 30 random points and keeps the first one that is free; if none is, the last
        // one tried is used all the same.
        Vec3 point, normal;
        for (int tries = 0; tries < 30; tries++) {
            // Finds the first total above the drawn value: with totals 1 and 4, a share of 0.5
            // gives 2 and so the second triangle. The limit in the next line catches a draw that
            // reaches the very end.
            const size_t place = std::ranges::upper_bound(sums_, random.share() * total_) - sums_.begin();
            const auto& [a, b, c] = solid_.triangles[std::min(place, sums_.size() - 1)];
            float s = random.share(), t = random.share();
            // Folds the half of the square that lies outside the triangle back into it, which
            // keeps the points even: 0.75 and 0.5 become 0.25 and 0.5.
            if (s + t > 1) {
                s = 1 - s;
                t = 1 - t;
            }
            auto at = [&](auto member) {
                const auto &first = solid_.corners[a].*member, &second = solid_.corners[b].*member,
                           &third = solid_.corners[c].*member;
                return first + (second - first) * s + (third - first) * t;
            };
            point = at(&Corner::position);
            normal = glm::normalize(at(&Corner::normal));
            // The ray starts slightly off the surface so that it does not hit the triangle it
            // comes from. A full 3 units without a hit count as free.
            if (normal.y > -0.5f && rays_.distance(point + normal * 0.02f, normal, 3) >= 3) break;
        }
        const float angle = random.share() * 6.2831853f;
        // A helper axis that is never parallel to the normal, since their cross product would then
        // have no length to normalize.
        const Vec3 any = std::abs(normal.y) < 0.9f ? Vec3(0, 1, 0) : Vec3(1, 0, 0);
        const Vec3 side = glm::normalize(glm::cross(any, normal)), other = glm::cross(normal, side);
        const Vec3 x = side * std::cos(angle) + other * std::sin(angle);
        return Mat4(Vec4(x, 0), Vec4(normal, 0), Vec4(glm::cross(x, normal), 0), Vec4(point, 1));
    }

private:
    // Only referred to, so the solid must outlive the Surface and keep its triangles unchanged.
    const Solid& solid_;
    Rays rays_;
    std::vector<float> sums_;
    float total_ = 0;
};

// At even distances on a line through points of [x, y, z], from its first point to its last.
std::vector<Mat4> copiesAlong(const Words& along) {
    std::vector<Vec3> line;
    std::vector<float> lengths;
    for (const auto& [x, y, z] : along["line"].get<std::vector<std::array<float, 3>>>()) {
        // Distance from the first point to this one, measured along the line.
        lengths.push_back(line.empty() ? 0 : lengths.back() + glm::distance(line.back(), Vec3(x, y, z)));
        line.emplace_back(x, y, z);
    }
    const int count = static_cast<int>(along.number("count", 2));
    // The search below needs a segment, and the spacing divides by count - 1.
    if (line.size() < 2 || count < 2) along.fail("needs two or more points and copies");
    std::vector<Mat4> places;
    for (int i = 0; i < count; i++) {
        const float length = lengths.back() * i / (count - 1);
        // The first and last totals are left out of the search, so that end - 1 and end are always
        // valid points. With totals 0, 1, 4 and three copies, the middle one is at 2: end is 2 and
        // the share a third of the second segment.
        const size_t end = std::lower_bound(lengths.begin() + 1, lengths.end() - 1, length) - lengths.begin();
        // The lower limit covers two equal points in a row, whose segment has no length.
        const float share = (length - lengths[end - 1]) / std::max(lengths[end] - lengths[end - 1], 1e-6f);
        places.push_back(placeMatrix(glm::mix(line[end - 1], line[end], share), Vec3(0), Vec3(1)));
    }
    return places;
}

// Where the copies of an entry stand; a single one, if it has none.
std::vector<Mat4> copiesOf(const Words& words, const std::map<std::string, Solid>& named, Random& random) {
    std::vector<Mat4> places;
    // Only one pattern counts; if an entry has several, the first in this order wins.
    if (words.has("repeat")) {
        // The count, then the step from one copy to the next. The first copy stays at the origin.
        const std::vector<float> row = words.numbers("repeat", 4, 4);
        const Vec3 step(row[1], row[2], row[3]);
        for (int i = 0; i < row[0]; i++)
            places.push_back(placeMatrix(step * static_cast<float>(i), Vec3(0), Vec3(1)));
    } else if (words.has("grid")) {
        // Copies along x, copies along z and the spacing: 2, 3, 0.5 gives six copies that start at
        // the origin and reach x = 0.5 and z = 1.
        const std::vector<float> grid = words.numbers("grid", 3, 3);
        for (int x = 0; x < grid[0]; x++)
            for (int z = 0; z < grid[1]; z++)
                places.push_back(placeMatrix(Vec3(x, 0, z) * grid[2], Vec3(0), Vec3(1)));
    } else if (words.has("along")) {
        places = copiesAlong(Words(words["along"], "\"along\"", {"count", "line"}));
    } else if (words.has("ring")) {
        // The count and the radius. Each copy is moved out along x and then turned about y, so it
        // also turns with the ring: four copies stand at 0, 90, 180 and 270 degrees.
        const std::vector<float> ring = words.numbers("ring", 2, 2);
        for (int i = 0; i < ring[0]; i++)
            places.push_back(tessel::rotationFrom({0, 360.0f * i / ring[0], 0}) *
                             placeMatrix({ring[1], 0, 0}, Vec3(0), Vec3(1)));
    } else if (words.has("scatter")) {
        const Words scatter(words["scatter"], "\"scatter\"", {"count", "over", "area"});
        const int count = static_cast<int>(scatter.number("count", 1));
        if (scatter.has("over")) {
            auto found = named.find(scatter.text("over"));
            if (found == named.end())
                words.fail(fmt::format("scatters over \"{}\", which no shape before it is named",
                                       scatter.text("over")));
            const Surface surface(found->second);
            for (int i = 0; i < count; i++)
                places.push_back(surface.pick(random));
        } else {
            // Evenly, but in no order: each place is the one of a few that is farthest from the others.
            const std::vector<float> area = scatter.numbers("area", 2, 2);
            for (int i = 0; i < count; i++) {
                Vec3 best(0);
                float farthest = -1;
                for (int tries = 0; tries < 8; tries++) {
                    const Vec3 place = random.around3() * Vec3(area[0] / 2, 0, area[1] / 2);
                    // For the first copy there are no others, so its first try wins.
                    float near = 1e9f;
                    for (const Mat4& other : places)
                        near = std::min(near, glm::distance(place, Vec3(other[3])));
                    if (near > farthest) {
                        farthest = near;
                        best = place;
                    }
                }
                places.push_back(placeMatrix(best, {0, random.share() * 360, 0}, Vec3(1)));
            }
        }
    } else {
        places.emplace_back(1);
    }
    return places;
}

}  // namespace

std::vector<Prop> placeProps(const Json& entries, const std::string& what, uint32_t seed) {
    std::vector<Prop> props;
    for (const Json& entry : entries) {
        const Words words(entry, what + ", a prop",
                          {"prop", "at", "size", "repeat", "grid", "along", "ring", "scatter", "vary"});
        const Words vary(words["vary"], "\"vary\"", {"at", "size"});
        // By its own words, so that it stays where it is when others come and go.
        Random random(mix(seed + seedFrom(entry.dump())));
        const Json names = words["prop"].is_array() ? words["prop"] : Json::array({words["prop"]});
        if (names.empty() || !std::ranges::all_of(names, &Json::is_string)) words.fail("needs a name");
        for (const Mat4& copy : copiesOf(words, {}, random)) {
            // Only the position of a copy is used below; a prop takes no turn from a ring or a
            // scatter.
            const Vec3 offset = vary.vector("at", Vec3(0)) * random.around3();
            const float size = 1 + vary.number("size", 0) * random.around();
            // A name that is listed twice is picked about twice as often.
            props.push_back({names[random.next() % names.size()].get<std::string>(),
                             words.vector("at", Vec3(0)) + Vec3(copy[3]) + offset,
                             words.vector("size", Vec3(1)) * size});
        }
    }
    return props;
}

uint32_t Builder::paintOf(const Words& words, const char* word, const Renamed& colors) {
    const Json& color = words[word];
    if (color.is_null()) words.fail("has no \"color\"");
    if (color.is_object()) {
        // A paint written out in place is named by its own text, so equal ones share a name.
        // Renaming does not apply to it.
        const std::string name = color.dump();
        paints_.define(name, color);
        return paints_.find(name);
    }
    std::string name = words.text(word);
    if (auto renamed = colors.find(name); renamed != colors.end()) name = renamed->second;
    return paints_.find(name);
}

Solid Builder::makeOne(const Words& words, const std::string& shape, const std::string& what, uint32_t seed,
                       const Renamed& colors) {
    Random random(seed);
    Solid solid;
    if (shape == "use") {
        Renamed inner = colors;
        for (const auto& [name, other] : words["colors"].items()) {
            // Looked up in the outer names, not in the ones being filled, so the order does not
            // matter and two colors can be swapped. If the outer list calls "trim" "red" and this
            // entry sets "door" to "trim", then "door" becomes "red".
            const std::string wanted = other.get<std::string>();
            auto renamed = colors.find(wanted);
            inner[name] = renamed == colors.end() ? wanted : renamed->second;
        }
        const std::string name = words.text("use");
        if (!shapes_.contains(name))
            words.fail(fmt::format("uses \"{}\", which is not among the shapes", name));
        // Ends lists that use each other in a circle: nine uses may be nested, the tenth fails.
        if (depth_ > 8) words.fail(fmt::format("uses \"{}\" within itself", name));
        depth_++;
        solid = makeAll(shapes_[name], name, random.next(), inner);
        depth_--;
    } else {
        const bool supple =
            words.has("bend") || words.has("twist") || words.has("arch") || words.has("rough");
        solid = makeShape(words, shape, supple, random);
        const uint32_t paint = paintOf(words, "color", colors);
        const uint32_t rim = words.has("edge") ? paintOf(words, "edge", colors) : paint;
        for (Chart& chart : solid.charts) {
            chart.paint = chart.rim ? rim : paint;
            chart.seed = seed;
            // The default comes from the main paint, for the rim as well.
            chart.round = words.number("round", paints_[paint].round);
            chart.detail = words.number("detail", 1);
        }
    }
    // A used list is bent as a whole, after its own shapes have been bent and placed.
    bend(solid, words, random);
    return solid;
}

Solid Builder::makeEntry(const Json& entry, const std::string& what, uint32_t seed, const Renamed& colors,
                         List& list) {
    // Built once, on the first call, and only read afterwards, also when several models are built
    // side by side.
    static const std::vector<std::string_view> known = knownWords();
    const Words words(entry, what, known);
    std::string shape;
    for (std::string_view word : shapeWords)
        if (entry.contains(word)) shape = word;
    if (words.has("use")) shape = "use";
    if (shape.empty()) words.fail("has no shape");

    // The word "seed" rolls an entry anew without touching the others in the list.
    seed = mix(seed + static_cast<uint32_t>(words.number("seed", 0)));
    Random random(seed);
    const Words vary(words["vary"], "\"vary\"", {"at", "turn", "size"});
    const Mat4 place = placeMatrix(words.vector("at", Vec3(0)), Vec3(0), Vec3(1));
    Solid all;
    for (const Mat4& copy : copiesOf(words, list.named, random)) {
        // Each copy gets its own seed. The draws below happen even without "vary", so adding it
        // leaves the seeds of the copies as they were.
        Solid one = makeOne(words, shape, what, random.next(), colors);
        const Vec3 turn = words.vector("turn", Vec3(0)) + vary.vector("turn", Vec3(0)) * random.around3();
        const Vec3 size = words.vector("size", Vec3(1)) * (1 + vary.number("size", 0) * random.around());
        const Vec3 offset = vary.vector("at", Vec3(0)) * random.around3();
        // Applied from right to left: first the copy's own size, turn and offset, then its place
        // in the pattern, then "at". Turning an entry thus turns each copy on the spot, not the
        // whole pattern.
        one.move(place * copy * placeMatrix(offset, turn, size));
        all.add(one);
    }
    // Mirrored at z = 0 of the list, after "at": a shape at z = 0.3 gets a twin at z = -0.3. New
    // chart seeds keep the two from sharing theirs.
    if (words.flag("mirror", false)) {
        Solid other = all;
        other.move(placeMatrix(Vec3(0), Vec3(0), {1, 1, -1}));
        for (Chart& chart : other.charts)
            chart.seed = mix(chart.seed);
        all.add(other);
    }
    // Height within the whole entry, copies and twin included, from 0 at the lowest corner to 1 at
    // the highest. Shapes from a used list keep the values of their own entries.
    if (shape != "use") {
        float low = 1e9f, high = -1e9f;
        for (const Corner& corner : all.corners) {
            low = std::min(low, corner.position.y);
            high = std::max(high, corner.position.y);
        }
        for (Corner& corner : all.corners)
            corner.rise = (corner.position.y - low) / std::max(high - low, 1e-4f);
    }
    // Entries with the same name are gathered into one solid, which later entries can scatter
    // over. It holds the shapes as they stand in the list.
    if (words.has("name")) list.named[words.text("name")].add(all);
    return all;
}

Solid Builder::makeAll(const Json& entries, const std::string& what, uint32_t seed, const Renamed& colors) {
    if (!entries.is_array()) throw std::runtime_error(what + " needs a list of shapes in square brackets");
    Solid all;
    List list;
    uint32_t number = 0;
    for (const Json& entry : entries) {
        number++;
        // The seed depends on the position in the list, so inserting an entry changes the random
        // parts of those after it.
        all.add(
            makeEntry(entry, fmt::format("{}, shape {}", what, number), mix(seed + number), colors, list));
    }
    return all;
}

}  // namespace wrenholt::models
