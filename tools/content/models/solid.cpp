/*
 * Builds solids out of charts and changes them as a whole. addSheet() and addOutline() append
 * corners, triangles and one chart, then let smooth() compute the normals; addPanel() works
 * through addSheet(). Triangles and edges refer to corners by index and corners to charts, so
 * add() shifts the indexes and nothing here takes a corner out. measure() turns the places on the
 * charts into lengths.
 */
#include "models/solid.h"

#include <cmath>
#include <map>
#include <tuple>

namespace wrenholt::models {

using tessel::transformDirection;
using tessel::transformPoint;

namespace {

// Twice the area of the triangle, above 0 when a, b and c run counter-clockwise.
float turnOf(const Vec2& a, const Vec2& b, const Vec2& c) {
    return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
}

// Cuts ears off the outline until nothing is left.
std::vector<std::array<uint32_t, 3>> trianglesOf(const std::vector<Vec2>& outline) {
    std::vector<uint32_t> left(outline.size());
    for (uint32_t i = 0; i < left.size(); i++)
        left[i] = i;
    std::vector<std::array<uint32_t, 3>> triangles;
    // Each pass cuts off one corner, so n points give n - 2 triangles, and fewer than 3 give none.
    // An ear is a corner that bends outwards with no other point in its triangle.
    while (left.size() >= 3) {
        const size_t count = left.size();
        // Stays 0 when no ear is found: the first corner is then cut all the same, so that the
        // loop ends.
        size_t best = 0;
        for (size_t i = 0; i < count; i++) {
            const Vec2 &a = outline[left[(i + count - 1) % count]], &b = outline[left[i]],
                       &c = outline[left[(i + 1) % count]];
            if (turnOf(a, b, c) <= 0) continue;
            bool free = true;
            for (uint32_t other : left) {
                const Vec2& p = outline[other];
                // Compared by place and not by index, so a point that the outline passes twice
                // does not block its own ear.
                if (p == a || p == b || p == c) continue;
                if (turnOf(a, b, p) >= 0 && turnOf(b, c, p) >= 0 && turnOf(c, a, p) >= 0) free = false;
            }
            if (!free) continue;
            best = i;
            break;
        }
        triangles.push_back({left[(best + count - 1) % count], left[best], left[(best + 1) % count]});
        left.erase(left.begin() + best);
    }
    return triangles;
}

}  // namespace

// With 8 corners here already, the triangle 0, 1, 2 of the other becomes 8, 9, 10. The other has
// to be a different solid, as its lists are read while these grow.
void Solid::add(const Solid& other) {
    const uint32_t firstCorner = corners.size(), firstChart = charts.size();
    for (Corner corner : other.corners) {
        corner.chart += firstChart;
        corners.push_back(corner);
    }
    for (const auto& [a, b, c] : other.triangles)
        triangles.push_back({a + firstCorner, b + firstCorner, c + firstCorner});
    for (Chart chart : other.charts) {
        for (Edge& edge : chart.edges) {
            edge.from += firstCorner;
            edge.to += firstCorner;
        }
        charts.push_back(std::move(chart));
    }
}

void Solid::move(const Mat4& matrix) {
    // Normals need the inverse transpose to stay upright on a stretched surface: doubling x turns
    // (1, 1, 0) into (0.5, 1, 0), before it gets length 1 again. The matrix must have an inverse,
    // so no scale may be 0.
    const glm::mat3 turned = glm::transpose(glm::inverse(glm::mat3(matrix)));
    for (Corner& corner : corners) {
        corner.position = transformPoint(matrix, corner.position);
        corner.normal = glm::normalize(turned * corner.normal);
    }
    // Mirrored triangles keep their outside outside.
    if (glm::determinant(glm::mat3(matrix)) < 0)
        for (auto& triangle : triangles)
            std::swap(triangle[1], triangle[2]);
    for (Chart& chart : charts) {
        chart.growsOn = glm::normalize(turned * chart.growsOn);
        for (Edge& edge : chart.edges)
            edge.beyond = glm::normalize(turned * edge.beyond);
    }
}

Solid Solid::standing() const {
    Solid result = *this;
    // The corners stay even when no triangle uses them, which keeps the indexes right. One corner
    // speaks for the triangle, as its three share a chart.
    std::erase_if(result.triangles,
                  [this](const auto& triangle) { return charts[corners[triangle[0]].chart].lies; });
    return result;
}

void Solid::deform(const std::function<Vec3(const Vec3&)>& moved) {
    constexpr float step = 1e-2f;
    // Edges come first, while the corners are still in their old places. The new direction is
    // where a step of 0.01 along the old one leads after the bend.
    for (Chart& chart : charts)
        for (Edge& edge : chart.edges) {
            const Vec3& foot = corners[edge.from].position;
            edge.beyond = glm::normalize(moved(foot + edge.beyond * step) - moved(foot));
        }
    for (Corner& corner : corners)
        corner.position = moved(corner.position);
    for (size_t chart = 0; chart < charts.size(); chart++)
        smooth(chart);
}

void Solid::smooth(size_t chart) {
    // Rounds to 1 / 4096, so that both sides of a seam share a normal although their floats differ
    // a little: 0 and 0.0001 both become 0.
    auto key = [](const Vec3& point) {
        const glm::ivec3 rounded(glm::round(point * 4096.0f));
        return std::tuple(rounded.x, rounded.y, rounded.z);
    };
    std::map<std::tuple<int, int, int>, Vec3> normals;
    for (const auto& triangle : triangles) {
        if (corners[triangle[0]].chart != chart) continue;
        const Vec3 &a = corners[triangle[0]].position, &b = corners[triangle[1]].position,
                   &c = corners[triangle[2]].position;
        // Triangles run clockwise seen from outside, so c comes first. The product is as long as
        // twice the area, which lets large triangles count for more.
        const Vec3 normal = glm::cross(c - a, b - a);
        for (uint32_t corner : triangle)
            normals.try_emplace(key(corners[corner].position), Vec3(0)).first->second += normal;
    }
    for (Corner& corner : corners) {
        if (corner.chart != chart) continue;
        const Vec3 normal = normals[key(corner.position)];
        const float length = glm::length(normal);
        corner.normal = length > 1e-12f ? normal / length : Vec3(0, 1, 0);
    }
}

void Solid::measure() {
    std::vector<Vec2> stretch(charts.size(), Vec2(0));
    std::vector<float> area(charts.size(), 0);
    for (const auto& [i, j, k] : triangles) {
        const Corner &a = corners[i], &b = corners[j], &c = corners[k];
        const Vec2 s = b.place - a.place, t = c.place - a.place;
        const Vec3 p = b.position - a.position, q = c.position - a.position;
        const float turn = s.x * t.y - s.y * t.x;
        if (std::abs(turn) < 1e-9f) continue;
        const float weight = glm::length(glm::cross(p, q)) + 1e-9f;
        // How far the surface goes for one unit of place in x and in y. A panel of 2 x 1 gives (2,
        // 1), so its places come to span 2 and 1. A curved chart gets the mean, weighted by area.
        stretch[a.chart] +=
            Vec2(glm::length((p * t.y - q * s.y) / turn), glm::length((q * s.x - p * t.x) / turn)) * weight;
        area[a.chart] += weight;
    }
    std::vector<Vec2> low(charts.size(), Vec2(1e9f)), high(charts.size(), Vec2(-1e9f));
    for (Corner& corner : corners) {
        if (area[corner.chart] > 0) corner.place *= stretch[corner.chart] / area[corner.chart];
        low[corner.chart] = glm::min(low[corner.chart], corner.place);
        high[corner.chart] = glm::max(high[corner.chart], corner.place);
    }
    for (Corner& corner : corners)
        corner.place -= low[corner.chart];
    for (size_t i = 0; i < charts.size(); i++)
        charts[i].size = high[i] - low[i];
}

void Solid::addSheet(int columns, int rows, const std::function<Vec3(float, float)>& surface) {
    const uint32_t first = corners.size(), chart = charts.size();
    charts.emplace_back();
    for (int row = 0; row <= rows; row++)
        for (int column = 0; column <= columns; column++) {
            // Row by row with columns + 1 corners in each; callers rely on this order for edges
            // and alpha. Both counts have to be at least 1.
            const Vec2 place(static_cast<float>(column) / columns, static_cast<float>(row) / rows);
            corners.push_back({surface(place.x, place.y), Vec3(0), place, chart});
        }
    auto distinct = [&](uint32_t a, uint32_t b) {
        return glm::distance(corners[a].position, corners[b].position) > 1e-5f;
    };
    for (int row = 0; row < rows; row++)
        for (int column = 0; column < columns; column++) {
            const uint32_t a = first + row * (columns + 1) + column, b = a + 1, c = a + columns + 1,
                           d = c + 1;
            // Where the sheet runs together in a point, one of the two triangles is empty.
            if (distinct(a, b)) triangles.push_back({a, b, d});
            if (distinct(c, d)) triangles.push_back({a, d, c});
        }
    smooth(chart);
}

void Solid::addPanel(const Vec3& corner, const Vec3& u, const Vec3& v, int columns, int rows) {
    const uint32_t first = corners.size();
    addSheet(columns, rows, [&](float s, float t) { return corner + u * s + v * t; });
    // The four outer corners. An edge spans the whole side whatever lies between: 4 x 4 fields
    // give first + 0, 4, 20 and 24.
    const uint32_t a = first, b = first + columns, c = first + rows * (columns + 1), d = c + columns;
    const Vec3 right = glm::normalize(u), up = glm::normalize(v);
    charts.back().edges = {{a, b, -up}, {c, d, up}, {a, c, -right}, {b, d, right}};
}

void Solid::addOutline(const std::vector<Vec2>& outline, const Mat4& matrix) {
    const uint32_t first = corners.size(), count = outline.size(), chart = charts.size();
    Chart& added = charts.emplace_back();
    for (const Vec2& place : outline)
        corners.push_back({transformPoint(matrix, Vec3(place, 0)), Vec3(0), place, chart});
    for (uint32_t i = 0; i < count; i++) {
        const uint32_t next = (i + 1) % count;
        const Vec2 along = outline[next] - outline[i];
        added.edges.push_back({first + i, first + next,
                               glm::normalize(transformDirection(matrix, Vec3(along.y, -along.x, 0)))});
    }
    for (const auto& [a, b, c] : trianglesOf(outline))
        triangles.push_back({first + a, first + b, first + c});
    smooth(chart);
}

}  // namespace wrenholt::models
