#include "server/field_writer.h"

#include "display/world/world_test.h"

namespace wrenholt {

// A wall of rocks holds up the land behind it, however often the estate is saved and read again.
TEST_F(WorldTest, closedLandStaysClosedWhenItIsSaved) {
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
    world->removeObject(*world->objects.getById(10));
    EXPECT_TRUE(world->objects.getById(100));
}

}  // namespace wrenholt
