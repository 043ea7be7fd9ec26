/*
 * Picks the look that suits the season: names and pictures of items, textures of models, and the
 * seasonal parts of models and interface. isOn reads the dynamic settings anew each time;
 * dressedFor_ remembers them only so that dressModels can tell whether they have changed. The
 * lookups for items go through lookOf, which takes the first fitting text that isn't empty.
 * Nothing here keeps several seasons from being on at once, and the order in which they are asked
 * differs between methods, so keep each one's order when changing it.
 */
#include "core/startup/seasons_manager.h"

#include <sstream>

#include "core/config/dynamic_config.h"
#include "core/data/json_extensions.h"
#include "core/resources/resource_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "display/models/object_base_model.h"
#include "display/objects/ijx_object.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/analytics/object_ab_test_config.h"
#include "platform/login/social_networks_helper.h"
#include "quests/locations/location_manager.h"
#include "tessel/assets/resources.h"
#include "tessel/assets/shared_textures.h"
#include "tessel/storage/files.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// One candidate for lookOf: the key to read, and whether its season is on.
struct Look {
    bool isOn;
    const char* key;
};

// The first that is on and that the item has.
std::string lookOf(const tessel::Json& data, std::initializer_list<Look> looks) {
    // The order of the list is the order of preference. An empty text counts as missing, so the
    // search goes on to the next look.
    for (const Look& look : looks) {
        const std::string text = look.isOn ? getStringOrDefault(data, look.key) : "";
        if (!text.empty()) return text;
    }
    return {};
}

std::string pictureOf(const std::string& path) {
    return ResourcePaths::getItemBundleSpecificUrl(path);
}

// What the settings have for winter, if it is.
std::string lookInWinter(bool isWinter, const tessel::Json& settings, const std::string& key) {
    // Here the presence of the winter key decides and not its text, unlike in lookOf: a winter key
    // with an empty text is still the one used.
    const std::string winterKey = key + "_winter_season";
    return settings[isWinter && settings.has(winterKey) ? winterKey : key].asText();
}

bool contains(std::string_view name, std::string_view marker) {
    return name.find(marker) != std::string_view::npos;
}

}  // namespace

// Halloween has none on the models of places.
const SeasonsManager::Marker SeasonsManager::markers[] = {
    {"ValentinesSeason", &SeasonsManager::isValentinesSeason},
    {"WinterSeason", &SeasonsManager::isGlobalWinter},
    {"SpringSeason", &SeasonsManager::isGlobalSpring},
    {"SummerSeason", &SeasonsManager::isGlobalSummer},
    {"AutumnSeason", &SeasonsManager::isGlobalAutumn},
};

bool SeasonsManager::isDisabledOnNetwork() const {
    const tessel::Json settings = GameContext::dynamicConfig->seasonsSettings();
    // Without a settings object there are no seasons at all, whatever the network.
    return !settings.isObject() ||
           SocialNetworksHelper::isDisabledOnNetworks(settings["disabled_on_networks"]);
}

bool SeasonsManager::isOn(const char* season) const {
    return GameContext::dynamicConfig->seasonsSettings()[season].asBool() && !isDisabledOnNetwork();
}

// Gives one name even if several seasons are on. Valentine's comes last here, so together with
// winter the answer is "winter_season", whereas choose prefers Valentine's. With no season on the
// name is empty.
std::string SeasonsManager::giveCurrentSeason() const {
    if (isGlobalWinter()) return "winter_season";
    if (isGlobalSpring()) return "spring_season";
    if (isGlobalAutumn()) return "autumn_season";
    if (isGlobalSummer()) return "summer_season";
    return isValentinesSeason() ? "valentines_season" : "";
}

bool SeasonsManager::areOn(const tessel::Json& seasons) const {
    constexpr const char* all[] = {
        "is_winter", "is_spring", "is_summer", "is_autumn", "is_valentines_season", "is_halloween_season"};
    const tessel::Json settings = GameContext::dynamicConfig->seasonsSettings();
    // All six flags have to be equal, those that are off as well: if the settings have winter and
    // Valentine's on, a request with winter on and Valentine's off fails. The raw flags are
    // compared, without regard to the network.
    return std::ranges::all_of(
        all, [&](const char* season) { return settings[season].asBool() == seasons[season].asBool(); });
}

// Empties what may still hold looks of the former season, so that they are made again when next
// needed.
void SeasonsManager::forgetLooks() {
    ObjectBaseModel::emptyPool();
    GameContext::resourceManager->releaseModels();
    LocationManager::instance().forgetScenery();
    WindowsManager::instance().forgetClosed();
}

