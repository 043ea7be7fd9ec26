#include "display/input/world_3d_controller.h"

#include "display/world/world_3d_test.h"
#include "support/near.h"

namespace wrenholt {
namespace {

struct ControllerTest : World3DTest {
    using Enabled = World3DController::Enabled;

    ControllerTest() {
        GameEventManager& events = GameEventManager::instance();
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
        controller.setEnabledWorld(Enabled::yes, "test");
    }

    void step() {
        frames.run(1.0 / 60);
        input.startFrame();
    }
    void pointTo(const Vec3& place) { input.feedPointer(Vec2(tessel::Camera::main()->worldToScreen(place))); }
    void press(bool down) {
        input.feedButton(down);
        step();
    }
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
    step();
    EXPECT_EQ(heard(), "click:rock ");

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
        input.feedPointer(start + Vec2(6 * i, 0));
        step();
    }
    // What was grabbed is still under the pointer.
    EXPECT_TRUE(tessel::near(estate3D->camera.screenToCameraView(input.pointer()), place, 0.01f));
    press(false);
    EXPECT_THAT(heard(), testing::EndsWith("drag up "));
    EXPECT_TRUE(controller.isVelocityDragActive());
    const Vec3 released = estate3D->camera.getPosition();
    for (int i = 0; i < 60; i++)
        step();
    EXPECT_GT(glm::distance(estate3D->camera.getPosition(), released), 0.3f);
    EXPECT_FALSE(controller.isDragStarted());
    EXPECT_THAT(heard(), testing::Not(testing::HasSubstr("click")));
}

TEST_F(ControllerTest, worksWhileNobodyWantsItOff) {
    put(rock, 320, 290);
    pointTo({320.5f, 0, 290.5f});
    step();
    step();
    controller.setEnabledWorld(Enabled::no, "one");
    controller.setEnabledWorld(Enabled::no, "other");
    controller.setEnabledWorld(Enabled::yes, "one");
    EXPECT_EQ(heard(), "over:rock out:rock ");
    press(true);
    press(false);
    step();
    EXPECT_EQ(heard(), "");
    controller.setEnabledWorld(Enabled::yes, "other");
    controller.setEnabledWorld(Enabled::yes, "once too often");
    controller.setEnabledWorld(Enabled::no, "one");
    EXPECT_FALSE(controller.enabledWorld());
    controller.setEnabledWorld(Enabled::yes, "one");

    ObjectBase& other = put(rock, 322, 290);
    controller.addAcceptableObjects({other});
    step();
    press(true);
    press(false);
    step();
    EXPECT_EQ(heard(), "up ");
}

TEST_F(ControllerTest, findsSmallThingsBehindGreatOnes) {
    load(url);
    ObjectBase& hidden = put(rock, 320, 290);
    ObjectBase& great = put(barn, 322, 286);
    great.model = ObjectBaseModel::CreateNewOrGetFromPool(url, great);
    great.view->addChild(great.model->view());
    great.model->show();
    // Its body stands right before the eye.
    const Vec3 place(320.5f, 0, 290.5f);
    great.view->setPosition(glm::mix(place, estate3D->camera.getPosition(), 0.3f) + Vec3(0.3f, -0.3f, -0.3f));
    pointTo(place);
    EXPECT_EQ(controller.picking.getObjectUnderMousePointer(estate3D->map), &hidden);
    EXPECT_EQ(controller.picking.picked().obstacle.get(), &great);
    input.setTouchSupported(true);
    EXPECT_EQ(controller.picking.getObjectUnderMousePointer(estate3D->map), &great);
}

}  // namespace
}  // namespace wrenholt
