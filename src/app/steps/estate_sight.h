// What a tap reaches on the estate, asked in the way in which the game itself asks.
#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "tessel/math/vector.h"

namespace wrenholt {

class ObjectBase;

// The nearest to the middle of the screen first, those on opened land before all others.
std::vector<ObjectBase*> objectsByDistance(const std::function<bool(const ObjectBase&)>& test = {});
// A pixel where a tap reaches it. Nothing if it is outside the screen, or covered, or the estate takes no
// taps.
std::optional<tessel::Vec2> tapPixelOf(const ObjectBase& object);
// The nearest that a tap reaches now, so many at most.
std::vector<ObjectBase*> tappableObjects(size_t most);
// The camera jumps there, if the player could move it.
void lookAt(const ObjectBase& object);

}  // namespace wrenholt
