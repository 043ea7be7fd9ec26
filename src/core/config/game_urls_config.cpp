/*
 * Turns the JSON entry of one game into store paths and links by platform, and looks up display
 * names for games, community buttons and social networks. The configurations keep only
 * localization keys; the text is fetched through GameContext::text at each call, so that must be
 * set by then.
 */
#include "core/config/game_urls_config.h"

#include "core/config/social_platform_config.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"

namespace wrenholt {

using tessel::Json;

GameUrlsConfig::GameUrlsConfig(std::string_view name, const Json& data)
    : gameName(name),
      bannerPath(data["banner_path"].asText()),
      gameNameL10nKey(data["game_name_key"].asText()),
      googlePlayPath(data["google_play"].asText()),
      iosPath(data["ios"].asText()) {
    for (const auto& [platformName, url] : data["social_game_urls"].members())
        if (auto platform = tessel::enumFromText<GamePlatform>(platformName))
            gameUrls.set(*platform, url.asText());
    // The iterator pair builds one CommunityUrlConfig from each JSON element, which its explicit
    // constructor allows here.
    for (const auto& [platformName, communities] : data["social_community_urls"].members())
        if (auto platform = tessel::enumFromText<GamePlatform>(platformName))
            communityUrls.set(*platform, {communities.begin(), communities.end()});
}

std::string GameUrlsConfig::localizedGameName() const {
    return GameContext::text->get(gameNameL10nKey);
}

std::string CommunityUrlConfig::localizedText() const {
    return GameContext::text->get(l10nKey);
}

std::string SocialPlatformConfig::localizedName() const {
    return GameContext::text->get(localizationKey);
}

}  // namespace wrenholt
