/*
 * Checks where an arrow stands beside an element, that it stays there while it swings, and that it
 * goes when its target does. The button is 200 x 60 around (300, 100), and the expected places are
 * worked out from its edges.
 */
#include "ui/controls/point_arrow.h"

#include "display/objects/tessel_ui_jx_object.h"
#include "support/interface_test.h"
#include "support/near.h"

namespace wrenholt {
namespace {

struct PointArrowTest : InterfaceTest {
    PointArrowTest() {
        UIContext::instance().window->addChild(button);
        button->setPosition(300, 100);
        button->setWidth(200);
        button->setHeight(60);
    }

    const Ref<IJXObject> button = IJXObject::make<TesselUIJXObject>("button");
    PointArrow arrow{"arrow", {50, 100}};
};

TEST_F(PointArrowTest, standsBesideAnElementAndNeverDrifts) {
    // Opposite sides get the same distance from their edges: 66 at left and right (200 - 134, 466
    // - 400), 97 below and above. Across, the shift is simply added, as in 100 + 2 = 102 and 300 +
    // 1 = 301.
    const struct {
        AlignPointArrow align;
        Vec3 place;
        float rotation;
    } cases[] = {{AlignPointArrow::Left, {134, 102, 0}, 90},
                 {AlignPointArrow::Right, {466, 102, 0}, -90},
                 {AlignPointArrow::Bottom, {301, -27, 0}, 180},
                 {AlignPointArrow::Top, {301, 227, 0}, 0}};
    for (const auto& [align, place, rotation] : cases) {
        arrow.showOnToDisplayElement(button, align, {.shift = {1, 2}});
        arrow.showByCoords({0, 0}, AlignPointArrow::Top);  // it is visible already
        frames(200);
        EXPECT_TRUE(tessel::near(arrow.view()->getPosition(), place));
        // Compared over full turns, so that 270 passes for -90.
        EXPECT_EQ(std::remainder(arrow.view()->rotationZ() - rotation, 360), 0);
        // Only the picture inside moves, between 0 and 24, while the view keeps its place.
        EXPECT_NEAR(arrow.view()->children().at(0)->y(), 12, 12);
        // Needed before the next round, since a visible arrow does not take a new place from
        // showByCoords.
        arrow.hide();
    }
}

TEST_F(PointArrowTest, staysAsLongAsItsTargetIsThere) {
    arrow.showOnToDisplayElement(button, AlignPointArrow::Top, {.untilTap = true});
    frames(600);
    EXPECT_TRUE(arrow.visible());
    // No tap has come, so it is the missing target alone that hides the arrow.
    button->setActive(false);
    frames(2);
    EXPECT_FALSE(arrow.visible());
}

}  // namespace
}  // namespace wrenholt
