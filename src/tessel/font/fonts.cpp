/*
 * Keeps the fonts by name and searches them for a character. The table only notes where files lie;
 * a file is opened when a search first comes to its font, so later fallback fonts are not read
 * until needed. Pointers between fonts hold because a map never moves its entries and none is
 * removed.
 */
#include "tessel/font/fonts.h"

#include <filesystem>

#include "tessel/base/log.h"
#include "tessel/data/json.h"
#include "tessel/storage/files.h"

namespace tessel {

Fonts::Fonts(const std::string& folder) {
    const auto file = readFile(folder + "/fonts.json");
    if (!file) logError("There are no fonts in {}", folder);
    const Json table = Json::parse(file.value_or("{}"));
    for (const auto& [name, source] : table["files"].members())
        find(name).loadLater(folder + "/" + name);
    for (const auto& [name, bold] : table["bold"].members())
        find(name).setBoldFont(&find(bold.asText()));
    for (const Json& name : table["fallback"])
        fallback_.push_back(&find(name.asText()));
}

Font& Fonts::find(std::string_view pathOrName) {
    // "/font/Garden.ttf" and "Garden" both give "Garden".
    const std::string name = std::filesystem::path(pathOrName).stem().string();
    return fonts_.try_emplace(name, name).first->second;
}

void Fonts::add(std::string_view pathOrName, std::string file) {
    if (find(pathOrName).load(std::move(file))) version_++;
}

Fonts::Found Fonts::glyphFor(char32_t character, const Font* wanted, bool bold) const {
    Found found;
    const Font* box = nullptr;
    auto has = [&](const Font* font) {
        if (!font || !font->loaded()) return false;
        // The first font with a file lends its box if nobody has the character.
        if (!box) box = font;
        found = {font, font->glyph(character)};
        return found.glyph != 0;
    };
    // For a bold text the font with the bold letters is asked first, then the font itself.
    auto hasBoth = [&](const Font* font) { return (bold && has(font->boldFont())) || has(font); };

    if (wanted && hasBoth(wanted)) return found;
    for (const Font* font : fallback_)
        if (hasBoth(font)) return found;
    return {box, 0};
}

}  // namespace tessel
