/*
 * Prepares right-to-left text for a renderer that only draws from left to right. Persian() does
 * the whole conversion for a text without breaks of its own making; PersianLines() first finds out
 * where the component would wrap, puts line feeds there and then hands the text, still in reading
 * order, to Persian(). Both work on UTF-8, while the trial layout is measured in UTF-16.
 */
#include "core/localization/utilities.h"

#include "tessel/data/unicode.h"
#include "tessel/font/arabic.h"
#include "tessel/ui/text.h"

namespace wrenholt {

using namespace tessel;

namespace {

constexpr char32_t arabicYeh = 0x064A;
constexpr char32_t persianYeh = 0x06CC;
constexpr char32_t nonJoiner = 0x200C;
constexpr char32_t arabicZero = 0x0660;
constexpr char32_t persianZero = 0x06F0;

// What the change makes 0 is left out.
template <class Change>
std::string changed(std::string_view text, Change change) {
    std::string result;
    result.reserve(text.size());
    for (size_t place = 0; place < text.size();)
        if (const char32_t character = change(nextCharacter(text, place))) appendUtf8(result, character);
    return result;
}

// Both characters take one byte in UTF-8 and one unit in UTF-16, so this may be asked of single
// elements of either string.
bool partsWords(char32_t character) {
    return character == ' ' || character == '\n';
}

// Every word in the form and with the width in which it will be seen, but in the order of reading.
std::u16string shapeWords(std::string_view text) {
    std::string words(text);
    // With a line feed between them the words are shaped one by one and stay in reading order;
    // blanks would let a whole line be turned round.
    std::ranges::replace(words, ' ', '\n');
    std::u16string shaped = toUtf16(Utilities::Persian(words));
    auto next = shaped.begin();
    // The nth separator of the text goes back to the nth line feed of the shaped words. This
    // relies on shaping to keep their number and order.
    for (const char separator : text)
        if (partsWords(separator)) *(next = std::find(next, shaped.end(), u'\n'))++ = separator;
    return shaped;
}

}  // namespace

bool Utilities::HasRtl(std::string_view text) {
    for (size_t place = 0; place < text.size();) {
        const char32_t character = nextCharacter(text, place);
        // Letters already in joined form count too. The upper end leaves out 0xFEFF, the byte
        // order mark, which is no letter.
        const bool joined =
            (character >= 0xFB1D && character < 0xFE00) || (character >= 0xFE70 && character < 0xFEFF);
        if (joined || (character >= 0x0590 && character < 0x0900)) return true;
    }
    return false;
}

std::string Utilities::Persian(std::string_view text) {
    // The yeh is exchanged before shaping, because afterwards it would be a joined form with
    // another code.
    const std::string letters =
        changed(text, [](char32_t character) { return character == arabicYeh ? persianYeh : character; });
    return changed(shapeArabic(letters, Digits::hindu), [](char32_t character) -> char32_t {
        // The non-joiner has to last until the letters are shaped, since it keeps its neighbours
        // apart. Digits move by their distance from zero: 0x0665 becomes 0x06F5.
        if (character == nonJoiner) return 0;
        const bool digit = character >= arabicZero && character < arabicZero + 10;
        return digit ? character - arabicZero + persianZero : character;
    });
}

std::string Utilities::PersianLines(std::string_view text, const Text& component) {
    const float width = Element::of(component.object()).width();
    if (!component.style().wrap || width <= 0) return Persian(text);

    std::vector<size_t> separators;
    for (size_t i = 0; i < text.size(); i++)
        if (partsWords(text[i])) separators.push_back(i);

    const std::u16string words = shapeWords(text);
    TextStyle style = component.style();
    style.truncate = false;
    const TextLayout layout(toUtf8(words), style, Element::of(component.object()).size());
    std::string lines(text);
    size_t place = 0, passed = 0;
    for (const TextLine& line : layout.lines()) {
        // Offsets differ between the text and its shaped form, so separators are counted instead.
        // In "aa bb cc" with a second line that begins at 6, two have been passed, and the second
        // one, at 5, becomes the line feed.
        while (place < line.begin)
            passed += partsWords(words[place++]);
        if (passed > 0) lines[separators[passed - 1]] = '\n';
    }
    // Only now, for a blank during the layout would have been a place to break.
    std::ranges::replace(lines, '_', ' ');
    return Persian(lines);
}

}  // namespace wrenholt
