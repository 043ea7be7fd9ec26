/*
 * Loads fields from XML into a small world and checks what becomes of them: which land is open,
 * which objects are kept, moved or replaced, and how they are found and counted. The tests also
 * follow the ids that are given out before the server confirms them, and the ghosts that stand on
 * the map for a while. Objects come in either through load(), as from the server, or through
 * put(), and the map, the object lists and the counts have to agree afterwards.
 */
#include "display/world/world.h"

#include "display/world/world_test.h"
#include "objects/model/pseudo_fog_item.h"

namespace wrenholt {
namespace {

struct FieldTest : WorldTest {
    // The fog of each tile: closed, waiting, at the edge, open or a wall.
    std::string fog(int width, int height) {
        // Rows are written from y 0 on, each followed by a space. Width and height must lie within
        // the map, because getTileSafe() gives null outside it.
        std::string text;
        for (int y = 0; y < height; y++) {
            for (int x = 0; x < width; x++) {
                const int layer = world->map.getTileSafe(x, y)->fogLayer;
                // The layers -1 to 2 are found in the text at layer + 1, so -1 becomes '-' and 2
                // becomes '2'. A wall is sorted out first and has its own sign.
                text += layer == WorldMapTile::WALL ? '#' : "-012"[layer + 1];
            }
            text += ' ';
        }
        return text;
    }
};

TEST_F(FieldTest, opensTheLandUpToTheFog) {
    // The ground is 8 by 3 on a map of 8 by 4, so the last row consists of walls, as do the two
    // tiles of the region at 1,1.
    Location narrow(0, "narrow", 8, 4, {ground({0, 0, 8, 3})}, {{.name = "wall", .rect = {1, 1, 1, 2}}},
                    {0, 0});
    goTo(narrow);
    load(R"(<field>
        <rock id="1" x="3" y="0" is_fog_object="true"/><rock id="2" x="3" y="1" is_fog_object="true"/>
        <rock id="3" x="3" y="2" is_fog_object="true"/><rock id="4" x="4" y="0" is_fog_object="true"/>
    </field>)");
    // In the first row, rock 1 stands on the '1' at x 3 and rock 4 behind it on the '2' at x 4.
    // From x 5 on all is closed.
    EXPECT_EQ(fog(8, 4), "00012--- 0#01---- 0#01---- ######## ");
    ObjectBase* rock = world->objects.getById(1);
    ASSERT_TRUE(rock);
    // Rock 4 is the answer, although three rocks with lower ids are fog objects too.
    EXPECT_EQ(world->objects.getFirstFogObjectByItemName("rock")->objectID, 4);
    // What is closed is covered by fog, in squares as great as possible.
    EXPECT_EQ(world->getFirstObjectAtPosition(5, 0)->itemName(), "wide_mist");
    EXPECT_EQ(world->getFirstObjectAtPosition(5, 2)->itemName(), "mist");
    EXPECT_FALSE(world->map.canPlaceObject(*rock, 5, 0));

    world->removeObject(*rock);
    // Only the first row moves on: x 3 is open now, and rock 4 is at the edge. The other rows
    // still have their own rocks in front.
    EXPECT_EQ(fog(8, 4), "00001--- 0#01---- 0#01---- ######## ");
}

TEST_F(FieldTest, addsWhatIsNewToWhatIsThere) {
    load(R"(<field><rock id="5" x="1" y="2"/><house id="6" x="4" y="4" rotation="90"/></field>)");
    ObjectBase* house = world->objects.getById(6);
    // Of these six entries one is new and kept, rock 7. The house is moved, not made again; an
    // unknown item, a missing id and an x that is no number are passed over; and rock 5 does not
    // become a fog object afterwards.
    load(R"(<field><house id="6" x="8" y="4"/><rock id="7" x="1" y="3"/><unknown id="8" x="1" y="1"/>
        <rock x="1" y="1"/><rock id="9" x="one" y="1"/><rock id="5" x="1" y="2" is_fog_object="true"/></field>)");
    EXPECT_EQ(world->objects.getById(6), house);
    EXPECT_EQ(world->getFirstObjectAtPosition(9, 5), house);
    EXPECT_EQ(world->getFirstObjectAtPosition(4, 4), nullptr);
    EXPECT_EQ(world->objects.objects.size(), 3);
    EXPECT_TRUE(world->objects.objectsFogItems.empty());
    // An answer without a field leaves everything as it is.
    load("");
    EXPECT_EQ(world->objects.objects.size(), 3);

    // With this set, the next field replaces the old one instead of adding to it, so id 6 can now
    // belong to a rock and the tiles of the house are free again.
    world->forceFieldUpdate = true;
    load(R"(<field><rock id="6" x="0" y="0"/></field>)");
    EXPECT_EQ(world->objects.getById(6)->itemName(), "rock");
    EXPECT_EQ(world->objects.objects.size(), 1);
    EXPECT_TRUE(world->map.isFreeForWalk(8, 4));
}

TEST_F(FieldTest, findsObjects) {
    using testing::ElementsAre;
    using Land = WorldObjects::Land;
    ObjectBase& house = put("house", 4, 4);
    ObjectBase &rock = put("rock", 1, 1), &other = put("rock", 2, 1);
    // The fog is laid on the tile directly, without any fog object, so that just the first rock
    // drops out of the searches in opened land.
    world->map.getTileSafe(1, 1)->fogLayer = WorldMapTile::FOG;
    const WorldObjects& objects = world->objects;
    EXPECT_THAT(objects.getObjectsByTaskTag("stones"), ElementsAre(&rock, &other));
    EXPECT_THAT(objects.getObjectsByTaskTag("stones", Land::opened), ElementsAre(&other));
    EXPECT_EQ(objects.getFirstByItemName("rock", Land::opened), &other);
    EXPECT_EQ(objects.getFirstByQuestTag("building_base"), &house);
    EXPECT_EQ(objects.getFirstByCoords(4, 4), &house);
    EXPECT_THAT(objects.getAllByTypeID(item("rock").id), ElementsAre(&rock, &other));

    const WorldObjectsManager& counts = WorldObjectsManager::instance();
    EXPECT_EQ(counts.getWorldObjectsCountByTypeId("wild_object_base"), 2);
    // The same call takes a super class or a task tag, and a list with commas adds up its parts:
    // one house and two rocks are 3.
    EXPECT_EQ(counts.getWorldObjectsCountByTypeId("stones"), 2);
    EXPECT_EQ(counts.getWorldObjectsCountByTypeIds("building_base,stones"), 3);
    world->removeObject(rock);
    EXPECT_THAT(objects.getObjectsByTaskTag("stones"), ElementsAre(&other));
    EXPECT_EQ(counts.getWorldObjectsCountByTypeId("wild_object_base"), 1);
}

// The next id follows the greater of two numbers: the last one the server named and the last one
// given out here. After 1002 was given, an answer of 1001 leads to 1003, and one of 2000 to 2001.
TEST_F(FieldTest, givesTheIdsThatTheServerWillGive) {
    WorldObjectsManager& ids = WorldObjectsManager::instance();
    const auto answer = [&](int lastItemId) {
        GameAction action;
        action.gameDataXml = XmlElement("game_data");
        action.gameDataXml.setAttribute("last_game_item_id", lastItemId);
        ids.loadState(action);
    };
    answer(1000);
    load("<field/>");
    EXPECT_EQ(ids.getNextItemId(), 1001);
    EXPECT_EQ(ids.getNextItemId(), 1002);
    answer(1001);  // it has not heard of the second one yet
    EXPECT_EQ(ids.getNextItemId(), 1003);
    answer(2000);
    EXPECT_EQ(ids.getNextItemId(), 2001);
    // Destroying the objects also forgets the ids given out for them. Otherwise the next one would
    // be 2002.
    world->destroyObjects();
    answer(2000);  // and never will
    EXPECT_EQ(ids.getNextItemId(), 2001);

    for (const int id : {-1, -2, -3})
        EXPECT_EQ(ids.getNextFreeId(), id);
    // Free ids are negative and count downwards. A released one is given again before a new one is
    // begun, so -2 comes before -4.
    ids.releaseFreeId(-2);
    EXPECT_EQ(ids.getNextFreeId(), -2);
    EXPECT_EQ(ids.getNextFreeId(), -4);
}

TEST_F(FieldTest, takesGhostsOffWhenThePlayerIsStopped) {
    const auto ghost = ObjectManager::createNewObjectBase(item("house"));
    ghost->init(WorldObjectsManager::instance().getNextFreeId());
    ghost->setPosition(3, 3);
    // A ghost takes up its tiles like a registered object. The test keeps its own pointer, so it
    // can still ask the ghost after the world has let it go.
    world->addGhostObject(ghost);
    EXPECT_FALSE(world->map.isFreeForWalk(3, 3));
    GameEventManager::instance().onStopGameAction.raise(nullptr);
    EXPECT_TRUE(world->map.isFreeForWalk(3, 3));
    EXPECT_FALSE(ghost->isInWorld);
}

}  // namespace
}  // namespace wrenholt
