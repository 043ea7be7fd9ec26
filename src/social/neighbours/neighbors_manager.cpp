#include "social/neighbours/neighbors_manager.h"

#include "core/config/static_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "platform/login/api_manager.h"
#include "platform/users/social_users_manager.h"

namespace wrenholt {
namespace {

NeighborsManager::Users sortedByLevel(NeighborsManager::Users users) {
    std::ranges::stable_sort(users, std::greater(),
                             [](const GameUser* user) { return std::pair(user->isTutor(), user->level); });
    return users;
}

void addTutor(NeighborsManager::Users& users) {
    if (std::ranges::none_of(users, &GameUser::isTutor))
        users.push_back(&SocialUsersManager::instance().getTutorUser());
}

}  // namespace

NeighborsManager::Users NeighborsManager::withStatus(NeighbourStatus status) const {
    Users found;
    std::ranges::copy_if(users, std::back_inserter(found),
                         [status](const GameUser* user) { return user->neighbourStatus == status; });
    return found;
}

std::vector<FriendsTypes> NeighborsManager::getFriendsPanelTabs() {
    const PlatformApiWrapper& platform = *GameContext::apiManager->platform;
    const SocialPlatform network = platform.socialPlatform();
    const bool hasFriends = (!platform.isOnlyNoneSocialPlatform() || platform.isOnlyOneSocialPlatform()) &&
                            !StaticConfig::instance().disableIDsFriendsAdding &&
                            network != SocialPlatform::FB && network != SocialPlatform::GD;
    if (!hasFriends) return {FriendsTypes::Neighbours};
    return {FriendsTypes::Friends, FriendsTypes::Neighbours};
}

NeighborsManager::Users NeighborsManager::sortedSocialFriendsAndVuzuvu() const {
    Users friends = withStatus(NeighbourStatus::SOCIAL);
    std::erase_if(friends, [](const GameUser* user) {
        return user->isPlayer() || (!user->shortID.empty() && user->shortID == player().shortID);
    });
    addTutor(friends);
    return sortedByLevel(std::move(friends));
}

NeighborsManager::Users NeighborsManager::sortedNeighbours() const {
    Users neighbours = gameNeighbours();
    if (GameContext::apiManager->platform->isOnlyNoneSocialPlatform()) addTutor(neighbours);
    return sortedByLevel(std::move(neighbours));
}

}  // namespace wrenholt
