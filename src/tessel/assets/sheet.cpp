/*
 * Turns the text description of a sheet into sprites, line by line. Each line that is neither
 * empty nor marked is cut at its semicolons, and its numbers are checked against the sheet's size
 * before they become a rectangle. A failed line still takes its place in the result.
 */
#include "tessel/assets/sheet.h"

#include "tessel/base/log.h"
#include "tessel/data/numbers.h"

namespace tessel {
namespace {

std::vector<std::string_view> split(std::string_view text, char separator) {
    std::vector<std::string_view> pieces;
    while (true) {
        const size_t end = text.find(separator);
        // Without another separator `end` is npos and this takes all that is left, so an empty
        // text gives one empty piece.
        pieces.push_back(text.substr(0, end));
        if (end == std::string_view::npos) return pieces;
        text.remove_prefix(end + 1);
    }
}

std::optional<Sprite> readSprite(std::string_view line, const Vec2& size) {
    const std::vector<std::string_view> fields = split(line, ';');
    // A name and ten numbers; a semicolon at the end would make a twelfth field and fail.
    if (fields.size() != 11) return std::nullopt;
    std::array<float, 10> numbers;
    for (size_t i = 0; i < numbers.size(); i++) {
        const std::optional<float> number = readNumber<float>(fields[i + 1]);
        if (!number) return std::nullopt;
        numbers[i] = *number;
    }
    const auto [left, top, width, height, pivotX, pivotY, borderLeft, borderRight, borderTop, borderBottom] =
        numbers;
    if (left < 0 || top < 0 || width < 0 || height < 0 || left + width > size.x || top + height > size.y)
        return std::nullopt;
    // The rectangle counts from the bottom: on a sheet 256 high, top 10 and height 20 give 256 -
    // 10 - 20 = 226.
    return Sprite{.name = std::string(fields[0]),
                  .texture = nullptr,
                  .rect = {{left, size.y - top - height}, {width, height}},
                  .pivot = {pivotX, pivotY},
                  .border = {borderLeft, borderBottom, borderRight, borderTop}};
}

}  // namespace

std::vector<Sprite> readSprites(std::string_view sheet, std::string_view description, const Vec2& size) {
    std::vector<Sprite> sprites;
    for (std::string_view line : split(description, '\n')) {
        // Otherwise an empty line with a Windows line end would count as a bad one.
        if (line.ends_with('\r')) line.remove_suffix(1);
        if (line.empty() || line[0] == '#' || line[0] == ':') continue;
        std::optional<Sprite> sprite = readSprite(line, size);
        if (!sprite) logError("The sheet {} has a bad line: {}", sheet, line);
        sprites.push_back(sprite.value_or(Sprite()));
    }
    return sprites;
}

}  // namespace tessel
