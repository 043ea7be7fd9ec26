/*
 * Checks how a building turns into its next stage, which materials it lists and where its model
 * lies. Each case stands a single object on the estate, sets level and coins, and plays
 * COMPLETE_BUILD on it. The outcome is read from what occupies the tile, from the player's balance
 * and from the events of the last command.
 */
#include "objects/buildings/building_base.h"

#include "objects/buildings/building_test.h"

namespace wrenholt {
namespace {

struct Building : BuildingTest {
    Building() {
        // Two level limits differ: the material asks for level 2, while requiredLevel lets the
        // building be completed from level 3. Gold has no quantity and counts as a gain of 1.
        define(R"({
            "site": {"superClass": "building_base", "produceBuild": "house", "requiredLevel": 3,
                "objectStates": [{"drop": {"produce_build": [{"items": [
                    {"level": {"min_quantity": -2}}, {"coins": {"min_quantity": -30}}, {"gold": {}}]}]}}]},
            "house": {"superClass": "building_base", "modelName": "house_building2"},
            "ruin": {"superClass": "building_base", "removeOnBuild": true, "modelName": "mill_old"},
            "pier": {"superClass": "building_base", "modelName": "pier_building1", "modelPath": "sea"},
            "level": {"itemType": "reward"}, "coins": {"itemType": "reward"}, "gold": {"itemType": "reward"}
        })");
        player.level = 1;
        player.premium = 0;
    }
};

TEST_F(Building, becomesItsNextStageOnlyWithTheLevelAndTheMaterials) {
    const struct {
        int level, coins;
        const char* stands;
        int coinsLeft;
    } cases[] = {{2, 30, "site", 30}, {3, 29, "site", 29}, {3, 31, "house", 1}};
    for (const auto& [level, coins, stands, coinsLeft] : cases) {
        stand("site");
        player.level = level;
        player.game_coins = coins;
        // Coins change exactly when the stage is completed, so the difference also tells whether
        // the server should hear of it.
        EXPECT_EQ(play(Command::COMPLETE_BUILD), coins != coinsLeft);
        EXPECT_EQ(whatStands(), stands);
        EXPECT_EQ(player.game_coins, coinsLeft);
    }
    // Premium is not reset between cases, so 1 proves that the refused ones gave no gold.
    EXPECT_EQ(player.premium, 1);
    EXPECT_EQ(counted("complete_build", "site"), 1);
}

TEST_F(Building, thatIsFinishedStaysUnlessBuildingRemovesIt) {
    stand("house");
    EXPECT_FALSE(play(Command::COMPLETE_BUILD));
    stand("ruin");
    EXPECT_TRUE(play(Command::COMPLETE_BUILD));
    EXPECT_EQ(whatStands(), "nothing");
}

TEST_F(Building, listsALevelAmongItsMaterialsOnlyUntilItIsReached) {
    const BuildingBase& site = stand<BuildingBase>("site");
    player.level = 1;
    // Level and coins are listed; the gold is a gain and is left out.
    EXPECT_EQ(site.materialsData().size(), 2u);
    player.level = 2;
    EXPECT_EQ(site.materialsData().size(), 1u);
}

TEST_F(Building, findsItsModelInTheFolderOfTheFinishedOne) {
    EXPECT_EQ(stand("house").model3dPath(), "buildings/house/");
    EXPECT_EQ(stand("ruin").model3dPath(), "factories/mill/");
    EXPECT_EQ(stand("pier").model3dPath(), "sea/pier/");
}

}  // namespace
}  // namespace wrenholt
