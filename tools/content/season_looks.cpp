/*
 * Adds keys for the seasonal pictures and models of items where a file with the season's ending
 * has been made. For each item and Look it derives the file's name, looks it up among the bare
 * names and puts it under the old key with the Look's ending.
 */
#include "season_looks.h"

#include <filesystem>

#include "package.h"

namespace fs = std::filesystem;

namespace wrenholt {
namespace {

struct Look {
    const char* ending;    // of the file
    const char* ofItem;    // of the key, for what all items have
    const char* ofPerson;  // the same for a character's portraits
};

constexpr Look looks[] = {{"_winter", "WinterSeason", "Winter"},
                          {"_spring", "SpringSeason", "Spring"},
                          {"_valentines", "ValentinesSeason", "ValentinesSeason"}};

constexpr const char* portraits[] = {"iconBigName", "iconTaskWindowName", "iconTutorName",
                                     "iconFullCharacter", "iconTaskpanelName"};

}  // namespace

void addSeasonLooks(Json& items, const std::set<std::string>& files) {
    const auto isMade = [&](const std::string& name) {
        return files.count(fs::path(addressOf("items/" + name)).filename()) > 0;
    };
    for (auto& [name, item] : items.items())
        for (const Look& look : looks) {
            const auto addPicture = [&](const std::string& key, const std::string& ending) {
                fs::path picture = item.value(key, "");
                if (picture.empty()) return;
                // The folder stays and the name changes: an "iconName" of "farm/well.png" becomes
                // "farm/well_winter.png", stored as "iconNameWinterSeason".
                picture.replace_filename(picture.stem().string() + look.ending + ".png");
                // emplace leaves a key alone that the definition already has, so a look given
                // there wins.
                if (isMade(picture)) item.emplace(key + ending, picture.string());
            };
            addPicture("iconName", look.ofItem);
            for (const char* portrait : portraits)
                addPicture(portrait, look.ofPerson);
            const std::string model = item.value("modelName", "") + look.ending;
            if (files.count(model + ".fbx")) item.emplace(std::string("modelName") + look.ofItem, model);
        }
}

}  // namespace wrenholt
