/*
 * Turns a recipe of layers into an Ogg Vorbis file held in memory. Notes or chords are read as a
 * Phrase measured in beats; playLayer has an instrument play each note and adds the sound to the
 * Tape, where the layers mix. The Tape counts in seconds and samples, so playLayer converts the
 * beats. Once the layers are on it, the Tape gets its echoes, is scaled, trimmed and encoded.
 * Recipes that can't be understood end in an exception.
 */
#include "sound.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <fmt/format.h>
#include <sndfile.h>
#include <sstream>
#include <stdexcept>

#include "instrument.h"

namespace wrenholt {
namespace {

struct Note {
    double beat;
    double beats;
    double pitch;
};

struct Phrase {
    std::vector<Note> notes;
    double beats = 0;
};

// The position in `letters` is the number of semitones above C, the blanks standing for the black
// keys. As in MIDI, C4 gives 0 + 12 * 5 = 60, and Bb3 gives 11 - 1 + 12 * 4 = 58. Sharps and flats
// may be repeated; the octave is a single digit.
double readPitch(const std::string& name) {
    static const std::string letters = "C D EF G A B";
    size_t tone = name.empty() ? std::string::npos : letters.find(name[0]);
    size_t place = 1;
    double pitch = static_cast<double>(tone);
    while (place < name.size() && (name[place] == '#' || name[place] == 'b')) {
        pitch += name[place++] == '#' ? 1 : -1;
    }
    if (tone == std::string::npos || name[0] == ' ' || place + 1 != name.size() ||
        !std::isdigit(name[place])) {
        throw std::runtime_error("\"" + name + "\" is no note like C4 or Bb3");
    }
    return pitch + 12 * (name[place] - '0' + 1);
}

// "C4:2" becomes "C4", and 2 is written to `beats`.
std::string cutBeats(std::string word, double& beats) {
    size_t colon = word.find(':');
    // Without a colon `beats` keeps its value, so a length holds for the words that follow until
    // another is given.
    if (colon == std::string::npos) return word;
    std::istringstream number(word.substr(colon + 1));
    number.imbue(std::locale::classic());
    if (!(number >> beats) || beats <= 0)
        throw std::runtime_error("\"" + word + "\" has no length after the colon");
    return word.substr(0, colon);
}

Phrase readNotes(const std::string& text) {
    Phrase phrase;
    std::istringstream words(text);
    std::string word;
    std::vector<std::string> together;
    double beats = 1;
    bool open = false;
    while (words >> word) {
        if (word[0] == '(') {
            open = true;
            word.erase(0, 1);
        }
        size_t close = word.find(')');
        if (close != std::string::npos) {
            open = false;
            word.erase(close, 1);
        }
        // For a bracket the last length read counts: in "(C4 E4 G4):2" the word "G4):2" becomes
        // "G4:2", and the three notes last 2 beats.
        together.push_back(cutBeats(word, beats));
        if (open) continue;
        for (const std::string& name : together) {
            // A rest makes no note but still moves the phrase on below.
            if (name != "-") phrase.notes.push_back({phrase.beats, beats, readPitch(name)});
        }
        together.clear();
        phrase.beats += beats;
    }
    if (open) throw std::runtime_error("A bracket is not closed in \"" + text + "\"");
    return phrase;
}

std::vector<double> readChord(const std::string& name, int octave) {
    // Splits "Bbm7" into "Bb" and "m7": in octave 3 the root is 58 and the notes are 58, 61, 65
    // and 68.
    size_t letter = name.size() > 1 && (name[1] == '#' || name[1] == 'b') ? 2 : 1;
    double root = readPitch(name.substr(0, letter) + std::to_string(octave));
    static const std::map<std::string, std::vector<double>> kinds = {
        {"", {0, 4, 7}},         {"m", {0, 3, 7}},    {"7", {0, 4, 7, 10}}, {"maj7", {0, 4, 7, 11}},
        {"m7", {0, 3, 7, 10}},   {"sus4", {0, 5, 7}}, {"sus2", {0, 2, 7}},  {"6", {0, 4, 7, 9}},
        {"add9", {0, 4, 7, 14}}, {"dim", {0, 3, 6}}};
    auto kind = kinds.find(name.substr(letter));
    if (kind == kinds.end()) throw std::runtime_error("\"" + name + "\" is no known chord");
    std::vector<double> notes;
    for (double interval : kind->second)
        notes.push_back(root + interval);
    return notes;
}

Phrase readChords(const Json& layer) {
    Phrase phrase;
    std::istringstream words(layer.at("chords").get<std::string>());
    std::istringstream steps(layer.value("pattern", "*"));
    std::vector<std::string> pattern(std::istream_iterator<std::string>(steps), {});
    if (pattern.empty()) throw std::runtime_error("\"pattern\" is empty");
    double beats = 4;
    for (std::string word; words >> word;) {
        std::string name = cutBeats(word, beats);
        std::vector<double> chord = readChord(name, layer.value("octave", 3));
        double step = layer.value("step", beats);
        // By default a step is as long as the chord, which is then played once. With 4 beats and a
        // step of 0.5 there are 8 steps, and the pattern begins anew with each chord.
        auto count = static_cast<size_t>(std::lround(beats / step));
        for (size_t i = 0; i < count; i++) {
            const std::string& what = pattern[i % pattern.size()];
            double beat = phrase.beats + static_cast<double>(i) * step;
            if (what == "-") continue;
            if (what == "*") {
                for (double pitch : chord)
                    phrase.notes.push_back({beat, step, pitch});
                continue;
            }
            // Numbers beyond the chord's notes climb into higher octaves: "5" in a C of octave 3
            // (48, 52, 55) is index 4, so 52 + 12 = 64.
            size_t number = std::stoul(what) - 1;
            double octaves = static_cast<double>(number / chord.size());
            phrase.notes.push_back({beat, step, chord[number % chord.size()] + 12 * octaves});
        }
        phrase.beats += beats;
    }
    return phrase;
}

// Two channels, one after the other in each frame. In a loop, what lies behind the end is its beginning.
class Tape {
public:
    Tape(size_t frames, bool loop) : loop_(loop), samples_(frames * 2), room_(frames * 2) {}

