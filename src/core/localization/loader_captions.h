// What the loading screen pretends to be busy with.
#pragma once

#include <span>
#include <string_view>

namespace wrenholt {

// English ones for a locale without its own.
std::span<const std::string_view> loaderCaptions(std::string_view locale);

}  // namespace wrenholt
