/*
 * Runs the flat world in place of the 3D one and checks that the pointer finds objects where they
 * are shown, and that zooming and dragging move the camera as far as they should. Input is fed by
 * hand and takes effect as frames are stepped; the camera is then read back through its middle.
 */
#include "display/world/world_2d.h"

#include "display/world/world_3d_test.h"
#include "support/near.h"

namespace wrenholt {
namespace {

using tessel::near;

struct FlatWorldTest : World3DTest {
    FlatWorldTest() {
        // The 3D world goes before the flat one is made. The flat one is a member of this struct,
        // so it is gone before the base class clears the context.
        estate3D.reset();
        flat.emplace().map.init(GameLocations::instance().HOME);
        flat->camera.updateCameraZooms({}, 3, {10, 10, 0});
        flat->controller.setEnabledWorld(WorldController::Enabled::yes, "test");
    }

    void step(int count = 1) {
        for (int i = 0; i < count; i++) {
            frames.run(1.0 / 60);
            input.startFrame();
        }
    }
    Vec3 middle() const { return flat->camera.getCurrentWorldCenterPosition(); }

    const ItemMeta rock{tessel::Json::parse(R"({"itemName": "rock", "modelType": "type_2d"})")};
    std::optional<World2D> flat;
};

TEST_F(FlatWorldTest, showsObjectsWhereThePointerFindsThem) {
    const auto stone = std::make_shared<ObjectBase>(rock);
    stone->init(1);
    stone->setPosition(12, 7);
    flat->registerObject(stone);
    // An object of one tile is shown at the middle of it, half a unit from its corner both ways.
    EXPECT_TRUE(near(stone->view->getWorldPosition(), {12.5f, 7.5f, 0}));
    input.feedPointer(stone->view->getScreenCoords());
    step(2);
    EXPECT_EQ(flat->controller.objectUnderCursor(), stone.get());
}

TEST_F(FlatWorldTest, zoomsALittleTowardsThePointer) {
    EXPECT_FLOAT_EQ(flat->camera.zoomFactor(), 1.6f);
    input.feedPointer(screen.size() * Vec2(0.5f, 1));  // 7 above the middle
    flat->camera.zoomInToCursorPosition();
    step(40);
    EXPECT_FLOAT_EQ(tessel::Camera::main()->orthographicSize(), 6);
    // The middle goes up by 1.4, a fifth of the 7 units to the pointer.
    EXPECT_TRUE(near(middle(), {10, 11.4f, 0}, 0.01f));
}

TEST_F(FlatWorldTest, isDraggedAndGlidesUpToItsBorder) {
    flat->camera.updateCameraBounds({{-50, -3}, {-50, 50}, {50, 50}, {50, -3}});
    input.feedPointer({0, 0});
    input.feedButton(true);
    step();
    for (int i = 1; i <= 4; i++) {
        input.feedPointer(Vec2(0, 200 * i));
        step();
    }
    // The pointer goes up 800 pixels in four frames, which takes the camera 1.6 down, from 10 to
    // 8.4.
    EXPECT_TRUE(near(middle(), {10, 10 - 800 * 0.002f, 0}, 0.01f));
    input.feedButton(false);
    step(200);
    EXPECT_FALSE(flat->controller.isDragStarted());
    // After the release it glides on from 8.4 and comes to rest here, still above the border at
    // -3.
    EXPECT_NEAR(middle().y, 5.89f, 0.01f);
}

}  // namespace
}  // namespace wrenholt
