/*
 * Reads, writes and converts texts with the macros and character tables of ICU. nextCharacter
 * decodes UTF-8 and appendUtf8 encodes it for the functions that convert, measure, trim or change
 * case, so broken input is replaced in these two places.
 */
#include "tessel/data/unicode.h"

#include <unicode/uchar.h>
#include <unicode/utf16.h>
#include <unicode/utf8.h>

namespace tessel {

// place must be below the size, as a byte is read before the end is checked. It moves on by at
// least one byte, so loops end on broken text too.
char32_t nextCharacter(std::string_view text, size_t& place) {
    UChar32 character;
    U8_NEXT_OR_FFFD(text.data(), place, text.size(), character);
    return character;
}

void appendUtf8(std::string& text, char32_t character) {
    // The macro below checks nothing: a surrogate would come out as three bytes that are no UTF-8.
    if (character > 0x10FFFF || U_IS_SURROGATE(character)) character = 0xFFFD;
    char bytes[U8_MAX_LENGTH];
    int length = 0;
    U8_APPEND_UNSAFE(bytes, length, character);
    text.append(bytes, length);
}

size_t utf16Length(std::string_view text) {
    size_t length = 0;
    for (size_t place = 0; place < text.size();)
        length += U16_LENGTH(nextCharacter(text, place));
    return length;
}

std::u16string toUtf16(std::string_view text) {
    std::u16string result;
    // Enough in any case: up to three bytes make one unit, and four make two.
    result.reserve(text.size());
    for (size_t place = 0; place < text.size();) {
        char32_t character = nextCharacter(text, place);
        if (character < 0x10000)
            result += static_cast<char16_t>(character);
        else
            (result += U16_LEAD(character)) += U16_TRAIL(character);
    }
    return result;
}

std::string toUtf8(std::u16string_view text) {
    std::string result;
    result.reserve(text.size());
    for (size_t place = 0; place < text.size();) {
        UChar32 character;
        // Joins a whole surrogate pair; a lone half comes through as it is, and appendUtf8
        // replaces it.
        U16_NEXT(text.data(), place, text.size(), character);
        appendUtf8(result, character);
    }
    return result;
}

// One character gives one character, so the German sharp s stays as it is in upper case. The
// number of bytes may still change.
static std::string mapped(std::string_view text, UChar32 (*map)(UChar32)) {
    std::string result;
    result.reserve(text.size());
    for (size_t place = 0; place < text.size();)
        appendUtf8(result, map(nextCharacter(text, place)));
    return result;
}

std::string upperCase(std::string_view text) {
    return mapped(text, u_toupper);
}
std::string lowerCase(std::string_view text) {
    return mapped(text, u_tolower);
}

bool isWhiteSpace(char32_t character) {
    return u_isUWhiteSpace(character);
}
bool isControl(char32_t character) {
    return u_charType(character) == U_CONTROL_CHAR;
}
bool isPunctuation(char32_t character) {
    return u_ispunct(character);
}

// `end` moves behind each character that isn't white space, so the last one counts: " a b " gives
// 1 to 4. White space alone leaves both at 0. The result points into the caller's text.
std::string_view trimmed(std::string_view text) {
    size_t start = 0, end = 0;
    bool inside = false;
    for (size_t place = 0; place < text.size();) {
        size_t before = place;
        if (isWhiteSpace(nextCharacter(text, place))) continue;
        if (!inside) start = before;
        inside = true;
        end = place;
    }
    return text.substr(start, end - start);
}

}  // namespace tessel
