/*
 * Checks how typed Arabic text is made ready for drawing from left to right: letters take their
 * joined forms, lines are turned round and digits become Hindu ones. Every result is shaped a
 * second time and must not change.
 */
#include "tessel/font/arabic.h"

#include <gtest/gtest.h>

namespace tessel {
namespace {

std::string shape(std::string_view text) {
    return shapeArabic(text, Digits::hindu);
}

TEST(Arabic, joinsLettersAndTurnsLinesRound) {
    // In the first case the four typed letters give three characters, because lam and alef merge
    // into one. The first letter typed, seen, stands last in the result. Marks such as <b> still
    // enclose the same word after the turn.
    const struct {
        const char* what;
        const char* typed;
        const char* seen;
    } cases[] = {
        {"joined forms from right to left", "سلام", "\uFEE1\uFEFC\uFEB3"},
        {"Persian letters", "پرنده", "\uFEE9\uFEAA\uFEE7\uFEAE\uFB58"},
        {"a non-joiner keeps letters apart", "گل\u200Cها", "\uFE8E\uFEEB\u200C\uFEDE\uFB94"},
        {"vowels go", "بَ", "\uFE8F"},
        {"numbers keep their order and words change places", "ب 1,234 د", "\uFEA9 ١,٢٣٤ \uFE8F"},
        {"foreign words too, and brackets turn round", "ب (Tom)", "(Tom) \uFE8F"},
        {"without Arabic letters only the digits change", "Tom (25)!", "Tom (٢٥)!"},
        {"each line by itself", "ب د\nTom\n", "\uFEA9 \uFE8F\nTom\n"},
        {"marks stay around what they mark", "ب <b>د</b> 5", "٥ <b>\uFEA9</b> \uFE8F"},
        {"a mark's own digits stay", "<size=30>ب</size>", "<size=30>\uFE8F</size>"},
        {"nothing", "", ""},
    };
    for (const auto& [what, typed, seen] : cases) {
        EXPECT_EQ(shape(typed), seen) << what;
        EXPECT_EQ(shape(shape(typed)), seen) << what << ", shaped twice";
    }
}

}  // namespace
}  // namespace tessel
