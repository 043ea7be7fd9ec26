// Plays the game without a person: does what a file of steps says, then ends. It stops at a step that can't
// be done, and tells what could have been tapped instead.
//
// A play is such a file as a test. It has a new player of its own, no window, and the same date and the same
// luck in every run. It also fails on a warning that it didn't announce, and if client and server differ at
// its end.
#pragma once

namespace wrenholt {

struct Options;

// Whether all went well. A folder stands for all plays in it.
bool playSteps(const Options& options);

}  // namespace wrenholt
