/*
 * Checks which strangers the game suggests as neighbours, how long a list of them lasts and what
 * happens when its file can't be had. The fixture listens to the start of web calls, counts those
 * that ask for the list and can spoil their address. Tests call suggested(), which asks, lets the
 * game run and then reads the ids, and they compare these with the number of searches.
 */
#include "support/two_players.h"

namespace wrenholt {
namespace {

struct SuggestedPlayers : TwoPlayers, tessel::Trackable {
    SuggestedPlayers() {
        tessel::Web::instance().starts.add(this, [this](tessel::WebCall& call) {
            const size_t name = call.address.find("invitable_neighbours");
            if (name == call.address.npos) return;
            searches++;
            // With no_ put before the name, the call goes out for another file than the one that
            // is served.
            if (isFileMissing) call.address.insert(name, "no_");
        });
        // As the window does.
        GameContext::eventManager->onInvitablePlayersUpdated.add(this, [] { manager().invitablePlayers(); });
    }
    static NeighborsManager& manager() { return NeighborsManager::instance(); }
    std::vector<std::string> suggested() {
        // This call asks for the list. What it returns is ignored, as the answer may come only
        // while the game runs.
        manager().invitablePlayers();
        game.run(3);
        std::vector<std::string> ids;
        std::ranges::transform(manager().invitablePlayers(), std::back_inserter(ids), &GameUser::shortID);
        return ids;
    }

    int searches = 0;
    bool isFileMissing = false;
};

TEST_F(SuggestedPlayers, areStrangersWhoDontMindIt) {
    PlayerByHand eve(game, "Eve"), shy(game, "Shy");
    shy.send(Command::SET_INVITABLE_FLAG, {{"new_value", "false"}});
    for (int slot = 0; slot < 2; slot++)
        manager().buyNeighborsSlot();
    for (int resident = 102; resident <= 108; resident++)
        befriend(std::to_string(resident));
    game.run(1);
    tessel::Clock::instance().jump(3600);
    game.run(0.1);
    // Seven residents are neighbours by now and Shy has declined, which leaves two.
    EXPECT_THAT(suggested(), testing::UnorderedElementsAre(RESIDENT, eve.farmID));
}

TEST_F(SuggestedPlayers, haveWhoeverElsePlaysHereAmongThem) {
    EXPECT_EQ(suggested().size(), 3);
    PlayerByHand eve(game, "Eve");
    game.save();
    // Eve takes one of the three places and doesn't add a fourth.
    EXPECT_THAT(suggested(), testing::AllOf(testing::SizeIs(3), testing::Contains(eve.farmID)));
    befriend(eve.farmID);
    EXPECT_THAT(suggested(), testing::AllOf(testing::SizeIs(3), testing::Not(testing::Contains(eve.farmID))));
}

TEST_F(SuggestedPlayers, stayThroughARestartUnlessHePays) {
    const std::vector<std::string> first = suggested();
    ASSERT_EQ(first.size(), 3);
    const int64_t gold = player().premium;
    manager().speedupInvitableRefresh();
    // The second call in a row must be free: one search and one gold are all that both may cost.
    manager().speedupInvitableRefresh();
    const std::vector<std::string> second = suggested();
    EXPECT_EQ(searches, 2);
    EXPECT_EQ(player().premium, gold - 1);
    EXPECT_FALSE(manager().isWaitServerData());
    playAs("Ann");
    EXPECT_EQ(suggested(), second);
}

TEST_F(SuggestedPlayers, pauseAfterAFileThatFails) {
    isFileMissing = true;
    EXPECT_TRUE(suggested().empty());
    // The count is kept rather than fixed, as it only matters that asking again adds nothing to
    // it.
    const int attempts = searches;
    EXPECT_TRUE(suggested().empty());
    EXPECT_EQ(searches, attempts);
    EXPECT_FALSE(manager().checkSpeedupInvitableRefresh());

    isFileMissing = false;
    // Ten minutes are enough to end the pause.
    tessel::Clock::instance().jump(600);
    EXPECT_EQ(suggested().size(), 3);
}

}  // namespace
}  // namespace wrenholt
