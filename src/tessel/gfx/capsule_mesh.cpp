/*
 * Builds the capsule's vertices ring by ring from the bottom up and joins each ring to the one
 * below.
 */
#include "tessel/gfx/capsule_mesh.h"

namespace tessel {

// The rings of a ball, whose halves are pulled apart.
std::shared_ptr<Mesh> capsuleMesh() {
    // Each ring repeats its first corner at the end, so that the texture can run from 0 to 1
    // without jumping back.
    constexpr uint32_t sides = 16, ringsOfHalf = 5, row = sides + 1;
    MeshData capsule{.name = "capsule"};
    for (uint32_t ring = 0; ring < 2 * ringsOfHalf; ring++) {
        const bool isUpper = ring >= ringsOfHalf;
        // Rings 4 and 5 both get a rise of 0: the widest ring comes twice, at y = -0.5 and 0.5,
        // with the straight wall between.
        const float rise = glm::radians(90.0f) * (static_cast<float>(ring - isUpper) / (ringsOfHalf - 1) - 1);
        const float y = (std::sin(rise) + (isUpper ? 1.0f : -1.0f)) / 2, radius = std::cos(rise) / 2;
        for (uint32_t side = 0; side <= sides; side++) {
            const float share = static_cast<float>(side) / sides, turn = glm::radians(360.0f) * share;
            capsule.vertices.push_back(
                {{radius * std::cos(turn), y, radius * std::sin(turn)}, {share, (y + 1) / 2}});
            if (ring == 0 || side == 0) continue;
            const uint32_t last = ring * row + side;
            // Steps back from the newest vertex: 1 is its neighbor, row the one below.
            for (const uint32_t back : {row + 1, 1u, row, row, 1u, 0u})
                capsule.triangles.push_back(last - back);
        }
    }
    return std::make_shared<Mesh>(std::move(capsule));
}

}  // namespace tessel
