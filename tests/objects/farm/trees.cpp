/*
 * Plays commands on fruit trees and wild growth and checks harvests, strikes, energy and warmth.
 * The fixture defines the objects and writes the combination and warmth settings; leaveHome moves
 * the game to a cold place, where strikes combine and warmth runs down. Energy, warmth and storage
 * live in singletons, so a test adds what it needs before it strikes.
 */
#include "economy/rewards/energy_manager.h"
#include "economy/rewards/warm_manager.h"
#include "farm_test.h"
#include "objects/animals/pet_animal_base.h"
#include "objects/farm/fruit_tree_base.h"
#include "objects/farm/wild_object_base.h"
#include "quests/locations/location_manager.h"

namespace wrenholt {
namespace {

struct Trees : FarmTest {
    Trees() {
        define(R"({
            "pear": {"superClass": "fruit_tree_base", "sell": true, "modelName": "pear", "harvests": 2, "objectStates": [
                {"stage_length": "60s", "drop": {"sell": [{"items": [{"coins": {"min_quantity": 7}}]}], "speed_up_by_gold": [{"items": [{"gold": {"min_quantity": -1}}]}]}},
                {"drop": {"pick": [{"items": [{"coins": {"min_quantity": -1}}]}]}},
                {"stage_length": "300s"},
                {"drop": {"pick": [{"items": [{"fruit": {"min_quantity": 3}}]}]}},
                {"drop": {"pick": [{"items": [{"wood": {}}]}]}}]},
            "oak": {"superClass": "wild_object_base", "modelName": "oak_big", "needChops": 12, "produceBuild": "stump",
                    "objectStates": [{"stage_length": "60s"}, {"drop": {
                "pick": [{"items": [{"energy": {"min_quantity": -1}}, {"wood": {}}]}],
                "pick5": [{"items": [{"energy": {"min_quantity": -5}}, {"wood": {"min_quantity": 100}}]}],
                "pet_pick": [{"items": [{"wood": {}}]}],
                "remove_on_pick": [{"items": [{"fruit": {}}]}]}}]},
            "stump": {"superClass": "wild_object_base", "needChops": 1, "defaultCreateState": 1},
            "dog": {"superClass": "pet_animal_base"},
            "coins": {"itemType": "reward"},
            "gold": {"itemType": "reward"},
            "energy": {"itemType": "reward"},
            "fruit": {"itemType": "inventory", "pseudoItem": true, "isProduct": true},
            "wood": {"itemType": "inventory", "pseudoItem": true, "isProduct": true}
        })");
        tessel::Json& settings = GameContext::dynamicConfig->gameSettingsData;
        settings.set("combo_settings",
                     tessel::Json::parse(
                         R"({"allowed_combinations": [5, 0, 3], "pick": {"5": "pick5", "3": "pick3"}})"));
        settings.set("warm_config",
                     tessel::Json::parse(R"({"warm_tick_add_interval": 60, "warm_tick_sub_interval": 10})"));
    }

    static bool strike(const ObjectBase& wild, int chops) {
        return play(Command::PICK, wild, {{"chops", chops}});
    }
    // To a cold place.
    void leaveHome() {
        GameContext::dynamicConfig->gameSettingsData.child("tilvane_locations_config")
            .set("location", tessel::Json::parse(R"({"4": {"need_warm_clothes": true}})"));
        goTo(glacier);
    }
    // The body runs before the members are destroyed, so the game returns to the home location
    // while glacier, a member, still exists.
    ~Trees() override { goTo(location); }

