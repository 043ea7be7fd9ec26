// The estate changes its look with the seasons and with two holidays. Which are on, the settings say, not the
// calendar, and several may be on at once. Whoever shows something that has a look for a season asks here
// when it builds its view.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/startup/singleton.h"
#include "display/objects/ref.h"
#include "tessel/data/json.h"

namespace wrenholt {

class IJXObject;
struct ItemMeta;
struct ObjectAbTestConfig;

class SeasonsManager : public Singleton<SeasonsManager> {
public:
    bool isGlobalWinter() const { return isOn("is_winter"); }
    bool isGlobalSpring() const { return isOn("is_spring"); }
    bool isGlobalSummer() const { return isOn("is_summer"); }
    bool isGlobalAutumn() const { return isOn("is_autumn"); }
    bool isValentinesSeason() const { return isOn("is_valentines_season"); }
    bool isHalloweenSeason() const { return isOn("is_halloween_season"); }
    // Some networks have no seasons.
    bool isDisabledOnNetwork() const;

    // "winter_season" and the like, as keys end that differ by season. Empty for none.
    std::string giveCurrentSeason() const;

    // Lets all models look like the season: the build has painted their pictures anew for each, and only
    // those of this one are loaded. Called while no estate is seen. If the seasons have turned since the last
    // time, models, windows and the land are made anew.
    void dressModels();
    // Whether just these are on, by the keys of the settings.
    bool areOn(const tessel::Json& seasons) const;

    // Addresses of an item's pictures. Empty if there is none.
    std::string giveCorrectIconPathFromMeta(const ItemMeta& meta) const;
    std::string giveCorrectCharactersBigIconPath(const ItemMeta& meta) const;
    std::string giveCorrectCharactersTaskIconPath(const ItemMeta& meta) const;
    std::string giveCorrectCharactersTutorIconPath(const ItemMeta& meta) const;
    std::string giveCorrectCharactersFullIconPath(const ItemMeta& meta) const;
    std::string giveCorrectCharactersTaskpanelIconPath(const ItemMeta& meta) const;
    // What an item looks like on the estate, and what a character wears there.
    std::string giveCorrectModelName(const ItemMeta& meta) const;
    std::vector<std::string> giveCorrectCharactersSkin(const ItemMeta& meta) const;
    std::string giveCorrectOfferMainRewardFromMeta(const ItemMeta& meta) const;
    // The same of a test group. Empty where it has none of its own.
    std::string giveCorrectIconPathFromConfig(const ObjectAbTestConfig& config) const;
    std::string giveCorrectOfferMainRewardFromConfig(const ObjectAbTestConfig& config) const;

    // The picture on buttons that offer a video.
    std::string giveCorrectVideoIconPath() const;

    // Out of a feature's settings
    std::string giveCorrectSpreadObjectsPool(const tessel::Json& spread) const;
    std::string giveCorrectSeasonPassWindowBackground(const tessel::Json& seasonPass) const;

    // Parts of layouts and of the places' models are there for some seasons only, which their names tell:
    // "WinterSeason_garland".
    bool checkSeasonGUI(std::string_view name) const;
    void deactivateSeasonsObjects(const Ref<IJXObject>& model) const;

private:
    struct Marker {
        std::string_view name;
        bool (SeasonsManager::*isOn)() const;
    };
    static const Marker markers[];

    bool isOn(const char* season) const;
    static void forgetLooks();
    // By the keys of a definition: the first that it has, of the seasons that are on; else the usual.
    std::string choose(const tessel::Json& data, const char* valentines, const char* winter,
                       const char* spring, const char* usual) const;

    tessel::Json dressedFor_;  // the settings of then
};

}  // namespace wrenholt
