/*
 * Tests the model builder from the outside: recipes are written as JSON text, built with
 * buildModels() and judged by the files that come back in memory. recipeOf() wraps the members of
 * one model into a complete recipe, and Glb takes a built file apart so that nodes, bounds and
 * animation data can be looked up. The cases go through error messages, axes, see-through parts,
 * props, icons, repeatability and seasons.
 */
#include <cstring>
#include <gtest/gtest.h>
#include <png.h>

#include "models.h"

namespace wrenholt {
namespace {

using Json = nlohmann::ordered_json;

// A family with one model that has these members, and looks the same all year.
Json recipeOf(const std::string& members, const std::string& more = "") {
    // Both strings are pasted in as they are: members without the outer braces, more with a comma
    // at its end, since "models" follows it.
    return Json::parse(
        R"({"family": "things", "seasons": false, "palette": {"ink": "#4F2D17", "wood": "#CB8E4E"}, )" +
        more + R"("models": {"things/thing": {)" + members + "}}}");
}

struct Glb {
    Json document;
    std::string bytes;

    explicit Glb(const std::string& file) {
        // A GLB starts with a header of 12 bytes. Then come the length of the JSON at 12, its type
        // at 16 and the text at 20. Another 8 bytes lead in the binary part, hence 28 + size.
        // Copying the length straight into an integer needs a little-endian machine.
        uint32_t size;
        std::memcpy(&size, file.data() + 12, 4);
        document = Json::parse(file.substr(20, size));
        bytes = file.substr(28 + size);
    }
    Json node(const std::string& name) const {
        for (const Json& node : document["nodes"])
            if (node["name"] == name) return node;
        // Lets a test ask with is_null() whether a part is absent.
        return nullptr;
    }
    // The lowest and the highest corner of a part, from its own pivot.
    std::pair<Json, Json> box(const std::string& name) const {
        // Goes from the node to its mesh and on to the accessor of the positions, whose bounds
        // glTF requires. The first primitive alone is looked at.
        const Json mesh = document["meshes"][node(name)["mesh"].get<int>()];
        const Json accessor =
            document["accessors"][mesh["primitives"][0]["attributes"]["POSITION"].get<int>()];
        return {accessor["min"], accessor["max"]};
    }
};

TEST(Models, tellWhatIsWrongWithARecipe) {
    const std::map<std::string, std::string> mistakes = {
        {R"("props": [{"prop": "oak"}])", "There is no prop \"oak\""},
        {R"("shapes": [{"box": 1, "colour": "wood"}])",
         "things/thing, shape 1 has the unknown word \"colour\""},
        {R"("shapes": [{"box": 1, "color": "wood"}, {"box": 1, "color": "mauve"}])",
         "no paint or color \"mauve\""},
        {R"("shapes": [{"color": "wood"}])", "has no shape"},
        {R"("shapes": [{"box": 1}])", "has no \"color\""},
        {R"("shapes": [{"tube": [[0, 1, 2]], "color": "wood"}])", "points of 4 numbers"},
        {R"("shapes": [{"use": "chair"}])", "uses \"chair\""},
        {R"("shapes": [{"leaf": [1, 1], "color": "wood", "scatter": {"over": "crown"}}])",
         "scatters over \"crown\""},
        {R"("like": "things/other")", "is like \"things/other\""},
        {R"("particles": {"picture": "cow"})", "unknown particles: cow"},
    };
    for (const auto& [members, mistake] : mistakes) {
        // Stays empty when nothing is thrown, so a recipe that builds after all fails the check
        // below. A JSON parse error is no std::runtime_error and would end the test instead.
        std::string told;
        try {
            buildModels(recipeOf(members));
        } catch (const std::runtime_error& error) {
            told = error.what();
        }
        EXPECT_NE(told.find(mistake), std::string::npos) << told;
    }
}

TEST(Models, placePartsAroundTheirPivotsInGltfsAxes) {
    const std::vector<BuiltFile> files = buildModels(recipeOf(
        R"("parts": {"arm": {"pivot": [1, 2, 3], "shapes": [{"box": [2, 1, 1], "at": [2, 2, 3], "color": "wood"}],
                             "parts": {"hand": {"pivot": [3, 2, 3], "collider": "box",
                                                "shapes": [{"box": 1, "at": [3, 2, 3], "color": "wood"}]}}}},
           "clips": {"wave": {"length": 1, "parts": {"arm": {"turn": [[0, 0], [1, 0, 90, 0]]}, "leg": {"swing": 5}}}})"));
    ASSERT_EQ(files.size(), 1u);
    EXPECT_EQ(files[0].name, "things/thing.glb");
    const Glb model(files[0].bytes);
    // x changes its sign on the way into the file. The hand is placed from its parent: 3 - 1 = 2
    // in x, which becomes -2.
    EXPECT_EQ(model.node("arm")["translation"], Json::parse("[-1.0, 2.0, 3.0]"));
    EXPECT_EQ(model.node("hand")["translation"], Json::parse("[-2.0, 0.0, 0.0]"));
    // The box reaches from 1 to 3 in x, so from 0 to 2 seen from the pivot at 1, and from -2 to 0
    // in the file.
    EXPECT_EQ(model.box("arm").first, Json::parse("[-2.0, 0.0, -0.5]"));
    EXPECT_EQ(model.box("arm").second, Json::parse("[0.0, 1.0, 0.5]"));
    EXPECT_EQ(model.node("hand")["extras"]["collider"]["max"], Json::parse("[0.5, 1.0, 0.5]"));

