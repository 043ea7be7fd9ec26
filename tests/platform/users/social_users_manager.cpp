/*
 * Checks that SocialUsersManager loads friends' profiles in batches of at most 100, retries those
 * that fail to come, and then announces the result through events. Crowd stands in for the
 * network: it lists the ids, answers requests at once and records the size of each. Portal hands
 * that same Crowd to the login code, so the test can read the sizes afterwards.
 */
#include "platform/users/social_users_manager.h"

#include "platform/login/login_test.h"
#include "platform/users/social_profile.h"

namespace wrenholt {
namespace {

// Has 250 friends who play, of whom one has left, and two who don't play.
struct Crowd : LocalSocialApiWrapper {
    void loadFriends(FriendState state, std::function<void(const Ids&)> onIds, const OnError&) override {
        Ids ids;
        for (int id = 0; id < (state == FriendState::PLAYING ? 250 : 2); id++)
            ids.push_back(fmt::format("{}{}", state == FriendState::PLAYING ? "player " : "other ", id));
        onIds(ids);
    }
    void getProfiles(const Ids& uids, const Ids&, const OnProfiles& onProfiles) override {
        requests.push_back(uids.size());
        std::vector<SocialProfile*> profiles;
        // "player 7" is silently left out of the answer, with no error reported, which is what
        // makes the manager ask again.
        for (const std::string& uid : uids)
            if (uid != "player 7") profiles.push_back(&SocialProfile::get(uid));
        onProfiles(profiles);
    }

    std::vector<size_t> requests;
};

struct SocialUsersManagerTest : LoginTest {
    struct Portal : Desktop {
        std::shared_ptr<SocialApiWrapper> getSocialApiWrapper(SocialPlatform) const override { return crowd; }
        std::shared_ptr<Crowd> crowd = std::make_shared<Crowd>();
    };
};

TEST_F(SocialUsersManagerTest, loadsFriendsInBatches) {
    Portal portal;
    api->platform = &portal;
    portal.initSocial({}, [](SocialApiWrapper&) {}, {});
    size_t players = 0;
    bool isDone = false;
    GameContext::eventManager->onAppInstalledFriendsLoaded.add(
        this, [&](const std::vector<std::string>& ids) { players = ids.size(); });
    GameContext::eventManager->onAllSocialFriednsLoaded.add(this, [&] { isDone = true; });

    SocialUsersManager& friends = SocialUsersManager::instance();
    friends.beginSocialFriendsLoad();
    frames.run(0.5, 5);
    EXPECT_EQ(portal.crowd->requests, std::vector<size_t>{100}) << "one a second";
    frames.run(1, 60);
    EXPECT_TRUE(isDone);
    // Of the 250 ids, the one without a profile is not counted.
    EXPECT_EQ(players, 249u);
    // The one who has left is asked for six times in all.
    EXPECT_EQ(portal.crowd->requests, (std::vector<size_t>{100, 100, 52, 1, 1, 1, 2}));
    // 249 players and 2 others.
    EXPECT_EQ(friends.appAllUsers().size(), 251u);

    EXPECT_EQ(friends.getUnInvitedFriends().size(), 2u);
    friends.appNotInstalledUsers()[0]->inInvitedWithCurrentSession = true;
    EXPECT_EQ(friends.getUnInvitedFriends().size(), 1u);
}

}  // namespace
}  // namespace wrenholt