    // `room` is how much of the sound goes into the room and comes back as echoes.
    void add(const std::vector<float>& sound, double start, double volume, double pan, double room) {
        auto first = static_cast<size_t>(std::max(0.0, start) * samplesPerSecond);
        // Pan goes from -1, left, to 1, right. The squares of the two factors add up to the square
        // of the volume, so a sound keeps its power wherever it stands; in the middle both are
        // about 0.71 times the volume.
        double sides[] = {volume * std::cos((pan + 1) * M_PI / 4), volume * std::sin((pan + 1) * M_PI / 4)};
        if (!loop_) lengthen((first + sound.size()) * 2);
        for (size_t i = 0; i < sound.size(); i++) {
            // In a loop this wraps round to the beginning; otherwise the tape has just been made
            // long enough.
            size_t frame = (first + i) * 2 % samples_.size();
            for (size_t side = 0; side < 2; side++) {
                samples_[frame + side] += static_cast<float>(sound[i] * sides[side]);
                room_[frame + side] += static_cast<float>(sound[i] * sides[side] * room);
            }
        }
    }

    // Echoes that grow dense and dull, as between the walls of a room.
    void addEchoes() {
        if (std::all_of(room_.begin(), room_.end(), [](float sample) { return sample == 0; })) return;
        if (!loop_) lengthen(samples_.size() + static_cast<size_t>(samplesPerSecond * 0.9) * 2);
        for (size_t side = 0; side < 2; side++) {
            std::vector<Echo> echoes;
            for (size_t length : {1557, 1617, 1491, 1422, 1277, 1356})
                echoes.emplace_back(length + side * 23);
            std::vector<Spread> spreads;
            for (size_t length : {225, 556, 441})
                spreads.emplace_back(length + side * 23);
            // A loop runs twice: the second time it begins with the echoes of its end.
            for (int round = loop_ ? 0 : 1; round < 2; round++) {
                for (size_t i = side; i < room_.size(); i += 2) {
                    // i ^ 1 is the other channel of the same frame, so a little of each side is
                    // heard in the other's echoes. The right side's lines are 23 samples longer,
                    // which keeps the two sides from echoing alike.
                    double in = room_[i] * 0.7 + room_[i ^ 1] * 0.3, out = 0;
                    for (Echo& echo : echoes)
                        out += echo.next(in);
                    for (Spread& spread : spreads)
                        out = spread.next(out);
                    if (round == 1) samples_[i] += static_cast<float>(out * 0.35);
                }
            }
        }
    }

