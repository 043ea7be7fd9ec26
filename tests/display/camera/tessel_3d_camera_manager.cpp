/*
 * Moves the camera over a world seen on an offscreen screen of 1600 by 900 and checks centring,
 * zooming, bounds, touch and following. A test starts a movement, lets frames.run carry it on, and
 * then reads the height as the zoom level, or turns pixels into world points and back to see what
 * stayed in place.
 */
#include "display/camera/tessel_3d_camera_manager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "display/objects/tessel_3d_jx_object.h"
#include "objects/model/object_base.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/tessel_local_platform_wrapper.h"
#include "support/frames.h"
#include "support/near.h"
#include "support/offscreen_screen.h"
#include "tessel/platform/input.h"
#include "tessel/scene/camera.h"
#include "tessel/scene/scene.h"

namespace wrenholt {
namespace {

using tessel::near;

struct CameraTest : testing::Test {
    using Camera = Tessel3DCameraManager;
    static constexpr Vec3 middle{100, 0, 100};

    struct Platform : TesselLocalPlatformWrapper {
        bool isTouchSupported() const override { return true; }
    };

    CameraTest() {
        // The optional lets the manager be built last, once the API manager is set and a main
        // camera exists. The destructor takes it down before the global pointer is cleared.
        api.platform = &platform;
        GameContext::apiManager = &api;
        tessel::Object::make("eye").add<tessel::Camera>();
        camera.emplace();
        camera->updateCameraZooms({}, Camera::INITIAL_ZOOM_INDEX, middle);
    }
    ~CameraTest() override {
        camera.reset();
        GameContext::apiManager = nullptr;
    }

    static Vec2 seenAt(const Vec3& point) { return Vec2(tessel::Camera::main()->worldToScreen(point)); }
    float height() const { return camera->getPosition().y; }

    Frames frames;
    tessel::OffscreenScreen screen{1600, 900};
    tessel::Input input;
    tessel::Scene scene;
    Platform platform;
    ApiManager api;
    std::optional<Camera> camera;
};

TEST_F(CameraTest, bringsThingsToTheMiddleOfTheScreen) {
    EXPECT_TRUE(near(camera->getCurrentWorldCenterPosition(), middle, 0.01f));
    int completed = 0;
    const Vec3 hill{103, 2, 99};
    // The hill lies 2 above the ground, so its height is passed along; the pixel alone would fit
    // other points on the same line of sight.
    EXPECT_TRUE(camera->centerCameraOnPos(seenAt(hill),
                                          {.onComplete = [&] { completed++; }, .helpZoomIndex = 1}, hill.y));
    // Refused while the first movement is under way. Its callback must never run, or completed
    // would end at 11 instead of 1.
    EXPECT_FALSE(camera->centerCameraOnPos({0, 0}, {.onComplete = [&] { completed += 10; }}));
    frames.run(0.1, 4);
    EXPECT_EQ(completed, 0);
    frames.run(0.1, 2);
    EXPECT_EQ(completed, 1);
    EXPECT_NEAR(height(), 8.2f, 0.001f);
    EXPECT_TRUE(near(Vec3(seenAt(hill), 0), {800, 450, 0}, 0.5f));
}

TEST_F(CameraTest, zoomsAroundAPoint) {
    const Vec2 pixel(300, 200);
    const Vec3 flower = camera->screenToCameraView(pixel);
    input.feedPointer(pixel);
    // The third step finds no nearer level, so the height stays at 8.2.
    for (const float expected : {13.4f, 8.2f, 8.2f}) {
        camera->zoomInToCursorPosition();
        frames.run(0.1, 3);
        // Checked halfway too, as the point under the pointer must stay there during the movement
        // and not just at its end.
        EXPECT_TRUE(near(camera->screenToCameraView(pixel), flower, 0.01f));
        frames.run(0.1, 4);
        EXPECT_NEAR(height(), expected, 0.001f);
    }
    EXPECT_TRUE(near(camera->screenToCameraView(pixel), flower, 0.01f));
    EXPECT_EQ(camera->zoomFactor(), 2);

    const Vec3 start = camera->getPosition();
    bool cancelled = false;
    camera->focusCameraOnMousePos({.onCancel = [&] { cancelled = true; }});
    frames.run(0.1, 2);
    // Calls onCancel at once, without waiting for a frame.
    camera->stopZooming();
    EXPECT_TRUE(cancelled);
    EXPECT_FALSE(camera->zooming());
    EXPECT_NEAR(height(), start.y, 0.001f);
}

TEST_F(CameraTest, staysWithinTheBounds) {
    camera->updateCameraBounds({{60, 60}, {60, 60}, {60, 140}, {140, 140}, {140, 60}});
    camera->translate({500, 0, 500});
    // The result is zero when there was nothing to correct. One call need not be enough, so ten
    // are made before zero is expected; the centre may then still lie up to 40 beyond the edge at
    // 140.
    EXPECT_NE(camera->clampCameraPosition(), Vec3(0));
    for (int i = 0; i < 9; i++)
        camera->clampCameraPosition();
    const Vec3 center = camera->getCurrentWorldCenterPosition();
    EXPECT_LT(std::max(center.x, center.z), 180);
    EXPECT_EQ(camera->clampCameraPosition(), Vec3(0));
}

TEST_F(CameraTest, letsTwoFingersGoFurtherAndComesBack) {
    input.setTouchSupported(true);
    // While this is set the height may sink below the nearest level of 8.2, down to 4.2. Once it
    // is cleared the camera returns to 8.2 by itself.
    camera->isMultitouchActive = true;
    for (int i = 0; i < 200; i++) {
        camera->touchZoom(-20, {800, 450});
        frames.run(0.01);
    }
    EXPECT_LT(height(), 8);
    EXPECT_GE(height(), 4.2f);
    camera->isMultitouchActive = false;
    frames.run(0.1, 7);
    EXPECT_NEAR(height(), 8.2f, 0.001f);
}

TEST_F(CameraTest, followsAnObject) {
    ObjectBase hen;
    hen.view = IJXObject::make<Tessel3DJXObject>("hen");
    hen.view->setPosition(middle);
    camera->snapCameraToObject(&hen);
    frames.run(0.1, 2);
    // Following an object does not count as zooming.
    EXPECT_FALSE(camera->zooming());
    hen.view->setPosition(middle + Vec3(5, 0, 0));
    frames.run(0.1, 8);
    EXPECT_TRUE(near(camera->getCurrentWorldCenterPosition(), hen.view->getPosition(), 0.05f));
}

}  // namespace
}  // namespace wrenholt
