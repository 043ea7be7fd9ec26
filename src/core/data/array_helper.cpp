/*
 * Splits a text at a delimiter into floats and builds vectors from the first of them.
 */
#include "core/data/array_helper.h"

#include "tessel/data/numbers.h"

namespace wrenholt {

std::vector<float> ArrayHelper::numberArrayFromString(std::string_view text, char delimiter) {
    std::vector<float> result;
    while (!text.empty()) {
        const std::string_view piece = text.substr(0, text.find(delimiter));
        // Drops the piece and its delimiter; the last piece has none, hence the limit.
        text.remove_prefix(std::min(piece.size() + 1, text.size()));
        if (auto number = tessel::readNumber<float>(piece)) result.push_back(*number);
    }
    return result;
}

Vec2 ArrayHelper::vec2FromString(std::string_view text, char delimiter) {
    return Vec2(vec3FromString(text, delimiter));
}

Vec3 ArrayHelper::vec3FromString(std::string_view text, char delimiter) {
    std::vector<float> numbers = numberArrayFromString(text, delimiter);
    // Pads with 0 or cuts to three. Skipped pieces leave no gap: "1,x,3" gives (1, 3, 0).
    numbers.resize(3);
    return {numbers[0], numbers[1], numbers[2]};
}

}  // namespace wrenholt
