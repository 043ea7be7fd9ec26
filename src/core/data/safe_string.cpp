/*
 * Checks names for their safe form and strips separators from the texts of players.
 */
#include "core/data/safe_string.h"

namespace wrenholt {

bool SafeString::isSafe(std::string_view text) {
    constexpr std::string_view allowed = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789=_";
    // The size is tested before text[0] is read; "@" alone fails.
    return text.size() > 1 && text[0] == '@' && text.find_first_not_of(allowed, 1) == text.npos;
}

std::string SafeString::sanitiseUserString(std::string_view text) {
    std::string result(text);
    // "a=1&b" becomes "a1b".
    std::erase_if(result, [](char letter) { return letter == '&' || letter == '?' || letter == '='; });
    return result;
}

}  // namespace wrenholt
