/*
 * Checks how pointer, wheel and touch input becomes events on map objects and movements of the
 * camera. Input is fed first, and step() then lets one frame work on it. The listeners add what
 * they hear to told, with the name of the object if there is one, and heard() hands this over and
 * empties it. So the order of events is compared as one text, such as "down:rock up ".
 */
#include "display/input/world_3d_controller.h"

#include "display/world/world_3d_test.h"
#include "support/near.h"
#include "support/touch_screen.h"

namespace wrenholt {
namespace {

struct ControllerTest : World3DTest {
    using Enabled = World3DController::Enabled;

    ControllerTest() {
        GameEventManager& events = GameEventManager::instance();
        // Serves the events that carry an object. The pointer may be null, as over bare ground,
        // and then the name of the event stands alone.
        const auto listen = [&](auto& event, const char* name) {
            event.add(this, [this, name](ObjectBase* object) {
                told += std::string(name) + (object ? ":" + object->itemName() : "") + " ";
            });
        };
        listen(events.onGameFieldObjectMouseOver, "over");
        listen(events.onGameFieldObjectMouseOut, "out");
        listen(events.onGameFieldObjectMouseDown, "down");
        listen(events.onGameFieldObjectMouseClick, "click");
        events.onGameFieldMouseUp.add(this, [this] { told += "up "; });
        events.onGameFieldDragStarted.add(this, [this] { told += "drag "; });
        // The other input tests rely on the world being switched on here, under a name of its own.
        controller.setEnabledWorld(Enabled::yes, "test");
    }

    void step() {
        frames.run(1.0 / 60);
        // Has to follow the frame: what was fed before the step must still be new while the frame
        // runs.
        input.startFrame();
    }
    void pointTo(const Vec3& place) { input.feedPointer(Vec2(tessel::Camera::main()->worldToScreen(place))); }
    void press(bool down) {
        input.feedButton(down);
        step();
    }
    // Empties the record, so each check sees just what happened since the one before.
    std::string heard() { return std::exchange(told, ""); }

