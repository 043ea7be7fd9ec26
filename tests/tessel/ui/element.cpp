/*
 * Checks the arithmetic that places a rectangle in its parent's by anchors, pivot, position and
 * size difference, and that changes to a parent reach its descendants at once, with no layout step
 * in between. It also covers the conversion of points, plain objects that become elements, and
 * copies. The tests start from one panel without a parent, so its position is a place in the world
 * and the expected numbers can be worked out from its rectangle.
 */
#include "tessel/ui/element.h"

#include <gtest/gtest.h>

#include "tessel/scene/scene.h"
#include "tessel/ui/image.h"

namespace tessel {
namespace {

struct ElementTest : testing::Test {
    Scene scene;
    // 400 x 200 around (1000, 500).
    Element& panel = Element::of(Object::make("panel"));

    ElementTest() {
        panel.setSize({400, 200});
        panel.object().transform().setPosition({1000, 500, 0});
    }

    Element& add(std::string name, Element& parent) {
        Element& child = Element::of(Object::make(std::move(name)));
        parent.object().addChild(child.object());
        return child;
    }
    // Two opposite corners are enough as long as nothing is rotated. The size is their difference,
    // so a negative one stays negative.
    static Rect inWorld(const Element& element) {
        const Rect rect = element.rect();
        const Transform& transform = element.object().transform();
        const Vec2 low = transform.toWorld(Vec3(rect.position, 0)),
                   high = transform.toWorld(Vec3(rect.end(), 0));
        return {low, high - low};
    }
};

TEST_F(ElementTest, hangsFromItsAnchors) {
    struct Case {
        const char* what;
        Vec2 anchorMin, anchorMax, pivot, position, difference;
        Rect expected;
    };
    // The size is the parent's size times the span of the anchors, plus the difference: "stretched
    // across" is 400 * 1 - 20 = 380 wide. The position leads from the anchor to the child's pivot:
    // "at the centre" has its pivot at (1010, 520) and begins half its size before that, at (990,
    // 505). A size below zero is kept, not raised to zero.
    const Case cases[] = {
        {"at the centre", Vec2(0.5f), Vec2(0.5f), Vec2(0.5f), {10, 20}, {40, 30}, {{990, 505}, {40, 30}}},
        {"pivot top left", Vec2(0.5f), Vec2(0.5f), {0, 1}, {10, 20}, {40, 30}, {{1010, 490}, {40, 30}}},
        {"row at the top left", {0, 1}, {0, 1}, {0, 1}, {5, -50}, {40, 30}, {{805, 520}, {40, 30}}},
        {"stretched across", {0, 0.5f}, {1, 0.5f}, {0, 0.5f}, {0, 0}, {-20, 30}, {{800, 485}, {380, 30}}},
        {"filling", Vec2(0), Vec2(1), Vec2(0.5f), {0, 0}, {0, 0}, {{800, 400}, {400, 200}}},
        {"short negative", {0, 0}, {0, 0}, {0, 0}, {0, 0}, {-4, 10}, {{800, 400}, {-4, 10}}},
    };
    for (const Vec2 panelPivot : {Vec2(0.5f), Vec2(0, 1)}) {
        // However the parent's pivot lies, the child hangs from the parent's rectangle.
        panel.setPivot(panelPivot);
        // The panel's position stays with its pivot, so another pivot shifts the rectangle. For
        // (0, 1) that is (0.5, -0.5) * (400, 200) = (200, -100).
        const Vec2 moved = (Vec2(0.5f) - panelPivot) * Vec2(400, 200);
        for (const Case& one : cases) {
            Element& child = add(one.what, panel);
            child.setAnchors(one.anchorMin, one.anchorMax);
            child.setPivot(one.pivot);
            child.setSizeDifference(one.difference);
            child.object().transform().setPosition(Vec3(one.position, 0));
            EXPECT_EQ(inWorld(child), (Rect{one.expected.position + moved, one.expected.size})) << one.what;
        }
    }
}

TEST_F(ElementTest, followsItsParentInTheSameCall) {
    Element& filling = add("filling", panel);
    Element& corner = add("corner", filling);
    filling.fillParent();
    corner.setAnchors(Vec2(1), Vec2(1));
    corner.object().transform().setPosition(Vec3(0));
    EXPECT_EQ(corner.object().transform().worldPosition(), Vec3(1200, 600, 0));
    // The panel grows to both sides of its centred pivot, so its right edge goes from 1200 to 1000
    // + 300 = 1300.
    panel.setWidth(600);
    EXPECT_EQ(filling.width(), 600);
    EXPECT_EQ(corner.object().transform().worldPosition(), Vec3(1300, 600, 0));

    // Setting a width changes only the difference to the parent: 100 - 600 = -500, which gives 200
    // once the panel is 700 wide.
    filling.setWidth(100);  // keeps the anchors
    panel.setWidth(700);
    EXPECT_EQ(filling.width(), 200);
    // The first and third edges are taken from the width, 700 - 10 - 30 = 660, the second and
    // fourth from the height, 200 - 20 - 40 = 140.
    filling.setEdges({10, 20, 30, 40});
    EXPECT_EQ(filling.size(), Vec2(660, 140));
    EXPECT_EQ(filling.edges(), Vec4(10, 20, 30, 40));
}

TEST_F(ElementTest, convertedPointsBecomeAChildsPosition) {
    panel.setPivot({0, 1});
    // With a z scale of zero, converting a point must not divide by it and still return the same
    // point.
    panel.object().transform().setScale({2, 2, 0});
    const Vec3 point(1100, 430, 0);
    Element& child = add("child", panel);
    child.object().transform().setPosition(panel.toLocal(point));
    EXPECT_EQ(child.object().transform().worldPosition(), point);
    EXPECT_EQ(panel.toWorld(panel.toLocal(point)), point);
    // The pivot at the top left stays at (1000, 500), so at double scale the centre lies 400 to
    // the right and 200 below.
    EXPECT_EQ(panel.worldCenter(), Vec3(1400, 300, 0));
}

TEST_F(ElementTest, aPlainObjectBecomesOneWhereItStands) {
    panel.setPivot({0, 0});
    Object& plain = Object::make("camera");
    panel.object().addChild(plain);
    plain.transform().setPosition({1.5f, 2.25f, -3.125f});
    const Vec3 place = plain.transform().worldPosition();
    // A position means something else once it counts from anchors, so the conversion has to
    // recompute it to keep the object from jumping. The fractions above are exact in binary, which
    // allows the exact comparison.
    Element::of(plain);
    EXPECT_EQ(plain.transform().worldPosition(), place);
}

TEST_F(ElementTest, copiesKeepTheirRectangleWhateverCameFirst) {
    Object& object = Object::make("icon");
    object.add<Image>();  // brings the element along
    Element::of(object).setSize({30, 40});
    Object& copy = object.copy();
    // The image brings an element along by itself, so a copy could end up with a second one.
    EXPECT_EQ(copy.getAllBelow<Element>().size(), 1u);
    EXPECT_EQ(Element::of(copy).size(), Vec2(30, 40));
    // The copied element must refer to the image beside it and not to the original's.
    EXPECT_EQ(Element::of(copy).graphic(), copy.get<Image>());
}

}  // namespace
}  // namespace tessel
