/*
 * Turns sources into one table of texts for each of five languages. joinTexts parses each source,
 * sends its strings through typeset and files them by language, noting which source had a key
 * first. Only when all are read does it compare each table with the English one and fill its gaps.
 * A source or text it can't use becomes a fault, and the work goes on.
 */
#include "texts.h"

#include <filesystem>

namespace wrenholt {

namespace {

bool opensQuote(std::string_view before) {
    return before.empty() || std::string_view(" \n(").find(before.back()) != before.npos;
}

// French sets a blank between a word and these signs, and no line may begin or end with one of them.
bool joinsFrenchSign(std::string_view before, std::string_view after) {
    if (before.ends_with("«")) return true;
    for (std::string_view sign : {"!", "?", ";", ":", "»"})
        if (after.starts_with(sign)) return true;
    return false;
}

}  // namespace

std::string typeset(std::string_view language, std::string_view text) {
    std::string result;
    for (size_t i = 0; i < text.size(); i++) {
        // Both views look at the raw text, not at the result. In say "hi" the first quote follows
        // a blank and opens, the second follows a letter and closes.
        const std::string_view before = text.substr(0, i), after = text.substr(i + 1);
        if (text[i] == '\'')
            result += "’";
        else if (text[i] == '"')
            result += opensQuote(before) ? "“" : "”";
        else if (text[i] == ' ' && language == "fr_FR" && joinsFrenchSign(before, after))
            result += "\u00a0";
        else
            result += text[i];
    }
    return result;
}

std::map<std::string, Json> joinTexts(const std::vector<const Source*>& sources, Faults& faults) {
    std::map<std::string, Json> languages;
    for (const char* name : {"en_US", "ru_RU", "de_DE", "fr_FR", "lv_LV"})
        languages[name] = Json::object();
    std::map<std::string, const Source*> owners;
    bool isEnglishKnown = true;

    for (const Source* source : sources) {
        std::string language = std::filesystem::path(source->path).stem();
        if (!languages.count(language)) {
            faults.add(source->path, "the game has no language \"" + language + "\"");
            continue;
        }
        try {
            Json texts = parseJson(source->bytes);
            for (const auto& [key, text] : texts.items()) {
                // Every language name that gets here has five characters, so language and key run
                // together stay unambiguous. The first source remains the owner, but the later
                // text replaces the earlier one.
                auto [owner, fresh] = owners.try_emplace(language + key, source);
                if (!fresh)
                    faults.add(source->path, "\"" + key + "\" stands in " + owner->second->path + " too");
                if (text.is_string())
                    languages[language][key] = typeset(language, text.get<std::string>());
                else
                    faults.add(source->path, "\"" + key + "\" is no text");
            }
        } catch (const std::exception& error) {
            faults.add(source->path, error.what());
            if (language == "en_US") isEnglishKnown = false;
        }
    }

    Json& english = languages["en_US"];
    for (auto& [language, texts] : languages) {
        for (const auto& [key, text] : texts.items()) {
            // When an English source can't be read its keys are unknown, and each would be
            // reported here for every other language.
            if (isEnglishKnown && !english.contains(key)) {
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
