#include "display/world/world.h"

#include "display/world/world_test.h"
#include "objects/model/pseudo_fog_item.h"

namespace wrenholt {
namespace {

struct FieldTest : WorldTest {
    // The fog of each tile: closed, waiting, at the edge, open or a wall.
    std::string fog(int width, int height) {
        std::string text;
        for (int y = 0; y < height; y++) {
            for (int x = 0; x < width; x++) {
                const int layer = world->map.getTileSafe(x, y)->fogLayer;
                text += layer == WorldMapTile::WALL ? '#' : "-012"[layer + 1];
            }
            text += ' ';
        }
        return text;
    }
};

TEST_F(FieldTest, opensTheLandUpToTheFog) {
    Location narrow(0, "narrow", 8, 4, {ground({0, 0, 8, 3})}, {{.name = "wall", .rect = {1, 1, 1, 2}}},
                    {0, 0});
    goTo(narrow);
    load(R"(<field>
        <rock id="1" x="3" y="0" is_fog_object="true"/><rock id="2" x="3" y="1" is_fog_object="true"/>
        <rock id="3" x="3" y="2" is_fog_object="true"/><rock id="4" x="4" y="0" is_fog_object="true"/>
    </field>)");
    EXPECT_EQ(fog(8, 4), "00012--- 0#01---- 0#01---- ######## ");
    ObjectBase* rock = world->objects.getById(1);
    ASSERT_TRUE(rock);
    EXPECT_EQ(world->objects.getFirstFogObjectByItemName("rock")->objectID, 4);
    // What is closed is covered by fog, in squares as great as possible.
    EXPECT_EQ(world->getFirstObjectAtPosition(5, 0)->itemName(), "wide_mist");
    EXPECT_EQ(world->getFirstObjectAtPosition(5, 2)->itemName(), "mist");
    EXPECT_FALSE(world->map.canPlaceObject(*rock, 5, 0));

    world->removeObject(*rock);
    EXPECT_EQ(fog(8, 4), "00001--- 0#01---- 0#01---- ######## ");
}

}  // namespace
}  // namespace wrenholt
