/*
 * Renders one note at a time into float samples. play takes the length from lengthOf, lets one of
 * three generators add its sound to the zeroed samples (struck partials, a plucked string, or
 * waves and noise) and sends the result through the filters. Phases are counted in turns, from 0
 * to 1, and times in seconds. Random numbers come from the caller's generator, so its state
 * decides how strings, noise and chorus come out.
 */
#include "instrument.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace wrenholt {
namespace {

constexpr double step = 1.0 / samplesPerSecond;
constexpr double fullCircle = 2 * M_PI;

// The generator gives 0 to 4294967295, which becomes -1 to 1.
double noise(std::mt19937& random) {
    return static_cast<double>(random()) / 2147483647.5 - 1;
}

// The phase goes from 0 to 1. Corners are rounded over one sample, else high notes sound harsh.
double corner(double phase, double advance) {
    if (phase < advance) {
        double t = phase / advance;
        return t + t - t * t - 1;
    }
    if (phase > 1 - advance) {
        double t = (phase - 1) / advance;
        return t * t + t + t + 1;
    }
    return 0;
}

// Both sides of the jump meet at 0: at phase 0 the plain saw and the corner are both -1, and just
// before 1 both are 1.
double saw(double phase, double advance) {
    return 2 * phase - 1 - corner(phase, advance);
}

double waveAt(const std::string& wave, double phase, double advance) {
    if (wave == "sine") return std::sin(phase * fullCircle);
    // Starts at 0 like the sine, is 1 at phase 0.25 and -1 at 0.75.
    if (wave == "triangle") return 1 - 4 * std::abs(std::fmod(phase + 0.25, 1.0) - 0.5);
    if (wave == "saw") return saw(phase, advance);
    // Two saws half a turn apart leave a square: at phase 0.25 it is -0.5 - 0.5 = -1, at 0.75 it
    // is 0.5 + 0.5 = 1.
    return saw(phase, advance) - saw(std::fmod(phase + 0.5, 1.0), advance);
}

// Lets through what lies below or above a frequency, which may move.
class Filter {
public:
    // To be called once for each sample in order, as low_ and band_ carry over to the next. The
    // frequency is kept below half the sample rate, where the tangent would run to infinity.
    void next(double input, double frequency) {
        double g = std::tan(M_PI * std::clamp(frequency, 10.0, samplesPerSecond * 0.45) * step);
        constexpr double damping = 1.3;
        // Solved for high_ first, because the middle and lower outputs of this same sample both
        // follow from it.
        high_ = (input - (damping + g) * band_ - low_) / (1 + g * (g + damping));
        double middle = g * high_ + band_;
        band_ = g * high_ + middle;
        double lower = g * middle + low_;
        low_ = g * middle + lower;
        lowOut_ = lower;
    }
    double below() const { return lowOut_; }
    double above() const { return high_; }

private:
    double low_ = 0, band_ = 0, high_ = 0, lowOut_ = 0;
};

}  // namespace

// 69 gives 440, and 12 half tones more double it: 81 gives 880.
double frequencyOf(double pitch) {
    return 440 * std::exp2((pitch - 69) / 12);
}

// A single number stays the same for the whole note. vibrato_ and sway_ use the pair differently:
// "from" is how often a second, "to" is how far.
Instrument::Way Instrument::readWay(const Json& description, const char* name, double otherwise) {
    if (!description.contains(name)) return {otherwise, otherwise};
    const Json& value = description[name];
    if (value.is_number()) return {value.get<double>(), value.get<double>()};
    return {value.at(0).get<double>(), value.at(1).get<double>()};
}

Instrument::Instrument(const Json& description)
    : wave_(description.value("wave", "sine")),
      attack_(description.value("attack", 0.004)),
      decay_(description.value("decay", 0.0)),
      sustain_(description.value("sustain", 1.0)),
      release_(description.value("release", 0.03)),
      ring_(description.value("ring", 1.5)),
      bright_(description.value("bright", 0.5)),
      chorus_(description.value("chorus", 0.0)),
      breath_(description.value("breath", 0.0)),
      slide_(readWay(description, "slide", 0)),
      vibrato_(readWay(description, "vibrato", 0)),
      sway_(readWay(description, "sway", 0)),
      below_(readWay(description, "below", 0)),
      above_(readWay(description, "above", 0)) {
    for (const Json& partial : description.value("partials", Json::array())) {
        partials_.push_back({partial.at(0), partial.at(1), partial.at(2)});
    }
    for (const char* known : {"sine", "triangle", "saw", "square", "string", "noise"}) {
        if (wave_ == known) return;
    }
    throw std::runtime_error("There is no wave \"" + wave_ + "\"");
}

// A string and struck partials sound for a time of their own, however long the note is held.
double Instrument::lengthOf(double seconds) const {
    if (wave_ == "string") return ring_;
    if (partials_.empty()) return seconds + release_;
    double longest = 0;
    for (const Partial& partial : partials_)
        longest = std::max(longest, partial.fade);
    return longest;
}

// Once the note is let go, "held" stands still, so the release sets out from the loudness reached
// by then, even in the middle of the attack. With a sustain of 0.5, one decay time after the
// attack leaves 0.5 + 0.5 * exp(-4), about 0.51. Halfway through the release a quarter is left, as
// the fall is squared.
double Instrument::loudnessAt(double time, double seconds) const {
    double held = std::min(time, seconds);
    double value = held < attack_ ? held / attack_
                   : decay_ > 0   ? sustain_ + (1 - sustain_) * std::exp(-4 * (held - attack_) / decay_)
                                  : 1;
    if (time > seconds) value *= std::pow(std::max(0.0, 1 - (time - seconds) / release_), 2);
    return value * (1 - sway_.to * (0.5 + 0.5 * std::sin(time * sway_.from * fullCircle)));
}