    const Json clip = model.document["animations"][0];
    // The clip also names a leg, which this model does not have, so the arm is left as the one
    // part that moves.
    ASSERT_EQ(clip["channels"].size(), 1u) << "what never moves has no channel";
    const Json output = model.document["accessors"][clip["samplers"][0]["output"].get<int>()];
    const Json view = model.document["bufferViews"][output["bufferView"].get<int>()];
    float last[4];
    // The last 16 bytes of the view are four floats: the quaternion x, y, z, w at the end of the
    // clip.
    std::memcpy(last, model.bytes.data() + view["byteOffset"].get<int>() + view["byteLength"].get<int>() - 16,
                16);
    // A yaw of 90 degrees turns +z to +x here, which is -x there.
    EXPECT_NEAR(last[1], -0.7071f, 1e-3f);
    // A quaternion holds half the angle, so this is the cosine of 45 degrees, and y above has the
    // sine.
    EXPECT_NEAR(last[3], 0.7071f, 1e-3f);
}

// The game gives each part one shader.
TEST(Models, keepWhatIsSeenThroughApart) {
    const Glb pond(buildModels(recipeOf(R"("shapes": [
        {"box": 1, "color": "wood"}, {"way": [[0, 0, 0], [2, 0, 0], [4, 0, 1]], "fade": 0.3, "color": "wood"}])"))
                       [0]
                           .bytes);
    // The fade gives the way corners without alpha. It goes into a node of its own, which leaves
    // the box with a single primitive.
    EXPECT_EQ(pond.document["meshes"][pond.node("thing")["mesh"].get<int>()]["primitives"].size(), 1u);
    EXPECT_FALSE(pond.node("thing_soft").is_null());
}

TEST(Models, putUpPropsWithTheirShadowsButMakeNoFilesOfThem) {
    const std::vector<BuiltFile> files = buildModels(recipeOf(
        R"("shadow": false, "props": [{"prop": "post", "size": 2, "at": [0, 1, 0],
                                       "along": {"count": 3, "line": [[0, 0, 0], [0, 0, 2], [0, 4, 2]]}}])",
        R"("props": {"post": {"shapes": [{"box": 1, "color": "wood"}]}}, )"));
    ASSERT_EQ(files.size(), 1u);
    const Glb row(files[0].bytes);
    // The posts at the ends of the line stand at [0, 0, 0] and [0, 4, 2]. They are 2 wide and high
    // and raised by 1, so y goes from 1 to 4 + 1 + 2 = 7 and z from -1 to 2 + 1 = 3.
    EXPECT_EQ(row.box("thing"), std::pair(Json({-1, 1, -1}), Json({1, 7, 3})));
    EXPECT_FALSE(row.node("thing_soft").is_null());
}

