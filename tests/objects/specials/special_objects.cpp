/*
 * Sets up a small field of special objects and checks what becomes of them as buildings are
 * completed and neighbours removed. The fixture defines the items once. The tests place objects,
 * or let the empty field bring its own, then play COMPLETE_BUILD through build() and count what
 * stands afterwards by item name.
 */
#include "core/commands/game_actions.h"
#include "display/world/world_test.h"
#include "economy/storage/storage_manager.h"
#include "objects/specials/water_elements.h"

namespace wrenholt {
namespace {

struct Specials : WorldTest {
    Specials() {
        define(R"({
            "plot": {"id": 150001, "superClass": "creatable_building_places", "buildingPlace": true,
                     "produceBuild": "house", "needCountProduce": true, "positionPlaceX": "0:3"},
            "cave": {"id": 150009, "superClass": "creatable_cave_building_place", "buildingPlace": true,
                     "produceBuild": "house", "requiredTask": 7, "positionPlaceX": "0:6"},
            "house": {"superClass": "building_base"},
            "sluice": {"superClass": "water_elements", "produceBuild": "house",
                       "specialBuildings": [{"itemName": "dry"}],
                       "objectStates": [{"drop": {"produce_build": [{"items": [{"rope": {"min_quantity": -1}}]}]}}]},
            "dry": {"produceBuild": "wet"},
            "wet": {},
            "rope": {"itemType": "inventory", "pseudoItem": true},
            "stump": {"superClass": "spread_anchor", "move": true, "relatedSpreadObjectsPool": "201,202"},
            "bush": {"id": 201},
            "berry": {"id": 202}
        })");
        UserManager::instance().player()->level = 9;
    }

    // Whether the server hears of it.
    static bool build(URLVariables variables) {
        // The answer is true only if the action played and its request isn't skipped, so a false
        // can come from either half.
        const auto action = GameActions::instance().getAction(Command::COMPLETE_BUILD);
        action->urlVars = action->heard(variables);
        return action->play() && !action->shouldSkipRequest();
    }
    size_t count(std::string_view name) const { return world->objects.getObjectsByItemName(name).size(); }
};

TEST_F(Specials, findAPlaceByItsItemWhateverIdTheOtherSideGaveIt) {
    load("<field/>");
    // The cave's id is sent with the plot's type on purpose. The type 150001 must decide, so the
    // plot at x 3 becomes the house and the cave stays. A second try finds no plot left.
    const int caveId = world->objects.getFirstByItemName("cave")->objectDBID();
    EXPECT_FALSE(build({{"itemID", caveId}, {"typeID", 150009}})) << "its task is open";
    EXPECT_TRUE(build({{"itemID", caveId}, {"typeID", 150001}}));
    EXPECT_EQ(count("plot"), 0);
    EXPECT_EQ(count("cave"), 1);
    EXPECT_EQ(world->objects.getFirstByItemName("house")->x(), 3);
    EXPECT_FALSE(build({{"itemID", caveId}, {"typeID", 150001}}));
}

TEST_F(Specials, advanceWithTheirWaterElementOnlyIfThatIsBuilt) {
    auto& sluice = static_cast<WaterElements&>(put("sluice", 1, 1));
    put("dry", 3, 1);
    // The sluice is object 1 and the first dry object 2, hence the "2" here and the itemID 1
    // below.
    EXPECT_EQ(sluice.specialBuildingsDBIDs(), "2");
    EXPECT_FALSE(build({{"itemID", 1}}));
    EXPECT_EQ(count("wet"), 0);

    put("dry", 5, 1);
    // The drop costs one rope, so without it the first build was refused and nothing turned wet.
    // With one in storage the same command turns both dry objects wet, including the one placed
    // later.
    StorageManager::instance().addItemToStorage(item("rope"), 1);
    EXPECT_TRUE(build({{"itemID", 1}}));
    EXPECT_EQ(count("wet"), 2);
    EXPECT_EQ(count("dry"), 0);
}

TEST_F(Specials, holdAnAnchorWhileAnyOfItsPoolStands) {
    const ObjectBase& stump = put("stump", 1, 1);
    // The berry's id 202 is the second entry of the pool "201,202", so one member anywhere in the
    // list is enough to hold the stump.
    ObjectBase& berry = put("berry", 3, 1);
    EXPECT_FALSE(stump.canMove());
    world->removeObject(berry);
    EXPECT_TRUE(stump.canMove());
}

}  // namespace
}  // namespace wrenholt
