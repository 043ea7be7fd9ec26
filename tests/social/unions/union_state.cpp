// What the server tells of unions, and what the player's improvements make of it.

#include "../../economy/rewards/rewards_test.h"
#include "core/time/time_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "social/unions/union_manager.h"
#include "tessel/data/dates.h"

namespace wrenholt {
namespace {

// Feeds the client answers like the server's and checks what the union manager, the player and the
// improvements make of them. The constructor sets the tables of improvements and daily points,
// tell() sends JSON as the value of an element, and join() gives the player a union on which most
// tests build. Investing takes the price at once, while the union score waits for the server's
// answer, so those tests play the command first and answer afterwards.
struct UnionState : RewardsTest {
    UnionState() {
        define(R"({"union_like": {"itemType": "reward"}, "coins": {"itemType": "reward"},
                  "gold": {"itemType": "reward"}})");
        // A place in an improvement's lists is a level: 10 points reach level 1 and 30 reach level
        // 2. A place in daily_points is the number of points already spent: the first costs 20
        // coins or 1 gold and brings 3 likes, the second 30 or 2 and brings 5, the third only 4
        // gold and brings nothing.
        config().gameSettingsData.set("unions_settings", Json::parse(R"({
            "level": 3, "emblem_border_last_number": 5, "first_update_improvement_points_gold_cost": 10,
            "union_buffs": {
                "coins_union_buff": {"union_point_on_level": [0, 10, 30], "skill_level": [1, 1.1, 1.9], "union_members_lock": [0, 5, 10]},
                "late_buff": {"union_point_on_level": [5, 10], "skill_level": [0, 2], "union_members_lock": [0, 0]}
            },
            "daily_points": [
                {"point": {"coins": 20, "gold": 1, "object_states": [{"drop": {"point_reward": [{"items": [{"union_like": {"min_quantity": 3}}]}]}}]}},
                {"point": {"coins": 30, "gold": 2, "object_states": [{"drop": {"point_reward": [{"items": [{"union_like": {"min_quantity": 5}}]}]}}]}},
                {"point": {"gold": 4, "object_states": [{}]}}
            ]})"));
    }

    static UnionManager& unions() { return UnionManager::instance(); }
    static void tell(const std::string& element, const std::string& json) {
        XmlElement told(element);
        told.setAttribute("value", Json::parse(json));
        answer(told.toString());
    }
    // The player has a place in the union 7_1, which has six members.
    static void join(const std::string& more = "") {
        answer(R"(<game_data union_creator_id="7" union_id="1" union_status="2"/>)");
        // The extra text goes inside the outer object after other fields, so it must begin with a
        // comma. The improvement "gone" is not in the settings, and the answer must be read all
        // the same. Joining again sets the total score back to 50.
        tell("user_union_data",
             R"({"union_info": {"union_creator_id": "7", "union_id": "1", "union_name": "Larks",
             "members_count": 6, "total_score": 50}, "union_improves": {"imprd": {"coins_union_buff": {"p": 9}, "gone": {"p": 9}}})" +
                 more + "}");
    }
    static const UnionBuffBase& coinsBuff() { return unions().unionBuff("coins_union_buff"); }
};

TEST_F(UnionState, tellsTheLevelOfAnImprovement) {
    const struct {
        int points, level, next, members;
        float effect;
        int whole;
    } cases[] = {{0, 0, 10, 5, 1, 1}, {9, 0, 10, 5, 1, 1}, {10, 1, 30, 10, 1.1f, 1}, {99, 2, 30, 0, 1.9f, 1}};
    // A threshold counts as reached when it is met: 9 points are level 0, 10 are level 1. Past the
    // last level the next threshold stays at 30, but no members are asked for.
    for (const auto& [points, level, next, members, effect, whole] : cases) {
        // A copy, so the points set here don't reach the manager's own improvement.
        UnionBuffBase buff = coinsBuff();
        buff.currentPoints = points;
        EXPECT_EQ(buff.currentLevel(), level) << points;
        EXPECT_EQ(buff.pointsForNextLevel(), next) << points;
        EXPECT_EQ(buff.unionMembersForNextLevel(), members) << points;
        EXPECT_EQ(buff.currentLevelAsFloatEffect(), effect) << points;
        EXPECT_EQ(buff.currentLevelEffect(), whole) << "cut toward zero";
        EXPECT_EQ(buff.isMaxLevel(), level == 2) << points;
    }
    EXPECT_EQ(unions().unionBuff("late_buff").currentLevel(), 0) << "below its first threshold";
    // An improvement without settings multiplies by 1 but adds 0, so the whole effect is not the
    // float one cut short here.
    EXPECT_EQ(unions().unionBuff("unheard_of").currentLevelAsFloatEffect(), 1);
    EXPECT_EQ(unions().unionBuff("unheard_of").currentLevelEffect(), 0);
}