    void setLoudest(double volume) {
        float loudest = 0;
        for (float sample : samples_)
            loudest = std::max(loudest, std::abs(sample));
        if (loudest == 0) throw std::runtime_error("Nothing is heard");
        for (float& sample : samples_)
            sample *= static_cast<float>(volume) / loudest;
    }

    // Drops the silence behind the last sound.
    void trim() {
        if (loop_) return;
        while (samples_.size() > 2 && std::abs(samples_.back()) < 0.0005f)
            samples_.pop_back();
        // Samples were dropped singly, so one channel may stand alone at the end: 7 samples become
        // 6.
        samples_.resize(samples_.size() / 2 * 2);
    }

    const std::vector<float>& samples() const { return samples_; }

private:
    struct Echo {
        explicit Echo(size_t length) : line(length) {}
        // A delay line that feeds itself. `dull` lags behind the output and so takes away high
        // tones in each round. An impulse of 1 comes out as 1 and a round later as 0.65 * 0.8 =
        // 0.52; the factor 0.8 lets the echo die away.
        double next(double in) {
            double out = line[place];
            dull += (out - dull) * 0.65;
            line[place] = in + dull * 0.8;
            place = (place + 1) % line.size();
            return out;
        }
        std::vector<double> line;
        size_t place = 0;
        double dull = 0;
    };
    struct Spread {
        explicit Spread(size_t length) : line(length) {}
        // An impulse of 1 comes out at once as -1, then after each length of the line as 1, 0.5,
        // 0.25 and so on, which fills the time between echoes.
        double next(double in) {
            double old = line[place];
            line[place] = in + old * 0.5;
            place = (place + 1) % line.size();
            return old - in;
        }
        std::vector<double> line;
        size_t place = 0;
    };

    void lengthen(size_t size) {
        if (size <= samples_.size()) return;
        samples_.resize(size);
        room_.resize(size);
    }

