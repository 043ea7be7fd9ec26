// Bytes and texts in the codes of addresses and messages.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace tessel {

std::string toBase64(std::string_view data);
// White space does not matter. Nothing for what isn't Base64.
std::optional<std::string> fromBase64(std::string_view text);

// Every byte but ASCII letters, digits and the kept characters becomes "%" and two upper-case digits.
std::string percentEncoded(std::string_view text, std::string_view kept = "-._~");
// A "%" without two digits after it stays.
std::string percentDecoded(std::string_view text);

// A new random id, as "1b4e28ba-2fa1-41d2-883f-0016d3cca427".
std::string makeGuid();

}  // namespace tessel
