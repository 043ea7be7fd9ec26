// What the settings know by its address.
#pragma once

#include <string>

#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/platform_api_wrapper.h"

namespace wrenholt {

// Leaves the game for it.
inline void openLink(const std::string& url) {
    GameContext::apiManager->platform->redirectToUrl(url);
}

// Of a picture that is given by a whole address, or by its path among the items.
inline std::string linkedPictureUrl(const std::string& link) {
    return link.find("://") == link.npos ? ResourcePaths::getItemBundleSpecificUrl(link) : link;
}

}  // namespace wrenholt
