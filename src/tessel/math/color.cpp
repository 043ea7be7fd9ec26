/*
 * Packs a colour into 32 bits with red lowest, rounding each channel: 0.5 becomes 128.
 */
#include "tessel/math/color.h"

#include <algorithm>

namespace tessel {

uint32_t packed(const Color& color) {
    auto byte = [](float channel) {
        return static_cast<uint32_t>(std::clamp(channel, 0.0f, 1.0f) * 255 + 0.5f);
    };
    return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24;
}

}  // namespace tessel
