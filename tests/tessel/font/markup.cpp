/*
 * Checks how marks for size, colour and bold split a text into parts. The helper read writes each
 * part with its look in front, so that one string shows both the borders and the nesting.
 */
#include "tessel/font/markup.h"

#include <gtest/gtest.h>

namespace tessel {
namespace {

// The text without its marks, each part with its look in front: "[30 b]barn".
std::string read(std::string_view text) {
    std::string result;
    for (const MarkedPart& part : readMarkup(text)) {
        std::string look;
        if (part.size) look += fmt::format("{}", *part.size);
        if (part.color) look += fmt::format("#{:08X}", packed(*part.color));
        if (part.bold) look += "b";
        if (!look.empty()) result += "[" + look + "]";
        // Begin and end are places in the original text, marks included.
        result += text.substr(part.begin, part.end - part.begin);
    }
    return result;
}

TEST(Markup, readsNestedMarksAndLeavesTheRestAsText) {
    // A closing mark counts only if it fits the innermost open one: in "<b><size=9>a</b></size>"
    // the </b> stays as text, and bold lasts to the end. Colours are printed with alpha first and
    // red last, so #0a0b0c shows as FF0C0B0A.
    const struct {
        const char* text;
        const char* parts;
    } cases[] = {
        {"plain", "plain"},
        {"a<size=30><b>b</b>c</size>d", "a[30b]b[30]cd"},
        {"<color=#0a0b0c>x<color=#ffffff>y</color>z</color>", "[#FF0C0B0A]x[#FFFFFFFF]y[#FF0C0B0A]z"},
        {"<b>open", "[b]open"},
        {"1 < 2 and 3 > 2", "1 < 2 and 3 > 2"},
        {"<i>a</i></b><size=-1><size=big><color=#12><", "<i>a</i></b><size=-1><size=big><color=#12><"},
        {"<b><size=9>a</b></size>", "[9b]a</b>"},
        {"I <3 <b>you</b>", "I <3 [b]you"},
        {"", ""},
    };
    for (const auto& [text, parts] : cases)
        EXPECT_EQ(read(text), parts) << text;
}

TEST(Markup, escapedTextHasNone) {
    const std::string typed = "<b>Tom</b> <size=99>";
    EXPECT_EQ(readMarkup(escapeMarkup(typed)).size(), 1u);
    // Escaped marks must not end or nest within real ones either, so a single bold part remains.
    EXPECT_EQ(readMarkup("<b>" + escapeMarkup(typed) + "</b>").size(), 1u);
}

}  // namespace
}  // namespace tessel
