// Plays single notes. An instrument is a JSON object; everything in it may be left out:
//   "wave": "sine", "triangle", "saw", "square", "string" (plucked) or "noise"
//   "partials": [[1, 1, 0.6], [4, 0.3, 0.1]]   a struck thing instead of a wave: each a multiple of the
//               pitch, a loudness and the seconds in which it fades to a thousandth
//   "attack", "decay", "sustain", "release": seconds; sustain is the loudness after the decay, 0 to 1
//   "ring": seconds for which a plucked string sounds; "bright": 0 to 1, how hard it is plucked
//   "slide": [-12, 0]        the pitch's way during the note, in half tones
//   "vibrato": [5, 0.2]      how often a second, and how far in half tones
//   "sway": [0.2, 0.5]       how often a second the loudness sinks, and by which share
//   "chorus": 0.1            two more voices, this many half tones beside
//   "breath": 0.1            noise mixed in
//   "below": 2000 or [200, 2000], "above": 100     only what sounds below and above; two numbers: from, to
#pragma once

#include <random>
#include <vector>

#include "json.h"

namespace wrenholt {

constexpr int samplesPerSecond = 44100;

// Half tones above the lowest C of a piano's left end (C4 is 60).
double frequencyOf(double pitch);

class Instrument {
public:
    explicit Instrument(const Json& description);

    // The samples of one note held for that long; they go on for the release or until it has rung out.
    std::vector<float> play(double pitch, double seconds, std::mt19937& random) const;

private:
    struct Partial {
        double multiple, loudness, fade;
    };
    struct Way {
        double from = 0, to = 0;
        double at(double share) const { return from + (to - from) * std::min(1.0, share); }
    };

    static Way readWay(const Json& description, const char* name, double otherwise);
    double lengthOf(double seconds) const;
    double loudnessAt(double time, double seconds) const;
    void addStruck(std::vector<float>& samples, double pitch) const;
    void addString(std::vector<float>& samples, double pitch, std::mt19937& random) const;
    void addWave(std::vector<float>& samples, double pitch, double seconds, std::mt19937& random) const;
    void filter(std::vector<float>& samples, double seconds) const;

    std::string wave_;
    std::vector<Partial> partials_;
    double attack_, decay_, sustain_, release_, ring_, bright_, chorus_, breath_;
    Way slide_, vibrato_, sway_, below_, above_;
};

}  // namespace wrenholt
