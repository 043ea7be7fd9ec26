// The one place where the settings choose what the game runs on. The platform then chooses its store and its
// networks, by the settings or by what its page says.
#pragma once

#include <memory>
#include <string_view>

namespace wrenholt {

class PlatformApiWrapper;

// By the setting "platform". Throws ArgumentError for one that there isn't.
std::unique_ptr<PlatformApiWrapper> makePlatform(std::string_view name);

}  // namespace wrenholt
