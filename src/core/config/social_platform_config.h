// A social network as the settings window offers it.
#pragma once

#include <string>

#include "platform/login/social_platform.h"
#include "tessel/data/json.h"

namespace wrenholt {

struct SocialPlatformConfig {
    SocialPlatformConfig(SocialPlatform platform, const tessel::Json& data)
        : platform(platform), localizationKey(data["name"].asText()), iconPath(data["icon_path"].asText()) {}

    std::string localizedName() const;

    SocialPlatform platform;
    std::string localizationKey;
    std::string iconPath;
};

}  // namespace wrenholt
