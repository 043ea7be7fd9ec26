#include "core/data/tp_sheet_parser.h"

#include <optional>

#include "tessel/base/errors.h"
#include "tessel/data/numbers.h"
#include "tessel/data/patterns.h"
#include "tessel/data/unicode.h"

namespace wrenholt {
namespace {

// Calls `action` with each piece that isn't empty, without the white space around it.
template <class Action>
void forEachPiece(std::string_view text, char separator, Action action) {
    while (!text.empty()) {
        const std::string_view piece = text.substr(0, text.find(separator));
        text.remove_prefix(std::min(piece.size() + 1, text.size()));
        if (!piece.empty()) action(tessel::trimmed(piece));
    }
}

SpriteInfo parseSprite(std::string_view line) {
    std::vector<std::string_view> parts;
    forEachPiece(line, ';', [&](std::string_view part) { parts.push_back(part); });
    if (parts.size() != 11)
        throw tessel::FormatError(fmt::format("Unable to parse '{}' to sprite info.", line));

    auto number = [&](size_t index) { return tessel::parseNumber<int>(parts[index]); };
    const Rectangle rect{number(1), number(2), number(3), number(4)};
    return {std::string(parts[0]), rect, tessel::parseNumber<float>(parts[5]),
            tessel::parseNumber<float>(parts[6]),
            Rectangle::fromLTRB(number(7), number(9), rect.width - number(8), rect.height - number(10))};
}

}  // namespace

SpriteSheetInfo TPSheetParser::parse(std::string_view tpSheetData) {
    const tessel::Pattern sizeLine(R"(^:size=(\d+)x(\d+)$)");
    std::optional<Size> size;
    std::vector<SpriteInfo> sprites;
    forEachPiece(tpSheetData, '\n', [&](std::string_view line) {
        if (line.empty() || line[0] == '#') return;
        if (line[0] != ':') return sprites.push_back(parseSprite(line));
        if (auto match = size ? std::nullopt : sizeLine.find(line))
            size = {tessel::parseNumber<float>(match->group(1)), tessel::parseNumber<float>(match->group(2))};
    });
    if (!size) throw tessel::FormatError("Unable to find texture size info in .tpsheet.");
    return {*size, std::move(sprites)};
}

}  // namespace wrenholt
