// The entities of XML texts, both ways. Other entities, and characters by number, are left as they are.
#pragma once

#include <string>
#include <string_view>

namespace wrenholt {

class TagEscaper {
public:
    static std::string encode(std::string_view text);
    static std::string decode(std::string_view text);
};

}  // namespace wrenholt
