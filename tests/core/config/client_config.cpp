/*
 * Checks how a configuration is read from JSON and asked afterwards: definitions by name, id and
 * tag, settings with their defaults, and the tables of social networks and addresses. Some tests
 * parse a whole text, others put a few members into a minimal configuration through read().
 */
#include "core/config/client_config.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tessel/base/errors.h"

namespace wrenholt {
namespace {

using tessel::Json;
using testing::ElementsAre;

// Adds the three sections a configuration can't do without. The members follow a comma, so there
// must be at least one. Doubled braces are fmt's way to write a single one.
ClientConfig read(std::string_view members) {
    return ClientConfig(Json::parse(fmt::format(
        R"({{"items_by_name": {{}}, "tasks_by_id": {{}}, "optimized_task_tags": {{}}, {}}})", members)));
}

TEST(ClientConfig, findsDefinitionsByNameAndId) {
    ClientConfig made(Json::parse(R"({
        "items_by_name": {
            "a": {"id": 7, "itemName": "rose"}, "b": {"id": 7, "itemName": "tulip"}, "c": {"id": 8, "itemName": "oak"}},
        "tasks_by_id": {"x": {"id": 1, "qname": "plant"}},
        "optimized_task_tags": {"flower": ["rose", "tulip"], "none": []}})"));
    // Moved before it is asked, since the lookups must still lead to the definitions afterwards.
    const ClientConfig config = std::move(made);
    EXPECT_EQ(config.getItemMetaByName("rose")->itemName, "rose");
    // Rose and tulip share the id 7: the id leads to the tulip, while the rose is still found by
    // its name.
    EXPECT_EQ(config.getItemMetaById(7)->itemName, "tulip") << "the last one of an id counts";
    EXPECT_FALSE(config.getItemMetaByName("weed"));
    EXPECT_FALSE(config.getItemMetaById(9));

    EXPECT_EQ(&config.getTaskById(1), config.getTaskByName("plant"));
    EXPECT_FALSE(config.getTaskByName("dig"));
    // An unknown id throws, whereas an unknown name gives null.
    EXPECT_THROW(config.getTaskById(2), tessel::MissingKeyError);
    EXPECT_THAT(config.getTaskByTagName("flower"), ElementsAre("rose", "tulip"));
    // A tag with an empty list is still a known tag.
    EXPECT_TRUE(config.hasTaskTagWithName("none"));
    EXPECT_FALSE(config.hasTaskTagWithName("tree"));
}

TEST(ClientConfig, refusesWhatIsNone) {
    for (const char* text :
         {"{}", "[]", R"({"items_by_name": {}, "tasks_by_id": [], "optimized_task_tags": {}})"})
        EXPECT_THROW(ClientConfig(Json::parse(text)), tessel::FormatError) << text;
}

TEST(ClientConfig, readsSettingsWithTheirDefaults) {
    const ClientConfig unloaded;
    EXPECT_TRUE(unloaded.seasonsSettings().empty());
    // An hour in milliseconds, which holds even before anything is loaded.
    EXPECT_EQ(unloaded.requestPostsInterval(), 3'600'000);
    EXPECT_EQ(unloaded.socialGroupID(), "-1");

    const ClientConfig config = read(R"(
        "models_meta": {"hen": {"animations": {"idle": {}}}}, "all_buff_types": [3, "4"],
        "game_settings": {"request_posts_interval": " 30 ", "vip_settings": {"max_level": 9}})");
    // The setting is in minutes and may be a text with spaces around it: 30 * 60 * 1000 =
    // 1,800,000.
    EXPECT_EQ(config.requestPostsInterval(), 1'800'000);
    EXPECT_EQ(config.VipSettings()["max_level"].asInt(), 9);
    EXPECT_EQ(config.BoatSettings()["pause"].orElse(5).asInt(), 5);
    EXPECT_THAT(config.allBuffTypes, ElementsAre(3, 4));
    // Models are asked for by the path of their file but configured by the bare name. An unknown
    // one gives empty animations instead of an error.
    EXPECT_TRUE(config.getModelMeta("animals/hen/hen.fbx")["animations"].has("idle"));
    EXPECT_TRUE(config.getModelMeta("animals/cow/cow.fbx")["animations"].empty());
}

TEST(ClientConfig, knowsTheNetworksThatThisBuildKnows) {
    const ClientConfig config = read(R"("game_settings": {
        "social_platforms": {"fb": {"name": "old"}, "SOMETHING": {"name": "new"}, "GP": {"name": "play"}},
        "new_social_platforms": {"FB": {"name": "newer", "icon_path": "f.png"}},
        "game_urls": {"tilvane": {"ios": "store", "social_game_urls": {"_vk_": "vk", "_XX_": "x"},
                                  "social_community_urls": {"_FB_": [{"text": "join", "url": "here"}]}}}})");
    // Four entries make two networks: "fb" and "FB" are the same one, for which the new list wins,
    // and "SOMETHING" is unknown.
    ASSERT_EQ(config.socialPlatforms.size(), 2);
    EXPECT_EQ(config.socialPlatforms.at(SocialPlatform::FB).localizationKey, "newer");
    const GameUrlsConfig& urls = config.gameUrls.at("tilvane");
    EXPECT_EQ(urls.iosPath, "store");
    // "_XX_" is left out, and "_vk_" is recognised in small letters.
    EXPECT_EQ(urls.gameUrls.size(), 1);
    EXPECT_EQ(urls.gameUrls.at(GamePlatform::_VK_), "vk");
    EXPECT_EQ(urls.communityUrls.at(GamePlatform::_FB_).at(0).url, "here");
}

}  // namespace
}  // namespace wrenholt
