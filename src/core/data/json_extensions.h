// Members of JSON objects that count only if they are of the right kind: the text "5" is no number here, and
// a null is no text. Where the kind doesn't matter, json["name"].asInt() is shorter.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "tessel/data/json.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

// Fetches the member, checks its kind and only then converts it; the other getters down to
// getObjectOrDefault() work the same way. The fallback stands in for any member of another kind,
// while an empty text is still a text and is returned as it is.
inline std::string getStringOrDefault(const tessel::Json& node, std::string_view key,
                                      std::string_view ifOther = {}) {
    const tessel::Json member = node[key];
    return member.isText() ? member.asText() : std::string(ifOther);
}
inline int getIntOrDefault(const tessel::Json& node, std::string_view key, int ifOther = 0) {
    const tessel::Json member = node[key];
    return member.isNumber() ? member.asInt() : ifOther;
}
// For numbers that may not fit an int, such as times in milliseconds.
inline int64_t getLongOrDefault(const tessel::Json& node, std::string_view key, int64_t ifOther = 0) {
    const tessel::Json member = node[key];
    return member.isNumber() ? member.asLong() : ifOther;
}
inline bool getBoolOrDefault(const tessel::Json& node, std::string_view key, bool ifOther = false) {
    const tessel::Json member = node[key];
    return member.isBool() ? member.asBool() : ifOther;
}
// Without a fallback of its own the caller gets an empty object, so it can go through the members
// at once. An array counts as another kind too.
inline tessel::Json getObjectOrDefault(const tessel::Json& node, std::string_view key,
                                       tessel::Json ifOther = tessel::Json::object()) {
    const tessel::Json member = node[key];
    return member.isObject() ? member : std::move(ifOther);
}

// Unlike the getters above, this checks no kinds: each value goes through asText(), whatever it
// is, and none is skipped.
inline tessel::OrderedMap<std::string, std::string> toStringDictionary(const tessel::Json& object) {
    tessel::OrderedMap<std::string, std::string> result;
    for (const auto& [name, value] : object.members())
        result.set(name, value.asText());
    return result;
}
// Converts each value with asInt() in the same way, with no fallback to choose.
inline tessel::OrderedMap<std::string, int> toIntDictionary(const tessel::Json& object) {
    tessel::OrderedMap<std::string, int> result;
    for (const auto& [name, value] : object.members())
        result.set(name, value.asInt());
    return result;
}

}  // namespace wrenholt
