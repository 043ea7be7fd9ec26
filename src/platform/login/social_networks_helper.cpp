/*
 * Tells what the networks and the platform of this build mean for settings, pictures and friends.
 * Except for getKeyForPaymentPlatform(), which leaves the work to RewardManager, everything here
 * asks GameContext::apiManager, so that must exist first. The lists are compared in isOn(), which
 * both public tests share.
 */
#include "platform/login/social_networks_helper.h"

#include "core/startup/game_context.h"
#include "economy/rewards/reward_manager.h"
#include "platform/login/api_manager.h"

namespace wrenholt {

std::string SocialNetworksHelper::getKeyForPaymentPlatform(const tessel::Json& root, std::string_view key) {
    return RewardManager::instance().getPreprocessedAction(root, key);
}

bool SocialNetworksHelper::canHaveFriends() {
    const ApiManager& api = *GameContext::apiManager;
    return api.socialPlatform() != SocialPlatform::NONE ||
           std::ranges::any_of(api.platform->supportedSocialPlatforms(), [](SocialPlatform network) {
               // LOCAL is no network to connect, so offering it isn't enough. A player who is
               // logged in with it has passed the test above already.
               return network != SocialPlatform::NONE && network != SocialPlatform::LOCAL;
           });
}

bool SocialNetworksHelper::isOn(const tessel::Json& networks) {
    const std::string own(tessel::enumText(GameContext::apiManager->gamePlatform()));
    // Names must match whole and to the letter: a blank after a comma would belong to the next
    // name and spoil it.
    const auto isMeant = [&](std::string_view name) { return name == "all" || name == own; };
    if (networks.isArray())
        return std::ranges::any_of(networks,
                                   [&](const tessel::Json& name) { return isMeant(name.asText()); });

    // The views below point into this string, so it has to live as long as the loop.
    const std::string text = networks.asText();
    std::string_view left = text;
    while (!left.empty()) {
        const std::string_view name = left.substr(0, left.find(','));
        if (isMeant(name)) return true;
        // From "_AN_,_IP_" this takes five characters, the name and its comma. "_IP_" has no comma
        // behind it, so min() takes four instead of five, as going past the end is undefined.
        left.remove_prefix(std::min(name.size() + 1, left.size()));
    }
    return false;
}

std::string SocialNetworksHelper::iconPathByNetwork(const tessel::Json& iconPathForNetwork) {
    return iconPathForNetwork[tessel::enumText(GameContext::apiManager->gamePlatform())].asText();
}

}  // namespace wrenholt
