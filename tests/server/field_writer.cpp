/*
 * Loads fields from XML, saves them and looks at what is still there. The first test sends a field
 * through writeField and load three times, the second has a PlayedGame load and save a whole
 * answer.
 */
#include "server/field_writer.h"

#include "display/world/world_test.h"
#include "server/played_game.h"

namespace wrenholt {

// A wall of rocks holds up the land behind it, however often the estate is saved and read again.
TEST_F(WorldTest, closedLandStaysClosedWhenItIsSaved) {
    // Rocks 1, 2, 3 and so on stand at x = 5 in every row from 0, and rock 100 lies behind them.
    std::string field = R"(<rock id="100" x="9" y="9" is_fog_object="true"/>)";
    for (int y = 0; y < size; y++)
        field += fmt::format(R"(<rock id="{}" x="5" y="{}" is_fog_object="true"/>)", y + 1, y);
    load("<field>" + field + "</field>");
    for (int i = 0; i < 3; i++) {
        ASSERT_TRUE(world->objects.getById(1));
        ASSERT_FALSE(world->objects.getById(100));
        XmlDocument saved = XmlDocument::fromText("<field/>");
        XmlElement element = saved.findElement("field");
        writeField(element);
        world->forceFieldUpdate = true;
        load(element.toString());
    }
    // Rock 10 stands at y = 9, in the row of rock 100. With this gap the land behind must open.
    world->removeObject(*world->objects.getById(10));
    EXPECT_TRUE(world->objects.getById(100));
}

TEST(PlayedGame, savesWhatIsSoundOfAFieldAndWhatItDoesNotKnow) {
    PlayedGame game(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "content/served", {});
    const int64_t time = tessel::systemUtc();
    game.load("1", R"(<answer><game_data/><location_data value='{"cla": 0}'/><field>
        <well id="1" x="340" y="300"/><bench id="1" x="344" y="300"/><bench id="2" x="far" y="300"/>
        <bench id="3" x="340" y="3000"/><dragon id="4" x="344" y="304"/><garden_bed id="5" x="346" y="300"/>
    </field></answer>)",
              time);
    game.save(time);
    std::multiset<std::string> saved;
    for (const XmlElement& element : XmlDocument::fromText(game.state()).findElement("field").childrens())
        saved.insert(element.name());
    // The set is sorted, hence the order. No bench is left: one repeats the well's id, one has no
    // number for x, one has y = 3000.
    EXPECT_THAT(saved, testing::ElementsAre("dragon", "garden_bed", "well"));
}

}  // namespace wrenholt
