// Texts of players on their way to and from the servers.
#pragma once

#include <string>
#include <string_view>

namespace wrenholt {

class SafeString {
public:
    // Whether this is a name in its safe form: "@" and then letters, digits, "=" and "_".
    static bool isSafe(std::string_view text);
    // Without the signs that would end a variable of an address.
    static std::string sanitiseUserString(std::string_view text);
};

}  // namespace wrenholt