TEST(Models, fillTheirIcons) {
    const std::vector<BuiltFile> files =
        buildModels(recipeOf(R"("icon": "wood/thing", "shapes": [{"ball": 1, "color": "wood"}])"));
    ASSERT_EQ(files.size(), 2u);
    EXPECT_EQ(files[1].name, "items/wood/thing.png");
    png_image icon{};
    icon.version = PNG_IMAGE_VERSION;
    ASSERT_TRUE(png_image_begin_read_from_memory(&icon, files[1].bytes.data(), files[1].bytes.size()));
    // Has to be set before PNG_IMAGE_SIZE() is asked, as it decides on 4 bytes for each pixel, the
    // last of them alpha.
    icon.format = PNG_FORMAT_RGBA;
    std::vector<uint8_t> pixels(PNG_IMAGE_SIZE(icon));
    ASSERT_TRUE(png_image_finish_read(&icon, nullptr, pixels.data(), 0, nullptr));
    auto alphaAt = [&](int x, int y) { return pixels[(y * 128 + x) * 4 + 3]; };
    EXPECT_EQ(alphaAt(64, 64), 255);
    EXPECT_EQ(alphaAt(64, 4), 255) << "the line around it reaches the border";
    EXPECT_EQ(alphaAt(4, 4), 0);
}

TEST(Models, areTheSameEachTimeAndShareTheirPicture) {
    const Json recipe = Json::parse(R"({"family": "things", "seasons": false,
        "palette": {"green": "#55AA33", "brown": "#885522"}, "models": {
        "one": {"shapes": [{"ball": 1, "at": [0, 1, 0], "rough": 0.2, "color": "green", "name": "crown"},
                           {"leaf": [0.3, 0.2], "scatter": {"count": 20, "over": "crown"}, "color": "green"}]},
        "two": {"like": "one", "shadow": false, "colors": {"green": "brown"}}}})");
    // The same recipe is built twice. The rough ball and the scattered leaves would show in the
    // bytes if chance differed between the runs.
    const std::vector<BuiltFile> files = buildModels(recipe), again = buildModels(recipe);
    ASSERT_EQ(files.size(), 2u);
    EXPECT_EQ(files[0].bytes, again[0].bytes);
    const Glb one(files[0].bytes), two(files[1].bytes);
    EXPECT_EQ(one.document["images"][0]["name"], "things");
    EXPECT_EQ(two.document["images"][0]["name"], "things");
    EXPECT_FALSE(one.node("shadow").is_null());
    EXPECT_TRUE(two.node("shadow").is_null());
}

// The game finds them by the picture that the model has in summer.
TEST(Models, haveAPictureForEachSeasonThatChangesThem) {
    const auto looksOf = [](const std::string& color) {
        const std::string shapes =
            R"("shadow": false, "shapes": [{"box": [2, 1, 2], "color": )" + color + "}]";
        std::vector<std::string> seasons;
        std::string content;
        Json recipe = recipeOf(shapes);
        recipe["seasons"] = true;
        for (const BuiltFile& file : buildModels(recipe)) {
            if (!file.name.starts_with("seasons/")) continue;
            const size_t slash = file.name.rfind('/');
            // 8 is the length of "seasons/", so this cuts "winter" out of a name like
            // seasons/winter/ with the file behind it. That file has to have the same name in each
            // season.
            seasons.push_back(file.name.substr(8, slash - 8));
            if (!content.empty()) EXPECT_EQ(file.name.substr(slash), content);
            content = file.name.substr(slash);
        }
        return seasons;
    };
    using Seasons = std::vector<std::string>;
    EXPECT_EQ(looksOf(R"("wood")"), Seasons{"winter"});
    EXPECT_EQ(looksOf(R"({"color": "#55AA33", "pattern": "leaves"})"),
              (Seasons{"autumn", "spring", "winter"}));
}

// A thing that a season has of its own is seen in that one only.
TEST(Models, haveIconsForTheSeasonsThatChangeThem) {
    const std::string shapes = R"("shapes": [{"box": [2, 1, 2], "color": "wood"}])";
    const std::string models = R"("things/thing": {"icon": "thing", )" + shapes +
                               R"(}, "things/thing_winter": {"icon": "thing_winter", )" + shapes + "}";
    std::vector<std::string> icons;
    for (const BuiltFile& file : buildModels(Json::parse(
             R"({"family": "things", "palette": {"ink": "#4F2D17", "wood": "#CB8E4E"}, "models": {)" +
             models + "}}")))
        if (file.name.starts_with("items/")) icons.push_back(file.name);
    // The whole list is compared, so a second icon of the same name or one for a further season
    // would fail here.
    EXPECT_EQ(icons, (std::vector<std::string>{"items/thing.png", "items/thing_winter.png"}));
}

}  // namespace
}  // namespace wrenholt