    bool loop_;
    std::vector<float> samples_;
    std::vector<float> room_;
};

void playLayer(Tape& tape, const Json& layer, const Json& voices, double beat, double length, double room,
               uint32_t seed) {
    Json description = Json::object();
    if (layer.contains("voice")) {
        std::string name = layer["voice"];
        if (!voices.contains(name)) throw std::runtime_error("There is no voice \"" + name + "\"");
        description = voices[name];
    }
    // The layer's own keys replace those of the voice, so layers can share a voice and still vary
    // it.
    description.update(layer);
    Instrument instrument(description);
    Phrase phrase = layer.contains("chords") ? readChords(layer) : readNotes(layer.value("play", "C4"));

    room = layer.value("room", room);
    // A fixed seed makes the same recipe draw the same numbers each time. They have 32 bits, so
    // `between` divides by 2^32 to get a share from 0 up to 1.
    std::mt19937 random(layer.value("seed", seed));
    auto between = [&](double low, double high) { return low + (high - low) * (random() / 4294967296.0); };
    double volume = layer.value("volume", 1.0), pan = layer.value("pan", 0.0),
           loose = layer.value("loose", 0.0);
    auto playOnce = [&](double start, double raise, double loudness, double side) {
        for (const Note& note : phrase.notes) {
            // With `loose`, a note comes up to that many seconds late and up to a fifth softer.
            // The start counts beats, so it is converted before this delay is added.
            double early = loose > 0 ? between(0, loose) : 0, soft = loose > 0 ? between(0.8, 1) : 1;
            tape.add(instrument.play(note.pitch + raise, note.beats * beat, random),
                     (start + note.beat) * beat + early, volume * loudness * soft, side, room);
        }
    };

    double start = layer.value("at", 0.0);
    if (!layer.contains("scatter")) {
        for (int i = 0; i < layer.value("times", 1); i++)
            playOnce(start + phrase.beats * i, 0, 1, pan);
        return;
    }
    if (length <= 0) throw std::runtime_error("\"scatter\" needs a \"length\" of the sound");
    double least = layer["scatter"].at(0), most = layer["scatter"].at(1), vary = layer.value("vary", 0.0);
    // If phrase and pause could both be 0, the loop below might never get on.
    if (least < 0 || phrase.beats + least <= 0) throw std::runtime_error("\"scatter\" needs pauses above 0");
    // Counted in beats: a phrase of 1 beat with pauses from 2 to 5 begins anew after 3 to 6 beats.
    // One that wouldn't end before `length` isn't begun.
    for (start += between(0, most); start + phrase.beats < length;
         start += phrase.beats + between(least, most)) {
        playOnce(start, between(-vary, vary), between(0.4, 1),
                 std::clamp(pan + between(-0.7, 0.7), -1.0, 1.0));
    }
}

struct Output {
    std::string bytes;
    sf_count_t place = 0;
};

std::string vorbis(const std::vector<float>& samples) {
    SF_VIRTUAL_IO io{};
    io.get_filelen = [](void* user) {
        return static_cast<sf_count_t>(static_cast<Output*>(user)->bytes.size());
    };
    io.tell = [](void* user) { return static_cast<Output*>(user)->place; };
    io.seek = [](sf_count_t offset, int from, void* user) {
        auto* output = static_cast<Output*>(user);
        sf_count_t base = from == SEEK_SET ? 0 : from == SEEK_CUR ? output->place : output->bytes.size();
        return output->place = base + offset;
    };
    io.read = [](void*, sf_count_t, void*) -> sf_count_t { return 0; };
    io.write = [](const void* data, sf_count_t count, void* user) {
        auto* output = static_cast<Output*>(user);
        // The library may seek back and write again, so the bytes grow only where a write goes
        // beyond their end.
        size_t end = static_cast<size_t>(output->place + count);
        if (output->bytes.size() < end) output->bytes.resize(end);
        std::memcpy(output->bytes.data() + output->place, data, static_cast<size_t>(count));
        output->place += count;
        return count;
    };

    Output output;
    SF_INFO info{};
    info.samplerate = samplesPerSecond;
    info.channels = 2;
    info.format = SF_FORMAT_OGG | SF_FORMAT_VORBIS;
    SNDFILE* file = sf_open_virtual(&io, SFM_WRITE, &info, &output);
    if (!file) throw std::runtime_error(sf_strerror(nullptr));
    double quality = 0.45;
    sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    // The encoder keeps what it gets at once on the stack, so it gets little.
    constexpr size_t portion = 2048;
    for (size_t i = 0; i < samples.size(); i += portion) {
        auto count = static_cast<sf_count_t>(std::min(portion, samples.size() - i));
        if (sf_write_float(file, &samples[i], count) != count) {
            std::string reason = sf_strerror(file);
            sf_close(file);
            throw std::runtime_error(reason);
        }
    }
    // Closing writes what the encoder still holds, so the bytes are complete only afterwards.
    sf_close(file);
    return output.bytes;
}

}  // namespace

std::string makeSound(std::string_view text, std::string_view voicesText) {
    Json recipe = parseJson(text), voices = parseJson(voicesText);
    // `beat` is in seconds and `length` in beats: at a tempo of 120, a length of 8 makes 0.5 * 8 =
    // 4 seconds.
    double beat = 60 / recipe.value("tempo", 60.0), length = recipe.value("length", 0.0);
    bool loop = recipe.value("loop", false);
    if (loop && length <= 0) throw std::runtime_error("A loop needs a \"length\"");

    Tape tape(static_cast<size_t>(length * beat * samplesPerSecond), loop);
    // Layers get the seeds 1, 2, 3 and so on by their place, so a layer put in between changes the
    // chance in those behind it, unless they name a "seed".
    uint32_t seed = 1;
    for (const Json& layer : recipe.at("layers"))
        playLayer(tape, layer, voices, beat, length, recipe.value("room", 0.0), seed++);
    // The order matters: echoes change the loudness, so they come before the scaling, and trim
    // compares with a fixed threshold, so it comes after.
    tape.addEchoes();
    tape.setLoudest(recipe.value("volume", 0.5));
    tape.trim();
    return vorbis(tape.samples());
}

}  // namespace wrenholt