    const ItemMeta rock{tessel::Json::parse(R"({"itemName": "rock", "selectable": true})")};
    const ItemMeta barn{tessel::Json::parse(R"({"itemName": "barn", "width": 5, "height": 5})")};
    World3DController& controller = estate3D->controller;
    std::string told;
};

TEST_F(ControllerTest, tellsWhatIsTapped) {
    put(rock, 320, 290);
    pointTo({320.5f, 0, 290.5f});
    step();
    step();
    EXPECT_EQ(heard(), "over:rock ");
    press(true);
    press(false);
    EXPECT_EQ(heard(), "down:rock up ");
    // The click is told a frame after the release, so it needs this further step.
    step();
    EXPECT_EQ(heard(), "click:rock ");

    // Bare ground beside the rock: leaving names the rock, while down and click name nothing.
    pointTo({318.5f, 0, 290.5f});
    step();
    step();
    press(true);
    press(false);
    step();
    EXPECT_EQ(heard(), "out:rock down up click ");
}

TEST_F(ControllerTest, dragsTheMapWhichGlidesOn) {
    const Vec3 place(318, 0, 290);
    pointTo(place);
    step();
    press(true);
    heard();
    const Vec2 start = input.pointer();
    for (int i = 1; i <= 5; i++) {
        // Counted from the start and not from the last position, so the pointer has gone 30 pixels
        // in the end.
        input.feedPointer(start + Vec2(6 * i, 0));
        step();
    }
    // What was grabbed is still under the pointer.
    EXPECT_TRUE(tessel::near(estate3D->camera.screenToCameraView(input.pointer()), place, 0.01f));
    press(false);
    // Just the end is compared, as objects may be entered or left on the way.
    EXPECT_THAT(heard(), testing::EndsWith("drag up "));
    EXPECT_TRUE(controller.isVelocityDragActive());
    const Vec3 released = estate3D->camera.getPosition();
    // One second without input, in which the map must glide on by more than 0.3. No click may
    // follow, though the button was pressed and released.
    for (int i = 0; i < 60; i++)
        step();
    EXPECT_GT(glm::distance(estate3D->camera.getPosition(), released), 0.3f);
    EXPECT_FALSE(controller.isDragStarted());
    EXPECT_THAT(heard(), testing::Not(testing::HasSubstr("click")));
}

TEST_F(ControllerTest, stopsTheMapAtTheBorderAndLetsItComeBackAtOnce) {
    Tessel3DCameraManager& camera = estate3D->camera;
    // A square with sides of 80 around the point at which the drag begins.
    camera.updateCameraBounds({{280, 250}, {280, 330}, {360, 330}, {360, 250}});
    const auto pull = [&](float pixels) {
        input.feedPointer(input.pointer() + Vec2(pixels, 0));
        step();
        return camera.getPosition();
    };
    pointTo({320, 0, 290});
    press(true);
    // Pulls on long after the border is reached. The way pulled in vain must not be owed: a single
    // pull back moves the camera at once by more than 1.
    for (int i = 0; i < 300; i++)
        pull(screen.size().x / 10);
    const Vec3 atBorder = camera.getPosition();
    EXPECT_TRUE(tessel::near(pull(screen.size().x / 10), atBorder, 0.01f));
    EXPECT_LT(glm::distance(camera.getCurrentWorldCenterPosition(), Vec3(320, 0, 290)), 80);
    EXPECT_GT(glm::distance(pull(-screen.size().x / 10), atBorder), 1);
}

TEST_F(ControllerTest, zoomsByTheWheelAndIgnoresTapsMeanwhile) {
    Tessel3DCameraManager& camera = estate3D->camera;
    const Vec3 flower(322, 0, 291);
    pointTo(flower);
    GameEventManager::instance().onMouseWheel.raise(1);
    // Pressed while the zoom is still running, so neither down nor click is told, just the
    // release.
    press(true);
    press(false);
    frames.run(0.1, 20);
    EXPECT_EQ(heard(), "up ");
    EXPECT_FLOAT_EQ(camera.getPosition().y, 13.4f);
    EXPECT_TRUE(tessel::near(camera.screenToCameraView(input.pointer()), flower, 0.01f));

    const Vec3 middle = camera.getCurrentWorldCenterPosition();
    // Zooming out ends at a height of 29. It keeps the middle of the screen in place, whereas
    // zooming in kept the point under the pointer.
    for (int i = 0; i < 5; i++) {
        GameEventManager::instance().onMouseWheel.raise(-1);
        frames.run(0.1, 20);
    }
    EXPECT_FLOAT_EQ(camera.getPosition().y, 29);
    EXPECT_TRUE(tessel::near(camera.getCurrentWorldCenterPosition(), middle, 0.01f));
}

TEST_F(ControllerTest, zoomsBetweenTwoFingersWithoutATap) {
    using tessel::TouchPhase;
    setTouchScreen(true);
    Tessel3DCameraManager& camera = estate3D->camera;
    const Vec2 between = screen.size() * 0.4f;
    const Vec3 flower = camera.screenToCameraView(between);
    // Puts two fingers at the same distance left and right of one point; share is that distance in
    // screen widths, so 0.1 means they are 0.2 apart. Returns the height of the camera after the
    // step.
    const auto spread = [&](TouchPhase phase, float share) {
        const Vec2 apart(screen.size().x * share, 0);
        input.feedTouch(0, phase, between - apart);
        input.feedTouch(1, phase, between + apart);
        step();
        return camera.getPosition().y;
    };
    const float start = spread(TouchPhase::began, 0.1f);
    // The fingers are now three times as far apart, which brings the camera nearer, while the
    // point between them stays where it was.
    const float near = spread(TouchPhase::moved, 0.3f);
    EXPECT_LT(near, start);
    EXPECT_TRUE(tessel::near(camera.screenToCameraView(between), flower, 0.01f));
    EXPECT_GT(spread(TouchPhase::moved, 0.2f), near);
    spread(TouchPhase::ended, 0.2f);
    step();
    step();
    EXPECT_FALSE(camera.isMultitouchActive);
    // Two fingers were lifted, but the release is told once, and no click follows.
    EXPECT_EQ(heard(), "up ");
}

TEST_F(ControllerTest, zoomsToAnObjectWhenTheGameAsks) {
    const ObjectBase& stone = put(rock, 323, 290);
    controller.zoomInMaxToObject(stone, CameraDragStrategy::IgnoreDrag);
    frames.run(0.1, 6);
    EXPECT_FLOAT_EQ(estate3D->camera.getPosition().y, 8.2f);
    EXPECT_TRUE(tessel::near(estate3D->camera.getCurrentWorldCenterPosition(), stone.center3d(), 0.01f));
}

TEST_F(ControllerTest, worksWhileNobodyWantsItOff) {
    put(rock, 320, 290);
    pointTo({320.5f, 0, 290.5f});
    step();
    step();
    controller.setEnabledWorld(Enabled::no, "one");
    controller.setEnabledWorld(Enabled::no, "other");
    // Each name holds the world off for itself, so it stays off while "other" still does. The
    // object under the pointer was told "out" when the first lock came.
    controller.setEnabledWorld(Enabled::yes, "one");
    EXPECT_EQ(heard(), "over:rock out:rock ");
    press(true);
    press(false);
    step();
    EXPECT_EQ(heard(), "");
    controller.setEnabledWorld(Enabled::yes, "other");
    // Releasing a name that holds nothing must not count in advance, or the lock that follows
    // would have no effect.
    controller.setEnabledWorld(Enabled::yes, "once too often");
    controller.setEnabledWorld(Enabled::no, "one");
    EXPECT_FALSE(controller.enabledWorld());
    controller.setEnabledWorld(Enabled::yes, "one");

    ObjectBase& other = put(rock, 322, 290);
    // From now on just the listed object is accepted. The pointer is still over the first rock, so
    // neither down nor click is told.
    controller.addAcceptableObjects({other});
    step();
    press(true);
    press(false);
    step();
    EXPECT_EQ(heard(), "up ");
}

TEST_F(ControllerTest, aToolThatEndsLeavesWhatOthersHaveLockedMeanwhile) {
    ObjectBase &swept = put(rock, 320, 290), &taught = put(rock, 322, 290);
    // Locks set by a tool are kept apart from the general ones. Lifting the former leaves dragging
    // off and taught as the one accepted object, so swept is not found until the general locks are
    // lifted too.
    controller.setDragEnabledByTool(Enabled::no);
    controller.acceptOnlyForTool(swept);
    controller.setDragEnabled(Enabled::no);
    controller.addAcceptableObjects({taught});
    controller.setDragEnabledByTool(Enabled::yes);
    controller.resetAcceptedForTool();
    pointTo({320.5f, 0, 290.5f});
    step();
    step();
    EXPECT_FALSE(controller.isDragEnabled());
    EXPECT_EQ(controller.objectUnderCursor(), nullptr);

    controller.setDragEnabled(Enabled::yes);
    controller.resetAcceptableObjects();
    step();
    EXPECT_TRUE(controller.isDragEnabled());
    EXPECT_EQ(controller.objectUnderCursor(), &swept);
}

TEST_F(ControllerTest, findsSmallThingsBehindGreatOnes) {
    load(url);
    ObjectBase& hidden = put(rock, 320, 290);
    ObjectBase& great = put(barn, 322, 286);
    // The barn needs a shown model with a body, as that is what stands in the way of the pointer.
    great.model = ObjectBaseModel::CreateNewOrGetFromPool(url, great);
    great.view->addChild(great.model->view());
    great.model->show();
    // Its body stands right before the eye.
    const Vec3 place(320.5f, 0, 290.5f);
    // Three tenths of the way from the rock to the camera, moved a little aside, so the body
    // covers the rock.
    great.view->setPosition(glm::mix(place, estate3D->camera.getPosition(), 0.3f) + Vec3(0.3f, -0.3f, -0.3f));
    pointTo(place);
    // With a mouse the covered rock is found and the barn is named as its obstacle; on a touch
    // screen the barn itself is found.
    EXPECT_EQ(controller.picking.getObjectUnderMousePointer(estate3D->map), &hidden);
    EXPECT_EQ(controller.picking.picked().obstacle.get(), &great);
    setTouchScreen(true);
    EXPECT_EQ(controller.picking.getObjectUnderMousePointer(estate3D->map), &great);
}

}  // namespace
}  // namespace wrenholt
