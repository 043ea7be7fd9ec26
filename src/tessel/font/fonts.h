// All fonts by name, and who helps out where one lacks a character: every text finds glyphs for Latin,
// Cyrillic, Japanese and Arabic letters and for the names of most people on earth, and a box for the rest.
//
// The packaged fonts lie in one folder, beside a table of them:
//
//     { "files": {"Garden.ttf": ..., "GardenBold.ttf": ...},  the names; where each is made from is no matter
//       "bold": {"Garden": "GardenBold"},                     who has the bold letters of a font
//       "fallback": ["Garden", ...] }                         who is asked for what a font lacks, in order
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "tessel/base/service.h"
#include "tessel/font/font.h"
#include "tessel/font/glyph_atlas.h"

namespace tessel {

class Fonts : public Service<Fonts> {
public:
    explicit Fonts(const std::string& folder);

    // By path ("/font/Garden.ttf") or bare name ("Garden"). One that nobody knows yet is made, and the
    // fallback fonts draw for it until its file is added. Fonts stay as long as the engine.
    Font& find(std::string_view pathOrName);
    // Gives a font its file. Texts are laid out anew.
    void add(std::string_view pathOrName, std::string file);
    // Changes with every font that is added.
    uint32_t version() const { return version_; }

    struct Found {
        const Font* font = nullptr;  // null while there are no fonts at all
        uint32_t glyph = 0;          // 0: nobody has the character, which shows as the font's box
    };
    Found glyphFor(char32_t character, const Font* wanted, bool bold) const;

    GlyphAtlas& atlas() { return atlas_; }

private:
    std::map<std::string, Font, std::less<>> fonts_;
    std::vector<const Font*> fallback_;
    uint32_t version_ = 1;
    GlyphAtlas atlas_;
};

}  // namespace tessel
