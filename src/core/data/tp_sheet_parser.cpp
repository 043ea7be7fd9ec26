/*
 * Reads a sprite sheet line by line into the size of its picture and a list of sprites. One
 * splitter serves twice, cutting the text into lines and each sprite's line into its fields. Lines
 * with "#" are skipped, those with ":" are tried as the size, and the rest must be sprites. A
 * malformed sprite or a missing size ends the parse with a FormatError.
 */
#include "core/data/tp_sheet_parser.h"

#include <optional>

#include "tessel/base/errors.h"
#include "tessel/data/numbers.h"
#include "tessel/data/unicode.h"

namespace wrenholt {
namespace {

// Calls `action` with each piece that isn't empty, without the white space around it.
template <class Action>
void forEachPiece(std::string_view text, char separator, Action action) {
    while (!text.empty()) {
        const std::string_view piece = text.substr(0, text.find(separator));
        text.remove_prefix(std::min(piece.size() + 1, text.size()));
        // The test comes before trimming, so a piece of nothing but white space still reaches
        // `action`, as an empty text.
        if (!piece.empty()) action(tessel::trimmed(piece));
    }
}

SpriteInfo parseSprite(std::string_view line) {
    std::vector<std::string_view> parts;
    forEachPiece(line, ';', [&](std::string_view part) { parts.push_back(part); });
    // A name, four numbers of the rectangle, two of the pivot and four margins.
    if (parts.size() != 11)
        throw tessel::FormatError(fmt::format("Unable to parse '{}' to sprite info.", line));

    auto number = [&](size_t index) { return tessel::parseNumber<int>(parts[index]); };
    const Rectangle rect{number(1), number(2), number(3), number(4)};
    // The margins come as left, right, top, bottom. Right and bottom count from the far edges: a
    // width of 100 with a right margin of 10 gives 90.
    return {std::string(parts[0]), rect, tessel::parseNumber<float>(parts[5]),
            tessel::parseNumber<float>(parts[6]),
            Rectangle::fromLTRB(number(7), number(9), rect.width - number(8), rect.height - number(10))};
}

// As ":size=640x480" tells it; nothing for any other line.
std::optional<Size> readSize(std::string_view line) {
    constexpr std::string_view start = ":size=";
    // The prefix has no "x" of its own, so in a matching line the first one lies behind it.
    const size_t middle = line.find('x');
    if (!line.starts_with(start) || middle == line.npos ||
        line.find_first_not_of("0123456789x", start.size()) != line.npos)
        return std::nullopt;
    const auto width = tessel::readNumber<float>(line.substr(start.size(), middle - start.size()));
    const auto height = tessel::readNumber<float>(line.substr(middle + 1));
    if (!width || !height) return std::nullopt;
    return Size{*width, *height};
}

}  // namespace

SpriteSheetInfo TPSheetParser::parse(std::string_view tpSheetData) {
    std::optional<Size> size;
    std::vector<SpriteInfo> sprites;
    forEachPiece(tpSheetData, '\n', [&](std::string_view line) {
        // Lines of mere white space arrive empty, and line[0] needs a character.
        if (line.empty() || line[0] == '#') return;
        if (line[0] != ':') return sprites.push_back(parseSprite(line));
        // The first readable size wins; other ":" lines change nothing.
        if (!size) size = readSize(line);
    });
    // Checked only now because the size may stand behind the sprites.
    if (!size) throw tessel::FormatError("Unable to find texture size info in .tpsheet.");
    return {*size, std::move(sprites)};
}

}  // namespace wrenholt
