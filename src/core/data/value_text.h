// Values as texts, in the form in which attributes and variables travel between client and server.
#pragma once

#include <string_view>

namespace wrenholt {

// Reads a value of the field's type: int, uint32_t, int64_t, uint64_t, float, double, bool, std::string or
// Json. A text that holds none is logged and leaves the field as it is. Whether it worked.
template <class T>
bool readValue(std::string_view text, T& field);

}  // namespace wrenholt