TEST_F(UnionState, paysForThePointThatWasSpent) {
    join(R"(, "union_spend_improve_point": 1)");
    const auto invest = [](bool withGold) {
        return play(Command::UNION_BUFF_INVEST,
                    {{"improve_key", "coins_union_buff"}, {"is_gold_improve", withGold}});
    };
    // One point is spent already, so the price is that of the second: 30 of 100 coins.
    EXPECT_EQ(text(invest(false)->rewards), "coins -30");
    EXPECT_EQ(stock("coins"), 70);
    EXPECT_EQ(player().unionScore, 0) << "not before the server agrees";
    answer(R"(<game_data union_spend_improve_point="2"/>)");
    // The false flag says the player's counters lack the reward, so the client adds it: 0 + 5 for
    // the player, 50 + 5 for the union. The count has moved on to 2 by now, yet the reward must be
    // that of the point just bought, not of the next.
    join(R"(, "union_spend_improve_point": 2, "has_improve_reward": false)");
    EXPECT_EQ(player().unionScore, 5) << "that of the second point";
    EXPECT_EQ(unions().playerUnion()->totalScore, 55);

    EXPECT_TRUE(invest(false)->shouldSkipRequest()) << "coins don't buy the third";
    EXPECT_EQ(text(invest(true)->rewards), "gold -4");
    join(R"(, "union_spend_improve_point": 3)");
    EXPECT_EQ(player().unionScore, 5) << "the answer says nothing of a reward";
    // With no fourth point, each cost stays at the last one given: coins from the second point,
    // gold from the third.
    EXPECT_EQ(coinsBuff().coinsCost(), 30);
    EXPECT_EQ(coinsBuff().goldCost(), 4);
    EXPECT_TRUE(invest(true)->rewards.empty()) << "no point is left";

    EXPECT_EQ(UnionManager::updateImprovementPointsGoldCost(), 10);
    player().improvementPointsUpdatePerDayCounter = 3;
    // The first price doubled three times: 10 * 2 * 2 * 2.
    EXPECT_EQ(UnionManager::updateImprovementPointsGoldCost(), 80);
    // A new refresh time clears the spent points, even though the same message still says 3.
    tell("user_union_data", R"({"next_refresh_day_time": 5, "union_spend_improve_point": 3})");
    EXPECT_EQ(player().unionSpendImprovePoint, 0) << "another day has begun";
}

// The command comes again with a login, whose answer has the point's reward in the player's counters.
TEST_F(UnionState, paysOnceForAPointWhoseAnswerWasLost) {
    join();
    play(Command::UNION_BUFF_INVEST, {{"improve_key", "coins_union_buff"}});
    const auto login = GameActions::instance().getAction(Command::SAVE_GAME);
    login->urlVars.set("first_request", "true");
    login->applyServerSyncXML(XmlDocument::fromText(R"(<answer><game_data union_score="3"/></answer>)"));
    // The login has brought the first point's 3 likes and the flag is true, so nothing is added;
    // paying again would make 6.
    join(R"(, "union_spend_improve_point": 1, "has_improve_reward": true)");
    EXPECT_EQ(player().unionScore, 3);
}

TEST_F(UnionState, needsEnoughMembersForTheNextLevel) {
    join();
    // Nine points are level 0, whose next level asks for 5 members, and the union has 6. With 4
    // the command takes no coins.
    EXPECT_TRUE(coinsBuff().hasEnoughUnionMembers());
    unions().playerUnion()->membersCount = 4;
    const auto action = play(Command::UNION_BUFF_INVEST, {{"improve_key", "coins_union_buff"}});
    EXPECT_TRUE(action->rewards.empty());
    EXPECT_FALSE(action->shouldSkipRequest()) << "the server may know of new members";
}

