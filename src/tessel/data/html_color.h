// Colours as texts: "#RGB", "#RGBA", "#RRGGBB", "#RRGGBBAA" or a name, in either case of letters.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "tessel/math/color.h"

namespace tessel {

std::optional<Color> readHtmlColor(std::string_view text);

// "#RRGGBBAA".
std::string htmlText(const Color& color);

}  // namespace tessel
