// A button that leads to one of the game's communities.
#pragma once

#include <string>

#include "tessel/data/json.h"

namespace wrenholt {

struct CommunityUrlConfig {
    explicit CommunityUrlConfig(const tessel::Json& data)
        : l10nKey(data["text"].asText()),
          buttonImagePath(data["icon_path"].asText()),
          url(data["url"].asText()) {}

    std::string localizedText() const;

    std::string l10nKey;
    std::string buttonImagePath;
    std::string url;
};

}  // namespace wrenholt
