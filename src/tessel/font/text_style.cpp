#include "tessel/font/text_style.h"

#include <array>

namespace tessel {

Vec2 standing(Align align) {
    // Which of the first nine alignments is nearest.
    static constexpr std::array<uint8_t, 45> nearest = {
        0, 1, 2, 3, 4, 5, 6, 7, 8,     //
        1, 3, 5, 4, 3, 7, 4, 4, 4, 3,  // Top to Justified
        0, 0, 2, 0, 1,                 // Top...
        6, 6, 8, 6, 7,                 // Bottom...
        3, 3, 5, 3, 4,                 // Capline...
        3, 3, 5, 3, 4,                 // Midline...
        3, 3, 5, 3, 4,                 // Baseline...
        4,
    };
    const auto place = static_cast<size_t>(align);
    const int nine = place < nearest.size() ? nearest[place] : 0;
    return Vec2(nine % 3, nine / 3) * 0.5f;
}

}  // namespace tessel
