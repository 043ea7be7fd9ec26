#include "tessel/font/arabic.h"

#include <fribidi.h>
#include <unicode/normalizer2.h>

#include "tessel/data/unicode.h"

namespace tessel {
namespace {

using Characters = std::vector<FriBidiChar>;

// Vowels and other signs above and below the letters.
bool isVowelMark(char32_t character) {
    return (character >= 0x064B && character <= 0x065F) || character == 0x0670;
}

Characters read(std::string_view line, VowelMarks marks, Digits digits) {
    Characters characters;
    for (size_t place = 0; place < line.size();) {
        char32_t character = nextCharacter(line, place);
        if (marks == VowelMarks::drop && isVowelMark(character)) continue;
        if (digits == Digits::hindu && character >= '0' && character <= '9') character += 0x0660 - '0';
        characters.push_back(character);
    }
    return characters;
}

// What the line's characters are to each other: the direction of each, and how it joins its neighbours.
struct Directions {
    std::vector<FriBidiCharType> types;
    std::vector<FriBidiLevel> levels;
    FriBidiParType paragraph = FRIBIDI_PAR_RTL;

    explicit Directions(const Characters& line) : types(line.size()), levels(line.size()) {
        const auto length = static_cast<FriBidiStrIndex>(line.size());
        fribidi_get_bidi_types(line.data(), length, types.data());
        std::vector<FriBidiBracketType> brackets(line.size());
        fribidi_get_bracket_types(line.data(), length, types.data(), brackets.data());
        fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &paragraph, levels.data());
    }
    bool hasArabic() const {
        return std::ranges::any_of(
            types, [](FriBidiCharType type) { return FRIBIDI_IS_ARABIC(type) && FRIBIDI_IS_LETTER(type); });
    }
};

void joinLetters(Characters& line, const Directions& directions) {
    const auto length = static_cast<FriBidiStrIndex>(line.size());
    std::vector<FriBidiArabicProp> joining(line.size());
    fribidi_get_joining_types(line.data(), length, joining.data());
    fribidi_join_arabic(directions.types.data(), length, directions.levels.data(), joining.data());
    fribidi_shape_arabic(FRIBIDI_FLAGS_ARABIC, directions.levels.data(), length, joining.data(), line.data());
}

// Into the order seen, or back: what was turned round once is turned back by the same.
void reorder(Characters& line, Directions& directions) {
    const auto length = static_cast<FriBidiStrIndex>(line.size());
    fribidi_shape_mirroring(directions.levels.data(), length, line.data());
    fribidi_reorder_line(FRIBIDI_FLAG_REORDER_NSM, directions.types.data(), length, 0, directions.paragraph,
                         directions.levels.data(), line.data(), nullptr);
}

template <class Change>
std::string changeLines(std::string_view text, VowelMarks marks, Digits digits, Change change) {
    std::string result;
    for (size_t start = 0; start <= text.size();) {
        const size_t end = std::min(text.find('\n', start), text.size());
        Characters line = read(text.substr(start, end - start), marks, digits);
        if (Directions directions(line); directions.hasArabic()) change(line, directions);
        for (const FriBidiChar character : line)
            if (character != FRIBIDI_CHAR_FILL) appendUtf8(result, character);
        if (end < text.size()) result += '\n';
        start = end + 1;
    }
    return result;
}

// The plain letters that a joined form stands for.
void splitForms(Characters& line) {
    UErrorCode error = U_ZERO_ERROR;
    const icu::Normalizer2* forms = icu::Normalizer2::getNFKCInstance(error);
    if (U_FAILURE(error)) return;
    Characters plain;
    for (const FriBidiChar character : line) {
        icu::UnicodeString letters;
        const bool joined =
            (character >= 0xFB50 && character < 0xFE00) || (character >= 0xFE70 && character < 0xFEFF);
        if (!joined || !forms->getRawDecomposition(static_cast<UChar32>(character), letters)) {
            plain.push_back(character);
            continue;
        }
        for (int32_t place = 0; place < letters.length(); place = letters.moveIndex32(place, 1))
            plain.push_back(letters.char32At(place));
    }
    line = std::move(plain);
}

}  // namespace

std::string shapeArabic(std::string_view text, VowelMarks marks, Digits digits) {
    return changeLines(text, marks, digits, [](Characters& line, Directions& directions) {
        joinLetters(line, directions);
        reorder(line, directions);
    });
}

std::string unshapeArabic(std::string_view text, VowelMarks marks, Digits digits) {
    return changeLines(text, marks, digits, [](Characters& line, Directions& directions) {
        reorder(line, directions);
        splitForms(line);
    });
}

}  // namespace tessel
