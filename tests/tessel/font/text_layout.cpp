/*
 * Lays out short texts in the test fonts and compares lines, sizes, positions and caret places
 * with what is expected. Widths are mostly measured with widthOf rather than written as numbers,
 * so the expectations don't hang on the letter widths of a font. The fixture's style goes into the
 * helpers as well, so a test that changes it does so before it makes a layout or calls them. In
 * the box given to a layout, a width or height of 0 stands for no limit.
 */
#include "tessel/font/text_layout.h"

#include <gtest/gtest.h>

#include "support/test_fonts.h"
#include "tessel/data/unicode.h"

namespace tessel {
namespace {

struct TextLayoutTest : testing::Test {
    TestFonts fonts;
    TextStyle style{.size = 20, .wrap = true};

    // The lines as they are read, with "|" between them.
    std::string broken(std::string_view text, float width) const {
        // A line's begin and end count UTF-16 units, not bytes. Six kana are 6 units but 18 bytes,
        // so the text is cut as UTF-16 and only the pieces are turned back.
        const std::u16string units = toUtf16(text);
        std::string result;
        const TextLayout layout(text, style, {width, 0});
        // Empty lines add their bar too: "a\n\nb\n" has four lines, the last one empty, and reads
        // a||b|.
        for (const TextLine& line : layout.lines())
            result += (result.empty() ? "" : "|") + toUtf8(units.substr(line.begin, line.end - line.begin));
        return result;
    }
    // The box is zero, so nothing is broken here although style.wrap is on.
    float widthOf(std::string_view text) const { return TextLayout(text, style, Vec2(0)).widthUnbroken(); }
};

TEST_F(TextLayoutTest, breaksLinesWhereTheLanguageAllowsIt) {
    // Room for six kana and one unit more, but not for a seventh. In "ひまわりです。はい" the seventh is a
    // full stop, which may not begin a line and so takes the す with it. In "ひまわりで「はい」" the sixth
    // is a bracket, which may not end one and moves down alone.
    const float sixKana = widthOf("ひまわりです") + 1;
    const struct {
        const char* what;
        const char* text;
        float width;
        const char* lines;
    } cases[] = {
        {"between words, the blanks go", "Build a barn  today", widthOf("Build a barn"),
         "Build a barn|today"},
        {"at the measured width nothing breaks", "Build a barn", widthOf("Build a barn"), "Build a barn"},
        {"a word that is too long is cut", "sunflower", widthOf("sunflo"), "sunflo|wer"},
        {"line feeds always count", "a\n\nb\n", 1000, "a||b|"},
        {"blanks in front stay", "  a b", widthOf("  a"), "  a|b"},
        {"hidden characters change nothing", "Build \u200Ea barn", widthOf("Build"), "Build|a|barn"},
        {"no width, no limit", "Build a barn", 0, "Build a barn"},
        {"Japanese between characters", "ひまわりですよね", sixKana, "ひまわりです|よね"},
        {"but no line starts with a full stop", "ひまわりです。はい", sixKana, "ひまわりで|す。はい"},
        {"or ends with an opening bracket", "ひまわりで「はい」", sixKana, "ひまわりで|「はい」"},
        {"pairs of units count as two", "😀😀 😀", widthOf("😀😀"), "😀😀|😀"},
        {"broken bytes are characters too", "\xff\xff a", widthOf("\xff\xff"), "��|a"},
    };
    for (const auto& test : cases)
        EXPECT_EQ(broken(test.text, test.width), test.lines) << test.what;
}

// The first line is broken at its blank, which then adds nothing to its width. The second ends
// with the text, so its blank counts and makes the line wider than the box.
TEST_F(TextLayoutTest, countsBlanksButNotWhereALineWasBroken) {
    const float blank = widthOf(" ");
    // Were the blank to have no width, the comparisons below would hold without showing anything.
    EXPECT_GT(blank, 2);
    EXPECT_FLOAT_EQ(widthOf("barn "), widthOf("barn") + blank);
    const TextLayout layout("barn barn ", style, {widthOf("barn"), 0});
    EXPECT_FLOAT_EQ(layout.lines()[0].rect.size.x, widthOf("barn"));
    EXPECT_FLOAT_EQ(layout.lines()[1].rect.size.x, widthOf("barn "));
}

TEST_F(TextLayoutTest, marksChangeOnlyTheLook) {
    EXPECT_FLOAT_EQ(widthOf("<color=#25b0eb>ab</color>c"), widthOf("abc"));
    // Twice the 20 of the style, so the b is twice as wide while the a stays as it is.
    EXPECT_FLOAT_EQ(widthOf("a<size=40>b</size>"), widthOf("a") + 2 * widthOf("b"));
    EXPECT_GT(widthOf("<b>barn</b>"), widthOf("barn"));
    const TextLayout layout("a<size=40>b</size>\nc", style, Vec2(0));
    // A line is 1.2 times as high as its largest letters: 48 for the one with the b, 24 for the
    // other.
    EXPECT_FLOAT_EQ(layout.size().y, 40 * 1.2f + 20 * 1.2f);
    // Marks count in the index: 1 for a, 9 for the opening mark, 1 for b, 7 for the closing one
    // and 1 for the line feed make 19.
    EXPECT_EQ(layout.lines()[1].begin, 19u);  // in the text as it was written
}

TEST_F(TextLayoutTest, bestFitTakesTheLargestSizeWithWholeWords) {
    style.bestFit = true;
    style.leastSize = 10;
    style.greatestSize = 40;
    const std::string text = "Build a wonderful barn";
    const Vec2 box(150, 80);
    const float size = TextLayout(text, style, box).fontSize();
    // Tries a fixed size without bestFit. The height of the box is left open to learn what the
    // text needs, and the longest word is measured on its own, as a wrapped layout would cut it
    // and hide that it is too wide.
    auto fits = [&](float tried) {
        const TextLayout layout(text, {.size = tried, .wrap = true}, {box.x, 0});
        return layout.size().y <= box.y && TextLayout("wonderful", {.size = tried}, {}).size().x <= box.x;
    };
    EXPECT_TRUE(fits(size));
    // The size found may lie below the true limit, but by less than one.
    EXPECT_FALSE(fits(size + 1));

    EXPECT_EQ(TextLayout(text, style, {20, 10}).fontSize(), 10);    // never below the least
    EXPECT_EQ(TextLayout(text, style, {2000, 0}).fontSize(), 40);   // no height, no limit
    // 30 / 1.2 = 25, while the width of 2000 leaves the text on one line.
    EXPECT_EQ(TextLayout(text, style, {2000, 30}).fontSize(), 25);  // lines are 1.2 as high as their letters
    style.size = 0;  // as in a format that only names the range
    EXPECT_EQ(TextLayout(text, style, {2000, 30}).fontSize(), 25);
}

TEST_F(TextLayoutTest, truncatingLeavesOutLinesButNeverTheFirst) {
    style.truncate = true;
    const std::string text = "one\ntwo\nthree";
    // Lines are 24 high, so 60 has room for two of them (48) but not for three (72). With 5 not
    // even one fits and the first is kept, and 0 sets no limit.
    EXPECT_EQ(TextLayout(text, style, {0, 60}).lines().size(), 2u);
    EXPECT_EQ(TextLayout(text, style, {0, 5}).lines().size(), 1u);
    EXPECT_EQ(TextLayout(text, style, {0, 0}).lines().size(), 3u);
    EXPECT_FLOAT_EQ(TextLayout(text, style, {0, 5}).size().y, 72);  // what it would like to have
}

// The box hangs down from its upper left corner with y pointing up, so it reaches from 0 to -100.
// The line is 24 high: at the top its lower edge is at -24, in the middle at -50 - 12 = -62, at
// the bottom at -100. A number that is no known alignment counts as upper left.
TEST_F(TextLayoutTest, standsWhereItsAlignmentSays) {
    const float width = widthOf("barn");
    const struct {
        Align align;
        Vec2 corner;  // the lower left of the line in a box of 200 x 100
    } cases[] = {
        {Align::UpperLeft, {0, -24}},
        {Align::MiddleCenter, {100 - width / 2, -62}},
        {Align::LowerRight, {200 - width, -100}},
        {Align::TopRight, {200 - width, -24}},
        {Align::Bottom, {100 - width / 2, -100}},
        {Align::MidlineJustified, {0, -62}},
        {Align::CenterGeoAligned, {100 - width / 2, -62}},
        {static_cast<Align>(99), {0, -24}},
    };
    for (const auto& [align, corner] : cases) {
        style.align = align;
        const TextLayout layout("barn", style, {200, 100});
        EXPECT_NEAR(layout.lines()[0].rect.position.x, corner.x, 0.01f) << static_cast<int>(align);
        EXPECT_NEAR(layout.lines()[0].rect.position.y, corner.y, 0.01f) << static_cast<int>(align);
    }
}

TEST_F(TextLayoutTest, findsCharactersAndTheirPlaces) {
    const std::string text = "Build a barn\n\nin 😀 time";
    const TextLayout layout(text, style, {widthOf("Build a"), 0});
    // Asserted, as the places below depend on these breaks. The loop then goes one past the last
    // character, to index 24, where a caret can stand as well.
    ASSERT_EQ(layout.lines().size(), 5u);  // Build a|barn||in 😀|time
    for (size_t index = 0; index <= utf16Length(text); index++) {
        if (index == 18) continue;  // the second half of a pair
        const Rect caret = layout.caret(index);
        // Goes from index to place and back, also for characters that aren't drawn, such as the
        // blank lost at the first break (7) and the line feeds (12 and 13).
        EXPECT_EQ(layout.characterAt(caret.center() + Vec2(0.1f, 0)), index);
    }
    // Points outside the text give the nearest end: the start from above on the left, the end from
    // below on the right.
    EXPECT_EQ(layout.characterAt({-50, 50}), 0u);
    EXPECT_EQ(layout.characterAt({500, -500}), utf16Length(text));
}

}  // namespace
}  // namespace tessel
