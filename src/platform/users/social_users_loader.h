// Fetches the player's friends on the network, in the background: first those who play, then the others. It
// takes its time, so that even a player with thousands of friends is no burden to the network: one request a
// second, for a hundred people at most, and nobody is asked for again and again.
#pragma once

#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

#include "tessel/base/handle.h"

namespace wrenholt {

class SocialProfile;
class SocialUsersManager;

class SocialUsersLoader : public tessel::Trackable {
public:
    static constexpr size_t LOAD_BATCH_SIZE = 100;
    static constexpr int MAX_TRIES = 5;  // after the first one

    // Hands the friends to the manager.
    explicit SocialUsersLoader(SocialUsersManager& manager) : manager_(manager) {}

    void beginFriendsLoading();

private:
    using Ids = std::vector<std::string>;
    using Step = void (SocialUsersLoader::*)();

    void later(Step step);
    void askForGameFriends();
    void nextGameFriendsBatch();
    void onGameFriendsLoaded();
    void nextUserFriendsBatch();
    void onAllFriendsLoaded();

    void loadFriendsProfilesBatch(const Ids& ids, void (SocialUsersManager::*add)(SocialProfile&), Step next,
                                  Step onFinish);
    Ids takeBatch(const Ids& ids);
    static void onLoadError(const std::string& message);

    SocialUsersManager& manager_;
    Ids appFriendsIds_, userFriendsIds_;
    std::unordered_map<std::string, int> userTries_;
};

}  // namespace wrenholt
