/*
 * Keeps named texts in order and converts them from and to JSON and query strings. Both
 * constructors and fromQuery store through set, so its treatment of nulls and its conversion to
 * text hold for each of them. Queries are read by one splitter that hands over each pair, which
 * fromQuery collects and other callers can consume without storing.
 */
#include "core/data/url_variables.h"

#include "tessel/data/coding.h"

namespace wrenholt {

URLVariables::URLVariables(std::initializer_list<tessel::Json::Member> variables) {
    for (const auto& [name, value] : variables)
        set(name, value);
}

URLVariables::URLVariables(const tessel::Json& object) {
    for (const auto& [name, value] : object.members())
        set(name, value);
}

URLVariables URLVariables::fromQuery(std::string_view query) {
    URLVariables result;
    readQuery(query, [&](std::string_view name, const std::string& value) { result.set(name, value); });
    return result;
}

void URLVariables::readQuery(std::string_view query, const Take& take) {
    while (!query.empty()) {
        std::string_view piece = query.substr(0, query.find('&'));
        query.remove_prefix(std::min(piece.size() + 1, query.size()));
        size_t sign = piece.find('=');
        // "flag" and "a=1=2" are skipped, while "a=" passes with an empty value. The test comes
        // before decoding, so a coded "%3D" in a value does no harm.
        if (sign == piece.npos || sign != piece.rfind('=')) continue;
        // The name is a view into the query and lives no longer than its text; the value is a
        // string of its own.
        take(piece.substr(0, sign), tessel::percentDecoded(piece.substr(sign + 1)));
    }
}

const std::string& URLVariables::operator[](std::string_view name) const {
    // A reference is returned, so the empty text must outlive the call. A found one refers into
    // the map: don't hold it across changes.
    static const std::string nothing;
    const std::string* value = variables_.find(name);
    return value ? *value : nothing;
}

std::string URLVariables::getItemOrDefault(std::string_view name, std::string_view ifMissing) const {
    const std::string* value = variables_.find(name);
    return value ? *value : std::string(ifMissing);
}

void URLVariables::set(std::string_view name, const tessel::Json& value) {
    if (value.exists() && !value.isNull()) variables_.set(std::string(name), value.asText());
}

tessel::Json URLVariables::toJson() const {
    tessel::Json result = tessel::Json::object();
    // Values go out as texts, so a 3 that was set comes back as "3".
    for (const auto& [name, value] : variables_)
        result.set(name, value);
    return result;
}

std::string URLVariables::toString() const {
    std::string result;
    for (const auto& [name, value] : variables_) {
        if (!result.empty()) result += '&';
        // Names are encoded here but not decoded by readQuery: "a b" is read back as "a%20b".
        result += tessel::percentEncoded(name) + "=" + tessel::percentEncoded(value);
    }
    return result;
}

}  // namespace wrenholt
