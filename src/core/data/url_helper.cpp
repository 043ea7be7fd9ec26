/*
 * Takes addresses apart and builds them, as plain text and without checking that they are valid.
 * The functions for names and extensions share the rule that a name starts behind the last slash
 * of either kind. Several lean on npos + 1 being 0, which makes a failed search mean the start of
 * the text.
 */
#include "core/data/url_helper.h"

#include "core/resources/resource_paths.h"
#include "tessel/data/coding.h"

namespace wrenholt {

std::string UrlHelper::getFileName(std::string_view url) {
    return std::string(url.substr(url.find_last_of("/\\") + 1));
}

std::string UrlHelper::getFileNameWithoutExtension(std::string_view url) {
    const std::string name = getFileName(url);
    // Only the last extension goes: "a.tar.gz" gives "a.tar". Without a point, rfind gives npos
    // and the name stays whole.
    return name.substr(0, name.rfind('.'));
}

std::string UrlHelper::getFileExtension(std::string_view url) {
    const std::string name = getFileName(url);
    const size_t point = name.rfind('.');
    return point == name.npos ? "" : name.substr(point + 1);
}

std::string UrlHelper::replaceFileExtension(std::string_view url, std::string_view newExtension) {
    const size_t nameStart = url.find_last_of("/\\") + 1;
    const size_t point = url.find('.', nameStart) == url.npos ? url.npos : url.rfind('.');
    std::string result(url.substr(0, point));
    if (!url.empty() && !newExtension.empty()) (result += '.') += newExtension;
    return result;
}

std::string UrlHelper::getBaseFilePath(std::string_view fullUrl) {
    const std::string root = ResourcePaths::getRootUrl("");
    // An address with another root is returned whole.
    return std::string(fullUrl.substr(fullUrl.starts_with(root) ? root.size() : 0));
}

std::string UrlHelper::combineUrlParts(std::initializer_list<std::string_view> urlParts) {
    constexpr std::string_view slashes = "/\\";
    std::string result;
    for (const std::string_view& part : urlParts) {
        // Compares addresses, not texts, so a later part equal to the first isn't mistaken for it.
        // The first part keeps its leading slashes.
        if (&part == urlParts.begin()) {
            result = part;
            continue;
        }
        // An empty part in the middle adds no second slash, as the one it leaves is cut here on
        // the next turn: "a", "" and "b" give "a/b".
        result.resize(result.find_last_not_of(slashes) + 1);
        (result += '/') += part.substr(std::min(part.find_first_not_of(slashes), part.size()));
    }
    return result;
}

std::string UrlHelper::AddParamTooUrl(std::string_view url, std::string_view paramName,
                                      std::string_view value) {
    const char separator = url.find('?') == url.npos ? '?' : '&';
    return fmt::format("{}{}{}={}", url, separator, paramName, value);
}

std::string UrlHelper::escapeUrlString(std::string_view url) {
    return tessel::percentEncoded(url, "-._~:/?#[]@!$&'()*+,;=");
}

std::string UrlHelper::UrlEncode(std::string_view text) {
    // The blank is kept for now so that it can become "+" at the end.
    std::string coded = tessel::percentEncoded(text, " !'()*-._");
    // Puts the hexadecimal digits in lower case: "%2F" becomes "%2f". This counts on two digits
    // behind each "%".
    for (size_t place = coded.find('%'); place != coded.npos; place = coded.find('%', place + 1))
        for (const size_t digit : {place + 1, place + 2})
            coded[digit] = static_cast<char>(std::tolower(coded[digit]));
    std::ranges::replace(coded, ' ', '+');
    return coded;
}

}  // namespace wrenholt
