// Where a game of the family is found: in the stores, on the networks and in its communities.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/config/community_url_config.h"
#include "platform/wrappers/game_platform.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

struct GameUrlsConfig {
    // Platforms that this build doesn't know are left out.
    GameUrlsConfig(std::string_view name, const tessel::Json& data);

    std::string localizedGameName() const;

    std::string gameName;
    std::string bannerPath;
    std::string gameNameL10nKey;
    std::string googlePlayPath;
    std::string iosPath;
    tessel::OrderedMap<GamePlatform, std::string> gameUrls;
    tessel::OrderedMap<GamePlatform, std::vector<CommunityUrlConfig>> communityUrls;
};

}  // namespace wrenholt
