/*
 * Checks how a camera converts between world points, pixels with a depth, rays and clip space, on
 * a screen of 800 by 400 pixels. Most tests go one way and compare with numbers worked out by
 * hand, or go there and back. The last one is about which camera counts as the main one.
 */
#include "tessel/scene/camera.h"

#include <gtest/gtest.h>

#include "support/near.h"
#include "support/offscreen_screen.h"
#include "tessel/scene/scene.h"

namespace tessel {
namespace {

class CameraTest : public testing::Test {
protected:
    OffscreenScreen screen_{800, 400};
    Scene scene_;
    Object& eye_ = Object::make("camera");
    Camera& camera_ = eye_.add<Camera>();
};

TEST_F(CameraTest, showsNearAndFarAlikeWithoutPerspective) {
    camera_.setProjection(Camera::Projection::orthographic);
    camera_.setOrthographicSize(10);
    for (const float depth : {1.0f, 400.0f}) {
        // Size 10 is half the height of the view, so 200 pixels show 10 units, or 20 pixels a
        // unit: (5, 10) lands at 400 + 100 and 200 + 200.
        EXPECT_TRUE(near(camera_.worldToScreen({5, 10, depth}), {500, 400, depth}));
        EXPECT_TRUE(near(camera_.rayThrough({500, 400}).at(depth), {5, 10, depth}));
        const Vec4 drawn = camera_.view().toScreen * Vec4(5, 10, depth, 1);
        EXPECT_TRUE(near(Vec3(drawn.x, drawn.y, drawn.w), {0.25f, 1, 1}));
        EXPECT_LT(std::abs(drawn.z), 1);
    }
}

TEST_F(CameraTest, showsTheWorldLeftHanded) {
    camera_.setFieldOfView(90);
    eye_.transform().setPosition({0, 0, -10});
    EXPECT_TRUE(near(camera_.worldToScreen({0, 0, 0}), {400, 200, 10}));
    EXPECT_TRUE(near(camera_.worldToScreen({5, 10, 0}), {500, 400, 10}));
    eye_.transform().setRotation({0, 90, 0});  // now +z is to the left
    // The point lies 10 ahead and 10 to the left. At 90 degrees the half height of 200 pixels
    // covers 10 units there, hence 400 - 200.
    EXPECT_TRUE(near(camera_.worldToScreen({10, 0, 0}), {200, 200, 10}));
    screen_.resize(400, 400);
    EXPECT_TRUE(near(camera_.worldToScreen({10, 0, 0}), {0, 200, 10}));
}

TEST_F(CameraTest, goesToTheScreenAndBackAlsoFarOutside) {
    eye_.transform().setPosition({75, 40, 42});
    eye_.transform().setRotation({30, 315, 0});
    for (const Vec3& pixel :
         {Vec3(400, 200, 10), Vec3(0, 0, 1), Vec3(-4000, -2000, 50), Vec3(9000, 10, -3)}) {
        const Vec3 world = camera_.screenToWorld(pixel);
        EXPECT_TRUE(near(camera_.worldToScreen(world), pixel, 0.1f));
        const Ray ray = camera_.rayThrough(Vec2(pixel));
        EXPECT_TRUE(near(ray.at(glm::dot(world - ray.origin, ray.direction)), world, 1e-3f));
    }
    // At depth 0 every pixel falls together with the eye, so the way back cannot recover it, but
    // it must not yield infinity or NaN.
    const Vec3 aside = camera_.worldToScreen(camera_.screenToWorld({0, 0, 0}));
    EXPECT_TRUE(std::isfinite(aside.x) && std::isfinite(aside.y));
}

TEST_F(CameraTest, drawsWhereItPointsTo) {
    eye_.transform().setPosition({75, 40, 42});
    eye_.transform().setRotation({30, 315, 0});
    // A scale of zero would wipe out the depth axis if the view took it over from the object.
    eye_.transform().setScale({1, 1, 0});
    const View view = camera_.view();
    for (float depth : {camera_.nearDistance(), 20.0f, camera_.farDistance()}) {
        // Pixel (600, 100) is 600 / 400 - 1 = 0.5 across and 100 / 200 - 1 = -0.5 up.
        const Vec4 clip = view.toScreen * Vec4(camera_.screenToWorld({600, 100, depth}), 1);
        EXPECT_TRUE(near(Vec3(clip) / clip.w, {0.5f, -0.5f, clip.z / clip.w}, 1e-3f));
        EXPECT_NEAR(clip.w, depth, 1e-3f);
    }
    const Vec4 nearest = view.toScreen * Vec4(camera_.screenToWorld({400, 200, camera_.nearDistance()}), 1);
    const Vec4 farthest = view.toScreen * Vec4(camera_.screenToWorld({400, 200, camera_.farDistance()}), 1);
    EXPECT_NEAR(nearest.z / nearest.w, -1, 1e-3f);
    EXPECT_NEAR(farthest.z / farthest.w, 1, 1e-3f);
}

TEST_F(CameraTest, isTheMainOneWhileItIsThere) {
    Camera& copy = *eye_.copy().get<Camera>();
    EXPECT_EQ(Camera::main(), &camera_);
    copy.object().destroy();
    EXPECT_EQ(Camera::main(), &camera_);
    eye_.destroy();
    EXPECT_EQ(Camera::main(), nullptr);
}

}  // namespace
}  // namespace tessel
