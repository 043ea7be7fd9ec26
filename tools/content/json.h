// JSON as people write it: members keep their order, and what is said twice is an error instead of a
// silent loss.
#pragma once

#include <nlohmann/json.hpp>
#include <string>
#include <string_view>

namespace wrenholt {

using Json = nlohmann::ordered_json;

// Throws with the place of the fault. // comments are allowed.
Json parseJson(std::string_view text);

}  // namespace wrenholt
