// Reads the members of one JSON object of a recipe. A word that nobody knows is a mistake that the writer
// wants to hear of, so the known ones are listed.
#pragma once

#include <nlohmann/json.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "tessel/math/vector.h"

namespace wrenholt::models {

class Words {
public:
    using Json = nlohmann::ordered_json;

    // `what` names the object in messages. Null is an object without words. Throws std::runtime_error, as
    // everything here does.
    Words(const Json& json, std::string what, const std::vector<std::string_view>& known);

    bool has(const char* word) const { return json_.contains(word); }
    const Json& operator[](const char* word) const;  // null without it
    float number(const char* word, float otherwise) const;
    bool flag(const char* word, bool otherwise) const;
    std::string text(const char* word, std::string otherwise = {}) const;
    // One number stands for all three.
    tessel::Vec3 vector(const char* word, const tessel::Vec3& otherwise) const;
    std::vector<float> numbers(const char* word, size_t least, size_t most) const;

    [[noreturn]] void fail(const std::string& mistake) const;

private:
    const Json& json_;
    std::string what_;
};

}  // namespace wrenholt::models
