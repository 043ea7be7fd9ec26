// Unions between the players of one server.

#include <gmock/gmock.h>

#include "core/config/dynamic_config.h"
#include "economy/shop/game_shop_utils.h"
#include "guidance/cheats/cheat_manager.h"
#include "server/players.h"
#include "server/unions.h"
#include "social/unions/union_manager.h"
#include "support/two_players.h"

namespace wrenholt {
namespace {

using enum UnionUserStatus;

struct Membership : TwoPlayers {
    Membership() { grow(); }

    static UnionManager& unions() { return UnionManager::instance(); }
    static int limitOfAnimals() { return GameShopUtils::limitCountByObjectType(*itemNamed("chicken")); }
    static UnionPointer own() { return unions().playerUnion(); }
    static URLVariables settings(const std::string& name, UnionType type) {
        return {{"union_name", name},       {"union_description", "We like it here"},
                {"union_level", 8},         {"union_type", static_cast<int>(type)},
                {"union_frame", 3},         {"union_priority_language", 2},
                {"union_background", 1},    {"union_picture", 2}};
    }
    static std::string textIn(const XmlDocument& answer) { return answer.findElement("message").get("code"); }

    // Unions open at level 8.
    void grow() {
        CheatManager::instance().performCustomCommand("setUserLevel", {"10"});
        CheatManager::instance().performCustomCommand("addItem", {"coins", "5000"});
        settle();
    }
    static void grow(PlayerByHand& other) {
        other.send(Command::DEVELOPER_CHEAT_ACTION, {{"cheat_cmd", "set_user_level"}, {"level", 10}});
        other.send(Command::DEVELOPER_CHEAT_ACTION,
                   {{"cheat_cmd", "add_item"}, {"item", "coins"}, {"quantity", 5000}});
    }
    void found(UnionType type = UnionType::CLOSE_UNION_TYPE) {
        GameActionProcessor::actionsQueue().enqueueAction(Command::CREATE_UNION, settings("The Larks", type));
        settle();
        ASSERT_TRUE(own());
    }
    std::string keyOf(const std::string& farmID) {
        Players players(game.data());
        return Unions::keyOf(players, farmID);
    }
};

TEST_F(Membership, opensTheUnionsOfResidentsToWhoeverPlaysAlone) {
    const int limit = limitOfAnimals();
    unions().invokePreferredUnions();
    game.runUntil([] { return unions().preferredUnionsData().size() == 2; });
    for (const UnionPointer& offered : unions().preferredUnionsData()) {
        EXPECT_GT(offered->totalScore, 0);
        EXPECT_EQ(offered->unionActiveUsers().size(), offered->membersCount);
        EXPECT_TRUE(offered->unionActiveUsers().front()->profile().photoUrl().ends_with(".png"));
    }

    const UnionPointer birds = unions().preferredUnionsData().front();
    unions().sendConnect(birds->unionCreatorId, birds->unionId, UnionManager::AsRequest::no);
    settle();
    ASSERT_EQ(own(), birds);
    EXPECT_TRUE(player().isUnionBeginner());
    EXPECT_EQ(own()->unionActiveUsers().size(), 4);
    EXPECT_EQ(own()->membersCount, 4);

    const int64_t coins = player().game_coins, score = own()->totalScore;
    unions().unionBuffInvest(unions().unionBuff(UnionManager::ANIMALS_LIMIT_UNION_BUFF), false, {});
    settle();
    EXPECT_EQ(limitOfAnimals(), limit + 1) << "that was the point that it lacked";
    EXPECT_EQ(player().game_coins, coins - 40);
    EXPECT_EQ(player().unionScore, 3);
    EXPECT_EQ(own()->totalScore, score + 3);
    EXPECT_EQ(player().unionSpendImprovePoint, 1);
    game.save();
    EXPECT_EQ(own()->totalScore, score + 3) << "on the server, too";
    EXPECT_EQ(player().unionScore, 3);

    playAs("Ann");
    EXPECT_EQ(limitOfAnimals(), limit + 1);
    GameActionProcessor::actionsQueue().enqueueAction(Command::LEAVE_UNION);
    settle();
    EXPECT_FALSE(own());
    EXPECT_EQ(limitOfAnimals(), limit);
    EXPECT_EQ(player().unionSpendImprovePoint, 1) << "no new points for who comes and goes";
    found();
    EXPECT_TRUE(player().isUnionOwner());
    EXPECT_EQ(own()->emblem.borderIndex(), 3);
    EXPECT_EQ(own()->emblem.imageIndex(), 2);
}

}  // namespace
}  // namespace wrenholt
