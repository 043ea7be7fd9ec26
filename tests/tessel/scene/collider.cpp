/*
 * Casts rays at boxes and meshes and checks which colliders are hit, where, and in what order.
 * Objects are placed through their transforms and then looked at without any update in between, so
 * the colliders must pick up changes by themselves. The mesh tests aim at seams between triangles
 * and compare a big mesh with a plain search.
 */
#include "tessel/scene/collider.h"

#include <gtest/gtest.h>

#include "support/near.h"
#include "tessel/scene/scene.h"

namespace tessel {
namespace {

class ColliderTest : public testing::Test {
protected:
    // Declared before the scene, so that it exists first and is destroyed last.
    Colliders colliders_;
    Scene scene_;

    static Object& addBox(std::string name, const Vec3& position) {
        Object& object = Object::make(std::move(name));
        object.transform().setPosition(position);
        object.add<BoxCollider>(Box{Vec3(-0.5f), Vec3(0.5f)});
        return object;
    }
    // The names along a ray that looks in this direction, farthest first.
    std::string seen(const Vec3& origin, const Vec3& direction) {
        std::string names;
        // Keeps the order of the cast, so the resulting string checks the sorting as well.
        for (const RayHit& hit : colliders_.cast({origin, direction}))
            names += hit.collider->object().name() + " ";
        return names;
    }
};

TEST_F(ColliderTest, reportsAllHitsFarthestFirst) {
    addBox("near", {0, 0, 2});
    addBox("far", {0, 0, 9});
    addBox("aside", {3, 0, 5});
    addBox("behind", {0, 0, -5});
    // Raised by 0.4, but the box reaches 0.5 down, so the ray still meets it.
    addBox("middle", {0, 0.4f, 5});
    EXPECT_EQ(seen({0, 0, 0}, {0, 0, 1}), "far middle near ");
    const RayHit hit = colliders_.cast({{0, 0, 0}, {0, 0, 2}}).front();
    EXPECT_TRUE(near(hit.point, {0, 0, 8.5f}));
    // The distance counts in lengths of the direction, which need not be 1: the front of "far" is
    // at 9 - 0.5 = 8.5, and 8.5 / 2 = 4.25.
    EXPECT_FLOAT_EQ(hit.distance, 4.25f);
}

TEST_F(ColliderTest, followsEveryChangeAtOnce) {
    Object& street = Object::make("street");
    Object& house = addBox("house", {0, 0, 5});
    street.addChild(house);
    const Vec3 eye(0), ahead(0, 0, 1);
    EXPECT_EQ(seen(eye, ahead), "house ");
    street.transform().setPosition({10, 0, 0});
    EXPECT_EQ(seen(eye, ahead), "");
    street.transform().setScale({-2, 2, 2});  // mirrored
    // The mirrored street puts the house back in front of the eye: 10 - 2 * 5 = 0 in x, and 2 * 5
    // = 10 in z.
    house.transform().setPosition({5, 0, 5});
    EXPECT_EQ(seen(eye, ahead), "house ");
    house.transform().setScale({1, 0, 1});
    // A box flattened to no height is not hit, even by a ray that runs within its plane.
    EXPECT_EQ(seen(eye, ahead), "");
    house.transform().setScale(Vec3(1));

    Object& copy = house.copy();
    copy.setName("copy");
    EXPECT_EQ(seen(eye, ahead), "house ");
    // The copy keeps the local position (5, 0, 5) but not the street above it, so it stands at x =
    // 5.
    EXPECT_EQ(seen({5, 0, 0}, ahead), "copy ");
    street.setActive(false);
    EXPECT_EQ(seen(eye, ahead), "");
    // An inactive collider is left out of casts but still knows its box.
    EXPECT_TRUE(near(house.get<Collider>()->worldBox().center(), {0, 0, 10}));
    street.setActive(true);
    const RayHit kept = colliders_.cast({eye, ahead}).front();
    street.destroy();
    EXPECT_EQ(seen(eye, ahead), "");
    // A hit that was kept does not hold on to its collider; the reference turns empty once the
    // object is destroyed.
    EXPECT_FALSE(kept.collider);
}

TEST_F(ColliderTest, leavesNoGapInAScaledPlane) {
    Object& ground = Object::make("ground");
    ground.transform().setPosition({0, -0.01f, 0});
    ground.transform().setScale({1500, 1, 1500});
    ground.add<MeshCollider>(planeMesh(1, 1));
    const Vec3 eye(75, 40, 42);
    for (int i = -700; i <= 700; i += 7)
        for (float side : {-1.0f, 1.0f}) {  // both diagonals: one of them is a seam
            const Vec3 target(float(i), -0.01f, side * float(i));
            const auto hits = colliders_.cast({eye, glm::normalize(target - eye)});
            // No hit would mean a gap along the seam, two would mean that both triangles reported
            // the same point.
            ASSERT_EQ(hits.size(), 1) << i;
            ASSERT_TRUE(near(hits[0].point, target, 1e-3f));
        }
    EXPECT_EQ(seen({10, -5, 0}, {0, 1, 0}), "ground ");  // from below
    // The plane ends at 1500 / 2 = 750.
    EXPECT_EQ(seen({751, 5, 0}, {0, -1, 0}), "");
}

TEST_F(ColliderTest, findsTheNearestOfManyTriangles) {
    // A hilly ground of 20 000 triangles, compared with a look at each of them.
    MeshData hills;
    constexpr int size = 100;
    for (int x = 0; x <= size; x++)
        for (int z = 0; z <= size; z++)
            hills.vertices.push_back({Vec3(x, 5 * std::sin(x * 0.3f) * std::cos(z * 0.2f), z)});
    for (uint32_t x = 0; x < size; x++)
        for (uint32_t z = 0; z < size; z++) {
            // Points are numbered along z first, 101 to a row: x = 1, z = 2 is 103, and its
            // neighbour in x is 204.
            const uint32_t i = x * (size + 1) + z, right = i + size + 1;
            for (uint32_t corner : {i, right, i + 1, i + 1, right, right + 1})
                hills.triangles.push_back(corner);
        }
    auto mesh = std::make_shared<Mesh>(std::move(hills));
    Object::make("hills").add<MeshCollider>(mesh);

    for (int i = 0; i < 50; i++) {
        // Starts above the hills, which are at most 5 high. Level rays pass over them, so misses
        // are compared too, as -1.
        const Ray ray = {{-10, 8, float(i * 2)},
                         glm::normalize(Vec3(1, -0.02f * float(i % 10), 0.01f * float(i)))};
        std::optional<float> nearest;
        for (size_t t = 0; t < mesh->triangles().size(); t += 3) {
            auto corner = [&](size_t place) {
                return mesh->vertices()[mesh->triangles()[t + place]].position;
            };
            const auto distance = hit(ray, corner(0), corner(1), corner(2));
            if (distance && (!nearest || *distance < *nearest)) nearest = distance;
        }
        const auto hits = colliders_.cast(ray);
        EXPECT_FLOAT_EQ(hits.empty() ? -1 : hits[0].distance, nearest.value_or(-1));
    }
}

}  // namespace
}  // namespace tessel
