/*
 * Checks dragging, gliding, the wheel and the bounds of a scroll view, by feeding input and
 * reading the position of its content. The content is anchored at the top left with its pivot
 * there, so its y is the distance scrolled: 0 at the top and 1000 - 300 = 700 at the end. Tests
 * also write that position directly, and the view has to cope with it in the frames that follow.
 */
#include "tessel/ui/scroll_view.h"

#include "ui_test.h"

namespace tessel {
namespace {

// A list of 200 x 300 around the middle, with 1000 units of content that hangs from the top left.
struct ScrollViewTest : UiTest {
    Element& list = addPicture("list", canvas.object(), {}, {200, 300});
    Element& content = add("content", list.object(), {}, {200, 1000});
    ScrollView& view = list.object().add<ScrollView>();
    const Vec2 middle = Vec2(500, 250);

    ScrollViewTest() {
        content.setAnchors({0, 1}, {0, 1});
        content.setPivot({0, 1});
        view.setContent(&content);
        view.setHorizontal(false);
    }
    float scrolled() const { return content.object().transform().position().y; }
    void scrollTo(float y) { content.object().transform().setPosition({0, y, 0}); }
    // Moves in ten steps of one frame each and leaves the button down, so that the caller decides
    // when to let go.
    void dragBy(float way) {
        move(middle);
        press();
        for (int i = 1; i <= 10; i++)
            move(middle + Vec2(0, way * i / 10));
    }
    // Hides the rest() of UiTest, which is one long frame: a glide is to run here through 300
    // short ones, or 5 seconds.
    void rest() {
        for (int i = 0; i < 300; i++)
            frame();
    }
};

TEST_F(ScrollViewTest, followsTheHandAndGlidesOn) {
    dragBy(100);
    EXPECT_NEAR(scrolled(), 90, 11);  // less what it took to become a drag
    const float atRelease = scrolled();
    release();
    rest();
    EXPECT_GT(scrolled(), atRelease + 50);
    EXPECT_LT(scrolled(), 700);

    scrollTo(300);
    dragBy(100);
    // Half a second of holding still, after which the release has no speed left to pass on.
    for (int i = 0; i < 30; i++)
        frame();
    const float held = scrolled();
    release();
    rest();
    EXPECT_NEAR(scrolled(), held, 2);  // after a stop nothing is flung
}

TEST_F(ScrollViewTest, yieldsBeyondItsEndsAndComesBack) {
    // Pulling past the top moves the content less than the 200 of the hand, and it returns to
    // exactly 0.
    dragBy(-200);
    EXPECT_LT(scrolled(), -20);
    EXPECT_GT(scrolled(), -120);
    release();
    rest();
    EXPECT_EQ(scrolled(), 0);

    scrollTo(900);  // written by somebody who knows no bounds
    rest();
    EXPECT_EQ(scrolled(), 700);
    // Within the bounds a written position is left alone.
    scrollTo(123);
    rest();
    EXPECT_EQ(scrolled(), 123);
}

TEST_F(ScrollViewTest, theWheelPassesButtonsAndStopsAtTheEnds) {
    struct Button : PointerReceiver {
        std::shared_ptr<Component> copy() const override { return std::make_shared<Button>(); }
    };
    addPicture("row", content.object(), {}, {200, 1000}).object().add<Button>();
    view.setWheelDistance(40);
    move(middle);
    // The steps add up at 40 units each, and negative ones go down: 40, then 40 + 100 = 140, then
    // 100. The last two would pass the ends and stop at 0 and 700.
    const std::pair<float, float> cases[] = {{-1, 40}, {-2.5f, 140}, {1, 100}, {10, 0}, {-100, 700}};
    for (auto [steps, expected] : cases) {
        input.feedWheel(steps);
        frame();
        EXPECT_EQ(scrolled(), expected);
    }
}

TEST_F(ScrollViewTest, smallContentRestsAtItsAnchors) {
    // 100 units in a view of 300 leave nothing to scroll, so a shifted content returns to 0, here
    // the middle of the left edge.
    content.setAnchors({0, 0.5f}, {0, 0.5f});
    content.setPivot({0, 0.5f});
    content.setHeight(100);
    EXPECT_FALSE(view.canScroll());
    scrollTo(30);
    rest();
    EXPECT_EQ(scrolled(), 0);
}

TEST_F(ScrollViewTest, aCopyMovesItsOwnContent) {
    Object& copy = list.object().copy();
    // The copied view must refer to the copied child, or it would move the content of the
    // original.
    EXPECT_EQ(copy.get<ScrollView>()->content(), Element::find(copy.child(0)));
}

}  // namespace
}  // namespace tessel