    Location glacier{4, "glacier", size, size, {ground({0, 0, size, size})}, {}, {0, 0}};
};

TEST_F(Trees, aFruitTreeBearsAsOftenAsItsItemSaysAndThenWithers) {
    auto& tree = put<FruitTreeBase>("pear", R"(state="0" next_tick_time="60000")");
    EXPECT_FALSE(play(Command::PICK, tree));
    ASSERT_TRUE(play(Command::SPEED_UP_BY_PREMIUM_CURRENCY, tree));
    // One round is a pick in state 1 for a coin, 300 seconds of growth, TICK, and a pick for 3
    // fruit. After the second harvest the tree goes on to its last state instead of back to state
    // 1.
    for (int harvest = 1; harvest <= 2; harvest++) {
        EXPECT_EQ(tree.model3dPath() + tree.model3dName(), "fruit_trees/pear/pear_01");
        EXPECT_FALSE(play(Command::SPEED_UP_BY_PREMIUM_CURRENCY, tree));
        ASSERT_TRUE(play(Command::PICK, tree));
        wait(299);
        EXPECT_FALSE(play(Command::PICK, tree) || play(Command::TICK, tree));
        wait(1);
        ASSERT_TRUE(play(Command::TICK, tree) && play(Command::PICK, tree));
        EXPECT_EQ(stored("fruit"), 3 * harvest);
    }
    EXPECT_EQ(player.game_coins, 98);
    EXPECT_TRUE(tree.isWizened() && !tree.canMove());
    ASSERT_TRUE(play(Command::PICK, tree));
    // That pick removed the tree, so it is asked for by id and the reference is no longer used.
    EXPECT_EQ(world->objects.getById(1), nullptr);
    EXPECT_EQ(stored("wood"), 1);
}

TEST_F(Trees, aTreeIsPaidForOnceWhateverTheCommandSays) {
    // The price of 7 comes from the first state although the tree is in its second, and a quantity
    // of 100 does not multiply it.
    ASSERT_TRUE(play(Command::SELL, put<FruitTreeBase>("pear", R"(state="1")"), {{"quantity", 100}}));
    EXPECT_EQ(player.game_coins, 107);
}

TEST_F(Trees, wildGrowthTakesAsManyStrikesAsThereIsEnergyAndLeavesWhatItProduces) {
    auto& oak = put<WildObjectBase>("oak", R"(state="0" next_tick_time="60000")");
    EnergyManager::instance().addEnergy(7);
    EXPECT_FALSE(strike(oak, 1)) << "a seedling";
    wait(60);
    ASSERT_TRUE(play(Command::TICK, oak));
    EXPECT_EQ(oak.model3dPath(), "wild_objects/oak/");

    // A negative number must not undo strikes, and 9 is cut to the energy at hand: the two
    // commands together make 7 strikes for 7 energy.
    ASSERT_TRUE(strike(oak, -3) && strike(oak, 9));
    EXPECT_EQ(oak.madeChops(), 7);
    EXPECT_EQ(stored("wood"), 7) << "no combinations at home";

    EnergyManager::instance().addEnergy(50);
    ASSERT_TRUE(strike(oak, 40));
    // Only 5 of the 12 strikes are missing, so asking for 40 costs 5 energy. The last strike adds
    // the remove_on_pick fruit once.
    EXPECT_EQ(EnergyManager::instance().energy(), 45);
    EXPECT_EQ(stored("fruit"), 1);
    EXPECT_TRUE(world->objects.getFirstByItemName("stump") && !world->objects.getFirstByItemName("oak"));
}

TEST_F(Trees, awayFromHomeStrikesMakeCombinationsAndTheRestIsPaidPlainly) {
    leaveHome();
    auto& oak = put<WildObjectBase>("oak", R"(state="1")");
    EnergyManager::instance().addEnergy(12);
    // 12 is split into 5 + 5 + 2: two pick5 give 200 wood for 10 energy, and the last two, too few
    // for a 3, give 2 wood for 2. The 0 among the allowed sizes has to be passed over.
    ASSERT_TRUE(strike(oak, 12));
    EXPECT_EQ(stored("wood"), 202);
    EXPECT_EQ(EnergyManager::instance().energy(), 0);
}

TEST_F(Trees, aPetStrikesWithItsOwnEnergy) {
    auto& oak = put<WildObjectBase>("oak", R"(state="1")");
    auto& dog = put<PetAnimalBase>("dog", R"(state="1" extra_int_data="4" life_time_value="900000")");
    // An oak is no pet, so its id is refused. The dog's energy of 4 cuts 12 strikes to 4, and with
    // none left the next command is skipped.
    EXPECT_FALSE(play(Command::PET_PICK, oak, {{"chops", 12}, {"pet", oak.objectDBID()}}));
    ASSERT_TRUE(play(Command::PET_PICK, oak, {{"chops", 12}, {"pet", dog.objectDBID()}}));
    EXPECT_EQ(std::tuple(oak.madeChops(), dog.petEnergy(), stored("wood")), std::tuple(4, 0, 4));
    EXPECT_FALSE(play(Command::PET_PICK, oak, {{"chops", 12}, {"pet", dog.objectDBID()}}));
}

TEST_F(Trees, warmthComesBackAtHomeAndRunsOutInTheCold) {
    WarmManager& warmth = WarmManager::instance();
    warmth.addWarm(-30);
    EXPECT_TRUE(warmth.allowedByWarm());
    wait(150);
    // Taking 30 left 0, which is still enough at home. 150 seconds bring back 2, one for each full
    // 60.
    EXPECT_EQ(warmth.warm(), 2);
    EXPECT_THROW(warmth.addWarm(-3), ResourceError);
    wait(86'400);
    warmth.addWarm(5);
    // A day refills warmth to 30 and no further, but an addition may go beyond: 30 + 5 = 35.
    EXPECT_EQ(warmth.warm(), 35);

    leaveHome();
    warmth.beginSteps();
    // In the cold one is lost per 10 seconds: 35 - 34 = 1. After another day it stands at 0, not
    // below, and here 0 no longer suffices.
    wait(340);
    EXPECT_EQ(warmth.warm(), 1);
    wait(86'400);
    EXPECT_FALSE(warmth.allowedByWarm());
    EXPECT_EQ(warmth.warm(), 0);
}

}  // namespace
}  // namespace wrenholt
