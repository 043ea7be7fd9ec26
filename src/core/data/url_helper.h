// Addresses and the names of files in them.
#pragma once

#include <string>
#include <string_view>

namespace wrenholt {

class UrlHelper {
public:
    // What stands behind the last "/" or "\".
    static std::string getFileName(std::string_view url);
    static std::string getFileNameWithoutExtension(std::string_view url);
    // The value stands there as it is given.
    static std::string AddParamTooUrl(std::string_view url, std::string_view paramName,
                                      std::string_view value);
};

}  // namespace wrenholt