void Instrument::addStruck(std::vector<float>& samples, double pitch) const {
    for (const Partial& partial : partials_) {
        double frequency = frequencyOf(pitch) * partial.multiple;
        // Tones near or above half the sample rate would come back as false lower ones.
        if (frequency > samplesPerSecond * 0.45) continue;
        double phase = 0;
        for (size_t i = 0; i < samples.size(); i++) {
            double time = static_cast<double>(i) * step;
            // The phase is summed up step by step, so a sliding pitch makes no jumps. The slide
            // takes 0.2 seconds here, whatever the length of the note.
            phase += frequency * std::exp2(slide_.at(time / 0.2) / 12) * step;
            samples[i] +=
                static_cast<float>(partial.loudness * std::sin(phase * fullCircle) *
                                   std::exp(-6.9 * time / partial.fade) * std::min(1.0, time / attack_));
        }
    }
}

// Noise runs round a loop as long as the wave and loses its edge at each turn.
void Instrument::addString(std::vector<float>& samples, double pitch, std::mt19937& random) const {
    // Averaging two neighbours below delays by half a sample, which is taken off here. For 440 Hz
    // a turn is 100.23 samples, so length is 99.73: the loop has 100 places, and reading mixes the
    // value from 99 steps ago with the one from 100 steps ago, 0.27 to 0.73.
    double length = samplesPerSecond / frequencyOf(pitch) - 0.5;
    auto whole = static_cast<size_t>(length);
    double part = length - static_cast<double>(whole);
    std::vector<double> loop(whole + 1);
    double soft = 0;
    // With bright_ at 1 the noise stays raw; at 0 each value moves only 0.15 of the way to the
    // next random one, which dulls it.
    for (double& value : loop)
        value = soft += (noise(random) - soft) * (0.15 + 0.85 * bright_);

    // The loss of one turn, chosen so that the turns of ring_ seconds multiply to exp(-6.9), about
    // a thousandth.
    double keep = std::exp(-6.9 * length * step / ring_), last = 0;
    size_t place = 0;
    for (size_t i = 0; i < samples.size(); i++) {
        size_t next = (place + 1) % loop.size();
        double value = loop[next] * (1 - part) + loop[place] * part;
        loop[place] = keep * 0.5 * (value + last);
        last = value;
        place = next;
        // Fades over the last 0.05 seconds, so that the end doesn't click.
        double end = std::min(1.0, static_cast<double>(samples.size() - i) * step / 0.05);
        samples[i] +=
            static_cast<float>(value * end * std::min(1.0, static_cast<double>(i) * step / attack_));
    }
}

void Instrument::addWave(std::vector<float>& samples, double pitch, double seconds,
                         std::mt19937& random) const {
    // Chorus voices start at random phases, else they would begin as one. Their sum is divided by
    // their number, so three are no louder than one at its peak.
    std::vector<double> beside =
        chorus_ > 0 ? std::vector<double>{-chorus_, 0, chorus_} : std::vector<double>{0};
    std::vector<double> phases;
    for (size_t i = 0; i < beside.size(); i++)
        phases.push_back(beside.size() == 1 ? 0 : random() / 4294967296.0);
    for (size_t i = 0; i < samples.size(); i++) {
        double time = static_cast<double>(i) * step, value = 0;
        double bend = slide_.at(time / seconds) + vibrato_.to * std::sin(time * vibrato_.from * fullCircle);
        for (size_t voice = 0; voice < phases.size() && wave_ != "noise"; voice++) {
            double advance = frequencyOf(pitch + bend + beside[voice]) * step;
            phases[voice] = std::fmod(phases[voice] + advance, 1.0);
            value += waveAt(wave_, phases[voice], advance) / static_cast<double>(phases.size());
        }
        // Pure noise skips the voices above and takes the place of breath.
        double air = wave_ == "noise" ? 1 : breath_;
        if (air > 0) value += air * noise(random);
        samples[i] += static_cast<float>(value * loudnessAt(time, seconds));
    }
}

// A filter whose first frequency is 0 is off. Each has its own state, and its frequency moves
// while the note is held, then stays at its end.
void Instrument::filter(std::vector<float>& samples, double seconds) const {
    Filter below, above;
    for (size_t i = 0; i < samples.size(); i++) {
        double share = static_cast<double>(i) * step / seconds, value = samples[i];
        if (below_.from > 0) {
            below.next(value, below_.at(share));
            value = below.below();
        }
        if (above_.from > 0) {
            above.next(value, above_.at(share));
            value = above.above();
        }
        samples[i] = static_cast<float>(value);
    }
}

std::vector<float> Instrument::play(double pitch, double seconds, std::mt19937& random) const {
    // The extra sample keeps the result from being empty for a very short note.
    std::vector<float> samples(static_cast<size_t>(lengthOf(seconds) * samplesPerSecond) + 1);
    if (!partials_.empty()) {
        addStruck(samples, pitch);
    } else if (wave_ == "string") {
        addString(samples, pitch, random);
    } else {
        addWave(samples, pitch, seconds, random);
    }
    filter(samples, seconds);
    return samples;
}

}  // namespace wrenholt
