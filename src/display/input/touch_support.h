// Whether the player points with his fingers: the device can tell of them, and the platform wants it.
#pragma once

namespace wrenholt {

bool isTouchSupported();

}  // namespace wrenholt
