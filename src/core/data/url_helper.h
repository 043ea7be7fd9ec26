// Addresses and the names of files in them.
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

namespace wrenholt {

class UrlHelper {
public:
    // What stands behind the last "/" or "\".
    static std::string getFileName(std::string_view url);
    static std::string getFileNameWithoutExtension(std::string_view url);
    // Without the point.
    static std::string getFileExtension(std::string_view url);
    // An empty one takes the extension away.
    static std::string replaceFileExtension(std::string_view url, std::string_view newExtension);

    // Without the root of the game's files on the static server.
    static std::string getBaseFilePath(std::string_view fullUrl);

    // With exactly one "/" between two parts: "https://a/" and "/b/" give "https://a/b/".
    static std::string combineUrlParts(std::initializer_list<std::string_view> urlParts);
    // The value stands there as it is given.
    static std::string AddParamTooUrl(std::string_view url, std::string_view paramName,
                                      std::string_view value);

    // A whole address: what may stand in one is kept.
    static std::string escapeUrlString(std::string_view url);
    // A value of a form: "a b" gives "a+b".
    static std::string UrlEncode(std::string_view text);
};

}  // namespace wrenholt
