// Texts in all scripts. Every text of the program is UTF-8. Bytes that are no UTF-8 count as replacement
// characters (U+FFFD), so nothing here ever fails. Names and keys are compared with == and <, byte by byte.
#pragma once

#include <string>
#include <string_view>

namespace tessel {

// The character that starts at this place, which moves on to the next one:
//
//     for (size_t place = 0; place < text.size();) draw(nextCharacter(text, place));
char32_t nextCharacter(std::string_view text, size_t& place);
// Half a surrogate pair, or what is no character at all, becomes U+FFFD.
void appendUtf8(std::string& text, char32_t character);

// Places and lengths of texts are often told in units of UTF-16.
size_t utf16Length(std::string_view text);
std::u16string toUtf16(std::string_view text);
std::string toUtf8(std::u16string_view text);

// Letter by letter, the same in all languages.
std::string upperCase(std::string_view text);
std::string lowerCase(std::string_view text);

bool isWhiteSpace(char32_t character);
bool isControl(char32_t character);
bool isPunctuation(char32_t character);

// Without the white space at both ends.
std::string_view trimmed(std::string_view text);

}  // namespace tessel
