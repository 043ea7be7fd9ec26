/*
 * Checks positions, turns and scales of a child below a parent, and the conversions between local
 * and world. Writes to the parent are followed at once by reads from the child, so nothing
 * computed earlier may be handed out again. Mirrored and zero scales run through the tests, since
 * they are where undoing a matrix goes wrong.
 */
#include "tessel/scene/transform.h"

#include <gtest/gtest.h>

#include "support/near.h"
#include "tessel/scene/scene.h"

namespace tessel {
namespace {

class TransformTest : public testing::Test {
protected:
    Scene scene_;
    Object& parent_ = Object::make("parent");
    Object& child_ = Object::make("child");
    Transform& above_ = parent_.transform();
    Transform& place_ = child_.transform();

    void SetUp() override { parent_.addChild(child_); }
};

TEST_F(TransformTest, readsAnglesAsTheyWereWrittenLessWholeTurns) {
    place_.setRotation({30, 315, -360});
    // Angles up to a whole turn come back as written, even -360; beyond that whole turns are
    // dropped and the sign stays, so -365 becomes -5.
    EXPECT_EQ(place_.rotation(), Vec3(30, 315, -360));
    place_.setRotation({30, 725, -365});
    EXPECT_EQ(place_.rotation(), Vec3(30, 5, -5));

    above_.setPosition({4, 5, 6});
    place_.setWorldRotation({100, 315, 20});
    // The angles must be kept as numbers: worked out from the turn itself, 100 about x could as
    // well come back as 80 with the other two changed.
    EXPECT_EQ(place_.rotation(), Vec3(100, 315, 20));
}

TEST_F(TransformTest, turnsLeftHandedAndFollowsEveryWriteAtOnce) {
    place_.setPosition({0, 0, 1});
    EXPECT_TRUE(near(place_.worldPosition(), {0, 0, 1}));
    above_.setRotation({0, 90, 0});
    EXPECT_TRUE(near(place_.worldPosition(), {1, 0, 0}));
    above_.setRotation({30, 0, 0});  // looks down
    EXPECT_TRUE(near(place_.worldPosition(), {0, -0.5f, 0.8660254f}));
    above_.setScale({2, 2, -2});
    // The parent's scale comes before its turn: (0, 0, 1) becomes (0, 0, -2), and 30 degrees about
    // x make that (0, 1, -1.73).
    EXPECT_TRUE(near(place_.worldPosition(), {0, 1, -1.7320508f}));
    place_.lookAt(place_.worldPosition() + Vec3(3, 0, 3));
    EXPECT_TRUE(near(transformDirection(place_.turn(), {0, 0, 1}), {0.7071068f, 0, 0.7071068f}));
}

TEST_F(TransformTest, goesToTheWorldAndBackAlsoThroughWipedOutAxes) {
    above_.setPosition({10, 0, 0});
    above_.setScale({-2, 1, 0});
    place_.setRotation({0, 0, 90});
    place_.setPosition({1, 2, 3});
    const Vec3 world = place_.toWorld({1, 0, 0});
    // Turning gives (0, 1, 0), the position (1, 3, 3), the scale (-2, 3, 0) and the parent's
    // position (8, 3, 0).
    EXPECT_TRUE(near(world, {8, 3, 0}));
    // The wiped out z reads as 0 below the parent, and taking away the child's own 3 leaves -3.
    EXPECT_TRUE(near(place_.toLocal(world), {1, 0, -3}));
    place_.setWorldPosition({4, 4, 4});
    EXPECT_TRUE(near(place_.position(), {3, 4, 0}));
}

TEST_F(TransformTest, keepsThePlaceInTheWorldWhenDetached) {
    struct Case {
        Vec3 turnAbove, scaleAbove, turn, scale;
    };
    // In none of these cases is the child skewed, so a position, a turn and a scale can still
    // express its place without the parent.
    const Case cases[] = {
        {{0, 0, 0}, {2, 2, 2}, {0, 270, 0}, {1, 1, 1}},   {{20, 30, 40}, {3, 3, 3}, {0, 50, 60}, {1, 2, 3}},
        {{0, 90, 0}, {-1, 1, 1}, {0, 45, 0}, {1, 1, 1}},  {{0, 0, 30}, {-1, 1, 0}, {0, 0, 50}, {2, 1, 1}},
        {{0, 0, 0}, {0, 0, 0}, {0, 0, 50}, {1, 1, 1}},    {{90, 0, 0}, {1, 1, 1}, {0, 90, 0}, {1, 1, 1}},
        {{0, 0, 0}, {1, -1, 1}, {0, 0, 0}, {-1, -1, -1}},
    };
    for (const Case& each : cases) {
        parent_.addChild(child_);
        above_.setPosition({1, 2, 3});
        above_.setRotation(each.turnAbove);
        above_.setScale(each.scaleAbove);
        place_.setPosition({4, 5, 6});
        place_.setRotation(each.turn);
        place_.setScale(each.scale);
        const Mat4 before = place_.matrix();
        child_.detach();
        EXPECT_EQ(child_.parent(), nullptr);
        // Columns 0 to 2 are the axes with their scale, column 3 is the position.
        for (int column = 0; column < 4; column++)
            EXPECT_TRUE(near(Vec3(place_.matrix()[column]), Vec3(before[column]))) << "column " << column;
        // Below an unturned parent the angles must survive exactly as written, such as 270 rather
        // than -90, even where a zero scale leaves no axes to read them from.
        if (each.turnAbove == Vec3(0)) {
            EXPECT_EQ(place_.rotation(), each.turn);
        }
    }
}

TEST_F(TransformTest, hasANewVersionAfterEveryChangeAbove) {
    // Has the matrix computed first, so that the parent's move has something to outdate.
    place_.matrix();
    const uint64_t before = place_.version();
    above_.setPosition({1, 0, 0});
    EXPECT_NE(place_.version(), before);
    // Even a copy has a version of its own, so equal numbers cannot stand for two different
    // transforms here.
    EXPECT_NE(child_.copy().transform().version(), place_.version());
}

}  // namespace
}  // namespace tessel
