// Blending and depth as materials name them, by number. For this folder's sources only.
#pragma once

#include <cstdint>

namespace tessel {

// Packed as in Look: source and target factor, depth test, depth writing.
bool blendsByAlpha(uint32_t modes);  // in the usual way
void setModes(uint32_t modes);
void setBlending(uint32_t modes);

}  // namespace tessel
