/*
 * Turns marked-up text into characters that can be drawn as they stand, line by line. Each
 * character is kept with a pointer to its part of the markup, so the marks can be written anew
 * once the order has changed. At every newline and at the end of the text the line is shaped and
 * written. Letters join by their neighbours in reading order, so they get their forms before they
 * are moved.
 */
#include "tessel/font/arabic.h"

#include <fribidi.h>
#include <numeric>

#include "tessel/data/unicode.h"
#include "tessel/font/markup.h"

namespace tessel {
namespace {

// Vowels and other signs above and below the letters.
bool isVowelMark(char32_t character) {
    return (character >= 0x064B && character <= 0x065F) || character == 0x0670;
}

// Letters in the form that joins them.
bool isForm(char32_t character) {
    return (character >= 0xFB50 && character < 0xFE00) || (character >= 0xFE70 && character < 0xFEFF);
}

// One line of text, and what it looks like.
class Line {
public:
    void add(char32_t character, const MarkedPart* look) {
        characters_.push_back(character);
        looks_.push_back(look);
    }

    void shape() {
        // One joined form is enough to leave the whole line as it is, so a text shaped before is
        // not turned round again.
        if (isShaped() || !findDirections()) return;
        std::vector<FriBidiArabicProp> joining(characters_.size());
        fribidi_get_joining_types(characters_.data(), length(), joining.data());
        fribidi_join_arabic(types_.data(), length(), levels_.data(), joining.data());
        // Lam and alef become one character; the place left over holds FRIBIDI_CHAR_FILL, which
        // keeps all lists equally long until write() skips it.
        fribidi_shape_arabic(FRIBIDI_FLAGS_ARABIC, levels_.data(), length(), joining.data(),
                             characters_.data());
        reorder();
    }

    void write(std::string& text) const {
        const MarkedPart* look = nullptr;
        for (size_t i = 0; i < characters_.size(); i++) {
            if (characters_[i] == FRIBIDI_CHAR_FILL) continue;
            // A part that the new order tears in two gets its marks around both pieces.
            if (looks_[i] != look) {
                if (look) text += endMarks(*look);
                look = looks_[i];
                text += startMarks(*look);
            }
            appendUtf8(text, characters_[i]);
        }
        if (look) text += endMarks(*look);
    }

private:
    FriBidiStrIndex length() const { return static_cast<FriBidiStrIndex>(characters_.size()); }
    bool isShaped() const { return std::ranges::any_of(characters_, isForm); }

    // False for a line that is read from left to right.
    bool findDirections() {
        types_.resize(characters_.size());
        levels_.resize(characters_.size());
        fribidi_get_bidi_types(characters_.data(), length(), types_.data());
        // Arabic digits are no letters and Hebrew letters are not Arabic, so neither is enough
        // alone.
        const bool arabic = std::ranges::any_of(
            types_, [](FriBidiCharType type) { return FRIBIDI_IS_LETTER(type) && FRIBIDI_IS_ARABIC(type); });
        std::vector<FriBidiBracketType> brackets(characters_.size());
        fribidi_get_bracket_types(characters_.data(), length(), types_.data(), brackets.data());
        // With direction_ set from the start, a line that begins with a Latin word still runs from
        // right to left. On failure the result is 0 and the line stays as written.
        return arabic && fribidi_get_par_embedding_levels_ex(types_.data(), brackets.data(), length(),
                                                             &direction_, levels_.data());
    }

    void reorder() {
        std::vector<FriBidiStrIndex> from(characters_.size());
        std::iota(from.begin(), from.end(), 0);
        // Goes by the level at the same index, so it must come before the characters move.
        fribidi_shape_mirroring(levels_.data(), length(), characters_.data());
        if (!fribidi_reorder_line(FRIBIDI_FLAG_REORDER_NSM, types_.data(), length(), 0, direction_,
                                  levels_.data(), characters_.data(), from.data()))
            return;
        const std::vector<const MarkedPart*> looks = looks_;
        // from[i] is where the character now at i stood before.
        for (size_t i = 0; i < from.size(); i++)
            looks_[i] = looks[from[i]];
    }

    std::vector<FriBidiChar> characters_;
    std::vector<const MarkedPart*> looks_;  // one for each character
    std::vector<FriBidiCharType> types_;
    std::vector<FriBidiLevel> levels_;
    FriBidiParType direction_ = FRIBIDI_PAR_RTL;
};

}  // namespace

std::string shapeArabic(std::string_view text, Digits digits) {
    std::string result;
    Line line;
    const std::vector<MarkedPart> parts = readMarkup(text);
    for (const MarkedPart& part : parts) {
        for (size_t place = part.begin; place < part.end;) {
            const char32_t character = nextCharacter(text, place);
            if (character == '\n') {
                line.shape();
                line.write(result);
                line = {};
                result += '\n';
            } else if (!isVowelMark(character)) {
                const bool isChanged = digits == Digits::hindu && character >= '0' && character <= '9';
                // '5' becomes U+0665, in lines without Arabic letters too.
                line.add(isChanged ? character - '0' + 0x0660 : character, &part);
            }
        }
    }
    line.shape();
    line.write(result);
    return result;
}

}  // namespace tessel
