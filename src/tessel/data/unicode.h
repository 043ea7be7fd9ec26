// Texts in all scripts. Every text of the program is UTF-8; where a text is cut or broken, its bad bytes
// count as one replacement character each and nothing fails.
#pragma once

#include <string>
#include <string_view>

namespace tessel {

// Half a surrogate pair, or what is no character at all, becomes U+FFFD.
void appendUtf8(std::string& text, char32_t character);

}  // namespace tessel
