/*
 * Checks the way from a character to its picture. Fonts looks for a font that has the glyph,
 * starting with the wanted one, and its version changes when a font arrives. GlyphAtlas then
 * gathers all glyphs of a text on one page, so that the text can be drawn from a single page.
 */
#include "tessel/font/fonts.h"

#include <gtest/gtest.h>

#include "support/test_fonts.h"
#include "tessel/font/text_layout.h"

namespace tessel {
namespace {

TEST(Fonts, findSomebodyForEveryCharacter) {
    TestFonts fonts;
    // A name is found with or without its folder and ending.
    const Font& wanted = fonts.find("/font/TAHOMA.ttf");
    EXPECT_EQ(&wanted, &fonts.find("TAHOMA"));
    EXPECT_EQ(fonts.glyphFor(U'Щ', &wanted, false).font, &wanted);
    EXPECT_EQ(fonts.glyphFor(U'b', &wanted, true).font, &fonts.find("Tahoma-Bold-Ex"));
    for (const char32_t character : std::u32string_view(U"aйñ₂³ひ穫\uFEB3\uFB58გՀדศरौ김ế★"))
        for (const bool bold : {false, true})
            EXPECT_NE(fonts.glyphFor(character, &wanted, bold).glyph, 0u) << static_cast<uint32_t>(character);

    // No font here has this character, so the answer is glyph 0, which still draws something
    // visible.
    const Fonts::Found nobody = fonts.glyphFor(0x10FFFD, &wanted, false);
    EXPECT_EQ(nobody.glyph, 0u);
    EXPECT_FALSE(nobody.font->draw({.size = 20 * 64}).coverage.empty());  // a box
    EXPECT_TRUE(knows(wanted, "Hi there\n"));
    EXPECT_FALSE(knows(wanted, "ひ"));
}

TEST(Fonts, othersDrawUntilTheFileArrives) {
    TestFonts fonts;
    Font& late = fonts.find("/font/Late.ttf");
    const uint32_t before = fonts.version();
    EXPECT_EQ(fonts.glyphFor('a', &late, false).font, &fonts.find("TAHOMA"));

    const std::string file = readFile("/usr/share/fonts/truetype/lato/Lato-Regular.ttf").value();
    fonts.add("Late", "not a font");
    fonts.add("Late", file.substr(0, 1000));
    EXPECT_FALSE(late.loaded());
    // Files that fail to load must leave the version alone; it changes only with the good one
    // below.
    EXPECT_EQ(fonts.version(), before);
    fonts.add("/font/Late.ttf", file);
    EXPECT_EQ(fonts.glyphFor('a', &late, false).font, &late);
    EXPECT_NE(fonts.version(), before);

    // One that has its letters keeps them.
    fonts.add("Tahoma-Bold-Ex", "not a font");
    EXPECT_TRUE(fonts.find("Tahoma-Bold-Ex").loaded());

    // A file that is cut or spoilt further inside may load, but then neither measuring nor drawing fails.
    for (size_t place = 300; place < file.size(); place += 997) {
        std::string spoilt = file.substr(0, place % 2 ? file.size() : place);
        for (size_t i = place / 2; i < std::min(place / 2 + 64, spoilt.size()); i++)
            spoilt[i] = static_cast<char>(~spoilt[i]);
        Font font("Spoilt");
        // Refusing the file is fine. If it loads, the calls below have no expectations of their
        // own and need only return.
        if (!font.load(std::move(spoilt))) continue;
        const uint32_t glyph = font.glyph('g');
        font.advance(glyph);
        font.kerning(glyph, font.glyph('a'));
        font.draw({.glyph = glyph, .size = 900});
    }
}

TEST(GlyphAtlas, keepsAllGlyphsOfATextOnOnePage) {
    TestFonts fonts;
    GlyphAtlas atlas;
    const Font* font = &fonts.find("TAHOMA");
    auto letters = [&](int size) {
        std::vector<GlyphKey> keys;
        for (char32_t letter = 'A'; letter <= 'Z'; letter++)
            keys.push_back({font, {.glyph = font->glyph(letter), .size = size * 64}});
        return keys;
    };
    const auto first = atlas.pageWith(letters(20));
    EXPECT_EQ(first, atlas.pageWith(letters(21)));
    std::shared_ptr<const GlyphPage> last;
    // Fifteen sizes from 100 to 198 are too much for the first page. Each time the page returned
    // must hold the whole alphabet, even if that takes a new page.
    for (int size = 100; size < 200; size += 7) {
        last = atlas.pageWith(letters(size));
        for (const GlyphKey& key : letters(size))
            ASSERT_TRUE(last->find(key)) << size;
    }
    EXPECT_NE(first, last);
    // The first page is still found after others have been added.
    EXPECT_EQ(first, atlas.pageWith(letters(20)));
}

}  // namespace
}  // namespace tessel
