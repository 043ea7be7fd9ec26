/*
 * Switches seasons on in the game settings and checks which icons, models, skins and layout parts
 * SeasonsManager then picks. The fixture lends GameContext its own ApiManager and platform, and
 * setSeasons() writes the settings into the shared DynamicConfig. The manager isn't told of a
 * change, so its next answer has to follow the settings as they are by then.
 */
#include "core/startup/seasons_manager.h"

#include <gmock/gmock.h>

#include "core/config/dynamic_config.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/tessel_local_platform_wrapper.h"
#include "support/frames.h"

namespace wrenholt {
namespace {

using tessel::Json;

struct Seasons : testing::Test {
    Seasons() {
        GameContext::apiManager = &api;
        GameContext::dynamicConfig = &DynamicConfig::instance();
        api.platform = &platform;
    }
    ~Seasons() override {
        GameContext::dynamicConfig = nullptr;
        // Points to a member of this fixture, so it is cleared here, before the members are
        // destroyed.
        GameContext::apiManager = nullptr;
    }

    // "is_winter" and so on
    void setSeasons(std::initializer_list<const char*> seasons, const char* disabledOn = "") {
        Json settings = Json::object({{"disabled_on_networks", disabledOn}});
        for (const char* season : seasons)
            settings.set(season, true);
        // Replaces the settings as a whole, so a season from an earlier call doesn't stay on.
        GameContext::dynamicConfig->gameSettingsData = Json::object({{"seasons_settings", settings}});
    }

    Frames frames;
    TesselLocalPlatformWrapper platform;
    ApiManager api;
    SeasonsManager& seasons = SeasonsManager::instance();
};

TEST_F(Seasons, eachKindOfLookHasItsOwnOrder) {
    const ItemMeta tree(Json::parse(R"({"itemName": "tree", "iconName": "usual",
        "iconNameValentinesSeason": "hearts", "iconNameWinterSeason": "snow", "iconNameSpringSeason": "buds",
        "modelName": "tree", "modelNameWinterSeason": "white_tree", "modelNameSpringSeason": "green_tree"})"));
    struct Case {
        std::initializer_list<const char*> on;
        const char *icon, *model, *name;
    };
    // With winter and spring both on, the icon is winter's "snow" but the model is spring's
    // "green_tree", so one common order of seasons wouldn't do. Valentine's goes before winter for
    // the icon; the tree has no model for it, so winter's is taken. Halloween has neither here and
    // leaves the usual looks.
    for (const Case& c : {Case{{}, "usual", "tree", ""},
                          {{"is_winter"}, "snow", "white_tree", "winter_season"},
                          {{"is_winter", "is_spring"}, "snow", "green_tree", "winter_season"},
                          {{"is_winter", "is_valentines_season"}, "hearts", "white_tree", "winter_season"},
                          {{"is_halloween_season"}, "usual", "tree", ""}}) {
        setSeasons(c.on);
        EXPECT_EQ(seasons.giveCorrectIconPathFromMeta(tree), ResourcePaths::getItemBundleSpecificUrl(c.icon));
        EXPECT_EQ(seasons.giveCorrectModelName(tree), c.model);
        EXPECT_EQ(seasons.giveCurrentSeason(), c.name);
    }
}

TEST_F(Seasons, withoutAVideoIconOfTheirOwnShowTheUsualOne) {
    RewardedVideoManager::instance().buttonIcons =
        Json::object({{"default_icon", "usual.png"}, {"winter_season", "snow.png"}});
    setSeasons({"is_winter"});
    EXPECT_EQ(seasons.giveCorrectVideoIconPath(), ResourcePaths::getGuiUrl("snow.png"));
    // Icons are looked up by the season's name. Spring has no entry here and gets default_icon.
    setSeasons({"is_spring"});
    EXPECT_EQ(seasons.giveCorrectVideoIconPath(), ResourcePaths::getGuiUrl("usual.png"));
}

TEST_F(Seasons, areOffWhereTheNetworkHasNone) {
    // Has to come before setSeasons(), which would fill in the settings whose absence is checked.
    EXPECT_FALSE(seasons.isGlobalWinter()) << "without settings";
    setSeasons({"is_winter"}, "_AN_");
    EXPECT_TRUE(seasons.isGlobalWinter());
    setSeasons({"is_winter"}, "all");
    EXPECT_FALSE(seasons.isGlobalWinter());
}

TEST_F(Seasons, fallBackFromEmptyLooksToThoseOfThePlatform) {
    ItemMeta hen(Json::parse(R"({"iconName": "hen", "iconNameWinterSeason": "", "skinF": "hat,scarf"})"));
    setSeasons({"is_winter"});
    EXPECT_EQ(seasons.giveCorrectIconPathFromMeta(hen), ResourcePaths::getItemBundleSpecificUrl("hen"));
    // An icon for the platform goes before the common iconName, so "hen" gives way to "own_hen".
    // The key is made from gamePlatform() to match what the manager sees.
    hen.data.child("iconPathForNetwork").set(tessel::enumText(platform.gamePlatform()), "own_hen");
    EXPECT_EQ(seasons.giveCorrectIconPathFromMeta(hen), ResourcePaths::getItemBundleSpecificUrl("own_hen"));
    EXPECT_THAT(seasons.giveCorrectCharactersSkin(hen), testing::ElementsAre("hat", "scarf"));
}

TEST_F(Seasons, showTheirPartsOfLayouts) {
    setSeasons({"is_winter"});
    // A part with no season in its name is shown; one that starts with a season needs that season
    // to be on.
    EXPECT_TRUE(seasons.checkSeasonGUI("button"));
    EXPECT_TRUE(seasons.checkSeasonGUI("WinterSeason_snow"));
    EXPECT_FALSE(seasons.checkSeasonGUI("SummerSeason_sun"));
    EXPECT_FALSE(seasons.checkSeasonGUI("HalloweenSeason_pumpkin"));
}

}  // namespace
}  // namespace wrenholt
