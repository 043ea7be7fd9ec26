/*
 * Checks when a text rebuilds its triangles, how it measures itself and where its letters end up.
 * Asking for the mesh is what makes a text build, so builtNow() asks first and then reads and
 * clears the counter that an effect on the same object has raised. The box is 200 x 100 and
 * centred on its own origin, so its edges lie at -100 and 100 across, which the later tests rely
 * on.
 */
#include "tessel/ui/text.h"

#include "support/test_fonts.h"
#include "ui_test.h"

namespace tessel {
namespace {

struct TextTest : UiTest {
    // Counts how often the triangles of its graphic are built.
    struct Counter : MeshEffect {
        explicit Counter(int& count) : count(count) {}
        // The method is const, but it counts in an int outside that it holds by reference; copies
        // share it.
        void change(FlatMesh&) const override { count++; }
        std::shared_ptr<Component> copy() const override { return std::make_shared<Counter>(count); }
        int& count;
    };

    // Declared before the text, so the test fonts exist when that is made.
    TestFonts fonts;
    Element& box = add("text", canvas.object(), Vec2(0), {200, 100});
    Text& text = box.object().add<Text>("Build a wonderful barn", TextStyle{.size = 30, .wrap = true});
    int built = 0;

    int builtNow() {
        text.mesh();
        return std::exchange(built, 0);
    }
};

TEST_F(TextTest, isBuiltOnlyWhenItLooksDifferent) {
    box.object().add<Counter>(built);
    EXPECT_EQ(builtNow(), 1);
    // Setting what is there already, moving and fading must not cost a rebuild.
    text.setText("Build a wonderful barn");
    text.setStyle({.size = 30, .wrap = true});
    text.setColor(Color());
    box.object().transform().setPosition({40, 3, 0});
    box.object().add<Group>().setAlpha(0.5f);
    EXPECT_EQ(builtNow(), 0);

    text.setText("Build");
    EXPECT_EQ(builtNow(), 1);
    canvas.setScreen({2000, 1000});  // more pixels for the same letters
    EXPECT_EQ(builtNow(), 1);
    fonts.add("Late", readFile("/usr/share/fonts/truetype/lato/Lato-Regular.ttf").value());
    EXPECT_EQ(builtNow(), 1);
}

TEST_F(TextTest, measuresTheSameHiddenDetachedAndOnEveryScreen) {
    const float width = text.preferredWidth(), height = text.preferredHeight();
    // The preferred width is that of the unwrapped line, so it may exceed the 200 of the box,
    // while the height follows from the actual width: 3 lines of 36 at size 30.
    EXPECT_GT(width, 200);
    EXPECT_FLOAT_EQ(height, 3 * 36);  // Build a|wonderful|barn
    box.object().setActive(false);
    box.object().detach();
    canvas.setScreen({333, 777});
    // Emptied in between, so that the measures are really taken anew, without a canvas above the
    // text.
    text.setText("");
    text.setText("Build a wonderful barn");
    EXPECT_EQ(text.preferredWidth(), width);
    EXPECT_EQ(text.preferredHeight(), height);
    EXPECT_EQ(text.widthOf("Build a wonderful barn", Vec2(50)), width);

    // As wide as it prefers to be, the text no longer wraps and needs one line.
    box.setWidth(width);
    EXPECT_FLOAT_EQ(text.preferredHeight(), 36);
}

TEST_F(TextTest, drawsLettersOnWholePixelsWhereTheyWereMeasured) {
    text.setText("HHHHHHHHHH");
    text.setStyle({.size = 21});
    // 730 pixels for 1000 units is 0.73 each, so places in whole units would mostly miss whole
    // pixels.
    canvas.setScreen({730, 365});
    const float scale = canvas.scaleFactor();
    const auto& vertices = text.mesh().vertices;
    // Four corners for each of ten letters, so the last one starts at vertex 36.
    ASSERT_EQ(vertices.size(), 40u);
    for (const Vertex& vertex : vertices) {
        const Vec2 pixel = Vec2(vertex.position) * scale;
        EXPECT_NEAR(pixel.x, std::round(pixel.x), 1e-3f);
        EXPECT_NEAR(pixel.y, std::round(pixel.y), 1e-3f);
    }
    const TextGlyph& last = text.layout().glyphs().back();
    // The left edge of the box is at -100. Rounding to pixels may shift the letter, but by no more
    // than 1.5 of them, however long the line.
    EXPECT_NEAR(vertices[36].position.x, -100 + last.place.x + 2, 1.5f / scale);
}

TEST_F(TextTest, marksColorTheirPartAndFadeWithTheText) {
    text.setText("a<color=#ff0000>b</color>");
    text.setColor({0, 1, 0, 0.5f});
    EXPECT_EQ(text.mesh().vertices[0].color, packed({0, 1, 0, 0.5f}));
    // The mark replaces the color but not the alpha, which stays the 0.5 of the whole text.
    EXPECT_EQ(text.mesh().vertices[4].color, packed({1, 0, 0, 0.5f}));
    text.setText("");
    EXPECT_TRUE(text.mesh().triangles.empty());
}

TEST_F(TextTest, isCutAtItsRectangleWhenItIsShifted) {
    text.setText("WWWWWWWWWWWWWWWWWWWW");
    text.setStyle({.size = 30});
    EXPECT_GT(text.reach().max.x, 200);
    // The bar is 500 wide in a box of 200, so it has to be cut just as the letters are.
    text.setView(Text::View{{-55, 0}, {{{Vec2(0, -36), Vec2(500, 36)}, Color()}}});
    const auto& vertices = text.mesh().vertices;
    for (const Vertex& vertex : vertices) {
        EXPECT_LE(std::abs(vertex.position.x), 100);
        // Cut letters need their texture coordinates cut along, and those have to stay inside the
        // texture.
        EXPECT_TRUE(vertex.uv.x >= 0 && vertex.uv.x <= 1);
    }
    // The bar comes first in the mesh and so is drawn first; its vertex 1 lies on the right edge
    // of the box.
    EXPECT_EQ(vertices[1].position.x, 100);  // the bar lies behind the letters
}

}  // namespace
}  // namespace tessel
