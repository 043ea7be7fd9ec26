#include "texts.h"

#include <filesystem>

namespace wrenholt {

std::map<std::string, Json> joinTexts(const std::vector<const Source*>& sources, Faults& faults) {
    std::map<std::string, Json> languages;
    for (const char* name : {"en_US", "ru_RU", "de_DE", "fr_FR", "lv_LV"})
        languages[name] = Json::object();
    std::map<std::string, const Source*> owners;

    for (const Source* source : sources) {
        std::string language = std::filesystem::path(source->path).stem();
        if (!languages.count(language)) {
            faults.add(source->path, "the game has no language \"" + language + "\"");
            continue;
        }
        try {
            Json texts = parseJson(source->bytes);
            for (const auto& [key, text] : texts.items()) {
                auto [owner, fresh] = owners.try_emplace(language + key, source);
                if (!fresh)
                    faults.add(source->path, "\"" + key + "\" stands in " + owner->second->path + " too");
                if (!text.is_string()) faults.add(source->path, "\"" + key + "\" is no text");
                languages[language][key] = text;
            }
        } catch (const std::exception& error) {
            faults.add(source->path, error.what());
        }
    }

    Json& english = languages["en_US"];
    for (auto& [language, texts] : languages) {
        for (const auto& [key, text] : texts.items()) {
            if (!english.contains(key)) {
                faults.add(owners[language + key]->path, "\"" + key + "\" has no English text");
            }
        }
        for (const auto& [key, text] : english.items()) {
            if (!texts.contains(key)) texts[key] = text;
        }
    }
    return languages;
}

}  // namespace wrenholt
