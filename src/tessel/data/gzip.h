// The gzip format, both ways.
#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace tessel {

std::string gzip(std::string_view data);

// Nothing for data that is damaged, cut off, or unpacks to more than `limit` bytes.
std::optional<std::string> gunzip(std::string_view data, size_t limit = size_t(1) << 30);

}  // namespace tessel
