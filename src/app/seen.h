// What a player sees, found by name: for whoever tests or drives the game without eyes.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "tessel/scene/object.h"

namespace wrenholt {

// The first visible object of this name: of the UI or of the world.
tessel::Object* findSeen(std::string_view name);
// The pixel at its middle. Nothing for what has no shape or lies outside the window.
std::optional<tessel::Vec2> middleOf(const tessel::Object& object);
// Its texts, or its size when it has none, in one line.
std::string describe(const tessel::Object& object);

}  // namespace wrenholt
