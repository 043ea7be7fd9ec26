// What a player sees of the interface and can tap there: for whoever drives or checks the game without eyes.
// Pixels count from the lower left.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "tessel/math/box.h"
#include "tessel/scene/object.h"

namespace wrenholt {

// All from here downwards that is neither hidden nor faded out, in the order of drawing; it may lie outside
// the screen. Without an object: all of the interface.
std::vector<tessel::Object*> shownBelow(tessel::Object& object);
std::vector<tessel::Object*> shownInterface();

// The pixels of an element's rectangle.
tessel::Box pixelsOf(const tessel::Object& element);
// Whether some of it is on the screen and inside all masks around it.
bool isInSight(const tessel::Object& object);
// The pixel at its middle, also for a model. Nothing for what has no shape or lies outside the screen.
std::optional<tessel::Vec2> middleOf(const tessel::Object& object);

// Whether it does something when it is tapped.
bool isButton(const tessel::Object& object);
// A pixel where a tap reaches it, a part of it or the button that it is a part of. Nothing if it is covered.
std::optional<tessel::Vec2> tapPixelOf(const tessel::Object& object);
// The buttons that a tap reaches now.
std::vector<tessel::Object*> tappableButtons();

// Its own text as it is read: in one line and without marks. Empty for what has none.
std::string writtenOn(const tessel::Object& object);
// All texts that are shown on it, as "Buy | 20".
std::string textsOn(tessel::Object& object);
// Its name behind those of the objects around it.
std::string pathOf(const tessel::Object& object);

}  // namespace wrenholt
