/*
 * Checks how a layout group, a size fitter and size limits together settle the size and place of
 * graphics in a panel. Letters has a height that depends on its width, as wrapped text does, so a
 * right result needs the width settled before the height is asked for. The tests add the
 * components, run a frame in which the layout happens, and then compare sizes and lower left
 * corners.
 */
#include "tessel/ui/layout.h"

#include "ui_test.h"

namespace tessel {
namespace {

// Letters of 10 x 20 that wrap at the width they are given.
struct Letters : Graphic {
    explicit Letters(int count) : count(count) {}
    std::shared_ptr<Texture> texture() const override { return nullptr; }
    std::shared_ptr<Component> copy() const override { return std::make_shared<Letters>(*this); }
    void build(FlatMesh&) const override {}
    float preferredWidth() const override { return count * 10; }
    float preferredHeight() const override {
        // At least one letter stands in a line, since the width starts at 0 and would otherwise
        // lead to a division by zero below.
        const int inLine = std::max(1, static_cast<int>(element().width() / 10));
        // Integer division that rounds up: 30 letters at width 100 make (30 + 9) / 10 = 3 lines,
        // so 60.
        return (count + inLine - 1) / inLine * 20;
    }

    int count;
};

struct LayoutTest : UiTest {
    Element& panel = add("panel", canvas.object(), {}, Vec2(0));

    Letters& addLetters(int count) {
        return add("letters", panel.object(), {}, Vec2(0)).object().add<Letters>(count);
    }
    static Vec2 sizeOf(const Graphic& graphic) { return Element::find(graphic.object())->size(); }
    // Where the lower left corner stands, from that of the panel.
    Vec2 cornerOf(const Graphic& graphic) const {
        const Element& element = *Element::find(graphic.object());
        return Vec2(element.toWorld(Vec3(-element.size() / 2.0f, 0)) -
                    panel.toWorld(Vec3(-panel.size() / 2.0f, 0)));
    }
};

TEST_F(LayoutTest, aPanelFitsItsTextUpToAWidth) {
    panel.object().add<LayoutGroup>(LayoutGroup::Direction::horizontal, Vec4(13, 18, 13, 13));
    panel.object().add<SizeFitter>();
    LayoutSize& limit = panel.object().add<LayoutSize>();
    // The -1 leaves the height to the text: 126 less 26 of padding gives it a width of 100, hence
    // 3 lines, and 60 + 31 makes 91.
    limit.setPreferred({126, -1});
    limit.setSizeEnabled(false);
    Letters& text = addLetters(30);
    frame();
    EXPECT_EQ(sizeOf(text), Vec2(300, 20));
    EXPECT_EQ(panel.size(), Vec2(326, 51));
    EXPECT_EQ(cornerOf(text), Vec2(13, 18));
    limit.setSizeEnabled(true);
    frame();
    EXPECT_EQ(sizeOf(text), Vec2(100, 60));
    EXPECT_EQ(panel.size(), Vec2(126, 91));
}

TEST_F(LayoutTest, aColumnTakesThoseThatAreActive) {
    panel.object().add<LayoutGroup>(LayoutGroup::Direction::vertical, Vec4(20));
    panel.object().add<SizeFitter>();
    Letters& title = addLetters(5);
    Letters& faded = addLetters(8);
    Letters& absent = addLetters(50);
    // Alpha 0 keeps its room in the column, while being inactive gives it up: 20 + 20 + 40 of
    // padding is 80.
    faded.object().add<Group>().setAlpha(0);
    absent.object().setActive(false);
    frame();
    EXPECT_EQ(panel.size(), Vec2(120, 80));
    EXPECT_EQ(cornerOf(title), Vec2(20, 40));
    EXPECT_EQ(cornerOf(faded), Vec2(20, 20));
    title.object().setActive(false);
    frame();
    EXPECT_EQ(panel.size(), Vec2(120, 60));
}

TEST_F(LayoutTest, aTextFitsItselfBetweenLimits) {
    Letters& text = addLetters(3);
    text.object().add<SizeFitter>();
    LayoutSize& limits = text.object().add<LayoutSize>();
    limits.setLeast({116, 60});
    limits.setPreferred({300, -1});
    frame();
    EXPECT_EQ(sizeOf(text), Vec2(300, 60));
    // Written without telling anybody, so the frame has to measure again: 30 letters to a line
    // make 5 lines, which is more than the least height of 60.
    text.count = 150;
    frame();
    EXPECT_EQ(sizeOf(text), Vec2(300, 100));
}

TEST_F(LayoutTest, aFixedPanelSharesItsRoom) {
    panel.setSize({200, 50});
    panel.object().add<LayoutGroup>(LayoutGroup::Direction::horizontal);
    Letters& one = addLetters(4);
    Letters& other = addLetters(8);
    // They prefer 40 and 80. Of 200 the spare 80 is split evenly; 60 is half of what they prefer,
    // so both are halved.
    frame();
    EXPECT_EQ(sizeOf(one), Vec2(80, 50));
    EXPECT_EQ(sizeOf(other), Vec2(120, 50));
    panel.setWidth(60);
    frame();
    EXPECT_EQ(sizeOf(one), Vec2(20, 50));
    EXPECT_EQ(sizeOf(other), Vec2(40, 50));
}

}  // namespace
}  // namespace tessel