TEST_F(UnionState, keepsWhatWasToldInFullAndSkipsWhatIsBroken) {
    join();
    // The first request names the player's own union differently, and the name told in full must
    // stay. The second has no ids and is dropped, which leaves two.
    tell("unions_requests_data", R"([{"union_creator_id": "7", "union_id": "1", "union_name": "Crows"},
        {"union_name": "Nobody's"}, {"union_creator_id": "8", "union_id": "2", "union_name": "Owls", "life_time_date": 99}])");
    EXPECT_EQ(unions().playerUnion()->unionName(), "Larks");
    ASSERT_EQ(unions().mailRequestsData.size(), 2);
    EXPECT_EQ(unions().mailRequestsData.back().unionModel->unionName(), "Owls");
    EXPECT_EQ(unions().mailRequestsData.back().lifeTimeDate, 99);
    // The first invitation doesn't say who sent it, so only the second is kept.
    tell("unions_invitations_data", R"([{"union_info": {"union_creator_id": "8", "union_id": "2"}},
        {"union_info": {"union_creator_id": "8", "union_id": "2"}, "user_info": {"server_user_id": "21", "first_name": "Ida"}}])");
    ASSERT_EQ(unions().mailInvitationsData.size(), 1);
    EXPECT_EQ(unions().mailInvitationsData.front().user->farmID(), "21");

    answer(R"(<union_users_data><user/>
        <user id="21" union_creator_id="7" union_id="1" union_status="1" union_score="50"/>
        <user id="22" union_creator_id="7" union_id="1" union_status="3" union_score="70"/>
        <user id="23" union_creator_id="7" union_id="1" union_status="5" union_score="9"/>
        <user id="24" union_creator_id="8" union_id="2" union_status="3"/></union_users_data>)");
    Union& own = *unions().playerUnion();
    // Users 21 and 22 and the player himself. The user without an id is skipped, 23 is a
    // candidate, and 24 belongs to another union.
    ASSERT_EQ(own.unionActiveUsers().size(), 3);
    EXPECT_EQ(own.unionActiveUsers().front()->farmID(), "22");
    EXPECT_EQ(GameUser::get("21").topUnionMembersPlace, 2);
    // The order follows scores as they are at the call: 22 led with 70, and now ties with 21 at
    // 50.
    GameUser::get("22").unionScore = 50;
    EXPECT_EQ(own.unionActiveUsers().front()->farmID(), "21") << "the older farm, whoever looks";
    EXPECT_EQ(own.getCeoId(), "21");
    ASSERT_EQ(own.unionCandidatesUsers().size(), 1);
    own.removeUnionUser(GameUser::get("23"));
    EXPECT_EQ(own.totalScore, 50) << "nothing of a candidate's score was in it";
    own.removeUnionUser(GameUser::get("21"));
    // The total is the 50 that join() told, not a sum over members, so taking out the 50 of user
    // 21 leaves 0.
    EXPECT_EQ(own.totalScore, 0);
    EXPECT_FALSE(GameUser::get("21").hasUnion());

    // Empty ids mean that the player has no union, and the empty data takes the improvement's 9
    // points away.
    answer(R"(<game_data union_creator_id="" union_id=""/><user_union_data value="{}"/>)");
    EXPECT_FALSE(unions().playerUnion());
    EXPECT_EQ(coinsBuff().currentPoints, 0);
}

TEST_F(UnionState, ranksEachUnionOnce) {
    // The repeated union and the one without a creator are skipped before places are given, so the
    // fourth entry gets place 2. The first name told for a union stays.
    unions().tops.processUnionsRatingsData(XmlDocument::fromText(R"(<unions>
        <union union_creator_id="7" union_id="1" union_name="Larks"/>
        <union union_creator_id="7" union_id="1" union_name="Crows"/>
        <union union_id="3"/>
        <union union_creator_id="8" union_id="2"/></unions>)"));
    const auto& rows = unions().tops.rows({});
    ASSERT_EQ(rows.size(), 2);
    EXPECT_EQ(rows.front().unionModel->unionName(), "Larks");
    EXPECT_EQ(rows.back().currentPlace, 2);
}

TEST_F(UnionState, findsTheContestThatRuns) {
    const struct {
        const char* contests;
        int current;
    } cases[] = {
        {R"([[1, -9, -1], [2, -3, 1], [3, 1, 5]])", 2},
        {R"([[1, -9, -1], [3, 1, 5]])", 1},
        {R"([[3, 1, 5]])", -1},
        {R"([[4, -2, 3], [5, -1, 3]])", 5},
    };
    // The numbers are an id, then the start and end in days from now. A running contest is chosen
    // first, then one that has ended, and -1 is given if all are still to come. Of two that run, 5
    // is taken, which began later.
    for (const auto& [contests, current] : cases) {
        Json told = Json::array();
        for (const Json& contest : Json::parse(contests)) {
            // No case uses day 0, so the result doesn't hang on the exact moment of the run.
            const auto day = [&](int index) {
                const int64_t now = TimeManager::instance().currentServerTimeInMilliseconds();
                return tessel::dateText(tessel::toUtcDate(now + contest[index].asLong() * 86'400'000));
            };
            told.add(
                Json::object({{"contest_id", contest[0]}, {"time_start", day(1)}, {"time_end", day(2)}}));
        }
        unions().tops.runningContests = Json::object({{"week", told}});
        EXPECT_EQ(UnionTops::getCurrentContestIdByRateKey("week"), current) << contests;
    }
}

TEST_F(UnionState, keepsTheChosenEmblemWithinWhatThereIs) {
    // The told border 9 is above the last number, 5, but is kept and names both pictures until
    // something is chosen. Then the border is brought down to 5 and the image raised from -3 to 0.
    UnionEmblem told(9, 0, 0);
    EXPECT_TRUE(told.borderUrl().ends_with("/unions/emblem_border_9.png"));
    EXPECT_TRUE(told.maskUrl().ends_with("/unions/emblem_mask_9.png"));
    told.setImageIndex(-3);
    EXPECT_EQ(told.borderIndex(), 5) << "any choice brings all of them back";
    EXPECT_EQ(told.imageIndex(), 0);
}

}  // namespace
}  // namespace wrenholt
