/*
 * Checks that a mesh refuses triangles pointing outside its data and that merging takes just the
 * chosen parts, with only the vertices they use.
 */
#include "tessel/gfx/mesh.h"

#include <gtest/gtest.h>

#include "tessel/base/errors.h"
#include "tessel/math/angles.h"

namespace tessel {
namespace {

TEST(Mesh, refusesTrianglesWithoutVertices) {
    // Index 2 needs a third vertex. In the next mesh the indices are valid, but a part of 3 that
    // starts at 1 would need a fourth index.
    EXPECT_THROW(Mesh({.vertices = {{}, {}}, .triangles = {0, 1, 2}}), ArgumentError);
    EXPECT_THROW(Mesh({.vertices = {{}}, .triangles = {0, 0, 0}, .parts = {{1, 3}}}), ArgumentError);
}

TEST(Mesh, mergesSinglePartsInTheirPlaces) {
    // Two triangles over vertices of their own, as two parts.
    const auto pair = std::make_shared<Mesh>(
        MeshData{.vertices = {{{0, 0, 0}}, {{1, 0, 0}}, {{0, 1, 0}}, {{5, 0, 0}}, {{6, 0, 0}}, {{5, 1, 0}}},
                 .triangles = {0, 1, 2, 3, 4, 5},
                 .parts = {{0, 3}, {3, 3}}});
    // Takes the second part twice, so its vertices 3, 4 and 5 are numbered anew as 0 to 2 and 3 to
    // 5. The first copy spans x from 5 to 6; the other, doubled and moved by 7 along z, x from 10
    // to 12 and y up to 2. Together that is the box below.
    const auto merged = merge("merged", {{pair, 1}, {pair, 1, placeMatrix({0, 0, 7}, Vec3(0), Vec3(2))}});
    EXPECT_EQ(merged->vertices().size(), 6u);
    EXPECT_EQ(merged->triangles(), (std::vector<uint32_t>{0, 1, 2, 3, 4, 5}));
    EXPECT_EQ(merged->parts().size(), 1u);
    EXPECT_EQ(merged->box(), (Box{{5, 0, 0}, {12, 2, 7}}));
}

}  // namespace
}  // namespace tessel
