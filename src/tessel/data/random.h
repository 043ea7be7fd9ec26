// Random numbers for what only this player sees: other ones at every start. What the server must reckon with
// alike has a generator of its own.
#pragma once

namespace tessel {

// From now on this thread draws the same numbers in every run.
void seedRandom(unsigned seed);

// From 0 up to, never reaching, 1.
float randomShare();

// From `first` up to, never reaching, `end`; `first` if there is nothing between them.
int randomInt(int first, int end);

}  // namespace tessel
