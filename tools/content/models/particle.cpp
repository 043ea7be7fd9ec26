#include "models/particle.h"

#include <cmath>
#include <map>

#include "models/image_file.h"
#include "models/random.h"

namespace wrenholt::models {

namespace {

constexpr int size = 64;

// How far inside the shape a point is; 0 on its border. The picture goes from -1 to 1.
using Inside = float (*)(const Vec2& point);

float dot(const Vec2& point) {
    return (0.95f - glm::length(point)) * 0.5f;  // so soft that it fades all the way out
}

float puff(const Vec2& point) {
    const float lumps = clouds(Vec3(point * 2.2f, 5)) * 0.16f;
    return (0.72f + lumps - glm::length(point)) * 0.8f;
}

float ring(const Vec2& point) {
    return 0.12f - std::abs(glm::length(point) - 0.78f);
}

float star(const Vec2& point) {
    const float turn = std::atan2(point.x, point.y) / 6.2831853f * 5;
    const float arm = std::abs(turn - std::round(turn)) * 2;  // 0 at a tip, 1 between two
    return (glm::mix(0.92f, 0.46f, arm) - glm::length(point)) * 0.8f;
}

float spark(const Vec2& point) {
    const Vec2 away = glm::abs(point);
    return (0.9f - std::pow(std::sqrt(away.x) + std::sqrt(away.y), 2.0f)) * 0.5f;
}

float drop(const Vec2& point) {
    const float y = point.y + 0.25f;
    const float width = y < 0 ? 0.6f : 0.6f * std::max(0.0f, 1 - y / 1.15f);
    return y < 0 ? 0.6f - glm::length(Vec2(point.x, y)) : (width - std::abs(point.x)) * 0.8f;
}

float leaf(const Vec2& point) {
    // Where two circles meet, with a vein left out.
    const float body = 1.12f - glm::length(Vec2(std::abs(point.x) + 0.62f, point.y));
    const float vein = std::abs(point.x) - 0.035f;
    return point.y < 0.55f ? std::min(body, vein) : body;
}

float petal(const Vec2& point) {
    return 0.85f - glm::length(point * Vec2(1.5f, 1) - Vec2(0, 0.25f * point.x * point.x));
}

float heart(const Vec2& point) {
    const float x = std::abs(point.x), y = point.y + 0.1f;
    const Vec2 lobe = Vec2(x - 0.42f, y - 0.32f);
    const float top = 0.46f - glm::length(lobe), body = (0.98f - x * 1.12f + y * 1.0f - 0.02f) * 0.6f;
    return std::max(top, std::min(body, 0.35f - y));
}

float paper(const Vec2& point) {
    return std::min(0.9f - std::abs(point.x), 0.55f - std::abs(point.y));
}

// Four of them, from wide open to nearly closed and back.
float butterfly(const Vec2& point) {
    const float open = point.x > 0 ? 0.65f : point.y > 0 ? 1.0f : 0.35f;
    const Vec2 place = glm::fract(point) * 2.8f - 1.4f;  // in its quarter, with some room
    const Vec2 wing(std::abs(place.x) / open, place.y);
    const float upper = 0.6f - glm::length(wing - Vec2(0.62f, 0.45f));
    const float lower = 0.45f - glm::length(wing - Vec2(0.45f, -0.5f));
    return std::max(upper, lower) * 0.5f;
}

}  // namespace

std::string particlePicture(const std::string& shape) {
    static const std::map<std::string, Inside> shapes = {
        {"dot", dot},     {"puff", puff},   {"ring", ring},          {"star", star},
        {"spark", spark}, {"drop", drop},   {"leaf", leaf},          {"petal", petal},
        {"heart", heart}, {"paper", paper}, {"butterfly", butterfly}};
    auto found = shapes.find(shape);
    if (found == shapes.end()) return {};
    const float soft = shape == "dot" || shape == "puff" ? 0.35f : 0.05f;
    std::vector<Vec4> pixels;
    for (int y = 0; y < size; y++)
        for (int x = 0; x < size; x++) {
            const Vec2 point((x + 0.5f) * 2 / size - 1, 1 - (y + 0.5f) * 2 / size);
            const float inside = found->second(point);
            // A little darker towards the lower border, so that it looks round.
            const float light = 0.86f + 0.14f * glm::smoothstep(-0.9f, 0.5f, point.y);
            pixels.push_back({light, light, light, glm::smoothstep(0.0f, soft, inside)});
        }
    return pngFrom(size, size, pixels);
}

}  // namespace wrenholt::models
