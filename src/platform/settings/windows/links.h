// What the settings know by its address.
#pragma once

#include <string>

#include "core/config/static_config.h"
#include "core/localization/localization_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/platform_api_wrapper.h"
#include "tessel/data/format.h"

namespace wrenholt {

// Leaves the game for it. What begins with a slash is a page of the game's own server, and {0} in it the
// player's language.
inline void openLink(const std::string& url) {
    const auto ownPage = [&] {
        return StaticConfig::instance().LOADER_PARAMS.configServerUrl() +
               tessel::formatText(url.substr(1), GameContext::text->getUserLocale());
    };
    GameContext::apiManager->platform->redirectToUrl(url.starts_with('/') ? ownPage() : url);
}

// Of a picture that is given by a whole address, or by its path among the items.
inline std::string linkedPictureUrl(const std::string& link) {
    return link.find("://") == link.npos ? ResourcePaths::getItemBundleSpecificUrl(link) : link;
}

}  // namespace wrenholt
