/*
 * Reads typed members from one JSON object and turns mistakes into exceptions whose message begins
 * with the object's description. The constructor refuses anything but an object or null, and any
 * member outside the known list. The readers look members up through operator[], and number, flag
 * and text give their default where it returns null. The JSON is held by reference and has to
 * outlive the reader.
 */
#include "models/words.h"

#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>

namespace wrenholt::models {

Words::Words(const Json& json, std::string what, const std::vector<std::string_view>& known)
    : json_(json), what_(std::move(what)) {
    if (!json.is_object() && !json.is_null()) fail("must be an object in braces");
    for (const auto& [word, value] : json.items())
        if (std::ranges::find(known, word) == known.end())
            fail(fmt::format("has the unknown word \"{}\"", word));
}

void Words::fail(const std::string& mistake) const {
    throw std::runtime_error(what_ + " " + mistake);
}

const Words::Json& Words::operator[](const char* word) const {
    // Static, so that the returned reference stays valid after the call.
    static const Json nothing;
    auto found = json_.find(word);
    return found == json_.end() ? nothing : *found;
}

float Words::number(const char* word, float otherwise) const {
    const Json& value = (*this)[word];
    if (value.is_null()) return otherwise;
    if (!value.is_number()) fail(fmt::format("needs a number for \"{}\"", word));
    return value.get<float>();
}

bool Words::flag(const char* word, bool otherwise) const {
    const Json& value = (*this)[word];
    if (value.is_null()) return otherwise;
    if (!value.is_boolean()) fail(fmt::format("needs true or false for \"{}\"", word));
    return value.get<bool>();
}

std::string Words::text(const char* word, std::string otherwise) const {
    const Json& value = (*this)[word];
    if (value.is_null()) return otherwise;
    if (!value.is_string()) fail(fmt::format("needs a text for \"{}\"", word));
    return value.get<std::string>();
}

std::vector<float> Words::numbers(const char* word, size_t least, size_t most) const {
    const Json& value = (*this)[word];
    // With least at 1, a bare 5 is read as [5]; with least at 2 it falls through to the array
    // check and fails.
    if (value.is_number() && least <= 1) return {value.get<float>()};
    bool good = value.is_array() && value.size() >= least && value.size() <= most;
    if (good)
        for (const Json& member : value)
            good = good && member.is_number();
    if (!good) fail(fmt::format("needs {} to {} numbers for \"{}\"", least, most, word));
    return value.get<std::vector<float>>();
}

tessel::Vec3 Words::vector(const char* word, const tessel::Vec3& otherwise) const {
    if (!has(word)) return otherwise;
    const std::vector<float> values = numbers(word, 1, 3);
    if (values.size() == 1) return tessel::Vec3(values[0]);
    // [1, 2] passes the range of 1 to 3 in numbers, so a pair has to be refused here.
    if (values.size() == 2) fail(fmt::format("needs one or three numbers for \"{}\"", word));
    return {values[0], values[1], values[2]};
}

}  // namespace wrenholt::models