void SeasonsManager::dressModels() {
    const tessel::Json settings = GameContext::dynamicConfig->seasonsSettings();
    // The whole settings are compared, so a change of the networks alone also dresses the models
    // anew. If nothing has changed, the kept models stay.
    if (settings == dressedFor_) return;
    // The first time there is no former season whose looks would have to go.
    if (dressedFor_.exists()) forgetLooks();
    dressedFor_ = settings;
    const char* season = isGlobalWinter()   ? "winter"
                         : isGlobalSpring() ? "spring"
                         : isGlobalAutumn() ? "autumn"
                                            : nullptr;
    // Summer and Valentine's have no folder in the choice above, so they are treated like no
    // season.
    if (!season) return tessel::SharedTextures::instance().dress(nullptr);
    const std::filesystem::path folder = tessel::Resources::instance().folder() / "tilvane/seasons" / season;
    // The file's name is the number as eight hexadecimal digits with no ending: 255 is read from
    // "000000ff". The folder is copied into the function, as that may be called after this method
    // has returned.
    tessel::SharedTextures::instance().dress(
        [folder](uint32_t content) { return tessel::readFile(folder / fmt::format("{:08x}", content)); });
}

std::string SeasonsManager::choose(const tessel::Json& data, const char* valentines, const char* winter,
                                   const char* spring, const char* usual) const {
    // Valentine's goes before winter, and winter before spring. If both of the first two are on
    // and the item has just a winter look, it gets that one. The usual look is always on and so
    // catches the rest, autumn and summer included.
    return lookOf(data, {{isValentinesSeason(), valentines},
                         {isGlobalWinter(), winter},
                         {isGlobalSpring(), spring},
                         {true, usual}});
}

std::string SeasonsManager::giveCorrectIconPathFromMeta(const ItemMeta& meta) const {
    const std::string ofPlatform = SocialNetworksHelper::iconPathByNetwork(meta.data["iconPathForNetwork"]);
    const std::string icon = choose(meta.data, "iconNameValentinesSeason", "iconNameWinterSeason",
                                    "iconNameSpringSeason", "iconName");
    // The platform's picture replaces only the usual one. With the usual "cow", the platform's
    // "cow_p" and a winter "cow_w", winter shows "cow_w" and a time without seasons "cow_p". A
    // seasonal text equal to the usual one gives way to the platform's as well.
    return pictureOf(icon == meta.iconName && !ofPlatform.empty() ? ofPlatform : icon);
}

std::string SeasonsManager::giveCorrectCharactersBigIconPath(const ItemMeta& meta) const {
    // The keys for characters end in "Winter" and "Spring" but in "ValentinesSeason", unlike those
    // of the icons above. They are read as written, so they can't be built from one common ending.
    return pictureOf(choose(meta.data, "iconBigNameValentinesSeason", "iconBigNameWinter",
                            "iconBigNameSpring", "iconBigName"));
}

std::string SeasonsManager::giveCorrectCharactersTaskIconPath(const ItemMeta& meta) const {
    return pictureOf(choose(meta.data, "iconTaskWindowNameValentinesSeason", "iconTaskWindowNameWinter",
                            "iconTaskWindowNameSpring", "iconTaskWindowName"));
}

std::string SeasonsManager::giveCorrectCharactersTutorIconPath(const ItemMeta& meta) const {
    return pictureOf(choose(meta.data, "iconTutorNameValentinesSeason", "iconTutorNameWinter",
                            "iconTutorNameSpring", "iconTutorName"));
}

std::string SeasonsManager::giveCorrectCharactersFullIconPath(const ItemMeta& meta) const {
    return pictureOf(choose(meta.data, "iconFullCharacterValentinesSeason", "iconFullCharacterWinter",
                            "iconFullCharacterSpring", "iconFullCharacter"));
}

std::string SeasonsManager::giveCorrectCharactersTaskpanelIconPath(const ItemMeta& meta) const {
    return pictureOf(choose(meta.data, "iconTaskpanelNameValentinesSeason", "iconTaskpanelNameWinter",
                            "iconTaskpanelNameSpring", "iconTaskpanelName"));
}

