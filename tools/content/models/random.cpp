/*
 * Makes chance out of whole numbers alone: grid places are mixed into ids, and ids become the
 * heights of the noise and the middles of the cells. Nothing is stored between calls, so the same
 * point gives the same answer in whatever order points are asked. Changing a constant here changes
 * how every pattern looks.
 */
#include "models/random.h"

#include <cmath>

namespace wrenholt::models {

// Each step can be undone, so different values never give the same result. 0 stays 0.
uint32_t mix(uint32_t value) {
    value = (value ^ (value >> 16)) * 0x7FEB352Du;
    value = (value ^ (value >> 15)) * 0x846CA68Bu;
    return value ^ (value >> 16);
}

uint32_t seedFrom(std::string_view text) {
    uint32_t seed = 2166136261u;
    // Unsigned, because a signed char would change the seed for letters beyond ASCII.
    for (unsigned char byte : text)
        seed = (seed ^ byte) * 16777619u;
    return mix(seed);
}

namespace {

uint32_t idAt(const glm::ivec3& place) {
    return mix(static_cast<uint32_t>(place.x) * 73856093u ^ static_cast<uint32_t>(place.y) * 19349663u ^
               static_cast<uint32_t>(place.z) * 83492791u);
}

float heightAt(const glm::ivec3& place) {
    return (idAt(place) >> 8) * 0x1p-23f - 1;
}

}  // namespace

float noise(const Vec3& point) {
    const Vec3 floor = glm::floor(point);
    const glm::ivec3 at(floor);
    // The curve is level at both ends, so no creases show along the grid.
    const Vec3 f = point - floor, t = f * f * (3.0f - 2.0f * f);
    auto row = [&](int y, int z) {
        return glm::mix(heightAt(at + glm::ivec3(0, y, z)), heightAt(at + glm::ivec3(1, y, z)), t.x);
    };
    return glm::mix(glm::mix(row(0, 0), row(1, 0), t.y), glm::mix(row(0, 1), row(1, 1), t.y), t.z);
}

// The weights add up to 1.75, so the result can reach 1.25 either way.
float clouds(const Vec3& point) {
    return (noise(point) + noise(point * 2.1f + 17.0f) * 0.5f + noise(point * 4.3f + 31.0f) * 0.25f) / 1.4f;
}

Cell cellAt(const Vec3& point) {
    const glm::ivec3 at(glm::floor(point));
    float nearest = 1e9f, second = 1e9f;
    uint32_t id = 0;
    for (int z = -1; z <= 1; z++)
        for (int y = -1; y <= 1; y++)
            for (int x = -1; x <= 1; x++) {
                const glm::ivec3 place = at + glm::ivec3(x, y, z);
                Random random(idAt(place));
                // Each middle stays 0.12 or more inside its own cube.
                const Vec3 middle = Vec3(place) + 0.5f + random.around3() * 0.38f;
                const float distance = glm::distance(point, middle);
                if (distance < nearest) {
                    second = nearest;
                    nearest = distance;
                    id = idAt(place);
                } else if (distance < second) {
                    second = distance;
                }
            }
    // Where both middles are equally far, this is 0; with 0.3 and 0.5 it is 0.1.
    return {nearest, (second - nearest) * 0.5f, id};
}

}  // namespace wrenholt::models
