/*
 * Decodes sound files with libsndfile into 16-bit samples and gives them to OpenAL. A clip holds
 * its samples until bufferOn() uploads them, then only the buffer and the file's bytes. For
 * another device it decodes those bytes again. bufferOn() changes the clip without a lock, so
 * calls for one clip must not overlap.
 */
#include "tessel/audio/sound_clip.h"

#include <al.h>
#include <alc.h>
#include <cstring>
#include <sndfile.h>

#include "tessel/audio/speaker.h"
#include "tessel/base/log.h"
#include "tessel/base/raw_vector.h"

namespace tessel {

struct SoundSamples {
    RawVector<int16_t> values;  // left and right by turns, if there are two channels
    int channels = 0;
    int rate = 0;  // a second, for each channel
    // In frames, each with one value for every channel. Without a current context it is what the
    // file claims, otherwise what was really decoded.
    sf_count_t length = 0;
};

namespace {

// The bytes of a file, as the decoder wants to read them.
struct Reader {
    // Only a view: the bytes must stay until decoding is over.
    std::string_view file;
    sf_count_t place = 0;

    static Reader& from(void* reader) { return *static_cast<Reader*>(reader); }
    static sf_count_t size(void* reader) { return sf_count_t(from(reader).file.size()); }
    static sf_count_t tell(void* reader) { return from(reader).place; }
    static sf_count_t write(const void*, sf_count_t, void*) { return 0; }
    static sf_count_t seek(sf_count_t offset, int whence, void* reader) {
        sf_count_t& place = from(reader).place;
        const sf_count_t start = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? place : size(reader);
        return place = std::clamp(start + offset, sf_count_t(0), size(reader));
    }
    static sf_count_t read(void* target, sf_count_t count, void* reader) {
        Reader& self = from(reader);
        // At most what is left, so the copy ends with the file; at its end this is 0.
        count = std::min(count, size(reader) - self.place);
        std::memcpy(target, self.file.data() + self.place, size_t(count));
        self.place += count;
        return count;
    }
};

// Nothing but `problem` says what was wrong. Where nobody can hear it, only its length is read.
SoundSamples decode(std::string_view file, std::string& problem) {
    Reader reader{file};
    SF_VIRTUAL_IO access = {Reader::size, Reader::seek, Reader::read, Reader::write, Reader::tell};
    SF_INFO info = {};
    std::unique_ptr<SNDFILE, decltype(&sf_close)> sound(sf_open_virtual(&access, SFM_READ, &info, &reader),
                                                        sf_close);
    SoundSamples samples{{}, info.channels, info.samplerate, info.frames};
    if (!sound) {
        // Without a handle, libsndfile tells why the last open failed.
        problem = sf_strerror(nullptr);
    } else if (info.channels > 2 || info.samplerate <= 0) {
        problem = fmt::format("{} channels at a rate of {}", info.channels, info.samplerate);
    } else if (alcGetCurrentContext()) {
        // What the file says about its length can be wrong.
        constexpr sf_count_t step = 1 << 16, believed = 1 << 24;
        // Room for one step more than claimed, as the loop grows the list by a full step before
        // each read. 100,000 stereo frames reserve (100,000 + 65,536) * 2 = 331,072 values. A huge
        // claim is cut to 2^24 frames; a sound that really is longer still gets decoded.
        samples.values.reserve(
            size_t((std::clamp<sf_count_t>(info.frames, 0, believed) + step) * info.channels));
        // Values too loud for 16 bits stay at the limit instead of wrapping around.
        sf_command(sound.get(), SFC_SET_CLIPPING, nullptr, SF_TRUE);
        // A step that isn't filled is the last: 150,000 frames come as 65,536, 65,536 and 18,928.
        for (sf_count_t count = step; count == step;) {
            const size_t before = samples.values.size();
            samples.values.resize(before + size_t(step * info.channels));
            count = sf_readf_short(sound.get(), samples.values.data() + before, step);
            samples.values.resize(before + size_t(count * info.channels));
        }
        samples.length = sf_count_t(samples.values.size()) / info.channels;
    }
    if (problem.empty() && samples.length <= 0) problem = "there is nothing in it";
    return samples;
}

}  // namespace

SoundClip::SoundClip(std::string name, float length) : name_(std::move(name)), length_(length) {}

SoundClip::~SoundClip() {
    // A buffer goes with its device, and the same number may belong to another clip on the next
    // one. A clip that was never uploaded has no device either.
    if (!device_.expired()) alDeleteBuffers(1, &buffer_);
}

std::shared_ptr<const SoundClip> SoundClip::read(std::string name, std::string_view file) {
    std::string problem;
    SoundSamples samples = decode(file, problem);
    if (!problem.empty()) {
        logWarning("Can't read the sound '{}': {}", name, problem);
        return nullptr;
    }
    // The rate can't be 0 here, since decode() names that as a problem.
    const double length = double(samples.length) / samples.rate;
    std::shared_ptr<SoundClip> clip(new SoundClip(std::move(name), float(length)));
    if (Speaker::running() && Speaker::instance().mayBeHeard()) clip->file_ = file;
    // Without samples, because there was no context, bufferOn() decodes the file when a device
    // comes.
    if (!samples.values.empty()) clip->samples_ = std::make_unique<SoundSamples>(std::move(samples));
    return clip;
}

unsigned SoundClip::bufferOn(const std::shared_ptr<const void>& device) const {
    // The device must not be null: a clip that has none yet would match it and return buffer 0.
    if (device_.lock() == device) return buffer_;
    device_ = device;
    std::string problem;  // there was none the first time
    if (!samples_) samples_ = std::make_unique<SoundSamples>(decode(file_, problem));
    alGenBuffers(1, &buffer_);
    alBufferData(buffer_, samples_->channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16,
                 samples_->values.data(), ALsizei(samples_->values.size() * sizeof(int16_t)), samples_->rate);
    // OpenAL has its own copy now.
    samples_.reset();
    return buffer_;
}

}  // namespace tessel