// Here spring comes before winter.
std::string SeasonsManager::giveCorrectModelName(const ItemMeta& meta) const {
    // The bare name is returned, without the picture's path that icons get. It is empty if the
    // item has none of these keys filled.
    return lookOf(meta.data, {{isValentinesSeason(), "modelNameValentinesSeason"},
                              {isGlobalSpring(), "modelNameSpringSeason"},
                              {isGlobalWinter(), "modelNameWinterSeason"},
                              {true, "modelName"}});
}

std::vector<std::string> SeasonsManager::giveCorrectCharactersSkin(const ItemMeta& meta) const {
    std::vector<std::string> parts;
    std::istringstream skin(
        choose(meta.data, "skinFValentinesSeason", "skinFWinter", "skinFSpring", "skinF"));
    // An empty text gives no parts. "a,,b" gives three with an empty one in the middle, and a
    // comma at the end adds none. Spaces are kept.
    for (std::string part; std::getline(skin, part, ',');)
        parts.push_back(part);
    return parts;
}

std::string SeasonsManager::giveCorrectOfferMainRewardFromMeta(const ItemMeta& meta) const {
    return choose(meta.data, "mainOfferRewardValentines", "mainOfferRewardWinter", "mainOfferRewardSpring",
                  "mainOfferReward");
}

std::string SeasonsManager::giveCorrectIconPathFromConfig(const ObjectAbTestConfig& config) const {
    // Returns before a path is made, so an empty config gives an empty text.
    if (config.data.empty()) return {};
    const std::string ofPlatform =
        SocialNetworksHelper::iconPathByNetwork(config.given("icon_path_for_network"));
    const std::string icon = choose(config.data, "icon_name_valentines_season", "icon_name_winter_season",
                                    "icon_name_spring_season", "icon_name");
    // The same rule as for an item's meta: a seasonal icon stays, and only the usual one gives way
    // to the platform's.
    return pictureOf(icon == config.given("icon_name").asText() && !ofPlatform.empty() ? ofPlatform : icon);
}

std::string SeasonsManager::giveCorrectOfferMainRewardFromConfig(const ObjectAbTestConfig& config) const {
    return choose(config.data, "main_offer_reward_valentines", "main_offer_reward_winter",
                  "main_offer_reward_spring", "main_offer_reward");
}

std::string SeasonsManager::giveCorrectVideoIconPath() const {
    // One season is picked first, winter before Valentine's, and only its icon is tried before the
    // default. If both are on and just Valentine's has an icon, the default is shown.
    const char* season = isGlobalWinter()       ? "winter_season"
                         : isValentinesSeason() ? "valentines_season"
                         : isGlobalSpring()     ? "spring_season"
                                                : "default_icon";
    const std::string path =
        lookOf(RewardedVideoManager::instance().buttonIcons, {{true, season}, {true, "default_icon"}});
    // An empty path stays empty instead of becoming a URL, so the caller can tell that there is no
    // icon.
    return path.empty() ? path : ResourcePaths::getGuiUrl(path);
}

std::string SeasonsManager::giveCorrectSpreadObjectsPool(const tessel::Json& spread) const {
    return lookInWinter(isGlobalWinter(), spread, "objects_pool");
}

std::string SeasonsManager::giveCorrectSeasonPassWindowBackground(const tessel::Json& seasonPass) const {
    return lookInWinter(isGlobalWinter(), seasonPass, "background_image_url");
}

bool SeasonsManager::checkSeasonGUI(std::string_view name) const {
    // Halloween is asked apart because the markers don't include it.
    if (contains(name, "HalloweenSeason") && !isHalloweenSeason()) return false;
    // Each season named must be on: a part named for winter and spring is refused if only winter
    // is. A name without a marker passes.
    return std::ranges::all_of(markers, [&](const Marker& marker) {
        return !contains(name, marker.name) || (this->*marker.isOn)();
    });
}

// A part for several seasons is there in each of them.
void SeasonsManager::deactivateSeasonsObjects(const Ref<IJXObject>& model) const {
    for (const Ref<IJXObject>& part : model->children()) {
        const auto isFor = [&](const Marker& marker) { return contains(part->name(), marker.name); };
        // Parts without a marker keep the state they have, and so do those named for Halloween
        // alone.
        if (std::ranges::none_of(markers, isFor)) continue;
        // Sets the part on as well as off, so the same model can be gone over again after the
        // season has changed. Here one fitting season is enough, whereas checkSeasonGUI wants all
        // of them.
        part->setActive(std::ranges::any_of(
            markers, [&](const Marker& marker) { return isFor(marker) && (this->*marker.isOn)(); }));
    }
}

}  // namespace wrenholt
