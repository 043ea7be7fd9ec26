#include "core/data/url_helper.h"

namespace wrenholt {

std::string UrlHelper::getFileName(std::string_view url) {
    return std::string(url.substr(url.find_last_of("/\\") + 1));
}

std::string UrlHelper::getFileNameWithoutExtension(std::string_view url) {
    const std::string name = getFileName(url);
    return name.substr(0, name.rfind('.'));
}

std::string UrlHelper::AddParamTooUrl(std::string_view url, std::string_view paramName,
                                      std::string_view value) {
    const char separator = url.find('?') == url.npos ? '?' : '&';
    return fmt::format("{}{}{}={}", url, separator, paramName, value);
}

}  // namespace wrenholt
