/*
 * Covers decorations that give something: a bush, a present tree, a chest, a video balloon and an
 * object tied to an event. Each test stands one object, moves the clock and plays commands on it
 * as the server would. Coins start at 0 and add up over a test, so the final balance tells how
 * many picks paid. The events of the last command show how a gain was counted.
 */
#include "objects/buildings/building_test.h"
#include "objects/decor/decor_reward_base.h"
#include "objects/decor/present_factory.h"
#include "tessel/base/clock.h"

namespace wrenholt {
namespace {

struct Decor : BuildingTest {
    Decor() {
        // The chest costs 1 gold and repeats its reward twice, so it holds 2 * 5 = 10 coins.
        define(R"({
            "bench": {"superClass": "decor_object_base", "modelName": "bench_12r90"},
            "bush": {"superClass": "pick_decor_base", "modelName": "bush_1", "objectStates": [
                {"drop": {"pick": [{"items": [{"coins": {"min_quantity": 5}}]}]}}, {"stage_length": "1m"}]},
            "tree": {"superClass": "present_factory", "produceBuild": "bench", "objectStates": [
                {"stage_length": "1m"}, {"drop": {"collect": [{"items": [{"coins": {"min_quantity": 5}}]}]}}]},
            "chest": {"superClass": "decor_reward_base", "needOpenAnimation": true, "produceBuild": "bench",
                "preparedRewards": true, "repeatRewardCount": 2, "objectStates": [{"drop": {
                    "pick": [{"items": [{"gold": {"min_quantity": -1}}]}],
                    "pick_reward": [{"items": [{"coins": {"min_quantity": 5}}]}]}}]},
            "balloon": {"superClass": "time_limited_video_object", "objectStates": [
                {"drop": {"pick": [{"items": [{"coins": {"min_quantity": 5}}]}]}}]},
            "parcels": {"superClass": "time_limited_object_base"},
            "coins": {"itemType": "reward"}, "gold": {"itemType": "reward"}
        })");
        player.game_coins = player.premium = 0;
    }
    static void pass(double seconds) { tessel::Clock::instance().jump(seconds); }
    // The target id 1 is the one stand gives its object, so the view counts for what stands there.
    static void watchVideoFor(std::string_view name) {
        const auto view = GameActions::instance().getAction(Command::REGISTER_AD_VIEW);
        view->urlVars = {{"trigger", name}, {"success", 1}, {"targetObjectDBID", 1}};
        EXPECT_TRUE(view->play());
    }
};

TEST_F(Decor, sharesAFolderWithModelsThatDifferByANumber) {
    EXPECT_EQ(stand("bench").model3dPath(), "decor/bench/");
    // The number stays in the outer folder but is dropped from the inner one, where numbered
    // models meet.
    EXPECT_EQ(stand("bush").model3dPath(), "buildings/bush_1/decor/bush/");
}

TEST_F(Decor, isPickedAgainOnlyAfterItsTick) {
    stand("bush");
    EXPECT_TRUE(play(Command::PICK));
    pass(59);
    EXPECT_FALSE(play(Command::TICK));
    pass(1);
    // The minute is over, but the time alone does not free the bush: the tick has to change its
    // state first.
    EXPECT_FALSE(play(Command::PICK));
    EXPECT_TRUE(play(Command::TICK));
    EXPECT_TRUE(play(Command::PICK));
    EXPECT_EQ(player.game_coins, 10);
}

TEST_F(Decor, givesOneLastPresentAfterItsLife) {
    stand("tree", R"(state="1" life_time_value="30000")");
    EXPECT_TRUE(play(Command::PICK));
    EXPECT_EQ(counted("collect_present_factory", "tree"), 1);
    EXPECT_FALSE(play(Command::PICK));
    // The minute ends the stage and also exceeds the 30 seconds of life that were left.
    pass(60);
    EXPECT_TRUE(play(Command::TICK));
    EXPECT_TRUE(play(Command::PICK));
    // The last pick pays 5 coins again but is not counted as a collection, and the tree gives way
    // to its produceBuild.
    EXPECT_EQ(counted("collect_present_factory", "tree"), 0);
    EXPECT_EQ(player.game_coins, 10);
    EXPECT_EQ(whatStands(), "bench");
}

TEST_F(Decor, aChestThatCouldNotBePaidOpensLaterWithWhatItHolds) {
    const std::pair<const char*, int> cases[] = {{"", 10},
                                                 {R"(prepared_rewards='{"gold": -1, "coins": 20}')", 20}};
    for (const auto& [attributes, coins] : cases) {
        stand("chest", attributes);
        player.game_coins = 0;
        // Without premium the pick is refused and the chest keeps its contents; saved rewards of
        // 20 coins are paid later instead of the 10 from the table.
        EXPECT_FALSE(play(Command::PICK));
        player.premium = 1;
        EXPECT_TRUE(play(Command::PICK));
        EXPECT_EQ(player.game_coins, coins);
        EXPECT_EQ(player.premium, 0);
        EXPECT_EQ(counted("pick", "chest"), 1);
        EXPECT_EQ(counted("remove", "chest"), 1);
        EXPECT_EQ(whatStands(), "bench");
    }
}

TEST_F(Decor, aChestPreparesItsRewardsAndItsCostWhenItIsPlaced) {
    ObjectBase& chest = stand("chest");
    chest.onObjectCreated();
    XmlElement saved("chest");
    chest.saveObjectInfo(saved);
    // Parsed values are compared, so spacing in the saved text does not matter. The cost is saved
    // beside the reward.
    EXPECT_EQ(tessel::Json::parse(saved.get("prepared_rewards", std::string())),
              tessel::Json::parse(R"({"gold": -1, "coins": 10})"));
}

TEST_F(Decor, aVideoObjectGoesInThreeWaysAndPaysInOne) {
    for (const std::string_view command : {Command::PICK, Command::REMOVE_BUILD, Command::TICK}) {
        stand("balloon", R"(next_tick_time="1000")");
        pass(1);
        if (command == Command::REMOVE_BUILD) {
            // Without a watched video the removal is refused; the registered view then allows it.
            EXPECT_FALSE(play(command));
            watchVideoFor("balloon");
        }
        EXPECT_TRUE(play(command));
        EXPECT_EQ(whatStands(), "nothing");
        // Coins are not reset between the three rounds, so a constant 5 means that the first, the
        // pick, paid and the others added nothing.
        EXPECT_EQ(player.game_coins, 5);
    }
}

TEST_F(Decor, withoutAnEventHasNoRewardWhateverTheServerTells) {
    // The loaded state 1 is put back to 0 when no event runs, which leaves nothing to pick.
    EXPECT_EQ(stand("parcels", R"(state="1")").state(), 0);
    EXPECT_FALSE(play(Command::PICK));
}

}  // namespace
}  // namespace wrenholt
