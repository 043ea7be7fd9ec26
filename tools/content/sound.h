// Sounds and music out of recipes. A recipe is a JSON object:
//   "tempo": 92            beats a minute; without it a beat is a second
//   "length": 64           in beats; without it the sound ends when the last note has faded
//   "loop": true           what still sounds at the end goes on at the beginning, so no seam is heard
//   "volume": 0.5          the loudest moment, 0 to 1
//   "room": 0.2            how much of it echoes; layers can have their own
//   "layers": [...]        played together. Each has:
//      "voice": "marimba"  an instrument of voices.json; members beside it change that one for this layer
//      "play": "C5 E5:2 - (C4 G4):4"        notes with their beats (1, or as the one before); - is a pause;
//                                           what stands in brackets sounds at once; # and b as usual
//      "chords": "C:4 Am:4", "pattern": "1 3 2 3", "step": 0.5, "octave": 3
//                          the chord's notes in turn; 4 is the lowest an octave higher; * is all of them
//      "at": 8, "times": 2, "volume": 0.3, "pan": -0.4, "loose": 0.01 (seconds out of time, at most)
//      "scatter": [2, 6]   plays it again and again, after pauses of so many beats, "vary" half tones off
#pragma once

#include <string>
#include <string_view>

namespace wrenholt {

// An Ogg Vorbis file.
std::string makeSound(std::string_view recipe, std::string_view voices);

}  // namespace wrenholt
